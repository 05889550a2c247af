#pragma once

#include "engine/assets/kinds.h"
#include "engine/ui/styles.h"

#include <memory>

namespace engine {

/// What an image shows, by its name: a box, frame or icon from content/ui, or the address of a picture, such as
/// "pictures/map". It can be none. All of one name are the same.
class Sprite
{
public:
    struct Source
    {
        std::string name;
        std::unique_ptr<BoxStyle> box; // one of these three
        std::unique_ptr<Icon> icon;
        Asset<Picture> picture;            // none while it is being loaded
        std::unique_ptr<FrameStyle> frame; // how it stretches, if not all of it

        Source() = default;
        Source(const Source&) = delete;
        ~Source();

        // Where the screen has put it: in the atlas, by a size, or into a texture of its own.
        mutable std::vector<std::pair<int, Rect>> places;
        mutable std::uint32_t atlasVersion = 0;
        mutable std::uint32_t texture = 0;
    };

    Sprite() = default;
    /// A picture is loaded beside the main thread, and shows nothing until then. What is not there shows the icon
    /// "missing", and is logged.
    explicit Sprite(std::string_view name);
    /// A picture that was made or came from elsewhere; each is a sprite of its own.
    explicit Sprite(Picture picture);

    explicit operator bool() const { return source != nullptr; }
    bool operator==(const Sprite&) const = default;
    const std::string& name() const;
    /// To wait for: until([=] { return sprite.isLoaded(); }).
    bool isLoaded() const { return source && (source->box || source->icon || source->picture); }
    /// Of a picture in pixels; of an icon or box (0, 0), as they fit any size.
    Vec2 size() const;
    const Source* get() const { return source.get(); }

private:
    std::shared_ptr<const Source> source;
};

void describe(Sprite&, Description&);
void readShort(Sprite&, std::string_view name);
std::string shortOf(const Sprite&);

} // namespace engine
