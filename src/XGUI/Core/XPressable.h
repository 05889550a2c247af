#pragma once

#include "XGUI/Core/XAnimation.h"
#include "XGUI/Core/XSelectable.h"

namespace nightlatch {

/// A control that does something when it is tapped, or submitted while it is selected.
class XPressable : public XSelectable, public PointerClickHandler, public SubmitHandler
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
    void onSubmit() override;
    void describe(Description& d);

protected:
    /// What a press does before onClick.
    virtual void OnPress() {}

private:
    bool PressAndPunch(); // whether it can still be used
};

} // namespace nightlatch
