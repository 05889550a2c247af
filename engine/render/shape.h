#pragma once

#include "engine/render/mesh.h"

#include <string>

/// The forms that things are made of, as content/shapes/ describes them:
///
///     "vase": { "lathes": [{ "profile": [[0.25, 0], [0.49, 0.4], [0.2, 0.9], [0.27, 1]], "sides": 20 }] }
///
/// Most are 1 m wide and stand on the ground, so that a thing's size is its size in metres.
namespace engine {

/// With `soft`, its edges are rounded as far as the thing's material says.
struct BoxPiece
{
    Vec3 min{-0.5f, 0, -0.5f}, max{0.5f, 1, 0.5f};
    bool soft = false;
    bool operator==(const BoxPiece&) const = default;
    void describe(Description& d);
};

/// A profile of (radius, height), from the foot upwards, turned around the y axis. One that ends where it begins is a
/// ring.
struct LathePiece
{
    std::vector<Vec2> profile;
    int sides = 12;
    bool smooth = true;
    bool operator==(const LathePiece&) const = default;
    void describe(Description& d);
};

/// A ball that stands on the ground, 1 m wide. Each level of detail has four times as many triangles, and lumps make a
/// tree's crown of it.
struct BallPiece
{
    int detail = 2;
    float lumps = 0;
    bool operator==(const BallPiece&) const = default;
    void describe(Description& d);
};

/// A wall along x with its middle at 0, seen from -z and `thickness` deep towards +z. The holes are left, bottom, width
/// and height.
struct WallPiece
{
    float width = 4, height = 2.65f, thickness = 0.2f;
    std::vector<Rect> holes;
    float step = 0; // it is cut into squares of this size where the shade in the corners of a room needs them
    bool hasBack = false;
    bool operator==(const WallPiece&) const = default;
    void describe(Description& d);
};

/// An outline of (x, y), counter-clockwise, with the depth from `front` to `back`.
struct OutlinePiece
{
    std::vector<Vec2> points;
    float front = -0.5f, back = 0.5f;
    bool operator==(const OutlinePiece&) const = default;
    void describe(Description& d);
};

/// A flat or bent piece without thickness, seen from the side from which its four corners go clockwise.
struct SheetPiece
{
    std::vector<Vec3> corners;
    Vec2i cells{1, 1};
    bool twoSided = false;
    bool operator==(const SheetPiece&) const = default;
    void describe(Description& d);
};

/// Where less light from all around arrives: this gives things their weight.
struct Shade
{
    float foot = 0.72f, footStart = 0, footHeight = 1; // light at the lower end, rising to 1 over this height
    float top = 1, topHeight = 0.4f;                   // the same below the upper end
    float core = 1;                                    // light near the y axis
    Vec3 room;                                         // the sides of a room whose corners lie in the shade; 0 is open
    bool operator==(const Shade&) const = default;
    void describe(Description& d);
};

struct FarShape
{
    float beyond = 20; // metres
    std::string shape;
    bool operator==(const FarShape&) const = default;
    void describe(Description& d);
};

struct Shape
{
    std::vector<BoxPiece> boxes;
    std::vector<LathePiece> lathes;
    std::vector<BallPiece> balls;
    std::vector<WallPiece> walls;
    std::vector<OutlinePiece> outlines;
    std::vector<SheetPiece> sheets;
    Shade shade;
    /// Simpler ones for the distance, the nearest first: triangles are what a crowded street costs.
    std::vector<FarShape> far;

    bool operator==(const Shape&) const = default;
    void describe(Description& d);
};

/// Throws std::invalid_argument for a shape that can't be built.
Mesh build(const Shape& shape);

} // namespace engine
