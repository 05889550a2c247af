/*
 * Moves a view between hidden, showing, visible and hiding. Requests only cancel one animation and
 * play the other; the handlers connected in onCreated() follow the starts and finishes, set the
 * status and raise onShow and onHide. Those in turn switch the object on and off, so onCreated()
 * must have run before an animation is played.
 */
#include "XGUI/Core/XBaseView.h"

#include "XGUI/XIdentifier.h"
#include "engine/scene/object.h"
#include "engine/ui/rect_transform.h"

namespace nightlatch {

using State = XViewVisibilityState;

void XBaseView::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(showAnimation, hideAnimation, onShow, onHide, blockContentInteractivityWhenShowing,
                     blockContentInteractivityWhenHiding, contentCanvasGroup));
    d.operation<&XBaseView::Show>();
    d.operation<&XBaseView::Hide>();
    d.operation<&XBaseView::ShowInstant>();
    d.operation<&XBaseView::HideInstant>();
}

void XBaseView::onCreated()
{
    canvasGroup = find<CanvasGroup>() ? find<CanvasGroup>() : &object().add<CanvasGroup>();
    if (!contentCanvasGroup)
        contentCanvasGroup = canvasGroup;

    // The status is set first, so listeners of onShow already find isVisible() true.
    showAnimation.onAnimationStart.engineEvent.connect(*this, [this] {
        SetVisibility(State::Showing);
        onShow.Invoke();
    });
    showAnimation.onAnimationFinish.engineEvent.connect(*this, [this] { SetVisibility(State::Visible); });
    hideAnimation.onAnimationStart.engineEvent.connect(*this, [this] { SetVisibility(State::Hiding); });
    hideAnimation.onAnimationFinish.engineEvent.connect(*this, [this] { FinishHiding(); });
    onShow.engineEvent.connect(*this, [this] { OnShow(); });
    onHide.engineEvent.connect(*this, [this] { OnHide(); });
}

void XBaseView::onDestroyed()
{
    // A visible view is hidden at once here. One that was already hiding is passed over by this
    // call, so its animation is cut short below and onHide still follows.
    HideInternal(true);
    if (_visibilityStatus.get() == State::Hiding) {
        hideAnimation.Cancel();
        FinishHiding();
    }
}

bool XBaseView::isVisible() const
{
    return _visibilityStatus.get() == State::Visible || _visibilityStatus.get() == State::Showing;
}

RectTransform& XBaseView::rectTransform() const
{
    return *find<RectTransform>();
}
std::string XBaseView::IdentifierName() const
{
    return XIdentifier::NameOf(object());
}

void XBaseView::ShowInternal(bool instant)
{
    if (isVisible())
        return;
    // Without a canvas group onCreated() has not run, and no handler would follow the animation.
    if (!canvasGroup)
        object().setActive(true); // it was never active, and is created now
    hideAnimation.Cancel();
    // A hide cut short may have left the view half faded or moved; the show must not begin with
    // those leftovers.
    hideAnimation.PutBack(object());
    showAnimation.Play(object(), instant);
}

void XBaseView::HideInternal(bool instant)
{
    if (!isVisible())
        return;
    showAnimation.Cancel();
    hideAnimation.Play(object(), instant);
}

void XBaseView::SetVisibility(State state)
{
    // With both switches on, the content takes the pointer while Visible or Hidden, but not while
    // Showing or Hiding.
    if (contentCanvasGroup)
        contentCanvasGroup->blocksPointer = !(state == State::Showing && blockContentInteractivityWhenShowing) &&
                                            !(state == State::Hiding && blockContentInteractivityWhenHiding);
    _visibilityStatus.set(state);
}

void XBaseView::FinishHiding()
{
    SetVisibility(State::Hidden);
    onHide.Invoke();
}

void XBaseView::OnShow()
{
    object().setActive(true);
}

void XBaseView::OnHide()
{
    if (!isVisible()) // somebody who heard that it is hidden may have shown it again
        object().setActive(false);
}

} // namespace nightlatch
