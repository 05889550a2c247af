/*
 * Draws sprites and bare textures into the rectangle of their element. paint() chooses the
 * painter's call by what the sprite's source holds, and sumUp() reports the state that this
 * depends on, because the interface repaints a canvas when its sum has changed. A new field that
 * affects the picture therefore belongs in sumUp() too.
 */
#include "engine/ui/image.h"

namespace engine {

void Image::describe(Description& d)
{
    Graphic::describe(d);
    d.authored(NAMED(sprite, preservesAspect, fillAmount, fillMethod, isFillReversed));
}

Rect Image::drawnRect() const
{
    Rect r = rect().rect();
    const Vec2 size = shownSprite().size(), pivot = rect().pivot();
    // Without a size on either side there is no aspect to divide by, so the whole rectangle is
    // used.
    if (!preservesAspect || size.x <= 0 || size.y <= 0 || r.width <= 0 || r.height <= 0)
        return r;
    // A square sprite in 200 x 100 has aspect 1 against 2: the width becomes 100, and a pivot of
    // 0.5 moves x by 50.
    if (const float aspect = size.x / size.y; r.width / r.height > aspect) {
        r.x += (r.width - r.height * aspect) * pivot.x;
        r.width = r.height * aspect;
    } else {
        r.y += (r.height - r.width / aspect) * pivot.y;
        r.height = r.width / aspect;
    }
    return r;
}

void Image::paint(Painter& painter) const
{
    paintIn(painter, drawnRect(), {fillMethod, isFillReversed, clamp(fillAmount, 0.f, 1.f)});
}

void Image::paintIn(Painter& painter, Rect r, const Fill& fill) const
{
    const Color color = shownColor();
    // The first kind that fits wins. A frame is the one kind that is drawn without the fill.
    const Sprite::Source* const source = shownSprite().get();
    if (!source)
        painter.box(r, {}, color, fill);
    else if (source->box)
        painter.box(r, *source->box, color, fill);
    else if (source->icon)
        painter.icon(r, *source, color, fill);
    else if (source->frame && source->picture)
        painter.frame(r, *source, *source->frame, color);
    else if (source->picture)
        painter.picture(r, *source, color, fill);
}

void Image::sumUp(Checksum& sum) const
{
    Graphic::sumUp(sum);
    sum.add(shownSprite().get());
    // Counted apart from the source, so the end of loading changes the sum even if the source
    // stays the same.
    sum.add(std::uint64_t(shownSprite().isLoaded()));
    sum.addLook(fillAmount);
    sum.add(std::uint64_t(fillMethod) << 2 | std::uint64_t(isFillReversed) << 1 | std::uint64_t(preservesAspect));
}

void Image::wish(int axis, Wish& wish) const
{
    const Vec2 size = shownSprite().size();
    // Raises the wish but never lowers it, so a larger one from elsewhere stays.
    wish.preferred = std::max(wish.preferred, axis == 0 ? size.x : size.y);
}

void RawImage::describe(Description& d)
{
    Graphic::describe(d);
    d.authored(NAMED(part));
}

void RawImage::paint(Painter& painter) const
{
    if (texture.name)
        painter.texture(rect().rect(), texture, shownColor(), part);
}

void RawImage::sumUp(Checksum& sum) const
{
    Graphic::sumUp(sum);
    sum.add(std::uint64_t(texture.name));
    sum.add(Vec2{part.x, part.y});
    sum.add(Vec2{part.width, part.height});
}

} // namespace engine
