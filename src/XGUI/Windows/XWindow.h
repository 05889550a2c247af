#pragma once

#include "XGUI/Core/XBaseView.h"

namespace nightlatch {

/// What frames and popups have in common: they tell the game when they come and go, and can be left with the back
/// button or by a click beside them.
class XWindow : public XBaseView
{
public:
    bool hideOnOverlayClick = false;
    /// What is beside them: the element that the clicks go to.
    Ref<Object> overlayToHideOnClick;
    /// False for what lies beside the game: then mouse, keys and back button stay with the player.
    bool takesInput = true;

    void describe(Description& d);

protected:
    explicit XWindow(int backButtonPriority) : backButtonPriority(backButtonPriority) {}

    // Overrides call these.
    void onCreated() override;
    void OnShow() override;
    void OnHide() override;

    virtual const std::string& WindowName() const = 0;
    /// While the window is visible: whether a press of the back button was meant for it.
    virtual bool BackButtonHandler() = 0;
    virtual void OverlayClickHandler() { Hide(); }

private:
    template <class Signal>
    void Tell() const;
    const int backButtonPriority;
};

} // namespace nightlatch
