#include "engine/app/app.h"

#include "engine/app/script.h"
#include "engine/core/content.h"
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
#include <stdexcept>
#include <thread>

namespace engine {

namespace {

double now()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

Vec2i readSize(const std::string& text)
{
    const auto cross = text.find('x');
    const Value size =
        cross == text.npos ? Value() : parseJson('[' + text.substr(0, cross) + ',' + text.substr(cross + 1) + ']');
    Vec2i result;
    readValue(typeOf<Vec2i>, &result, size, "", "--size");
    if (result.x <= 0 || result.y <= 0)
        throw std::invalid_argument("--size: expected something like 1280x720, found " + text);
    return result;
}

} // namespace

void App::readArguments(int count, const char* const* arguments)
{
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        const auto next = [&]() -> std::string {
            if (++i == count)
                throw std::invalid_argument(name + " needs something after it");
            return arguments[i];
        };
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
            readValue(typeOf<float>, &step, parseJson(next()), "", name);
        else if (name == "--script")
            script = next();
        else if (name == "--services")
            services = next();
        else
            throw std::invalid_argument(
                "there is no " + name +
                ", only --hidden, --pictures, --no-window, --phone, --size, --step, --script and --services");
    }
}

void App::open(const std::string& title)
{
    the<Input>();
    the<Scenes>();
    the<Services>().mayOpenWindows = show == Show::Window;
    if (!services.empty())
        the<Services>().play(services);
    if (show == Show::Nothing)
        return;
    Window& window = the<Window>();
    window.open(title, size, show == Show::Hidden);
    window.isWatched = !onlyPictures;
    window.closed.connect(*this, [this] { quit(); });
}

int App::run()
{
    std::optional<DateTime>& clock = the<Clock>().played;
    if (step > 0) {
        clock = the<Clock>().utcNow();
        the<Random>().seed(1);
    }
    if (!script.empty())
        the<Script>().run(script).detach();
    Frame& frame = the<Frame>();
    for (double last = now(); running;) {
        if (step > 0) {
            the<Workers>().settle(); // no frame runs ahead of the disk
            *clock += TimeSpan::seconds(step);
            frame.advance(step);
        } else {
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

// A visible window sets the pace itself, but not while it is covered.
void App::waitForNextFrame(double sinceLast) const
{
    const int target = the<Frame>().targetRate;
    const double shortest = 1. / (target > 0 ? target : show == Show::Window ? 240 : 60);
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
