/*
 * Scrolls a ScrollView to a target, either centred by the view's own scrollTo or to its beginning
 * by a tween towards what PositionOf works out. Each component keeps one tween and kills it before
 * a new move. ScrollZoomerHelper starts the same moves with a target set in content.
 */
#include "Game/UI/Utility/ScrollRectEnsureVisible.h"

#include "engine/scene/object.h"
#include "engine/ui/scroll_view.h"

namespace nightlatch {

void ScrollRectEnsureVisible::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(prePositionOPffset, smoothTime));
    d.operation<&ScrollRectEnsureVisible::FinishZoomInstant>();
}

void ScrollRectEnsureVisible::MoveTo(RectTransform& target, bool center, std::function<void(RectTransform&)> onComplete)
{
    _currentTween.kill();
    ScrollView& view = *find<ScrollView>();
    // The target is held by Ref because it may be gone when the move ends; onComplete is then left
    // out.
    const auto completed = [target = Ref<RectTransform>(&target), onComplete = std::move(onComplete)] {
        if (target && onComplete)
            onComplete(*target);
    };
    if (center)
        _currentTween = view.scrollTo(target, smoothTime, completed);
    else
        _currentTween =
            tween(*this,
                  change(
                      view, [&view] { return view.position(); }, [&view](Vec2 position) { view.setPosition(position); },
                      {PositionOf(target), view.position().y}),
                  smoothTime, {.pace = Pace::Real, .completed = completed});
}

/// Half way between its own beginning and that of what comes before it.
float ScrollRectEnsureVisible::PositionOf(const RectTransform& target) const
{
    const ScrollView& view = *find<ScrollView>();
    const RectTransform& content = *view.content;
    // The range is how far the content can travel. Content that fits has none, and the early
    // return avoids dividing by it.
    const float range = content.size().x - find<RectTransform>()->size().x;
    if (range <= 0)
        return 0;
    const Vec3 corner = transformPoint(inverse(content.object().matrix()), target.worldCorners()[0]);
    const float begin = corner.x - content.rect().x;
    // With content 1000 wide, a view of 400 and an offset of 50, a target beginning at 325 gives
    // (325 - 25) / 600 = 0.5.
    const float position = (begin - prePositionOPffset / 2) / range;
    return view.movement == ScrollView::Movement::Unrestricted ? position : clamp(position, 0.f, 1.f);
}

void ScrollZoomerHelper::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(scrollRectEnsureVisible, target));
    d.operation<&ScrollZoomerHelper::MoveTo>();
    d.operation<&ScrollZoomerHelper::Center>();
}

} // namespace nightlatch
