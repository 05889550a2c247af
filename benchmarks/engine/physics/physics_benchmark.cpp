/*
 * Measures rays and physics steps in a street that a fixed seed makes alike each time. SightRays
 * casts in batches within a frame and takes off the time spent drawing, SingleRays casts the same
 * rays one by one, and StreetStep times whole frames with moving things and resting crates.
 */
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/physics/queries.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scenes.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <random>
#include <thread>

using namespace engine;

namespace {

/// A street of houses: 5,000 colliders, a fifth of them triggers.
struct Street
{
    Street()
    {
        for (int i = 0; i < 5000; ++i) {
            Object& object = Object::create("thing");
            // Values in braces are made from left to right, so the same seed gives the same
            // places. As arguments of a plain call, their order would be open.
            object.setPosition({across(random), height(random), across(random)});
            object.setRotation(Quat::euler({0, across(random), 0}));
            BoxCollider& collider = object.add<BoxCollider>();
            collider.setSize({size(random), size(random), size(random)});
            collider.setTrigger(i % 5 == 0);
        }
        // One frame before anybody asks, so that the new colliders have been through a step.
        the<Frame>().advance(0.02f);
    }
    // Declared first, so it is there before the constructor makes objects and goes after the other
    // members.
    Runtime runtime;
    std::mt19937 random{7};
    std::uniform_real_distribution<float> across{-100, 100}, height{0, 6}, size{0.2f, 3};
};

/// 48 sight rays up to 15 m long for each of 40 residents.
struct Residents
{
    // Goes on with the random numbers of the street, so both ray benchmarks get equal rays only if
    // they make their Street and Residents in the same way.
    explicit Residents(Street& street) : sights(40), rays(40)
    {
        std::uniform_real_distribution<float> away(-9, 9);
        for (auto& own : rays) {
            const Vec3 head{street.across(street.random), 1.6f, street.across(street.random)};
            for (int i = 0; i < 48; ++i)
                own.push_back({head, head + Vec3{away(street.random), away(street.random) / 9, away(street.random)}});
        }
    }
    std::vector<RayBatch> sights;
    std::vector<std::vector<RayBatch::Query>> rays;
};

} // namespace

/// What the batch costs the main thread when it has something else to do meanwhile, such as drawing.
static void SightRays(benchmark::State& state)
{
    Street street;
    Residents residents(street);
    int seen = 0;
    // Reads the hits of the batch cast a frame ago before it casts the next one, so the rays have
    // the rest of the frame to run.
    const auto ask = [&] {
        for (std::size_t i = 0; i < residents.sights.size(); ++i) {
            for (const Hit& hit : residents.sights[i].hits())
                seen += bool(hit);
            residents.sights[i].cast(residents.rays[i]);
        }
    };
    Owner owner;
    using Clock = std::chrono::steady_clock;
    Clock::duration drawing{};
    the<Frame>().on(Phase::Update, owner, ask);
    the<Frame>().on(Phase::Draw, owner, [&] {
        const auto start = Clock::now();
        // Stands for the drawing, during which the main thread has no need of the rays.
        std::this_thread::sleep_for(std::chrono::milliseconds(4));
        drawing += Clock::now() - start;
    });
    for (auto _ : state) {
        // Set back for each frame, since it is taken off that frame's time. If a frame takes 4.3
        // ms and the drawing 4.1 ms, 0.2 ms count.
        drawing = {};
        const auto start = Clock::now();
        the<Frame>().advance(0.001f);
        state.SetIterationTime(std::chrono::duration<double>(Clock::now() - start - drawing).count());
    }
    state.counters["seen"] = benchmark::Counter(seen, benchmark::Counter::kAvgIterations);
}
BENCHMARK(SightRays)->UseManualTime()->Iterations(300)->Unit(benchmark::kMicrosecond);

/// The same rays one after the other, as a peer.
static void SingleRays(benchmark::State& state)
{
    Street street;
    Residents residents(street);
    // One iteration is 40 x 48 = 1,920 rays, as many as a frame of SightRays casts.
    for (auto _ : state)
        for (const auto& own : residents.rays)
            for (const RayBatch::Query& ray : own)
                benchmark::DoNotOptimize(
                    castRay({ray.from, normalized(ray.to - ray.from)}, distance(ray.from, ray.to)));
}
BENCHMARK(SingleRays)->Unit(benchmark::kMicrosecond);

/// A step of the whole street, while 20 crates lie still and a few things are moved by code.
static void StreetStep(benchmark::State& state)
{
    Street street;
    for (int i = 0; i < 20; ++i) {
        Object& crate = Object::create("crate");
        crate.setPosition({i * 2.f, 10, 200});
        crate.add<BoxCollider>();
        crate.add<RigidBody>();
    }
    Object& floor = Object::create("floor");
    // Far from the street, which ends near z = 100. The top of the floor is at 8.5, so the crates
    // above it fall only a little.
    floor.setPosition({0, 8, 200});
    floor.add<BoxCollider>().setSize({200, 1, 20});
    std::vector<Object*> moved;
    for (int i = 0; i < 20; ++i)
        moved.push_back(the<Scenes>().current().objects()[std::size_t(i)].get());
    // 6 seconds for the crates to land and come to rest before the clock starts.
    for (int i = 0; i < 300; ++i)
        the<Frame>().advance(0.02f);
    for (auto _ : state) {
        // A millimetre each time, enough to make the position new in each step while the street
        // stays much the same.
        for (Object* object : moved)
            object->setPosition(object->position() + Vec3{0.001f, 0, 0});
        the<Frame>().advance(0.02f);
    }
}
BENCHMARK(StreetStep)->Unit(benchmark::kMicrosecond);
