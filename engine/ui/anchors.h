#pragma once

#include "engine/core/values.h"

namespace engine {

/// Where something is held in a rectangle: "top left", "bottom", "right" or "center". A direction that is not named is
/// the middle.
struct Alignment
{
    Vec2 at{0.5f, 0.5f}; // from 0 to 1, from the lower left
    bool operator==(const Alignment&) const = default;
};
void describe(Alignment&, Description&);
void readShort(Alignment&, std::string_view text);
std::string shortOf(const Alignment&);

/// The part of its parent that a rectangle is tied to: a point, as an alignment, or all of a direction: "top wide" is
/// the whole upper edge, "left high" the left one, "fill" everything. Also the four numbers: "0 0.5 1 1".
struct Anchors
{
    Vec2 min{0.5f, 0.5f}, max{0.5f, 0.5f};
    bool operator==(const Anchors&) const = default;
};
void describe(Anchors&, Description&);
void readShort(Anchors&, std::string_view text);
std::string shortOf(const Anchors&);

} // namespace engine
