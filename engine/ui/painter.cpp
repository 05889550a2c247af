/*
 * Turns boxes, icons, pictures, frames, textures and text into vertices, batches and clips of a
 * draw list. The drawing methods describe what they need as patches, and all of these go through
 * add(), which applies the tint, cuts by the fill and joins patches with the same texture and clip
 * into one batch. setPlace() has to come first, because the matrix, scale and unit it sets are
 * used for every position and for the resolution of icons and letters. Patches are appended in the
 * order of the calls, so later ones lie on top.
 */
#include "engine/ui/painter.h"

#include "engine/core/runtime.h"
#include "engine/ui/fonts.h"

#include <span>

namespace engine {

namespace {

constexpr Vec2 noBox{1e4f, 1e4f}; // so large that no edge is near

/// The part of the unit square that a fill shows, as a fan around its first corner.
std::vector<Vec2> filled(const Fill& fill)
{
    // Around from the middle, beginning at the top.
    const float end = fill.amount * 360;
    // An amount of 0.25 ends at 90 degrees and gives the middle, (0.5, 1), the corner (1, 1) and
    // (1, 0.5): a quarter, clockwise.
    std::vector<Vec2> corners{{0.5f, 0.5f}, {0.5f, 1}};
    const auto onEdge = [](float degrees) {
        const Vec2 direction{std::sin(toRadians(degrees)), std::cos(toRadians(degrees))};
        // Dividing by the larger component stretches the direction to the edge of the square: at
        // 45 degrees it lands on (1, 1) rather than on a circle.
        return Vec2{0.5f, 0.5f} + direction * (0.5f / std::max(std::abs(direction.x), std::abs(direction.y)));
    };
    for (const float corner : {45.f, 135.f, 225.f, 315.f})
        if (corner < end)
            corners.push_back(onEdge(corner));
    corners.push_back(onEdge(end));
    // Mirrored from left to right, the fan runs counterclockwise from the same start.
    if (fill.isReversed)
        for (Vec2& corner : corners)
            corner.x = 1 - corner.x;
    return corners;
}

} // namespace

void Painter::setPlace(const Mat4& matrix, float pixelsPerUnit)
{
    x = {matrix.m[0], matrix.m[1]};
    y = {matrix.m[4], matrix.m[5]};
    origin = {matrix.m[12], matrix.m[13]};
    unit = pixelsPerUnit;
    // The square root of the area that one square unit covers, so turning leaves it alone and
    // uneven stretching is averaged: 4 by 1 gives 2.
    scale = std::sqrt(std::abs(x.x * y.y - x.y * y.x));
    // What is scaled much is made anew in steps of two, so that a tween does not fill the atlas.
    if (scale > 1e-3f)
        unit *= std::exp2(std::round(std::log2(scale / unit)));
    // Neither turned, skewed nor mirrored. Only then can edges be laid on whole pixels, and only
    // then do plain bounds suffice as a clip.
    isUpright = std::abs(x.y) + std::abs(y.x) < 1e-4f && x.x > 0 && y.y > 0;
}

// Returns the index of the clip that held until now, negative for none, so that the caller can go
// back to it.
int Painter::clip(Rect rect, float radius)
{
    const int before = clipped;
    DrawList::Clip clip;
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (const Vec2 corner : {Vec2{0, 0}, {1, 0}, {0, 1}, {1, 1}}) {
        const Vec2 p = toPixels({rect.x + rect.width * corner.x, rect.y + rect.height * corner.y});
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    if (before >= 0) {
        // Starting from the outer clip keeps its rounded or turned shape where the new one has
        // none. A new shape takes the place of the outer one, of which the bounds then remain.
        clip = list.clips[std::size_t(before)];
        low = {std::max(low.x, clip.bounds.x), std::max(low.y, clip.bounds.y)};
        high = {std::min(high.x, clip.bounds.x + clip.bounds.width),
                std::min(high.y, clip.bounds.y + clip.bounds.height)};
    }
    // Rectangles that do not meet would give a negative size; they become an empty one.
    clip.bounds = {low.x, low.y, std::max(0.f, high.x - low.x), std::max(0.f, high.y - low.y)};
    const float area = x.x * y.y - x.y * y.x;
    if ((radius > 0 || !isUpright) && std::abs(area) > 1e-9f) {
        // From pixels to this element's units, and back to pixels in size.
        const float back = scale / area;
        // This is the inverse of the matrix multiplied by scale. The shape is thus tested along
        // the element's own axes but measured in pixels, from its middle, and half and radius are
        // in pixels too.
        clip.x = {y.y * back, -x.y * back};
        clip.y = {-y.x * back, x.x * back};
        const Vec2 middle = toPixels(rect.center());
        clip.origin = -(clip.x * middle.x + clip.y * middle.y);
        clip.half = Vec2{rect.width, rect.height} * (scale / 2);
        // A radius cannot exceed half the shorter side: a 100 by 20 box at scale 1 turns a radius
        // of 30 into 10.
        clip.radius = std::min({radius * scale, clip.half.x, clip.half.y});
        clip.isTurned = !isUpright;
    }
    list.clips.push_back(clip);
    clipped = int(list.clips.size()) - 1;
    return before;
}

void Painter::add(const Patch& patch, const Fill& fill)
{
    const Color top = patch.top * tint, bottom = patch.bottom * tint;
    // Empty patches must end here, since the size is a divisor further down.
    if ((top.a <= 0 && bottom.a <= 0) || patch.rect.width <= 0 || patch.rect.height <= 0 || fill.amount <= 0)
        return;
    // Only the last batch can be continued; joining an earlier one would change what lies on top.
    if (list.batches.empty() || list.batches.back().texture != patch.texture || list.batches.back().clip != clipped)
        list.batches.push_back({patch.texture, clipped, list.vertices.size(), 0});

    const Vec2 size{patch.rect.width, patch.rect.height};
    const Vec2 half = patch.isBox ? size * (scale / 2) : noBox;
    const float radius = patch.isBox ? std::min({patch.radius * scale, half.x, half.y}) : 0;
    const auto vertex = [&](Vec2 t) { // t runs from (0, 0) at the lower left to (1, 1)
        DrawList::Vertex v;
        v.place = toPixels({patch.rect.x + size.x * t.x, patch.rect.y + size.y * t.y});
        // Places count from the bottom and atlas rows from the top, so the vertical coordinate is
        // turned over.
        v.texture = {patch.uv.x + patch.uv.width * t.x, patch.uv.y + patch.uv.height * (1 - t.y)};
        // The soft edge reaches beyond 0 and 1, where the color of the nearer end is held.
        v.color = toColor32(lerp(bottom, top, clamp(t.y, 0.f, 1.f)));
        v.inBox = patch.isBox ? Vec2{(t.x - 0.5f) * size.x, (t.y - 0.5f) * size.y} * scale : Vec2{};
        v.box = {half.x, half.y, radius, patch.softness};
        v.ring = patch.ring * scale;
        list.vertices.push_back(v);
    };
    const auto quad = [&](Vec2 low, Vec2 high) {
        if (low.x >= high.x || low.y >= high.y)
            return;
        for (const Vec2 corner : {low, Vec2{high.x, low.y}, Vec2{low.x, high.y}, high})
            vertex(corner);
        dropHidden();
    };

    if (fill.method == Fill::Method::Radial && fill.amount < 1) {
        const std::vector<Vec2> corners = filled(fill);
        // Every piece has four vertices, so each triangle of the fan repeats its last corner.
        for (std::size_t i = 1; i + 1 < corners.size(); ++i)
            for (const Vec2 corner : {corners[0], corners[i], corners[i + 1], corners[i + 1]})
                vertex(corner);
    } else {
        Vec2 low{0, 0}, high{1, 1};
        if (patch.isBox) { // room for the soft edge
            // Softness is in pixels and becomes a fraction of the size: 8 pixels at scale 2 on a
            // width of 100 are 0.04, so the quad runs from -0.04 to 1.04.
            const Vec2 grown{patch.softness / scale / size.x, patch.softness / scale / size.y};
            low = low - grown;
            high = high + grown;
        }
        if (fill.amount < 1) {
            float Vec2::*const axis = fill.method == Fill::Method::Horizontal ? &Vec2::x : &Vec2::y;
            // An amount of 0.3 shows 0 to 0.3, or 0.7 to 1 when reversed. Texture coordinates
            // follow, so the picture is cut and not squeezed.
            if (fill.isReversed)
                low.*axis = 1 - fill.amount;
            else
                high.*axis = fill.amount;
        }
        const Vec2 hole{patch.hole / size.x, patch.hole / size.y};
        // Leaves the middle out by drawing four strips around it. Where the hole takes 0.4 of a
        // side or more, too little would be left out, and one quad is drawn.
        if (patch.hole > 0 && hole.x < 0.4f && hole.y < 0.4f) {
            quad(low, {high.x, hole.y});
            quad({low.x, hole.y}, {hole.x, 1 - hole.y});
            quad({1 - hole.x, hole.y}, {high.x, 1 - hole.y});
            quad({low.x, 1 - hole.y}, high);
        } else
            quad(low, high);
    }
    // Counted from the vertices that are really there, since dropHidden() may have removed some.
    list.batches.back().count = list.vertices.size() - list.batches.back().first;
}

// Looks at the last four vertices, so it has to run right after a quad has been added. The quad
// goes if all its corners lie beyond the same side of the clip's bounds; one that merely touches
// the edge goes too.
void Painter::dropHidden()
{
    if (clipped < 0)
        return;
    const Rect& bounds = list.clips[std::size_t(clipped)].bounds;
    const auto isBeyond = [&](float Vec2::*axis, float low, float high) {
        const auto corners = std::span(list.vertices).last(4);
        return std::all_of(corners.begin(), corners.end(), [&](auto& v) { return v.place.*axis <= low; }) ||
               std::all_of(corners.begin(), corners.end(), [&](auto& v) { return v.place.*axis >= high; });
    };
    if (isBeyond(&Vec2::x, bounds.x, bounds.x + bounds.width) || isBeyond(&Vec2::y, bounds.y, bounds.y + bounds.height))
        list.vertices.resize(list.vertices.size() - 4);
}

void Painter::box(Rect rect, const BoxStyle& style, Color color, const Fill& fill)
{
    // A bar that is partly full is a shorter box with round ends of its own.
    Fill rest = fill;
    // At 0.25 a bar 200 wide becomes 50 wide; reversed, it also begins 150 further on. The fill is
    // then reset, or add() would cut the shorter box once more. A radial fill stays for add() to
    // cut.
    if (fill.amount < 1 && fill.method != Fill::Method::Radial) {
        const bool isHorizontal = fill.method == Fill::Method::Horizontal;
        float& length = isHorizontal ? rect.width : rect.height;
        if (fill.isReversed)
            (isHorizontal ? rect.x : rect.y) += length * (1 - fill.amount);
        length *= std::max(fill.amount, 0.f);
        rest = {};
    }
    const Vec2 white = screen.atlas.white();
    Patch patch{
        .rect = rect, .uv = {white.x, white.y, 0, 0}, .top = style.color * color, .bottom = {}, .radius = style.radius};
    patch.isBox = true;
    // A negative alpha in the bottom color means that there is no gradient.
    patch.bottom = style.bottom.a < 0 ? patch.top : style.bottom * color;
    if (style.shadow > 0) {
        Patch shadow = patch;
        shadow.rect.y -= style.shadow * 0.3f;
        shadow.top = shadow.bottom = style.shadowColor * Color{1, 1, 1, color.a};
        shadow.radius += style.shadow * 0.3f;
        shadow.softness = style.shadow * scale;
        // The hole is only allowed under a nearly opaque box, as a clear one would show it. A
        // shadow of 10 with a radius of 10 leaves out all but 7 units at each side.
        if (patch.top.a > 0.97f && patch.bottom.a > 0.97f) // nobody sees what is under the box
            shadow.hole = (style.shadow + style.radius) * 0.3f + 1;
        add(shadow, rest);
    }
    add(patch, rest);
    if (style.ring > 0) {
        // The ring lies outside the box, so the rectangle and the radius grow by its width and the
        // corners stay concentric. It takes only the alpha of the given color, as the shadow does.
        patch.rect = {rect.x - style.ring, rect.y - style.ring, rect.width + 2 * style.ring,
                      rect.height + 2 * style.ring};
        patch.radius += style.ring;
        patch.ring = style.ring;
        patch.hole = style.ring + patch.radius * 0.3f + 1;
        patch.top = patch.bottom = style.ringColor * Color{1, 1, 1, color.a};
        add(patch, rest);
    }
}

void Painter::icon(Rect rect, const Sprite::Source& icon, Color color, const Fill& fill, bool isPlain)
{
    const float side = std::min(rect.width, rect.height);
    // Sized by unit and not by scale, so a tween of the scale asks for a new size only when unit
    // jumps.
    const int pixels = clamp(int(std::lround(side * unit)), 1, Atlas::largest);
    Rect square{rect.x + (rect.width - side) / 2, rect.y + (rect.height - side) / 2, side, side};
    // Only where one pixel of the icon meets one of the screen: the corner moves to a whole pixel,
    // and the size becomes exactly that many pixels.
    if (isUpright && std::abs(scale - unit) < unit * 0.001f) { // pixel on pixel
        const Vec2 corner = toPixels({square.x, square.y});
        square.x += (std::round(corner.x) - corner.x) / x.x;
        square.y += (std::round(corner.y) - corner.y) / y.y;
        square.width = float(pixels) / x.x;
        square.height = float(pixels) / y.y;
    }
    add({.rect = square, .uv = screen.place(icon, pixels, isPlain), .top = color, .bottom = color}, fill);
}

void Painter::picture(Rect rect, const Sprite::Source& picture, Color color, const Fill& fill, Rect part)
{
    Patch patch{.rect = rect, .uv = {}, .top = color, .bottom = color};
    // A stretched part needs no more pixels than the picture has.
    const float whole = std::max(rect.width / std::max(part.width, 1e-3f), rect.height / std::max(part.height, 1e-3f));
    // The size asked for is that of the whole picture: half of it shown 50 units wide at scale 2
    // needs 200 pixels.
    const Rect place = screen.place(picture, int(std::min(whole * scale, 1e4f)), patch.texture);
    // part counts from the bottom and the atlas from the top: the lowest quarter begins at 0.75.
    patch.uv = {place.x + place.width * part.x, place.y + place.height * (1 - part.y - part.height),
                place.width * part.width, place.height * part.height};
    add(patch, fill);
}

void Painter::frame(Rect rect, const Sprite::Source& source, const FrameStyle& style, Color color)
{
    const Vec2 size{float(source.picture->width), float(source.picture->height)};
    // Too small for its edges, it shrinks them.
    const float narrow = std::min(1.f, rect.width / std::max(style.left + style.right, 1e-3f));
    const float low = std::min(1.f, rect.height / std::max(style.top + style.bottom, 1e-3f));
    // Edges of 20 and 20 in a width of 30 shrink by 0.75 to 15 each; the middle column is then
    // empty and add() skips it. The texture coordinates below keep the full edges, so these are
    // scaled down and not cut.
    const float x[] = {0, style.left * narrow, rect.width - style.right * narrow, rect.width};
    const float y[] = {0, style.bottom * low, rect.height - style.top * low, rect.height};
    const float u[] = {0, style.left / size.x, 1 - style.right / size.x, 1};
    const float v[] = {0, style.bottom / size.y, 1 - style.top / size.y, 1};
    for (std::size_t row = 0; row < 3; ++row)
        for (std::size_t column = 0; column < 3; ++column)
            picture({rect.x + x[column], rect.y + y[row], x[column + 1] - x[column], y[row + 1] - y[row]}, source,
                    color, {}, {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]});
}

// The negative height of uv cancels the turning over in add(), so the lower edge takes the row at
// part.y.
void Painter::texture(Rect rect, Texture texture, Color color, Rect part)
{
    // Textures that were drawn into have their lowest row first.
    add({.rect = rect,
         .uv = {part.x, part.y + part.height, part.width, -part.height},
         .top = color,
         .bottom = color,
         .texture = texture.name});
}

void Painter::text(const TextLayout& layout, const RichText& text, Vec2 start, float fontSize, bool isBold, Color color)
{
    Fonts& fonts = the<Fonts>();
    const int pixels = clamp(int(std::lround(fontSize * unit)), 4, 400);
    const float glyphScale = fontSize / float(pixels); // units of a glyph's pixel
    const bool isSharp = isUpright && std::abs(scale - unit) < unit * 0.001f;
    for (const TextLayout::Placed& placed : layout.letters) {
        const RichText::Look& look = text.looks[placed.letter.look];
        Vec2 pen = start + placed.pen;
        // A color set within the text keeps the alpha of the whole, so such words fade along with
        // the rest.
        const Color shown = look.hasColor ? look.color * Color{1, 1, 1, color.a} : color;
        if (look.sprite) {
            const float side = fontSize * 1.16f;
            const Rect square{pen.x + fontSize * 0.02f, pen.y + (fonts.capHeight() * fontSize - side) / 2, side, side};
            const Sprite::Source& source = *look.sprite.get();
            const Color own = look.isTinted ? shown : Color{1, 1, 1, shown.a};
            if (source.icon)
                icon(square, source, own, {}, look.isTinted);
            else if (source.box)
                box(square, *source.box, own);
            else if (source.picture)
                picture(square, source, own);
            continue;
        }
        // Between pixels only to the side, and there in quarters: that keeps it sharp and the letters evenly spaced.
        const Vec2 place = toPixels(pen);
        // A pen at 10.4 gives 2 quarters. At 10.9 it rounds up to 4, which means quarter 0 of the
        // next pixel; the corner below adds that pixel.
        const float quarters = isSharp ? std::floor((place.x - std::floor(place.x)) * 4 + 0.5f) : 0;
        const Fonts::Glyph& glyph =
            fonts.glyph(placed.letter.code, isBold || look.isBold, pixels, int(quarters) % 4, screen.atlas);
        // A glyph without a picture, such as a space, has nothing to draw.
        if (glyph.size.x <= 0)
            continue;
        Rect rect{pen.x + glyph.offset.x * glyphScale, pen.y + glyph.offset.y * glyphScale, glyph.size.x * glyphScale,
                  glyph.size.y * glyphScale};
        if (isSharp) {
            const Vec2 corner{std::floor(place.x) + (quarters == 4 ? 1.f : 0.f), std::round(place.y)};
            // Goes back from whole pixels to units, because add() applies the matrix again.
            // Dividing by x.x and y.y alone is enough, as an upright matrix has no cross terms to
            // speak of.
            rect = {(corner.x + glyph.offset.x - origin.x) / x.x, (corner.y + glyph.offset.y - origin.y) / y.y,
                    glyph.size.x / x.x, glyph.size.y / y.y};
        }
        add({.rect = rect, .uv = glyph.place, .top = shown, .bottom = shown});
    }
}

} // namespace engine
