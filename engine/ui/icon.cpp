/*
 * Reads a small text language of shapes and draws them into a square of pixels. The constructor
 * cuts the text at semicolons and checks each shape's kind and count of numbers, so draw() can
 * index the numbers without looking again. draw() turns every shape into a distance function,
 * negative inside, and blends the shapes over one another in the order of the text. Nothing is
 * cached here: each call computes all pixels anew.
 */
#include "engine/ui/icon.h"

#include <charconv>
#include <stdexcept>

namespace engine {

namespace {

constexpr float grid = 24;

// Skips leading spaces, then cuts off what stands before `end` and drops that sign too. With a
// space as the end, "  cut circle" gives "cut" and leaves "circle". Without an end the whole
// remainder is the word; nothing but spaces gives an empty one, which callers take as the end.
std::string_view takeWord(std::string_view& text, char end)
{
    const std::size_t begin = std::min(text.find_first_not_of(' '), text.size());
    text.remove_prefix(begin);
    const std::string_view word = text.substr(0, text.find(end));
    text.remove_prefix(std::min(text.size(), word.size() + 1));
    return word;
}

// Distances to the edges, negative inside.
float toBox(Vec2 p, Vec2 half, float radius)
{
    // q is measured from the centre of the corner's arc. For half 4 x 4, radius 1 and p at (7, 0)
    // it is (4, -3), which gives 4 + 0 - 1 = 3, the distance to the right side.
    const Vec2 q{std::abs(p.x) - half.x + radius, std::abs(p.y) - half.y + radius};
    return length(Vec2{std::max(q.x, 0.f), std::max(q.y, 0.f)}) + std::min(std::max(q.x, q.y), 0.f) - radius;
}

float toSegment(Vec2 p, Vec2 a, Vec2 b)
{
    const Vec2 along = b - a;
    // Held to 0 to 1, the nearest point stays between the ends. The tiny floor keeps a segment
    // without length from dividing by zero.
    const float share = clamp(dot(p - a, along) / std::max(dot(along, along), 1e-9f), 0.f, 1.f);
    return length(p - a - along * share);
}

float toPolygon(Vec2 p, const std::vector<Vec2>& corners)
{
    float nearest = 1e9f;
    bool isInside = false;
    for (std::size_t i = 0, last = corners.size() - 1; i < corners.size(); last = i++) {
        const Vec2 a = corners[i], b = corners[last];
        nearest = std::min(nearest, toSegment(p, a, b));
        // Counts the edges that a ray to the right of p crosses; an odd number means inside. The
        // first test is false for level edges, so b.y - a.y is not zero in the second.
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x)
            isInside = !isInside;
    }
    return isInside ? -nearest : nearest;
}

// Cuts each corner with an arc, as far as its sides are long enough.
std::vector<Vec2> rounded(const std::vector<Vec2>& corners, float radius)
{
    if (radius <= 0)
        return corners;
    std::vector<Vec2> result;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Vec2 corner = corners[i];
        const Vec2 before = corners[(i + corners.size() - 1) % corners.size()] - corner;
        const Vec2 after = corners[(i + 1) % corners.size()] - corner;
        // At most half of each side, so the arcs of neighbouring corners meet but don't overlap.
        const float reach = std::min({radius, length(before) / 2, length(after) / 2});
        const Vec2 from = corner + normalized(before) * reach, to = corner + normalized(after) * reach;
        for (int step = 0; step <= 6; ++step) {
            const float t = float(step) / 6;
            // A quadratic Bézier curve that has the corner as its control point, in seven points.
            result.push_back(lerp(lerp(from, corner, t), lerp(corner, to, t), t));
        }
    }
    return result;
}

} // namespace

