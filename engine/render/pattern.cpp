/*
 * Paints a pattern into a square picture, pixel by pixel. paint checks the strokes, then starts
 * each pixel with the pattern's colour and lets apply lay the strokes over it in their order.
 * Noise and cells multiply what is there, while the other kinds cover it by a share. Places are
 * given as u and v from 0 to 1, and chance depends only on its arguments, so the same pattern
 * gives the same picture again.
 */
#include "engine/render/pattern.h"

#include "engine/core/describe.h"

namespace engine {

void Stroke::describe(Description& d)
{
    d.authored(NAMED(kind, color, multiply, count, amount, soft, octaves, shift, gap, gapShade, foot, footShare, center,
                     size, ring));
}
void Pattern::describe(Description& d)
{
    d.authored(NAMED(color, isPicture, strokes));
}

namespace {

float smoothStep(float from, float to, float x)
{
    // The curve is flat at both ends: a quarter of the way gives 0.0625 * 2.5 = 0.156. from and to
    // must differ.
    const float t = clamp((x - from) / (to - from), 0.f, 1.f);
    return t * t * (3 - 2 * t);
}

float chance(int x, int y, int seed)
{
    // Unsigned numbers may overflow and simply wrap. The 24 bits that are kept fit a float
    // exactly, so the result is from 0 to just below 1.
    std::uint32_t h = std::uint32_t(x) * 374761393u + std::uint32_t(y) * 668265263u + std::uint32_t(seed) * 2246822519u;
    h = (h ^ (h >> 13)) * 1274126177u;
    return float((h ^ (h >> 16)) & 0xffffff) / 16777216.f;
}

float noise(float u, float v, Vec2i spots, int seed)
{
    const float x = u * float(spots.x), y = v * float(spots.y);
    // The last spot blends into the first, so the picture can be repeated without a seam: with 4
    // spots, u = 0.9 gives x = 3.6, between spots 3 and 0.
    const int i = int(x), j = int(y), right = (i + 1) % spots.x, up = (j + 1) % spots.y;
    const float a = smoothStep(0, 1, x - float(i)), b = smoothStep(0, 1, y - float(j));
    return lerp(lerp(chance(i, j, seed), chance(right, j, seed), a),
                lerp(chance(i, up, seed), chance(right, up, seed), a), b);
}

float noise(const Stroke& stroke, float u, float v, int seed)
{
    float sum = 0, weight = 1, total = 0;
    Vec2i spots = stroke.count;
    // Each octave has twice as many spots each way and 0.6 of the weight. Three weigh 1 + 0.6 +
    // 0.36 = 1.96, and dividing by that brings the sum back to 0 to 1.
    for (int i = 0; i < stroke.octaves; ++i, weight *= 0.6f, spots = {spots.x * 2, spots.y * 2}) {
        sum += noise(u, v, spots, seed + i) * weight;
        total += weight;
    }
    const float value = sum / total;
    // A smaller soft gives harder contrast: at 0.4 all below 0.3 becomes 0 and all above 0.7
    // becomes 1.
    return stroke.soft > 0 ? smoothStep(0.5f - stroke.soft / 2, 0.5f + stroke.soft / 2, value) : value;
}

float cells(const Stroke& stroke, float u, float v, int seed)
{
    const float y = v * float(stroke.count.y);
    const int row = int(y);
    // A shift of 0.5 moves every second row by half a cell, as in a brick wall.
    float x = u * float(stroke.count.x) + std::fmod(float(row) * stroke.shift, 1.f);
    // A shifted cell that is cut by the right rim goes on at the left as the same column, with the
    // same shade: of 4 columns, x = 4.3 is column 0. This needs x before its whole part is taken
    // off.
    const int column = int(x) % stroke.count.x;
    x -= std::floor(x);
    const float up = y - float(row);
    if (x < stroke.gap.x || up < stroke.gap.y)
        return stroke.gapShade;
    // The shade is 1 - foot where a cell begins and rises to 1 at footShare of its height.
    const float foot = 1 - stroke.foot * (1 - smoothStep(0, stroke.footShare, up));
    return foot * (1 - stroke.amount * chance(column, row, seed));
}

/// How much of a figure's colour a place gets.
float cover(const Stroke& stroke, float u, float v)
{
    // The least width keeps smoothStep from dividing by 0 when soft is 0.
    const float edge = std::max(stroke.soft, 0.004f);
    const float x = u * float(stroke.count.x), y = v * float(stroke.count.y);
    const Vec2 from = Vec2{x - std::floor(x), y - std::floor(y)} - stroke.center;
    const Vec2 share{std::abs(from.x) / stroke.size.x, std::abs(from.y) / stroke.size.y};
    const float radius = std::min(stroke.size.x, stroke.size.y);
    float outside = 0; // distance beyond the figure's edge
    switch (stroke.kind) {
    case Stroke::Kind::Fade:
        // Fade and Hills measure v over the whole picture, not within a cell.
        return smoothStep(stroke.center.y, stroke.center.y + stroke.size.y, v);
    case Stroke::Kind::Hills:
        outside = v - stroke.center.y - stroke.size.y * std::sin(u * 2 * pi * float(stroke.count.x) + stroke.center.x);
        break;
    case Stroke::Kind::Disc:
        // Shares are 1 at the figure's edge. Times the smaller size they are lengths again: size
        // 0.4 each way and a place 0.3 from the center give -0.1.
        outside = (length(share) - 1) * radius;
        break;
    case Stroke::Kind::Diamond:
        outside = (share.x + share.y - 1) * radius;
        break;
    default:
        outside = std::max(std::abs(from.x) - stroke.size.x, std::abs(from.y) - stroke.size.y);
        break;
    }
    // Only a band inside the edge is left. With ring 0.1, a place 0.25 inside becomes 0.15
    // outside, while one 0.05 inside stays.
    if (stroke.ring > 0)
        outside = std::max(outside, -outside - stroke.ring);
    // The soft edge lies within the figure: the share is 0 at its border and full only an edge's
    // width further in.
    return 1 - smoothStep(-edge, 0, outside);
}

void apply(const Stroke& stroke, float u, float v, int seed, Color& color)
{
    const Color own = toColor(stroke.color);
    if (stroke.kind == Stroke::Kind::Noise || stroke.kind == Stroke::Kind::Cells) {
        const float light = stroke.kind == Stroke::Kind::Noise ? 1 - stroke.amount * (1 - noise(stroke, u, v, seed))
                                                               : cells(stroke, u, v, seed);
        // Light 1 multiplies by white and changes nothing; light 0 multiplies by the stroke's full
        // colour.
        color = color * lerp(own, Color{1, 1, 1, 1}, light);
        return;
    }
    const float share = cover(stroke, u, v) * own.a;
    color = lerp(color, stroke.multiply ? color * own : own, share);
}

} // namespace

Picture paint(const Pattern& pattern, int size)
{
    // Counts are divisors for the remainders in noise and cells, sizes divide in cover, and
    // without an octave the total weight would be 0.
    for (const Stroke& stroke : pattern.strokes)
        if (stroke.count.x < 1 || stroke.count.y < 1 || stroke.octaves < 1 || stroke.octaves > 8 ||
            stroke.size.x <= 0 || stroke.size.y <= 0)
            throw std::invalid_argument("a stroke's counts and sizes are above 0");
    Picture picture(size, size);
    std::uint8_t* to = picture.pixels.data();
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x, to += 4) {
            // The middle of a pixel is taken, so u and v stay below 1 and the whole part of u *
            // count is a valid spot: 4 pixels give 0.125 to 0.875.
            const float u = (float(x) + 0.5f) / float(size), v = (float(y) + 0.5f) / float(size);
            Color color = toColor(pattern.color);
            int seed = 0;
            // The seed depends on a stroke's position in the list, so two equal noise strokes
            // differ, and changing their order changes the picture.
            for (const Stroke& stroke : pattern.strokes)
                apply(stroke, u, v, seed += 7, color);
            const Color32 bytes = toColor32(color);
            to[0] = bytes.r, to[1] = bytes.g, to[2] = bytes.b, to[3] = 255;
        }
    return picture;
}

} // namespace engine
