#include "Game/Start/GameTypes.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/core/types.h"
#include "engine/render/camera.h"
#include "engine/render/outline.h"
#include "engine/render/scenery.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"
#include "engine/window/window.h"

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

/// Whole frames at 1280 x 720, with every lamp, the shadow and an outline. The marks, for eight idle cores and the
/// software renderer: the room 30 frames a second, the street 25. By day, somebody walks while the sun goes on.
void frames(benchmark::State& state, const char* scene, const char* outlined, bool isDay)
{
    Runtime runtime;
    the<Window>().open("benchmark", {1280, 720}, true);
    registerEngineTypes(the<Types>());
    nightlatch::RegisterGameTypes(the<Types>()); // what stands in the scenes is the game's
    the<Scenery>();
    the<Scenes>().loadNow(scene);
    Object& chosen = *the<Scenes>().find(outlined);
    chosen.add<Outline>();
    the<Frame>().advance(0.01f);
    glFinish();
    Object& camera = *the<Scenes>().find("Camera");
    const Vec3 start = camera.position(), walkStart = chosen.position();
    float step = 0;
    for (auto _ : state) {
        camera.setPosition(start + Vec3{std::sin(step += 0.1f) * 0.05f, 0, 0});
        if (isDay) {
            chosen.setPosition(walkStart + Vec3{0, 0, std::sin(step * 0.1f)});
            the<Scenery>().setHour(14 + step * 0.005f);
        }
        the<Frame>().advance(0.01f);
        glFinish();
    }
    const auto& numbers = the<Scenery>().renderer.numbers();
    state.counters["things"] = double(numbers.things);
    state.counters["calls"] = double(numbers.calls);
    state.counters["triangles"] = double(numbers.triangles);
    state.counters["frames/s"] = benchmark::Counter(double(state.iterations()), benchmark::Counter::kIsRate);
    the<Scenes>().end();
}

BENCHMARK_CAPTURE(frames, room, "scenes/demo_room", "Old radio", false)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(frames, street, "scenes/demo_street", "Walker", false)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(frames, street_by_day, "scenes/demo_street", "Walker", true)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();

} // namespace
