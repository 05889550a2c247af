/*
 * Turns the solids around one square tile into navigation data, with Recast for the ground and
 * Detour for the final bytes. The solids are drawn into a grid of height spans, which is filtered,
 * cut, shrunk by the radius of a character, split into regions, outlined and made into polygons.
 * Each step works on what the one before it left, so their order matters. Nothing is kept between
 * calls: an order goes in and bytes come out, none if no walkable polygon remains or packing
 * fails.
 */
#include "engine/navigation/tile.h"

#include "engine/core/log.h"

#include <DetourAlloc.h>
#include <DetourNavMeshBuilder.h>
#include <Recast.h>

#include <cmath>

namespace engine {

namespace {

// What the characters of the game are like, in metres, and how finely their ground is measured.
constexpr float cell = 0.125f, cellHeight = 0.05f;
constexpr int radius = 2, height = 36, climb = 5; // in cells; a coffee table is too high
constexpr float steepest = 0.7f;                  // the height of the steepest normal: 45 degrees
// The field ends at its rim, so shrinking takes ground away there too. Five cells are more than
// the two of the radius, so the tile itself loses nothing to that.
constexpr int border = radius + 3;                // what is looked at around a tile
// 80 cells for 10 m and 5 on either side make 90.
constexpr int cells = int(tileSize / cell) + 2 * border;

template <class T, void (*free)(T*)>
struct Free
{
    void operator()(T* object) const { free(object); }
};
template <class T, void (*free)(T*)>
using Owned = std::unique_ptr<T, Free<T, free>>;

// Leaves out y, because buildTile asks before it knows the heights in low and high. Touching
// counts as overlapping.
bool overlap(const Bounds& a, const float* low, const float* high)
{
    return a.min.x <= high[0] && a.max.x >= low[0] && a.min.z <= high[2] && a.max.z >= low[2];
}

using Heights = Owned<rcHeightfield, rcFreeHeightField>;

/// Marks what the surface covers. Closed ones are filled, or there would be ground to walk on inside every wall.
void draw(rcContext& context, const Collider::Surface& surface, const Bounds& bounds, rcHeightfield& heights)
{
    const int count = int(surface.triangles.size() / 3);
    std::vector<unsigned char> areas(std::size_t(count), 0);
    for (std::size_t i = 0; i < areas.size(); ++i) {
        const Vec3 a = surface.vertices[std::size_t(surface.triangles[i * 3])];
        const Vec3 b = surface.vertices[std::size_t(surface.triangles[i * 3 + 1])];
        const Vec3 c = surface.vertices[std::size_t(surface.triangles[i * 3 + 2])];
        const float up = normalized(cross(b - a, c - a)).y;
        // In an open surface either side of a triangle may be the upper one, so the sign is
        // ignored. In a closed one a normal that points down belongs to an underside, which must
        // not become ground.
        if ((surface.isClosed ? up : std::abs(up)) > steepest)
            areas[i] = RC_WALKABLE_AREA;
    }
    const float* const vertices = &surface.vertices[0].x;
    const int vertexCount = int(surface.vertices.size());
    if (!surface.isClosed) {
        rcRasterizeTriangles(&context, vertices, vertexCount, surface.triangles.data(), areas.data(), count, heights,
                             climb);
        return;
    }

    // The column of a place, held inside the field: 12 m in tile 1, whose field begins at 9.375 m,
    // gives 2.625 / 0.125 = 21.
    const auto column = [&](float at, int axis) {
        return clamp(int(std::floor((at - heights.bmin[axis]) / heights.cs)), 0, cells - 1);
    };
    const int left = column(bounds.min.x, 0), right = column(bounds.max.x, 0);
    const int front = column(bounds.min.z, 2), back = column(bounds.max.z, 2);
    // The small field has its edges on cell borders of the big one and the same floor, so its
    // spans fit there with their heights unchanged, moved only by left and front.
    const float low[3] = {heights.bmin[0] + float(left) * cell, heights.bmin[1], heights.bmin[2] + float(front) * cell};
    const float high[3] = {heights.bmin[0] + float(right + 1) * cell, heights.bmax[1],
                           heights.bmin[2] + float(back + 1) * cell};
    const Heights own(rcAllocHeightfield());
    const int width = right - left + 1, depth = back - front + 1;
    rcCreateHeightfield(&context, *own, width, depth, low, high, cell, cellHeight);
    rcRasterizeTriangles(&context, vertices, vertexCount, surface.triangles.data(), areas.data(), count, *own, 1);
    for (int z = 0; z < depth; ++z)
        for (int x = 0; x < width; ++x)
            if (const rcSpan* const first = own->spans[x + z * width]) {
                // Spans are linked from the lowest up. One span from the lowest bottom to the
                // highest top fills all between, and is walkable if the topmost one is.
                const rcSpan* last = first;
                while (last->next)
                    last = last->next;
                rcAddSpan(&context, heights, left + x, front + z, (unsigned short)first->smin,
                          (unsigned short)last->smax, (unsigned char)last->area, climb);
            }
}

/// The finished ground in the form that the navigation library takes.
TileData pack(const TileOrder& order, const rcPolyMesh& mesh, const rcPolyMeshDetail& detail)
{
    dtNavMeshCreateParams params{};
    params.verts = mesh.verts;
    params.vertCount = mesh.nverts;
    params.polys = mesh.polys;
    params.polyAreas = mesh.areas;
    params.polyFlags = mesh.flags;
    params.polyCount = mesh.npolys;
    params.nvp = mesh.nvp;
    params.detailMeshes = detail.meshes;
    params.detailVerts = detail.verts;
    params.detailVertsCount = detail.nverts;
    params.detailTris = detail.tris;
    params.detailTriCount = detail.ntris;
    // Detour takes these three in metres, not in cells.
    params.walkableHeight = height * cellHeight;
    params.walkableRadius = radius * cell;
    params.walkableClimb = climb * cellHeight;
    params.tileX = order.x;
    params.tileY = order.z;
    std::copy(mesh.bmin, mesh.bmin + 3, params.bmin);
    std::copy(mesh.bmax, mesh.bmax + 3, params.bmax);
    params.cs = cell;
    params.ch = cellHeight;
    params.buildBvTree = true;

    // If packing fails, these stay null and 0, and the result is empty like that of a tile without
    // ground.
    unsigned char* data = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&params, &data, &size))
        logError("the walkable ground at " + std::to_string(order.x) + ", " + std::to_string(order.z) +
                 " is too complicated");
    const TileData result(data, data + size);
    dtFree(data);
    return result;
}

} // namespace

