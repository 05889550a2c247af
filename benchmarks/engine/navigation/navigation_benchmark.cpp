/*
 * Times how long a NavigationSurface takes to become ready in a town of 3,000 boxes, while frames
 * go on at a given rate. The clock starts after the town is built, so only the waiting counts.
 */
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/surface.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <random>
#include <thread>

using namespace engine;

/// How long people stand around when a scene begins: a town of 250 tiles, at so many frames a second.
static void WalkableTown(benchmark::State& state)
{
    const std::chrono::duration<double> frame(1. / double(state.range(0)));
    for (auto _ : state) {
        Runtime runtime;
        // The fixed seed gives the same town in each run and at both rates.
        std::mt19937 random{7};
        std::uniform_real_distribution<float> across{-78, 78}, size{0.2f, 3};
        Object& town = Object::create("town");
        town.add<BoxCollider>().setSize({158, 1, 158});
        for (int i = 0; i < 3000; ++i) {
            Object& thing = Object::create("thing", &town);
            thing.setPosition({across(random), 1, across(random)});
            thing.add<BoxCollider>().setSize({size(random), size(random), size(random)});
        }
        const NavigationSurface& surface = town.add<NavigationSurface>();
        const auto begin = std::chrono::steady_clock::now();
        auto next = begin;
        while (!surface.isReady()) {
            the<Frame>().advance(float(frame.count()));
            // Waits for a point in time and not for a span, so the work within a frame doesn't add
            // to its length: at 30 a second, frames begin 33.3 ms apart.
            std::this_thread::sleep_until(next += std::chrono::duration_cast<std::chrono::nanoseconds>(frame));
        }
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
    }
}
BENCHMARK(WalkableTown)->Arg(30)->Arg(60)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
