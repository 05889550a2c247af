#pragma once

#include "XGUI/Core/XAnimation.h"
#include "engine/core/property.h"
#include "engine/ui/canvas.h"

namespace nightlatch {

enum class XViewVisibilityState { Hidden, Visible, Showing, Hiding };

/// Anything of the interface that is shown and hidden with an animation: windows, popups, tooltips, nametags. It starts
/// hidden. While it is hidden its object is inactive.
class XBaseView : public Component
{
public:
    XAnimation showAnimation{XAnimationType::Show, "Fade", "InFast"};
    XAnimation hideAnimation{XAnimationType::Hide, "Fade", "OutFast"};
    XAction onShow; // when the view begins to show
    XAction onHide; // when it is hidden

    // Whether fingers miss the content during the animation.
    bool blockContentInteractivityWhenShowing = true, blockContentInteractivityWhenHiding = true;
    Ref<CanvasGroup> contentCanvasGroup; // the view's own if none is named

    // These do nothing if the view is so already, or on its way there. Showing a view that is about to hide brings it
    // back, and then it was never hidden.
    void Show() { ShowInternal(false); }
    void Hide() { HideInternal(false); }
    void ShowInstant() { ShowInternal(true); }
    void HideInstant() { HideInternal(true); }

    const ReadOnlyProperty<XViewVisibilityState>& visibilityStatus() const { return _visibilityStatus; }
    /// Or about to be.
    bool isVisible() const;
    RectTransform& rectTransform() const;
    /// The name by which the view is found; empty without one.
    std::string IdentifierName() const;

    /// For whoever spawns the view: after it was created, before it gets its name.
    virtual void OnLateAwake() {}

    void describe(Description& d);

protected:
    // Overrides call these.
    void onCreated() override;
    void onDestroyed() override;
    virtual void OnShow();
    virtual void OnHide();

    Ref<CanvasGroup> canvasGroup; // of the view's object

private:
    void ShowInternal(bool instant);
    void HideInternal(bool instant);
    void SetVisibility(XViewVisibilityState state);
    void FinishHiding();

    Property<XViewVisibilityState> _visibilityStatus;
};

} // namespace nightlatch
