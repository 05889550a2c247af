/*
 * Carries the program from its arguments to its exit code. readArguments stores the options, open
 * sets up services and window by them, and run advances frames until quit clears a flag, so they
 * are called in this order. Frames follow either the steady clock, with a wait between them, or a
 * fixed step, which also moves the clock that the program sees. Without drawing, the window is
 * neither opened nor presented.
 */
#include "engine/app/app.h"

#include "engine/app/script.h"
#include "engine/core/dates.h"
#include "engine/core/frame.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/input/input.h"
#include "engine/scene/scenes.h"
#include "engine/services/services.h"
#include "engine/window/window.h"

#include <chrono>
#include <cstdio>
#include <stdexcept>
#include <thread>

namespace engine {

namespace {

double now()
{
    // The steady clock doesn't jump when the system's time is changed. Only differences between
    // two results mean anything.
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Has to be kept in step with the names that readArguments knows.
constexpr const char* help = R"(--size 1280x720   size of the window
--phone           the mouse is a finger, with the controls on the screen
--hidden          draws without a window
--pictures        the same, but only what a script takes pictures of: much faster
--no-window       does not draw at all
--script FILE     plays the steps in a file
--step 0.05       each frame lasts so many seconds, however long it took
--services FILE   plays a store and advertisements
)";

Vec2i readSize(const std::string& text)
{
    Vec2i size;
    char more;
    // The last conversion catches whatever follows the size: "1280x720" fills two values, while
    // "1280x720p" fills three and is refused.
    if (std::sscanf(text.c_str(), "%dx%d%c", &size.x, &size.y, &more) != 2 || size.x <= 0 || size.y <= 0)
        throw std::invalid_argument("--size: expected something like 1280x720, found " + text);
    return size;
}

float readStep(const std::string& text)
{
    float step = 0;
    char more;
    // The negated range refuses NaN as well. 0 is allowed and means real time.
    if (std::sscanf(text.c_str(), "%f%c", &step, &more) != 1 || !(step >= 0 && step <= 1000))
        throw std::invalid_argument("--step: expected something like 0.05, found " + text);
    return step;
}

} // namespace

bool App::readArguments(int count, const char* const* arguments)
{
    // Starts at 1, since the first argument is the program's own name.
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        // Moves i on, so that the loop doesn't take the value for an option. The name was copied
        // before and still fits the message.
        const auto next = [&]() -> std::string {
            if (++i == count)
                throw std::invalid_argument(name + " needs something after it");
            return arguments[i];
        };
        if (name == "--help") {
            std::fputs(help, stdout);
            return false;
        }
        if (name == "--hidden")
            show = Show::Hidden;
        else if (name == "--pictures") {
            show = Show::Hidden;
            onlyPictures = true;
        } else if (name == "--no-window")
            show = Show::Nothing;
        else if (name == "--phone")
            the<Input>().isMobile = true;
        else if (name == "--size")
            size = readSize(next());
        else if (name == "--step")
            step = readStep(next());
        else if (name == "--script")
            script = next();
        else if (name == "--services")
            services = next();
        else
            throw std::invalid_argument("there is no " + name + "; --help says what there is");
    }
    return true;
}

void App::open(const std::string& title)
{
    the<Input>();
    the<Scenes>();
    the<Services>().mayOpenWindows = show == Show::Window;
    // Comes before the return below, so that played services also work without a window.
    if (!services.empty())
        the<Services>().play(services);
    if (show == Show::Nothing)
        return;
    Window& window = the<Window>();
    window.open(title, size, show == Show::Hidden);
    // With --pictures the window begins as unwatched; later changes in whether it is seen set the
    // flag anew.
    window.isWatched = !onlyPictures;
    window.closed.connect(*this, [this] { quit(); });
    window.seenChanged.connect(*this, [&window](bool isSeen) { window.isWatched = isSeen; });
}

int App::run()
{
    std::optional<DateTime>& clock = the<Clock>().played;
    if (step > 0) {
        // Starts at the present time and from then on moves by the steps alone. With the fixed
        // seed, random numbers don't differ from run to run by their seed.
        clock = the<Clock>().utcNow();
        the<Random>().seed(1);
    }
    // Started after clock and seed are set, so that its first steps already find them.
    if (!script.empty())
        the<Script>().run(script).detach();
    Frame& frame = the<Frame>();
    for (double last = now(); running;) {
        if (step > 0) {
            the<Workers>().settle(); // no frame runs ahead of the disk
            *clock += TimeSpan::seconds(step);
            frame.advance(step);
        } else {
            // Waits before the time is taken, so the wait counts as part of the frame's length.
            waitForNextFrame(now() - last);
            const double present = now();
            frame.advance(float(present - last));
            last = present;
        }
        if (show != Show::Nothing)
            the<Window>().present();
    }
    the<Scenes>().end();
    the<Workers>().finish();
    return exitCode;
}

// A window that can be seen waits for the screen, which alone knows when it shows the next picture. Only where it
// doesn't, as on some devices or while it is covered, there is something left to wait for here.
void App::waitForNextFrame(double sinceLast) const
{
    const int target = the<Frame>().targetRate;
    // The shortest time between frames. Without a visible window it follows the target rate, or 60
    // if there is none: a target of 30 gives about 33 ms. A window that nobody watches gets ten
    // frames a second. Otherwise a tenth is taken off: at a pace of 60 that is 15 ms instead of
    // 16.7, so that the sleep ends before the screen is due.
    const double shortest = show != Show::Window       ? 1. / (target > 0 ? target : 60)
                            : !the<Window>().isWatched ? 0.1
                                                       : 0.9 / the<Window>().keepPace(target);
    // A frame that took longer than this is followed by the next one at once.
    if (sinceLast < shortest)
        std::this_thread::sleep_for(std::chrono::duration<double>(shortest - sinceLast));
}

void App::quit(int code)
{
    if (running)
        exitCode = code;
    running = false;
}

} // namespace engine
