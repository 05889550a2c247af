/*
 * Measures what the interface costs per frame: a demo scene that stays still or changes in one
 * place, a list that scrolls, and the settling of the interface alone, without a window. Types are
 * registered before content is loaded, since content names them. The drawing benchmarks run one
 * frame before the loop, so that the first build is not timed, and call glFinish after each frame
 * so that the time includes the drawing.
 */
#include "Binder/RegisterTypes.h"
#include "XGUI/RegisterTypes.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/object_template.h"
#include "engine/scene/scenes.h"
#include "engine/ui/components.h"
#include "engine/ui/graphic.h"
#include "engine/ui/interface.h"
#include "engine/ui/scroll_view.h"
#include "engine/window/window.h"

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

using namespace nightlatch;

namespace {

// What happens before each timed frame. Comparing a case with Nothing gives the price of that
// single change.
enum class Change { Nothing, OnePlace, OneColor };

/// A window with a list of wares over the HUD, some 300 elements at 1280 x 720. The mark is 5 ms with the software
/// renderer; the window's first build may take longer.
void frames(benchmark::State& state, Change change)
{
    Runtime runtime;
    the<Window>().open("benchmark", {1280, 720}, true);
    registerInterfaceTypes(the<Types>());
    RegisterXGUITypes(the<Types>());
    RegisterBinderTypes(the<Types>());
    the<Scenes>().loadNow("scenes/demo_ui");
    the<Scenes>().findPath("Windows/Bag")->setActive(true);
    // Builds and draws everything once, outside the timing.
    the<Frame>().advance(0.01f);
    glFinish();
    Object& card = *the<Scenes>().find("Card 3");
    float step = 0;
    for (auto _ : state) {
        step += 0.1f;
        if (change == Change::OnePlace)
            card.setLocalRotation(Quat::euler({0, 0, step}));
        // Keeps the alpha between 0 and 1: a step of 0.1 gives about 0.55.
        if (change == Change::OneColor)
            card.findBelow<Graphic>()->color.a = 0.5f + 0.5f * std::sin(step);
        the<Frame>().advance(0.01f);
        // OpenGL may return before it has drawn. Without this wait the loop would time little more
        // than the handing over of commands.
        glFinish();
    }
    state.counters["elements"] = double(the<Scenes>().all<Graphic>(true).size());
    // Ends the scenes while the runtime, a local of this function, still exists.
    the<Scenes>().end();
}

BENCHMARK_CAPTURE(frames, unchanged, Change::Nothing)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(frames, one_turns, Change::OnePlace)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(frames, one_fades, Change::OneColor)->Unit(benchmark::kMillisecond)->UseRealTime();

/// A long list, such as the goods of a shop, while a finger moves it.
void scrolls(benchmark::State& state)
{
    Runtime runtime;
    the<Window>().open("benchmark", {1280, 720}, true);
    registerInterfaceTypes(the<Types>());
    RegisterXGUITypes(the<Types>());
    RegisterBinderTypes(the<Types>());
    // Two cells of 380 and a gap of 20 take 780 of the list's width of 800.
    const Value list = parseJson(R"({ "name": "Canvas", "components": { "Canvas": {} }, "children": [{ "name": "List",
        "components": { "RectTransform": { "size": [800, 600] }, "Image": { "color": "#00000000" }, "Mask": {},
            "ScrollView": { "content": "Rows" } },
        "children": [{ "name": "Rows", "components": { "RectTransform": { "anchors": "top wide", "size": [0, 900] },
            "GridLayout": { "cellSize": [380, 92], "spacing": [20, 14] }, "ContentSizeFitter": { "fitsHeight": true } } }] }] })",
                                 "list");
    Object& canvas = createFrom(list, "list", nullptr, true);
    Object& rows = *the<Scenes>().find("Rows");
    // Loaded once and instantiated as often as the benchmark's argument says, 10 or 200 times.
    const auto row = ObjectTemplate::load("ui/parts/shop_row");
    for (int i = 0; i < state.range(0); ++i)
        row->instantiate(&rows);
    the<Frame>().advance(0.01f);
    glFinish();
    auto& view = *canvas.findBelow<ScrollView>();
    float position = 0;
    for (auto _ : state) {
        // Moves on by 0.003 a frame and starts again near 0 after some 333 frames, so the position
        // stays below 1 however long the benchmark runs.
        position = std::fmod(position + 0.003f, 1.f);
        view.setPosition({0, position});
        the<Frame>().advance(0.01f);
        glFinish();
    }
    canvas.destroyNow();
}
BENCHMARK(scrolls)->Arg(10)->Arg(200)->Unit(benchmark::kMillisecond)->UseRealTime();

/// What each frame costs while nothing changes: a look at everything.
void settle(benchmark::State& state)
{
    Runtime runtime;
    registerInterfaceTypes(the<Types>());
    RegisterXGUITypes(the<Types>());
    RegisterBinderTypes(the<Types>());
    the<Scenes>().loadNow("scenes/demo_ui");
    the<Scenes>().findPath("Windows/Bag")->setActive(true);
    for (auto _ : state)
        the<Interface>().settle();
    the<Scenes>().end();
}
BENCHMARK(settle)->Unit(benchmark::kMicrosecond);

} // namespace