Icon::Icon(std::string_view text)
{
    while (!text.empty()) {
        const std::string_view whole = takeWord(text, ';');
        // Empty pieces are passed over, so a semicolon may also stand at the end.
        if (whole.find_first_not_of(' ') == whole.npos)
            continue;
        const auto fail = [&](const char* what) {
            throw std::invalid_argument(std::string(what) + " in the shape \"" + std::string(whole) + "\"");
        };
        std::string_view rest = whole;
        Shape shape{Shape::Circle, false, {255, 255, 255, 255}, {}};
        // Words before the kind are modifiers in any order. The loop ends at a kind, or fails when
        // the shape runs out of words.
        for (bool isKnown = false; !isKnown;) {
            const std::string_view word = takeWord(rest, ' ');
            isKnown = true;
            if (word == "circle")
                shape.kind = Shape::Circle;
            else if (word == "rect")
                shape.kind = Shape::Rectangle;
            else if (word == "poly")
                shape.kind = Shape::Polygon;
            else if (word == "line")
                shape.kind = Shape::Line;
            else if (word == "arc")
                shape.kind = Shape::Arc;
            else if (word.empty())
                fail("no kind");
            else {
                // What is neither a kind nor `cut` is read as a colour, and the search for the
                // kind goes on.
                isKnown = false;
                if (word == "cut")
                    shape.isCut = true;
                else
                    readShort(shape.color, word);
            }
        }
        for (std::string_view word = takeWord(rest, ' '); !word.empty(); word = takeWord(rest, ' ')) {
            float number = 0;
            const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
            // from_chars stops at the first sign it can't use, so the end is compared too: "12px"
            // would otherwise pass as 12.
            if (error != std::errc() || end != word.data() + word.size())
                fail("a wrong number");
            shape.numbers.push_back(number);
        }
        const std::size_t count = shape.numbers.size();
        // Polygons and lines have one number and then pairs, hence the odd counts: three corners
        // make 7, two points make 5.
        const bool fits = shape.kind == Shape::Circle      ? count == 3
                          : shape.kind == Shape::Rectangle ? count == 4 || count == 5
                          : shape.kind == Shape::Polygon   ? count >= 7 && count % 2 == 1
                          : shape.kind == Shape::Line      ? count >= 5 && count % 2 == 1
                                                           : count == 6;
        if (!fits)
            fail("too few or too many numbers");
        shapes.push_back(std::move(shape));
    }
}

std::vector<Color32> Icon::draw(int size, bool isPlain) const
{
    struct Pixel
    {
        Vec3 light;
        float alpha = 0;
    };
    std::vector<Pixel> pixels(std::size_t(size) * std::size_t(size));
    // Units of the grid for one pixel: 0.5 at a size of 48.
    const float unit = grid / float(size);
    for (const Shape& shape : shapes) {
        const std::vector<float>& n = shape.numbers;
        std::vector<Vec2> points;
        if (shape.kind == Shape::Polygon || shape.kind == Shape::Line)
            for (std::size_t i = 1; i + 1 < n.size(); i += 2)
                points.push_back({n[i], n[i + 1]});
        if (shape.kind == Shape::Polygon)
            points = rounded(points, n[0]);
        // An arc becomes 24 straight pieces and is then measured as a line is, with n[0] as its
        // width.
        if (shape.kind == Shape::Arc)
            for (int i = 0; i <= 24; ++i) {
                const float angle = toRadians(lerp(n[4], n[5], float(i) / 24));
                points.push_back(Vec2{n[1], n[2]} + Vec2{std::cos(angle), std::sin(angle)} * n[3]);
            }
        const auto distance = [&](Vec2 p) {
            switch (shape.kind) {
            case Shape::Circle:
                return length(p - Vec2{n[0], n[1]}) - n[2];
            case Shape::Rectangle: {
                const Vec2 half{n[2] / 2, n[3] / 2};
                // The radius is limited to half the shorter side; a larger one would push the
                // arcs' centres past the middle.
                return toBox(p - Vec2{n[0], n[1]} - half, half, n.size() > 4 ? std::min({n[4], half.x, half.y}) : 0);
            }
            case Shape::Polygon:
                return toPolygon(p, points);
            default:
                break;
            }
            float nearest = 1e9f;
            for (std::size_t i = 1; i < points.size(); ++i)
                nearest = std::min(nearest, toSegment(p, points[i - 1], points[i]));
            // Taking half the width off the distance to the segments is what makes ends and
            // corners round.
            return nearest - n[0] / 2;
        };
        const Color color = isPlain ? Color{1, 1, 1, 1} : toColor(shape.color);
        for (int row = 0; row < size; ++row)
            for (int column = 0; column < size; ++column) {
                // The middle of the pixel. Rows count from the top but y goes up, so at size 24
                // row 0 lies at y 23.5.
                const Vec2 place{(float(column) + 0.5f) * unit, grid - (float(row) + 0.5f) * unit};
                // The edge is a ramp one pixel wide: a middle right on it gets half the cover, one
                // half a pixel inside gets all of it.
                const float cover = clamp(0.5f - distance(place) / unit, 0.f, 1.f) * color.a;
                if (cover <= 0)
                    continue;
                Pixel& pixel = pixels[std::size_t(row * size + column)];
                const Vec3 light = shape.isCut ? Vec3{} : Vec3{color.r, color.g, color.b};
                // Light is stored already multiplied by alpha. A cut blends both towards 0, so
                // under full cover nothing is left of the shapes behind it, while later shapes
                // still draw there.
                pixel.light = pixel.light * (1 - cover) + light * cover;
                pixel.alpha = pixel.alpha * (1 - cover) + (shape.isCut ? 0 : cover);
            }
    }
    std::vector<Color32> result;
    for (const Pixel& pixel : pixels)
        result.push_back(toColor32({pixel.light.x, pixel.light.y, pixel.light.z, pixel.alpha}));
    return result;
}

} // namespace engine
