#pragma once

#include "engine/core/task.h"
#include "engine/core/types.h"
#include "engine/core/value.h"
#include "engine/core/values.h"
#include "engine/input/input.h"

#include <optional>

namespace engine {

/// Plays the program from a text file, one step a line: for tests, and for whoever wants to see what a change did.
///
///     # a comment
///     wait 2                                     seconds of real time
///     wait frames 3
///     wait until Room/Door.Openable.isOpen == true within 10
///     expect Player.position.x > 1.5             one of == != < >
///     call Room/Door.Openable.open 3             with an argument or without
///     print Room/Door                            an object, a component or a single value
///     picture door.png
///     key W 1.5                                  held for so long, in seconds
///     press W                                    held until "release W", while other steps go on
///     mouse 300 -40 0.5                          moved by so many pixels, and for how long; y up
///     tap 640 360                                pixels from the bottom left; or the name of an element of the interface
///     drag 100 100 300 100 0.5                   from, to, and for how long
///     finger 2 down 1000 400                     one of several, for a phone; it stays there while other steps go on
///     finger 2 to 1100 400 0.5                   goes there by itself meanwhile, and for how long
///     finger 2 up                                wherever it is by then
///     finger 2 tap 640 360
///     clock 1.06:00                              turns it on by a day and six hours
///     quit
///
/// A step that fails ends the program with exit code 1 and says file, line and what was found.
class Script : public Owner
{
public:
    Script();

    /// Reads the whole file first.
    Task<> run(std::string path);
    /// Of the file that is played, with a slash at its end; empty for the working one.
    std::string folder;

    /// Another kind of step. The task gets the rest of the line and fails with what went wrong.
    using Step = std::function<Task<>(Script& script, std::string rest)>;
    void add(std::string name, Step step) { steps[std::move(name)] = std::move(step); }

    /// Where else than in scenes a name may be looked up, such as services and models. None for an unknown name.
    using Source = std::function<std::optional<Described>(std::string_view name)>;
    void addSource(Source source) { sources.push_back(std::move(source)); }

    /// Finds the middle of an element of the interface, in pixels from the bottom left; none for an unknown one.
    std::function<std::optional<Vec2>(std::string_view name)> findElement;

    // ------------------------------------------------------------------------------------------------ for kinds of step
    // These throw std::invalid_argument for whatever does not fit.

    /// "Room/Door.Openable.isOpen", or a part of a value: "Player.position.x".
    Value valueOf(std::string_view path) const;
    struct Test
    {
        std::string path, comparison;
        Value wanted;
    };
    static Test readTest(std::string_view text); // "path == value"
    bool isTrue(const Test& test) const;

    /// "640 360 ..." or "name ...": takes it off the front.
    Vec2 takePlace(std::string& rest) const;
    /// The next word, or all of what is between quotes; empty at the end.
    static std::string takeWord(std::string& rest);
    static float takeNumber(std::string& rest);

    /// The object, component or other thing that this names and that has the member or operation.
    Described ownerOf(std::string_view path, std::string_view member) const;
    /// All that there is to know about an object or a component, or a single value.
    Value describe(std::string_view path) const;

    /// A finger, or the left button of a mouse, which moves there first.
    static void point(PointerEvent::Kind kind, Vec2 position, Vec2 delta = {});
    Task<> tapAt(Vec2 position);
    /// One of several fingers on a phone; what it does next ends its way.
    void touch(int finger, PointerEvent::Kind kind, Vec2 position);
    Task<> moveTouch(int finger, Vec2 to, float duration);
    Vec2 positionOf(int finger) const;

private:
    std::optional<Described> find(std::string_view path, std::string_view member) const;

    struct Finger
    {
        Vec2 position;
        int steps = 0; // that it was told
    };

    std::map<std::string, Step> steps;
    std::vector<Source> sources;
    std::map<int, Finger> fingers; // those that are down
};

} // namespace engine
