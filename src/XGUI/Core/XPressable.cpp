#include "XGUI/Core/XPressable.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

void XPressable::describe(Description& d)
{
    XSelectable::describe(d);
    d.authored(NAMED(onClick, punchAnimation, playPunchOnClick));
    d.operation<&XPressable::ExecutePress>();
}

void XPressable::ExecutePress()
{
    if (!isInteractable())
        return;
    const Life lasts = life();
    OnPress();
    if (lasts)
        onClick.Invoke();
}

bool XPressable::PressAndPunch()
{
    const Life lasts = life();
    ExecutePress();
    if (!lasts || !isInteractable())
        return false;
    if (playPunchOnClick)
        PlayPunchAnimation();
    return true;
}

void XPressable::onPointerClick(const Pointer& pointer)
{
    if (pointer.isPrimary())
        PressAndPunch();
}

void XPressable::onSubmit()
{
    if (!PressAndPunch())
        return;
    DoStateTransition(SelectableState::Pressed, false);
    the<Frame>().after(
        0.1f, *this, [this] { DoStateTransition(currentSelectionState(), false); }, Pace::Real);
}

} // namespace nightlatch
