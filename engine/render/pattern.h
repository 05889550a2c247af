#pragma once

#include "engine/core/values.h"
#include "engine/picture/picture.h"

#include <vector>

/// What surfaces look like from near by, painted from a few simple strokes that lie over each other. content/patterns/
/// describes them:
///
///     "planks": { "strokes": [{ "kind": "Cells", "count": [2, 12], "shift": 0.37, "gap": [0.006, 0.04] }] }
///
/// A pattern covers 2 x 2 m and repeats. Its brightness is multiplied with the colour of the thing.
namespace engine {

struct Stroke
{
    /// Noise and Cells make what they cover darker: by chance, or as boards, bricks and tiles. Fade, Hills and the
    /// figures (Disc, Box, Diamond) paint with their colour. x and y run from 0 to 1, y upwards.
    enum class Kind : std::uint8_t { Noise, Cells, Fade, Hills, Disc, Box, Diamond };
    Kind kind = Kind::Noise;
    Color32 color{0, 0, 0, 255};
    bool multiply = false; // a figure's colour tints what is below it

    Vec2i count{1, 1};   // spots of noise, cells, waves of hills, or copies of a figure
    float amount = 0.2f; // how much darker noise is at its darkest, and cells differ
    float soft = 0;      // width of the edge; noise gets edges by it

    // Noise
    int octaves = 1; // each twice as fine as the one before

    // Cells
    float shift = 0; // of each row against the one below it, in cells
    Vec2 gap;        // share of a cell that the joint takes
    float gapShade = 0.6f;
    float foot = 0, footShare = 1; // darker by this at a cell's lower end

    // Figures, Hills (height and half size of the waves) and Fade (from where, and how far)
    Vec2 center{0.5f, 0.5f}, size{0.25f, 0.25f}; // half the width and height
    float ring = 0;                              // above 0, only a ring of this width

    void describe(Description& d);
};

struct Pattern
{
    Color32 color{255, 255, 255, 255};
    bool isPicture = false; // covers each face of a thing once, whatever its size
    std::vector<Stroke> strokes;
    void describe(Description& d);
};

/// `size` is a side in pixels. Rows go upwards.
Picture paint(const Pattern& pattern, int size);

} // namespace engine
