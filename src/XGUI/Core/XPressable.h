#pragma once

#include "XGUI/Core/XAnimation.h"
#include "XGUI/Core/XSelectable.h"

namespace nightlatch {

/// A control that does something when it is tapped. One that was pressed last can be pressed again with a key.
class XPressable : public XSelectable, public PointerClickHandler
{
public:
    /// On each press that is accepted.
    XAction onClick;
    /// Of the control's object, after the press.
    XAnimation punchAnimation{XAnimationType::Punch, "Scale", "Press"};
    bool playPunchOnClick = true;

    /// As if the player had pressed it. Does nothing while it can't be used.
    void ExecutePress();
    void PlayPunchAnimation() { punchAnimation.Play(object()); }

    void onPointerClick(const Pointer& pointer) override;
    void describe(Description& d);

protected:
    /// What a press does before onClick.
    virtual void OnPress() {}

    // Overrides call these.
    void OnSelect() override;
    void OnDeselect() override;
    void onDisabled() override;

private:
    bool PressAndPunch(); // whether it can still be used
    void OnSubmit();

    Subscriptions _whileSelected{*this}; // to the key
};

} // namespace nightlatch
