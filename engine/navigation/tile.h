#pragma once

#include "engine/physics/collider.h"

/// The walkable ground is made of square tiles, each by itself: plain data in, plain data out, for workers.
namespace engine {

inline constexpr float tileSize = 10; // metres

struct Solids
{
    std::vector<Collider::Surface> surfaces;
    std::vector<Bounds> bounds; // of each
    Bounds whole;
    std::uint64_t number = 0; // in the order of coming
};

/// A box that stands upright, seen from above.
struct Cut
{
    Vec3 corners[4];
    float bottom, top;
};

struct TileOrder
{
    int x, z; // tile 0, 0 begins at the origin
    std::vector<std::shared_ptr<const Solids>> solids;
    std::vector<Cut> cuts;
};

/// In the form that the navigation library takes; empty where nobody can walk.
using TileData = std::vector<unsigned char>;
TileData buildTile(const TileOrder& order);

} // namespace engine
