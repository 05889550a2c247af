/*
 * Lays out a rectangle from its parent's rectangle, its anchors, pivot, offset and size delta, and
 * writes the result to the object's local position. place() does the work, on first use or after a
 * change, and goes down to the children when the size is new. The object may also be moved
 * directly: `applied` holds the position last accounted for, and a difference from it makes
 * anchoredPosition() derive the offset anew. Setters therefore settle that offset before they
 * change what it is measured from.
 */
#include "engine/ui/rect_transform.h"

#include "engine/ui/graphic.h"

namespace engine {

void RectTransform::describe(Description& d)
{
    Component::describe(d);
    d.authored("anchors, pivot, position, size", {anchors, pivotPoint, anchored, delta});
}

void RectTransform::sumUp(Checksum& sum) const
{
    sum.add(size());
    sum.add(pivotPoint);
}

void RectTransform::place()
{
    const bool isFirst = !isPlaced;
    if (isFirst) {
        // A pivot that is negative on both axes means the middle of the anchors: with both anchors
        // at (1, 1) it becomes (1, 1), with (0, 0) and (1, 1) it becomes (0.5, 0.5).
        if (pivotPoint.x < 0 && pivotPoint.y < 0)
            pivotPoint = (anchors.min + anchors.max) / 2;
        // Set before prepare(), because size() would start place() again as long as it is false.
        isPlaced = true;
        if (Graphic* graphic = find<Graphic>())
            graphic->prepare();
    } else
        anchored = anchoredPosition();

    const Object* const above = object().parent();
    const RectTransform* const parent = above ? above->find<RectTransform>() : nullptr;
    const Rect outer = parent ? parent->rect() : Rect{};
    const auto between = [](Vec2 a, Vec2 b, Vec2 share) {
        return Vec2{lerp(a.x, b.x, share.x), lerp(a.y, b.y, share.y)};
    };
    const Vec2 held = between(anchors.min, anchors.max, pivotPoint);
    reference = {outer.x + outer.width * held.x, outer.y + outer.height * held.y};
    // In a parent 200 wide, anchors from 0 to 1 and a delta of -20 give a width of 180. With both
    // anchors on one spot the spread is 0 and delta is the whole size.
    const Vec2 spread = anchors.max - anchors.min;
    const Vec2 size{outer.width * spread.x + delta.x, outer.height * spread.y + delta.y};
    moveTo(reference + anchored);
    // Children depend on this size and pivot, not on the position, which reaches them through the
    // matrix. setPivot() therefore spoils `now` to get past this test.
    if (size == now && !isFirst)
        return;
    now = size;
    for (const auto& child : object().children())
        if (RectTransform* rect = child->find<RectTransform>())
            rect->place();
}

void RectTransform::moveTo(Vec2 local)
{
    applied = local;
    object().setLocalPosition({local.x, local.y, object().localPosition().z});
}

void RectTransform::onParentChanged()
{
    // A new parent leaves the object in its place in the world, or else it goes to the same place there as here.
    const Vec3 local = object().localPosition();
    // `keep` is saved first because place() moves the object; the offset is then measured from the
    // new reference, so the object ends up where it was.
    if (isPlaced && !(Vec2{local.x, local.y} == applied)) {
        const Vec2 keep{local.x, local.y};
        place();
        anchored = keep - reference;
        moveTo(keep);
    } else
        place();
}

void RectTransform::setAnchors(Vec2 min, Vec2 max)
{
    if (!isPlaced)
        place();
    if (anchors == Anchors{min, max})
        return;
    // The offset stays the same while its reference changes, so the object moves along with its
    // anchors.
    keepAnchored();
    anchors = {min, max};
    place();
}

void RectTransform::setPivot(Vec2 pivot)
{
    if (!isPlaced)
        place();
    if (pivotPoint == pivot)
        return;
    keepAnchored();
    pivotPoint = pivot;
    now = {-1, -1}; // what hangs on it moves
    place();
}

Vec2 RectTransform::anchoredPosition() const
{
    const Vec3 local = object().localPosition();
    // With the reference at 100 and an offset of 20, 120 was applied. If something else puts the
    // object at 150, the offset is now 50.
    return isPlaced && !(Vec2{local.x, local.y} == applied) ? Vec2{local.x, local.y} - reference : anchored;
}

void RectTransform::keepAnchored()
{
    anchored = anchoredPosition();
    applied = {object().localPosition().x, object().localPosition().y};
}

void RectTransform::setAnchoredPosition(Vec2 position)
{
    if (!isPlaced)
        place();
    anchored = position;
    moveTo(reference + anchored);
}

void RectTransform::setSizeDelta(Vec2 sizeDelta)
{
    if (isPlaced && delta == sizeDelta)
        return;
    delta = sizeDelta;
    place();
}

Vec2 RectTransform::size() const
{
    // Asking for the size can thus move the object and prepare its graphic the first time.
    if (!isPlaced)
        const_cast<RectTransform*>(this)->place();
    return now;
}

void RectTransform::setSize(Vec2 size)
{
    // Just the difference goes into delta, as the anchors add their share: at width 180 with delta
    // -20, asking for 150 gives -50.
    setSizeDelta(delta + size - this->size());
}

Rect RectTransform::rect() const
{
    const Vec2 all = size();
    // The origin is the pivot: 180 by 40 with pivot (0.5, 0) runs from -90 to 90 and from 0 to 40.
    return {-pivotPoint.x * all.x, -pivotPoint.y * all.y, all.x, all.y};
}

std::array<Vec3, 4> RectTransform::worldCorners() const
{
    const Rect r = rect();
    const Mat4& world = object().matrix();
    const auto corner = [&](float x, float y) {
        return transformPoint(world, {r.x + x * r.width, r.y + y * r.height, 0});
    };
    return {corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)};
}

Vec3 RectTransform::worldCenter() const
{
    const Vec2 center = rect().center();
    return transformPoint(object().matrix(), {center.x, center.y, 0});
}

Vec2 RectTransform::toLocal(Vec2 pixel) const
{
    const Vec3 local = transformPoint(inverse(object().matrix()), {pixel.x, pixel.y, 0});
    return {local.x, local.y};
}

bool RectTransform::contains(Vec2 pixel) const
{
    return rect().contains(toLocal(pixel));
}

void RectTransform::setSpan(int axis, float offset, float length)
{
    if (!isPlaced)
        place();
    float Vec2::*const part = axis == 0 ? &Vec2::x : &Vec2::y;
    Anchors held = anchors;
    // Both anchors go to the left edge, or to the top one for the other axis, so `length` becomes
    // the size whatever the parent measures.
    held.min.*part = held.max.*part = axis == 0 ? 0.f : 1.f;
    Vec2 size = delta, position = anchoredPosition();
    size.*part = length;
    // Downwards, offset 10 and length 30 with pivot 0.5 give -25, which puts the upper edge 10
    // below the parent's.
    position.*part = axis == 0 ? offset + length * pivotPoint.x : -offset - length * (1 - pivotPoint.y);
    if (held == anchors && size == delta && position == anchoredPosition())
        return;
    // Brings `applied` up to date; otherwise place() would take an outside move for the latest
    // word and overwrite the position set here.
    keepAnchored();
    anchored = position;
    anchors = held;
    delta = size;
    place();
}

} // namespace engine
