#pragma once

#include "engine/scene/component.h"
#include "engine/ui/sprite.h"

#include <string>
#include <vector>

namespace engine {

class Image;

/// Shows a film on an image, round and round: a folder of pictures below content/, in the order of their names. The
/// image is there only while the film runs.
class FilmPlayer final : public Component
{
public:
    Ref<Image> screen;
    float framesPerSecond = 10;

    /// From the start, as soon as it is loaded. Costs memory until it is stopped.
    void play(std::string_view folder);
    void stop();
    bool isPlaying() const { return !film.empty(); }

    void describe(Description& d);

protected:
    void onUpdate() override;
    void onDestroyed() override { stop(); }

private:
    std::string film;
    std::vector<Sprite> frames;
    float time = 0;
};

} // namespace engine
