/*
 * Each function hands change() the element, a lambda that reads the present value, one that writes
 * a new value, and the target. Both lambdas hold a reference to the element rather than a copy, so
 * they may only run while it exists. Position, size and pivot go through the setters of
 * RectTransform; the others write the field directly.
 */
#pragma once

#include "engine/scene/motions.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

/// Motions of the interface's elements, for tween().
namespace engine {

inline TweenMotion toAnchoredPosition(RectTransform& rect, Vec2 to)
{
    return change(
        rect, [&rect] { return rect.anchoredPosition(); }, [&rect](Vec2 p) { rect.setAnchoredPosition(p); }, to);
}
inline TweenMotion toSizeDelta(RectTransform& rect, Vec2 to)
{
    return change(
        rect, [&rect] { return rect.sizeDelta(); }, [&rect](Vec2 size) { rect.setSizeDelta(size); }, to);
}
inline TweenMotion toPivot(RectTransform& rect, Vec2 to)
{
    return change(
        rect, [&rect] { return rect.pivot(); }, [&rect](Vec2 pivot) { rect.setPivot(pivot); }, to);
}
inline TweenMotion toAlpha(CanvasGroup& group, float to)
{
    return change(
        group, [&group] { return group.alpha; }, [&group](float alpha) { group.alpha = alpha; }, to);
}
// Touches only the alpha, whereas toColor() writes all of the color; run together on one graphic,
// they overwrite each other's alpha.
inline TweenMotion toAlpha(Graphic& graphic, float to)
{
    return change(
        graphic, [&graphic] { return graphic.color.a; }, [&graphic](float alpha) { graphic.color.a = alpha; }, to);
}
inline TweenMotion toColor(Graphic& graphic, Color to)
{
    return change(
        graphic, [&graphic] { return graphic.color; }, [&graphic](Color color) { graphic.color = color; }, to);
}
inline TweenMotion toFill(Image& image, float to)
{
    return change(
        image, [&image] { return image.fillAmount; }, [&image](float amount) { image.fillAmount = amount; }, to);
}
inline TweenMotion toFontSize(Text& text, float to)
{
    return change(
        text, [&text] { return text.fontSize; }, [&text](float size) { text.fontSize = size; }, to);
}

} // namespace engine
