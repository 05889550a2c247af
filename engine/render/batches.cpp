/*
 * Turns the things on a tableau into instances and batches that can each be drawn with one call.
 * Both ways of collecting pick spheres inside a frustum, pack what belongs together into `order`,
 * sort by it, and open a new batch where neighbours differ. For the view, lamps get numbers and
 * cells get lists of them when first needed, and these hold until the next collect(). Both ways
 * fill the same `batches` and `instances`, so one result has to be used before the next is made.
 */
#include "engine/render/batches.h"

#include "engine/render/shaders.h"

#include <cstring>

namespace engine {

namespace {

constexpr float detailDistance = 30; // beyond it things have no pattern and no shadow, and 4 lamps
constexpr float smallestSeen = 480;  // a thing disappears at so many times its radius

} // namespace

// The last match wins, so far shapes have to stand in order of rising distance. With some beyond
// 20 and 50, a distance of 60 gives the second, and exactly 20 still gives the shape itself.
int Batches::shapeAt(const Tableau& tableau, int shape, float distance)
{
    int seen = shape;
    for (const auto& far : tableau.catalogue.builtForm(shape).far)
        if (distance > far.beyond)
            seen = far.shape;
    return seen;
}

std::uint8_t Batches::numberOf(Tableau::Id lamp)
{
    std::uint8_t& number = lampNumbers[lamp];
    // 0 means not numbered yet; two places in `lamps` are taken from the start, so the first lamp
    // gets 2. Once the row is full, further lamps get 1, which stays dark.
    if (!number && lamps.size() < std::size_t(shaders::mostLights)) {
        number = std::uint8_t(lamps.size());
        lamps.push_back(lamp);
    }
    return number ? number : 1;
}

const Batches::CellList& Batches::lampsOf(Tableau& tableau, std::uint16_t cell, Tableau::Id shadowLamp)
{
    CellList& own = cellLists[cell];
    if (own.isKnown)
        return own;
    own = {0, true, 0, {}};
    const LightCells::Cell& lit = tableau.cells.lit(cell, tableau.lamps.all);
    std::uint8_t numbers[8];
    int count = 0;
    for (int i = 0; i < lit.count; ++i)
        if (lit.lamps[i] != shadowLamp)
            numbers[count++] = numberOf(lit.lamps[i]);
    // Taken before the sort, so far things get the first four in the cell's own order.
    own.farCount = std::uint8_t(std::min(count, 4));
    std::copy_n(numbers, own.farCount, own.farLamps);

    // Neighbours under the same lamps share their list, whatever the order.
    std::fill(numbers + count, numbers + 8, std::uint8_t(1));
    std::sort(numbers, numbers + count);
    // Lamps 5, 3 and 4 are now 3, 4, 5 and five times 1, with a count of 4. No lamp at all still
    // counts as 2, since 0 marks the far list.
    List list{0, count <= 2 ? 2 : count <= 4 ? 4 : 8, lit.here};
    std::memcpy(&list.lamps, numbers, 8);
    // List 0 belongs to the far things and must not be matched.
    std::size_t i = 1;
    while (i < lists.size() && (lists[i].lamps != list.lamps || lists[i].here != list.here))
        ++i;
    if (i == lists.size())
        lists.push_back(list);
    own.list = std::int16_t(i);
    return own;
}

void Batches::collect(Tableau& tableau, const Eye& eye, Tableau::Id shadowLamp)
{
    const Frustum frustum(eye.matrix());
    chosen.clear();
    batches.clear();
    instances.clear();
    lists.assign(1, {0, 0});
    lamps.assign(2, Tableau::none);
    lampNumbers.assign(tableau.lamps.all.size(), 0);
    cellLists.assign(tableau.cells.count(), {});

    for (Tableau::Id i = 0; i < tableau.spheres.size(); ++i) {
        const Sphere& sphere = tableau.spheres[i];
        if (sphere.radius < 0)
            continue;
        const Tableau::Thing& thing = tableau.things[i];
        const bool isInHands = (1u << thing.layer) & eye.handLayers;
        if (!isInHands && !frustum.sees(sphere.center, sphere.radius))
            continue;
        const float middle = distance(sphere.center, eye.position);
        const float most = eye.cullDistances[thing.layer];
        // The size is judged from the centre, the layer's limit from the nearest point. A radius
        // of 0.05 is gone beyond 24 metres.
        if (middle > sphere.radius * smallestSeen || (most > 0 && middle - sphere.radius > most))
            continue;
        const float nearest = middle - sphere.radius;
        const auto kind = isInHands ? Batch::InHands : thing.isWet ? Batch::Wet : Batch::Dry;
        // Near things number their lamps in this loop, far ones only in the next, so the near come
        // first when numbers run short.
        const auto list = nearest < detailDistance ? std::uint64_t(lampsOf(tableau, thing.cell, shadowLamp).list) : 0;
        // From the top: 2 bits of kind, 22 of list, 16 of shape, 24 of distance in 64ths of a
        // metre. The cap of 16 million is below 2^24, so distance can't spill into the shape; 10
        // metres are 640.
        chosen.push_back({std::uint64_t(kind) << 62 | list << 40 |
                              std::uint64_t(shapeAt(tableau, thing.shape, nearest)) << 24 |
                              std::uint64_t(std::min((middle + sphere.radius) * 64, 16e6f)),
                          i});
    }
    std::sort(chosen.begin(), chosen.end());

    for (const Chosen& c : chosen) {
        const auto kind = Batch::Kind(c.order >> 62);
        const int shape = int(c.order >> 24 & 0xffff);
        const List& list = lists[c.order >> 40 & 0x3fffff];
        const float farthest = float(c.order & 0xffffff) / 64;
        if (batches.empty() || batches.back().shape != shape || batches.back().kind != kind ||
            batches.back().lamps != list.lamps || batches.back().lampCount != list.count ||
            batches.back().here != list.here)
            batches.push_back({kind, shape, std::uint32_t(instances.size()), 0, list.lamps, list.count, 0, list.here});
        ++batches.back().count;
        // Distances rise within a batch, so the last thing leaves the greatest.
        batches.back().farthest = farthest;
        Instance& instance = instances.emplace_back(tableau.instances[c.thing]);
        if (!list.count) {
            // This may make `lists` grow and leave `list` dangling, so `list` must not be read
            // after it.
            const CellList& own = lampsOf(tableau, tableau.things[c.thing].cell, shadowLamp);
            instance.color.a = own.farCount;
            std::copy_n(own.farLamps, 4, instance.lamps);
        }
    }
    // The instances stay where they are, since `first` tells each batch where its own begin.
    std::sort(batches.begin(), batches.end(), [](const Batch& a, const Batch& b) {
        return a.kind != b.kind ? a.kind < b.kind : a.farthest < b.farthest;
    });
}

// Shape alone is the key here, as no lamps are chosen for casters; `lamps` stays as collect() left
// it. A `smallest` of 0 or more also drops the negative radii.
void Batches::collectCasters(Tableau& tableau, const Mat4& matrix, Vec3 eye, float smallest, float coarseness,
                             bool haveMoved)
{
    const Frustum frustum(matrix);
    chosen.clear();
    batches.clear();
    instances.clear();
    for (Tableau::Id i = 0; i < tableau.spheres.size(); ++i) {
        const Sphere& sphere = tableau.spheres[i];
        const Tableau::Thing& thing = tableau.things[i];
        if (thing.hasMoved != haveMoved || !thing.castsShadow || sphere.radius < smallest ||
            !frustum.sees(sphere.center, sphere.radius))
            continue;
        const float nearest = distance(sphere.center, eye) - sphere.radius;
        chosen.push_back({std::uint64_t(shapeAt(tableau, thing.shape, nearest * coarseness)), i});
    }
    std::sort(chosen.begin(), chosen.end());
    for (const Chosen& c : chosen) {
        if (batches.empty() || batches.back().shape != int(c.order))
            batches.push_back({Batch::Dry, int(c.order), std::uint32_t(instances.size()), 0});
        ++batches.back().count;
        instances.push_back(tableau.instances[c.thing]);
    }
}

} // namespace engine
