/*
 * Places a reusable tooltip beside a rectangle and remembers how its template looked. OnLateAwake
 * stores the template's texts, sprites and visibilities, which the Reset methods put back before
 * new content is applied. SetAnchor keeps the side and the rectangle, and RepositionTooltip works
 * from these, again whenever the size changes. Once hidden, the tooltip hands itself back to the
 * manager.
 */
#include "XGUI/Tooltips/XTooltip.h"

#include "XGUI/Tooltips/XTooltipManager.h"
#include "engine/core/runtime.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace nightlatch {

using enum XTooltipAnchor;

void XTooltip::describe(Description& d)
{
    XBaseView::describe(d);
    d.authored(NAMED(labels, images, anchorVisibilities));
}

void XTooltip::onCreated()
{
    XBaseView::onCreated();
    object().setActive(false); // until it is shown
    // Anchored to the middle of its parent, so that positions count from there, as the rectangle
    // given to SetAnchor does.
    rectTransform().setAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rectTransform().setPivot({0.5f, 0.5f});
    // A tooltip never takes a touch.
    contentCanvasGroup = nullptr;
    canvasGroup->blocksPointer = false;
}

// Empty slots get a default too, so that the places in these lists match those in labels and
// images.
void XTooltip::OnLateAwake()
{
    for (const Ref<Text>& label : labels) {
        _defaultLabelsTexts.push_back(label ? label->text : "");
        _defaultLabelsVisibility.push_back(label && label->object().isActive());
    }
    for (const Ref<Image>& image : images) {
        _defaultImagesSprites.push_back(image ? image->sprite : Sprite());
        _defaultImagesVisibility.push_back(image && image->object().isActive());
    }
}

void XTooltip::OnHide()
{
    XBaseView::OnHide();
    if (!isVisible())
        the<XTooltipManager>().ReturnTooltip(*this);
}

// ------------------------------------------------------------------------------------------------------------- placing

void XTooltip::SetAnchor(XTooltipAnchor location, const Rect& rect)
{
    anchorLocation = location;
    anchorRect = rect;
    RepositionTooltip();
}

void XTooltip::onLateUpdate()
{
    // New texts can change the size after the tooltip was placed; differences up to 1e-5 do not
    // count.
    if (length(rectTransform().size() - _recentSize) > 1e-5f)
        RepositionTooltip();
}

void XTooltip::RepositionTooltip()
{
    const Vec2 size = _recentSize = rectTransform().size();
    const Vec2 screen = object().parent()->find<RectTransform>()->size();
    const auto isOneOf = [](XTooltipAnchor wanted, std::initializer_list<XTooltipAnchor> all) {
        return std::find(all.begin(), all.end(), wanted) != all.end();
    };
    // With y upwards, an element centred at y = -200 is in the lower half and gets its tooltip
    // above; one at 0 or higher gets it below. From here on the side is never Auto.
    const XTooltipAnchor side = anchorLocation != Auto ? anchorLocation : anchorRect.center().y < 0 ? Top : Bottom;

    // The pivot is the point of the tooltip that touches the element: for Top its lower edge
    // (pivot.y 0) rests on the upper edge of the rectangle. A corner such as TopLeft passes two of
    // the tests, one for each axis.
    Vec2 place = anchorRect.center(), pivot{0.5f, 0.5f};
    if (isOneOf(side, {Top, TopLeft, TopRight}))
        place.y = anchorRect.y + anchorRect.height, pivot.y = 0;
    if (isOneOf(side, {Bottom, BottomLeft, BottomRight}))
        place.y = anchorRect.y, pivot.y = 1;
    if (isOneOf(side, {Right, TopRight, BottomRight}))
        place.x = anchorRect.x + anchorRect.width, pivot.x = 0;
    if (isOneOf(side, {Left, TopLeft, BottomLeft}))
        place.x = anchorRect.x, pivot.x = 1;

    const auto keepInside = [](float at, float pivot, float size, float screen) {
        // For a width of 200, a pivot of 0.5 and a screen of 1000, the position stays within -400
        // and 400, so 450 becomes 400. A tooltip larger than the screen is held at its left or
        // lower edge.
        const float least = pivot * size - screen / 2;
        return clamp(at, least, least + std::max(0.f, screen - size));
    };
    const Vec2 inside{keepInside(place.x, pivot.x, size.x, screen.x), keepInside(place.y, pivot.y, size.y, screen.y)};
    rectTransform().setPivot(pivot);
    rectTransform().setAnchoredPosition(inside);
    for (const AnchorVisibility& each : anchorVisibilities) {
        if (!each.object)
            continue;
        each.object->setActive(each.anchor == side);
        // At the edge of the screen, the arrow still points at what this is about.
        if (auto* const arrow = each.object->find<RectTransform>(); arrow && isOneOf(side, {Top, Bottom})) {
            // Makes up for the shift: a tooltip moved from 450 to 400 has its arrow at 50. With a
            // width of 200 and an arrow of 20 the limit is (200 - 60) / 2 = 70, which keeps the
            // arrow off the corners.
            const float most = std::max(0.f, (size.x - 3 * arrow->size().x) / 2);
            arrow->setAnchoredPosition({clamp(place.x - inside.x, -most, most), arrow->anchoredPosition().y});
        }
    }
}

} // namespace nightlatch
