#pragma once

#include "engine/ui/atlas.h"
#include "engine/ui/rich_text.h"

#include <optional>

namespace engine {

/// A picture on the graphics card, which somebody else owns.
struct Texture
{
    std::uint32_t name = 0; // as the graphics library knows it
    Vec2i size;
    bool operator==(const Texture&) const = default;
};

/// How much of an image is shown, as of a bar or a clock.
struct Fill
{
    enum class Method : std::uint8_t { Horizontal, Vertical, Radial };
    Method method = Method::Horizontal;
    /// Begins at the right or the top; a radial one runs against the clock.
    bool isReversed = false;
    float amount = 1; // from 0 to 1
};

/// Everything that a canvas shows, as quads in pixels of the screen, ready to be drawn again and again.
class DrawList
{
public:
    struct Vertex
    {
        Vec2 place, texture;
        Color32 color;
        Vec2 inBox; // from the middle of the box, in pixels
        Vec4 box;   // half its size, the radius of its corners, how soft its edge is
        float ring; // width of the ring that is left of the box
    };
    struct Clip
    {
        Rect bounds;       // in pixels
        Vec2 x, y, origin; // from pixels to the middle of the clipping box
        Vec2 half;
        float radius = 0; // 0 needs only the bounds, unless it is turned
        bool isTurned = false;
    };
    struct Batch
    {
        std::uint32_t texture;    // 0: the atlas
        int clip;                 // -1: none
        std::size_t first, count; // of vertices
    };

    DrawList() = default;
    DrawList(const DrawList&) = delete;
    ~DrawList();
    void clear();

    std::vector<Vertex> vertices; // four a quad
    std::vector<Batch> batches;
    std::vector<Clip> clips;

private:
    friend class Screen;
    std::uint32_t buffer = 0;
    bool isUploaded = false;
};

/// What it takes to draw lists on the screen: the programs, and the atlas with its glyphs and icons.
class Screen
{
public:
    ~Screen();

    /// `depth` runs from -1, the nearest, to 1; without one it covers everything.
    void draw(DrawList& list, Vec2i size, std::optional<float> depth = {});

    Atlas atlas;
    /// Where an icon is in the atlas; it is drawn anew for each size in pixels.
    Rect place(const Sprite::Source& icon, int pixels, bool isPlain);
    /// The same for a picture that is shown this wide. One that is too large for the atlas has a texture instead.
    Rect place(const Sprite::Source& picture, int pixels, std::uint32_t& texture);

private:
    void prepare();
    void bind(DrawList& list);

    struct Program
    {
        std::uint32_t name = 0;
        int size = -1, depth = -1, clip = -1, clipBox = -1;
    };
    Program plain, clipped;
    std::uint32_t array = 0, indices = 0, atlasTexture = 0;
    std::size_t quadCount = 0;
};

/// Fills a draw list. Coordinates are in units of the element whose place was set last, y up.
class Painter
{
public:
    Painter(DrawList& list, Screen& screen) : list(list), screen(screen) {}

    /// `unit` is how many pixels a unit of the canvas has where nothing is scaled: texts and icons are sharp in that
    /// size.
    void setPlace(const Mat4& toPixels, float unit);
    /// Multiplies all that follows.
    void setTint(Color color) { tint = color; }
    /// All that follows shows only inside; the last one that is rounded or turned counts with its shape, others as
    /// upright boxes. Give back what it returns to setClip() afterwards.
    int clip(Rect rect, float radius);
    void setClip(int clip) { clipped = clip; }
    int currentClip() const { return clipped; }

    void box(Rect rect, const BoxStyle& style, Color color = {1, 1, 1, 1}, const Fill& fill = {});
    void icon(Rect rect, const Sprite::Source& icon, Color color, const Fill& fill = {}, bool isPlain = false);
    /// A part of a picture: `part` is from 0 to 1, from the lower left.
    void picture(Rect rect, const Sprite::Source& picture, Color color, const Fill& fill = {},
                 Rect part = {0, 0, 1, 1});
    void frame(Rect rect, const Sprite::Source& picture, const FrameStyle& style, Color color);
    void texture(Rect rect, Texture texture, Color color, Rect part = {0, 0, 1, 1});
    /// `origin` is the top left of the layout.
    void text(const TextLayout& layout, const RichText& text, Vec2 origin, float fontSize, bool isBold, Color color);

private:
    struct Patch
    {
        Rect rect;
        Rect uv; // y down
        Color top, bottom;
        float radius = 0, softness = 1, ring = 1e6f; // in units, but for the softness, which is in pixels
        float hole = 0;                              // nothing is drawn this far and further inside of the edge
        bool isBox = false;
        std::uint32_t texture = 0;
    };
    void add(const Patch& patch, const Fill& fill = {});
    void dropHidden(); // the last quad, if the clip hides it
    Vec2 toPixels(Vec2 p) const { return origin + x * p.x + y * p.y; }

    DrawList& list;
    Screen& screen;
    Vec2 x{1, 0}, y{0, 1}, origin;
    float scale = 1; // pixels of a unit
    float unit = 1;  // the same for what glyphs and icons are made in
    bool isUpright = true;
    Color tint{1, 1, 1, 1};
    int clipped = -1;
};

} // namespace engine
