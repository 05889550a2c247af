#pragma once

#include "engine/ui/graphic.h"
#include "engine/ui/painter.h"

namespace engine {

/// Shows a sprite, or without one a plain rectangle. A box or a picture with a border keeps its corners in any size; an
/// icon keeps its shape.
class Image : public Graphic
{
public:
    Sprite sprite;
    /// Shown in place of the other while it is set.
    Sprite overrideSprite;
    bool preservesAspect = false;
    /// Shows a part only, as a bar or a clock does.
    float fillAmount = 1;
    Fill::Method fillMethod = Fill::Method::Horizontal;
    bool isFillReversed = false; // from the right or the top, or against the clock

    void paint(Painter& painter) const override;
    void sumUp(Checksum& sum) const override;
    void wish(int axis, Wish& wish) const override;
    void describe(Description& d);

protected:
    const Sprite& shownSprite() const { return overrideSprite ? overrideSprite : sprite; }
    /// The rectangle, or with the sprite's aspect what fits into it.
    Rect drawnRect() const;
    void paintIn(Painter& painter, Rect rect, const Fill& fill) const;
};

/// Shows a texture, such as the blurred world or a video.
class RawImage : public Graphic
{
public:
    Texture texture;
    Rect part{0, 0, 1, 1}; // of the texture, from the lower left

    void paint(Painter& painter) const override;
    void sumUp(Checksum& sum) const override;
    void describe(Description& d);
};

} // namespace engine
