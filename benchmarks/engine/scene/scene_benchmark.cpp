// What scene objects cost the engine, without what their components do.
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/scenes.h"

#include <benchmark/benchmark.h>
#include <cstdlib>
#include <new>

using namespace engine;

// A steady frame allocates nothing.
static std::size_t allocations = 0;
// Takes the place of the global operator new in the whole program, so what libraries allocate
// through it counts as well. By default, new[] ends here too.
[[gnu::noinline]] void* operator new(std::size_t size)
{
    ++allocations;
    if (void* const memory = std::malloc(size))
        return memory;
    // Callers of this form of new don't test for null, so it has to throw.
    throw std::bad_alloc();
}
// Must match the malloc in operator new, as must the sized form below.
[[gnu::noinline]] void operator delete(void* memory) noexcept
{
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept
{
    std::free(memory);
}

namespace {

// Has no onUpdate(), so it stands for components that should cost a steady frame nothing.
struct Resting : Component
{
    Vec3 anchor;
    Ref<Object> neighbour;
    void describe(Description& d) { d.authored(NAMED(anchor, neighbour)); }
};

// One object in ten gets it, which makes the 500 that update.
struct Moving : Component
{
    int frames = 0;
    void onUpdate() override { ++frames; }
    void describe(Description&) {}
};

/// 5,000 objects of 3 components, of which 500 update.
void fill(Object& room)
{
    for (int i = 0; i < 5000; ++i) {
        Object& object = Object::create("object", &room);
        object.add<Resting>();
        object.add<Resting>();
        if (i % 10 == 0)
            object.add<Moving>();
        else
            object.add<Resting>();
    }
}

// The engine's share of a frame: aim below 0.2 ms.
void steadyFrame(benchmark::State& state)
{
    Runtime runtime;
    fill(Object::create("room"));
    // The first frames may still start components and let buffers grow. They pass before the count
    // is taken.
    for (int i = 0; i < 3; ++i)
        the<Frame>().advance(0.02f);
    const std::size_t before = allocations;
    for (auto _ : state)
        the<Frame>().advance(0.02f);
    // The sum over all iterations, not per frame: a single allocation in each of 1,000 frames
    // shows as 1000.
    state.counters["allocations"] = double(allocations - before);
}
BENCHMARK(steadyFrame)->Unit(benchmark::kMicrosecond);

// Times copying and destroying together. destroyNow() keeps the copies from piling up until a
// frame comes, as none is advanced here.
void cloneRoom(benchmark::State& state)
{
    Runtime runtime;
    Object& room = Object::create("room", nullptr, false);
    fill(room);
    for (auto _ : state)
        room.clone().destroyNow();
}
BENCHMARK(cloneRoom)->Unit(benchmark::kMicrosecond);

// From parsed content: rooms of 50 objects that refer to each other.
void loadScene(benchmark::State& state)
{
    Runtime runtime;
    // The text below names both components, so their types must be known before it is loaded.
    the<Types>().add<Resting, Moving>();
    std::string text = "[";
    for (int i = 0; i < 5000; ++i) {
        // Each 50th object begins a room. At 0 the first one opens; at 50 the list of room0 closes
        // and room1 opens; in between, a comma parts the objects. The last room is closed where
        // the text is parsed.
        if (i % 50 == 0)
            text +=
                (i ? "] }, { \"name\": \"room" : "{ \"name\": \"room") + std::to_string(i / 50) + "\", \"children\": [";
        else
            text += ", ";
        // The names begin again at object0 in each room, so "object7" is there 100 times in the
        // scene.
        text +=
            "{ \"name\": \"object" + std::to_string(i % 50) + R"(", "position": [1, 2, 3], "components": { "Moving": {},
            "Resting": { "anchor": [1, 2, 3], "neighbour": "object7" }, "Resting 2": { "neighbour": "." } } })";
    }
    // Parsed once, outside the loop, so the time is that of building the objects.
    const Value content = parseJson(text + "] }]");
    for (auto _ : state)
        the<Scenes>().loadNow("benchmark", content);
}
BENCHMARK(loadScene)->Unit(benchmark::kMicrosecond);

// A parent that moves, and everybody who wants to know where they are.
void moveAll(benchmark::State& state)
{
    Runtime runtime;
    Object& room = Object::create("room");
    fill(room);
    float x = 0;
    for (auto _ : state) {
        // Another position each time, so that no matrix from the last iteration still holds for
        // the children.
        room.setPosition({++x, 0, 0});
        for (const auto& object : room.children())
            benchmark::DoNotOptimize(object->matrix());
    }
}
BENCHMARK(moveAll)->Unit(benchmark::kMicrosecond);

} // namespace
