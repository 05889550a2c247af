/*
 * Paints a bar by moving its whole picture along the fill axis and clipping it to the bar's
 * rectangle. Radial fills, bars without a sprite and those with reverseTrimOnFill off are left to
 * Image.
 */
#include "XGUI/Utils/ImageEx.h"

namespace nightlatch {

void ImageEx::describe(Description& d)
{
    Image::describe(d);
    d.authored(NAMED(reverseTrimOnFill, extraStretchLevel));
}

void ImageEx::sumUp(Checksum& sum) const
{
    Image::sumUp(sum);
    sum.add(Vec2{float(reverseTrimOnFill), extraStretchLevel});
}

void ImageEx::paint(Painter& painter) const
{
    if (!reverseTrimOnFill || !shownSprite() || fillMethod == Fill::Method::Radial)
        return Image::paint(painter);
    if (fillAmount < 0.001f)
        return;
    const Rect whole = drawnRect();
    // With fillAmount 1 and extraStretchLevel 0.25, fill is 1.25 and stretch 1 / 0.75, about 1.33.
    // The lower bound keeps the divisor above zero when fill reaches 2.
    const float fill = fillAmount * (1 + extraStretchLevel);
    const float stretch = fill > 1 ? 1 / std::max(2 - fill, 0.01f) : 1;
    // The whole picture, in part or all beyond the end where the bar begins, and cut off there.
    const auto slide = [&](float start, float length) {
        // At fill 0.25 and length 100 the picture is moved by -75, or by 75 when reversed.
        if (fill <= 1)
            return start + (isFillReversed ? 1 - fill : fill - 1) * length;
        // Reversed, the start moves back by what the stretch adds, so the far end stays in place.
        return isFillReversed ? start + length * (1 - stretch) : start;
    };
    Rect shown = whole;
    if (fillMethod == Fill::Method::Horizontal)
        shown.x = slide(whole.x, whole.width), shown.width *= stretch;
    else
        shown.y = slide(whole.y, whole.height), shown.height *= stretch;
    const Sprite::Source& source = *shownSprite().get();
    const int before = painter.clip(whole, source.box ? source.box->radius : 0);
    paintIn(painter, shown, {});
    // The earlier clip must return, or whatever is painted next would be cut to this bar.
    painter.setClip(before);
}

} // namespace nightlatch
