#pragma once

#include "engine/core/values.h"

#include <string_view>
#include <vector>

namespace engine {

/// A picture made of a few shapes on a square of 24 x 24, y up, that is sharp in every size. It is written as shapes
/// from back to front, with a semicolon between them:
///
///     circle X Y R              rect X Y WIDTH HEIGHT [R]          R rounds the corners
///     poly R X Y X Y X Y ...    line WIDTH X Y X Y ...             with round ends and corners
///     arc WIDTH X Y R FROM TO   in degrees, from the right and to the left around
///
/// Before a shape may stand `cut`, which takes its area away, or a colour: "circle 12 12 10; cut circle 12 12 8".
/// What has no colour is white and takes that of the image or text that shows it.
class Icon
{
public:
    Icon() = default;
    /// Throws std::invalid_argument that quotes the wrong shape.
    explicit Icon(std::string_view text);

    /// A square of this many pixels a side, rows from the top, colours multiplied by alpha. `isPlain` makes all of it
    /// white.
    std::vector<Color32> draw(int size, bool isPlain = false) const;

private:
    struct Shape
    {
        enum Kind : std::uint8_t { Circle, Rectangle, Polygon, Line, Arc } kind;
        bool isCut;
        Color32 color;
        std::vector<float> numbers;
    };
    std::vector<Shape> shapes;
};

} // namespace engine
