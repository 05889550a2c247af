/*
 * Plays a folder of pictures as a loop: play() gathers the frames, onUpdate() waits until all of
 * them are loaded and then picks one by the real time passed, and stop() releases the pictures and
 * hides the screen.
 */
#include "engine/ui/film_player.h"

#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/scene/object.h"
#include "engine/ui/image.h"

#include <algorithm>

namespace engine {

void FilmPlayer::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(screen, framesPerSecond));
}

void FilmPlayer::play(std::string_view folder)
{
    stop();
    film = folder;
    for (const std::string& picture : assetsIn<Picture>(folder))
        frames.emplace_back(picture);
    if (frames.empty())
        logWarning("There is no such film", film);
    time = 0;
}

void FilmPlayer::stop()
{
    for (const Sprite& frame : frames)
        releaseAsset<Picture>(frame.name());
    frames.clear();
    film.clear();
    if (screen) {
        screen->object().setActive(false);
        screen->sprite = {};
    }
}

void FilmPlayer::onUpdate()
{
    // all_of holds for an empty list, so the first test is what keeps the remainder below from
    // dividing by zero.
    if (frames.empty() || !std::ranges::all_of(frames, &Sprite::isLoaded))
        return;
    // After 1.25 s at 10 per second the index is 12, which in a film of 5 frames shows frame 2.
    screen->sprite = frames[std::size_t(time * framesPerSecond) % frames.size()];
    screen->object().setActive(true);
    time += the<Frame>().realSeconds();
}

} // namespace engine
