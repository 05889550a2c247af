/*
 * Answers ray, line and sphere questions about the physics world, either at once or in batches
 * shared out to workers. The direct functions bring the world up to date, ask it, and turn the
 * share of the way into a distance. Batches wait in a list until startRays copies their queries
 * into one round; finishRays helps to cast what is left, waits, and hands each batch its hits. The
 * lists have no lock and belong to the main thread, while the atomics in RayWork coordinate the
 * workers.
 */
#include "engine/physics/queries.h"

#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/physics/physics.h"

#include <atomic>

namespace engine {

namespace {

constexpr float farthest = 10'000; // metres: where a ray without an end ends

Physics& world()
{
    Physics& physics = the<Physics>();
    physics.update();
    return physics;
}

Hit toHit(const Physics::RawHit& hit, float length)
{
    // A miss has share 1, which would read as a hit at the very end, so its distance becomes 0.
    return {hit.collider, hit.point, hit.normal, hit.collider ? hit.share * length : 0};
}

} // namespace

Hit castRay(const Ray& ray, float distance, LayerMask mask, Triggers triggers)
{
    // Cut before both uses: the end point stays finite, and the share refers to the same length.
    // With no distance given, a share of 0.25 means 2500 metres.
    distance = std::min(distance, farthest);
    return toHit(world().cast(ray.origin, ray.at(distance), {mask, triggers}), distance);
}

void castLine(Vec3 from, Vec3 to, std::vector<Hit>& hits, LayerMask mask, Triggers triggers)
{
    hits.clear();
    const float length = distance(from, to);
    world().castThrough(from, to, {mask, triggers}, [&](const Physics::RawHit& found) {
        const Hit hit = toHit(found, length);
        // One with several parts counts where it is hit first.
        for (Hit& other : hits)
            if (other.collider == hit.collider) {
                // Parts come in any order: hits at 5 and then 3 metres leave the one at 3.
                if (hit.distance < other.distance)
                    other = hit;
                return;
            }
        hits.push_back(hit);
    });
    std::sort(hits.begin(), hits.end(), [](const Hit& a, const Hit& b) { return a.distance < b.distance; });
}

bool isLineFree(Vec3 from, Vec3 to, LayerMask mask, Triggers triggers)
{
    return !world().cast(from, to, {mask, triggers}).collider;
}

Hit castSphere(const Ray& path, float radius, float distance, LayerMask mask, Triggers triggers)
{
    distance = std::min(distance, farthest);
    return toHit(world().sweep(btSphereShape(radius), path.origin, path.at(distance), {mask, triggers}), distance);
}

void overlapSphere(Vec3 center, float radius, std::vector<Ref<Collider>>& found, LayerMask mask, Triggers triggers)
{
    found.clear();
    world().overlap(btSphereShape(radius), center, {mask, triggers}, [&](Collider& collider, Vec3, float) {
        if (std::find(found.begin(), found.end(), &collider) == found.end())
            found.push_back(&collider);
    });
}

bool touchesSphere(Vec3 center, float radius, LayerMask mask, Triggers triggers)
{
    bool touches = false;
    world().overlap(btSphereShape(radius), center, {mask, triggers}, [&](Collider&, Vec3, float) { touches = true; });
    return touches;
}

// -------------------------------------------------------------------------------------------------------------- batches

/// What the workers cast. They take pieces of it until none is left; one that comes too late finds another round, and
/// leaves.
struct RayWork
{
    std::vector<RayBatch::Query> queries;
    std::vector<Physics::RawHit> hits;

    // Round and index share one number so that a single exchange checks both, and a late job
    // cannot take a piece of a newer round.
    std::atomic<std::uint64_t> next = 0; // the round, and in its lower half the first query that nobody has taken
    std::atomic<std::uint32_t> done = 0;
    std::uint32_t round = 0;

