#pragma once

#include "engine/core/owner.h"
#include "engine/core/values.h"

namespace engine {

/// The program itself: it opens the window, lets one frame follow the other, and ends everything in order.
///
///     int main(int count, char** arguments)
///     {
///         Runtime runtime;
///         App& app = the<App>();
///         if (!app.readArguments(count, arguments))
///             return 0;
///         registerTypes(the<Types>());
///         app.open("Nightlatch");
///         the<Scenes>().load("scenes/menu").detach();
///         return app.run();
///     }
class App : public Owner
{
public:
    /// --hidden           draws without showing a window
    /// --pictures         the same, but only what a script takes pictures of: much faster
    /// --no-window        does not draw at all
    /// --phone            the mouse is a finger
    /// --size 1280x720    of the window, in pixels
    /// --step 0.02        each frame lasts so many seconds, and the next one follows as soon as the work that it began
    /// is done; the device's clock goes by them too, so that no slow machine makes it later
    /// --script FILE      does what the file says: see engine/app/script.h
    /// --services FILE    plays a store and advertisements: see engine/services/played.h
    /// --help             says all this; false, since nothing else is wanted
    ///
    /// Throws std::invalid_argument for anything else.
    bool readArguments(int count, const char* const* arguments);

    enum class Show : std::uint8_t { Window, Hidden, Nothing };
    Show show = Show::Window;
    Vec2i size{1280, 720};
    float step = 0; // 0 follows the real time
    std::string script, services;
    bool onlyPictures = false;

    void open(const std::string& title);

    /// Runs frames until somebody quits, ends the scenes, and waits for the work they left. Returns the program's exit
    /// code.
    int run();
    /// After the frame at hand. The first code counts.
    void quit(int code = 0);
    bool isRunning() const { return running; }

private:
    void waitForNextFrame(double sinceLast) const;
    bool running = true;
    int exitCode = 0;
};

} // namespace engine
