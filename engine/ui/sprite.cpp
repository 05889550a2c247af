/*
 * Hands out the sources that sprites share and fills in their pictures when these arrive. The
 * first request for a name makes its Source, and later ones get the same pointer, by which sprites
 * compare. A picture that comes later is put into that Source, so sprites handed out before show
 * it too.
 */
#include "engine/ui/sprite.h"

#include "engine/core/describe.h"
#include "engine/core/runtime.h"

#include <GLES3/gl3.h>

namespace engine {

namespace {

struct KnownSprites : Owner
{
    std::map<std::string, std::shared_ptr<Sprite::Source>, std::less<>> sources;

    // The source enters the map before its picture is loaded, so that a second request meanwhile
    // finds it and starts no load of its own.
    std::shared_ptr<Sprite::Source> get(std::string_view name)
    {
        const auto known = sources.find(name);
        if (known != sources.end())
            return known->second;
        const auto source = std::make_shared<Sprite::Source>();
        source->name = name;
        sources.emplace(name, source);
        const Styles& styles = the<Styles>();
        if (const auto box = styles.boxes.find(name); box != styles.boxes.end())
            source->box = std::make_unique<BoxStyle>(box->second);
        else if (const auto icon = styles.icons.find(name); icon != styles.icons.end())
            source->icon = std::make_unique<Icon>(icon->second);
        else {
            const auto frame = styles.frames.find(name);
            if (frame != styles.frames.end())
                source->frame = std::make_unique<FrameStyle>(frame->second);
            // A frame loads the picture it names, while the source keeps the frame's name. The
            // failure callback dereferences the icon unchecked, as Styles can't be built without
            // it.
            loadAsset<Picture>(
                *this, source->frame ? source->frame->picture : source->name,
                [source](const Asset<Picture>& picture) { source->picture = picture; },
                [source] { source->icon = std::make_unique<Icon>(the<Styles>().icons.find("missing")->second); });
        }
        return source;
    }
};

} // namespace

Sprite::Source::~Source()
{
    if (texture)
        glDeleteTextures(1, &texture);
}

Sprite::Sprite(std::string_view name)
{
    if (!name.empty())
        source = the<KnownSprites>().get(name);
}

// It stays out of the map, so its Source goes with the last sprite that holds it.
Sprite::Sprite(Picture picture)
{
    auto made = std::make_shared<Source>();
    made->picture = std::make_shared<const Picture>(std::move(picture));
    source = std::move(made);
}

const std::string& Sprite::name() const
{
    static const std::string none;
    return source ? source->name : none;
}

Vec2 Sprite::size() const
{
    return source && source->picture ? Vec2{float(source->picture->width), float(source->picture->height)} : Vec2{};
}

void describe(Sprite&, Description&)
{
}
void readShort(Sprite& sprite, std::string_view name)
{
    sprite = Sprite(name);
}
std::string shortOf(const Sprite& sprite)
{
    return sprite.name();
}

} // namespace engine