TileData buildTile(const TileOrder& order)
{
    // For x = 1 this gives 9.375 to 20.625 m. The heights follow from the solids that are met.
    float low[3] = {float(order.x) * tileSize - border * cell, 0, float(order.z) * tileSize - border * cell};
    float high[3] = {low[0] + cells * cell, 0, low[2] + cells * cell};
    bool isEmpty = true;
    for (const auto& solids : order.solids)
        for (const Bounds& bounds : solids->bounds)
            if (overlap(bounds, low, high)) {
                low[1] = isEmpty ? bounds.min.y : std::min(low[1], bounds.min.y);
                high[1] = isEmpty ? bounds.max.y : std::max(high[1], bounds.max.y);
                isEmpty = false;
            }
    if (isEmpty)
        return {};
    // Flat ground at a round height must not be rounded up by a cell.
    low[1] = std::floor(low[1] / cellHeight) * cellHeight - cellHeight + 0.01f;
    high[1] += (height + 1) * cellHeight;

    rcContext context(false);
    const Heights heights(rcAllocHeightfield());
    rcCreateHeightfield(&context, *heights, cells, cells, low, high, cell, cellHeight);
    for (const auto& solids : order.solids)
        for (std::size_t i = 0; i < solids->surfaces.size(); ++i)
            if (overlap(solids->bounds[i], low, high))
                draw(context, solids->surfaces[i], solids->bounds[i], *heights);
    // Comes first because it can make spans walkable again, such as a low kerb next to ground. The
    // two after it only take away: ledges, then places with too little headroom.
    rcFilterLowHangingWalkableObstacles(&context, climb, *heights);
    rcFilterLedgeSpans(&context, height, climb, *heights);
    rcFilterWalkableLowHeightSpans(&context, height, *heights);

    const Owned<rcCompactHeightfield, rcFreeCompactHeightfield> ground(rcAllocCompactHeightfield());
    rcBuildCompactHeightfield(&context, height, climb, *heights, *ground);
    // Before the shrinking, so that characters keep their radius away from cuts as well as from
    // walls.
    for (const Cut& cut : order.cuts)
        rcMarkConvexPolyArea(&context, &cut.corners[0].x, 4, cut.bottom, cut.top, RC_NULL_AREA, *ground);
    rcErodeWalkableArea(&context, radius, *ground);
    rcBuildDistanceField(&context, *ground);
    // Needs the distance field. Patches under 8 cells, 0.125 square metres, are dropped unless
    // they reach the border; regions under 20 join a neighbour where they can.
    rcBuildRegions(&context, *ground, border, 8, 20);

    const Owned<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
    rcBuildContours(&context, *ground, 1.3f, int(12 / cell), *contours);
    if (!contours->nconts)
        return {};
    const Owned<rcPolyMesh, rcFreePolyMesh> mesh(rcAllocPolyMesh());
    const Owned<rcPolyMeshDetail, rcFreePolyMeshDetail> detail(rcAllocPolyMeshDetail());
    // Six corners are the most that Detour takes for one polygon. An empty mesh ends here, as
    // packing it would fail and log an error.
    if (!rcBuildPolyMesh(&context, *contours, 6, *mesh) || !mesh->npolys ||
        !rcBuildPolyMeshDetail(&context, *mesh, *ground, cell * 6, cellHeight, *detail))
        return {};
    // Detour's filters pass over polygons that share no flag with them, so a polygon left at 0
    // would never be used.
    std::fill(mesh->flags, mesh->flags + mesh->npolys, (unsigned short)1);
    return pack(order, *mesh, *detail);
}

} // namespace engine
