/*
 * Builds the collision boxes of a prop from the parts that its renderer shows. Each part's form
 * gives boxes in its own space: those left of its walls, or else its bounds. solidBoxes() scales,
 * turns and repeats them, then drops the small ones, and PropCollider hands the result to
 * MeshCollider.
 */
#include "engine/props/prop_collider.h"

#include "engine/core/describe.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/scenery.h"

#include <set>

namespace engine {

namespace {

constexpr float smallestVolume = 0.003f; // cubic metres
constexpr float sheetDepth = 0.1f;       // of floors and ceilings, behind the side that is seen

// Column by column between the edges of the holes.
void addWall(const WallPiece& wall, std::vector<Bounds>& boxes)
{
    // A set sorts the edges and merges equal ones. A wall 4 wide with a door from -0.5 to 0.5
    // gives the columns -2 to -0.5, -0.5 to 0.5 and 0.5 to 2. If the door is 2 high and the wall
    // 2.5, the middle column keeps just the box from 2 to 2.5.
    std::set<float> edges{-wall.width / 2, wall.width / 2};
    std::vector<Rect> holes = wall.holes;
    // From low to high, as `bottom` climbs from hole to hole within a column.
    std::sort(holes.begin(), holes.end(), [](const Rect& a, const Rect& b) { return a.y < b.y; });
    for (const Rect& hole : holes)
        edges.insert({hole.x, hole.x + hole.width});
    for (auto right = std::next(edges.begin()); right != edges.end(); ++right) {
        const float left = *std::prev(right);
        float bottom = 0;
        const auto addUpTo = [&](float top) {
            if (top > bottom)
                boxes.push_back({{left, bottom, 0}, {*right, top, wall.thickness}});
        };
        for (const Rect& hole : holes)
            if (hole.x < *right && hole.x + hole.width > left) {
                addUpTo(hole.y);
                // The max keeps a hole that ends lower than an overlapping one from pulling
                // `bottom` down again.
                bottom = std::max(bottom, hole.y + hole.height);
            }
        addUpTo(wall.height);
    }
}

std::vector<Bounds> boundsOf(const Catalogue::Form& form)
{
    std::vector<Bounds> boxes;
    for (const WallPiece& wall : form.shape.walls)
        addWall(wall, boxes);
    if (boxes.empty())
        boxes.push_back(form.bounds);
    return boxes;
}

// A negative size, which mirrors a part, still has a volume.
float volumeOf(const MeshCollider::Box& box)
{
    return std::abs(box.size.x * box.size.y * box.size.z);
}

} // namespace

std::vector<MeshCollider::Box> solidBoxes(const Assembly& assembly)
{
    std::vector<MeshCollider::Box> boxes;
    Catalogue& catalogue = the<Scenery>().tableau.catalogue;
    for (const Part& part : assembly.parts) {
        const Catalogue::Form& form = catalogue.form(assembly.shapeOf(part, catalogue));
        const Quat rotation = Quat::euler(part.rotation);
        for (const Bounds& bounds : boundsOf(form)) {
            Vec3 center = bounds.center() * part.size, size = bounds.size() * part.size;
            // A flat sheet of more than a square metre gets depth on its hidden side: with the
            // normal up, the centre sinks by 0.05 and the top stays where it is seen. Smaller
            // sheets keep a volume of 0 and count as small below.
            if (size.y == 0 && std::abs(size.x * size.z) > 1) {
                center.y -= std::copysign(sheetDepth / 2, float(form.mesh.vertices.front().normal[1]));
                size.y = sheetDepth;
            }
            // The step is added unturned, so a row runs along the assembly's axes, not the part's.
            for (int i = 0; i < std::min(part.copies, 1000); ++i)
                boxes.push_back({part.position + part.step * float(i) + rotation * center, part.rotation, size});
        }
    }
    const auto isSmall = [](const MeshCollider::Box& box) { return volumeOf(box) < smallestVolume; };
    // If all are small they all stay, or a tiny prop would have no collider.
    if (!std::all_of(boxes.begin(), boxes.end(), isSmall))
        std::erase_if(boxes, isSmall);
    return boxes;
}

void PropCollider::describe(Description& d)
{
    Collider::describe(d);
}

void PropCollider::onEnabled()
{
    // The boxes have to be set before the base class is enabled, so that it starts with them.
    if (const auto* const renderer = find<MeshRenderer>())
        setBoxes(solidBoxes(*renderer));
    MeshCollider::onEnabled();
}

} // namespace engine