    void work(const Physics& physics, std::uint32_t itsRound, std::uint32_t count)
    {
        constexpr std::uint32_t piece = 32;
        for (;;) {
            std::uint64_t at = next;
            std::uint32_t first;
            do {
                first = std::uint32_t(at);
                if (at >> 32 != itsRound || first >= count)
                    return;
            } while (!next.compare_exchange_weak(at, at + piece));
            const std::uint32_t end = std::min(first + piece, count);
            // Calls the world directly, since castRay would update it while others read it.
            for (std::uint32_t i = first; i < end; ++i)
                hits[i] = physics.cast(queries[i].from, queries[i].to, {queries[i].mask, queries[i].triggers});
            done += end - first;
            done.notify_one();
        }
    }
};

namespace {

struct RayJob : Workers::Job
{
    // Round and count are copied now, as the shared ones may belong to a later round by the time
    // the job runs.
    RayJob(std::shared_ptr<RayWork> rays, const Physics& physics)
        : rays(std::move(rays)), physics(physics), round(this->rays->round), count(this->rays->queries.size())
    {
    }
    void run() override { rays->work(physics, round, count); }
    void deliver() override {}

    std::shared_ptr<RayWork> rays;
    const Physics& physics; // is there as long as the round lasts
    std::uint32_t round, count;
};

} // namespace

RayBatch::RayBatch() = default;

RayBatch::~RayBatch()
{
    clear();
}

void RayBatch::cast(std::span<const Query> rays)
{
    // Takes the batch out of a round still under way, so that old hits never meet the new queries.
    clear();
    queries.assign(rays.begin(), rays.end());
    if (!queries.empty())
        the<Physics>().add(*this);
}

void RayBatch::clear()
{
    if (isListed)
        the<Physics>().remove(*this);
    answers.clear();
}

void Physics::add(RayBatch& batch)
{
    batch.isListed = true;
    waitingBatches.push_back(&batch);
}

void Physics::remove(RayBatch& batch)
{
    batch.isListed = false;
    // Emptied in place, not erased: finishRays must still see a list with entries, or it would
    // return while workers are casting.
    for (auto* list : {&waitingBatches, &castBatches})
        std::replace(list->begin(), list->end(), &batch, static_cast<RayBatch*>(nullptr));
}

void Physics::startRays()
{
    if (waitingBatches.empty())
        return;
    update();
    finishRays();
    if (!rays)
        rays = std::make_shared<RayWork>();
    rays->queries.clear();
    for (RayBatch* batch : waitingBatches)
        if (batch) {
            // Batches of 3 and 5 queries start at 0 and 3.
            batch->first = rays->queries.size();
            rays->queries.insert(rays->queries.end(), batch->queries.begin(), batch->queries.end());
        }
    // finishRays has emptied castBatches, so the waiting list starts empty again.
    std::swap(waitingBatches, castBatches);
    rays->hits.resize(rays->queries.size());
    rays->done = 0;
    // Comes last because it opens the round: queries, hits and the count must be ready before
    // anyone can take a piece.
    rays->next = std::uint64_t(++rays->round) << 32;

    // A thousand take a worker less than a millisecond, and to wake one is the dearest part of it for the main thread.
    for (std::size_t i = 0; i <= rays->queries.size() / 1024; ++i)
        the<Workers>().begin(std::make_unique<RayJob>(rays, *this));
}

void Physics::finishRays()
{
    if (castBatches.empty())
        return;
    const auto count = std::uint32_t(rays->queries.size());
    // Helping here means the round ends even if no worker has begun.
    rays->work(*this, rays->round, count);
    // Pieces taken by workers may still be in progress when none are left to take, so the hits are
    // complete only once all are counted.
    for (std::uint32_t done = rays->done; done < count; done = rays->done)
        rays->done.wait(done);

    for (RayBatch* batch : castBatches) {
        if (!batch)
            continue; // it is gone
        batch->isListed = false;
        batch->answers.resize(batch->queries.size());
        for (std::size_t i = 0; i < batch->queries.size(); ++i) {
            const RayBatch::Query& query = batch->queries[i];
            batch->answers[i] = toHit(rays->hits[batch->first + i], distance(query.from, query.to));
        }
    }
    castBatches.clear();
}

} // namespace engine
