#pragma once

#include "engine/render/tableau.h"

namespace engine {

/// One shape of a thing, at a place within it.
struct Part
{
    std::string shape = "soft_box";
    std::string material = "plain";
    std::string color;          // "#rrggbb", or the name of one of the assembly's paints; none keeps the material's
    float glow = -1, edge = -1; // below 0 keeps the material's
    Vec3 position, rotation, size{1, 1, 1};
    int copies = 1; // a row of them, each moved on by `step`: panels, steps, pickets
    Vec3 step;
    bool operator==(const Part&) const = default;
    void describe(Description& d);
};

/// A thing put together from shapes of content/shapes/ and materials of content/materials/:
///
///     { "paints": { "wood": "#a8734a" },
///       "parts": [
///         { "shape": "soft_box", "material": "wood", "color": "wood", "position": [0, 0.7, 0], "size": [1, 0.05, 1] },
///         ...
struct Assembly
{
    std::vector<Part> parts;
    /// Colours by name: whoever uses a template paints it anew by changing these.
    std::map<std::string, Color32> paints;
    /// Shapes that only this assembly has, such as the walls of a room.
    std::map<std::string, Shape> shapes;

    void describe(Description& d);

    /// What the part is made of, with its own colour, glow and edge. Throws std::invalid_argument for an unknown name.
    Material materialOf(const Part& part, const Catalogue& catalogue) const;
    int shapeOf(const Part& part, Catalogue& catalogue) const;
};

/// Soft light or shade that belongs to a thing, at a place within it. See SoftSprite.
struct SoftSpot
{
    SoftSprite::Form form = SoftSprite::Form::Glow;
    SoftSprite::Facing facing = SoftSprite::Facing::Camera;
    bool darkens = false;
    Vec3 position, rotation;
    Vec2 size{1, 1};
    float forward = 0.15f;
    Color color{1, 1, 1, 1};
    bool onlyAtNight = false;
    void describe(Description& d);

    SoftSprite in(const Mat4& place) const;
};

} // namespace engine
