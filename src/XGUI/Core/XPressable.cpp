/*
 * Turns clicks and the submit key into the same press: OnPress(), then onClick, then the punch if
 * the control still exists and can be used. The key is watched from OnSelect() until OnDeselect()
 * or onDisabled().
 */
#include "XGUI/Core/XPressable.h"

#include "Architecture/Input/InputConsts.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/ui/canvas.h"

namespace nightlatch {

void XPressable::describe(Description& d)
{
    XSelectable::describe(d);
    d.authored(NAMED(onClick, punchAnimation, playPunchOnClick));
    d.operation<&XPressable::ExecutePress, &XPressable::PlayPunchAnimation>();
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
    // The press may have destroyed the control, so its life is tested before anything else is
    // asked of it.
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

void XPressable::OnSelect()
{
    the<Frame>().on(Phase::Update, _whileSelected, [this] {
        const InputPlayer* const player = the<Actions>().player("MainPlayer");
        // While the world has the mouse, it has the keys, too; and what a finger misses, a key does as well.
        if (player && player->wentDown(InputConsts::Action::UI::UISubmit) && !the<Input>().isPointerLocked() &&
            groupsAllowPointer(object()))
            OnSubmit();
    });
    // Comes last because its listeners may deselect the control, and OnDeselect() must then find
    // the key's subscription to clear it.
    XSelectable::OnSelect();
}

void XPressable::OnDeselect()
{
    _whileSelected.clear();
    XSelectable::OnDeselect();
}

void XPressable::onDisabled()
{
    _whileSelected.clear();
    XSelectable::onDisabled();
}

void XPressable::OnSubmit()
{
    if (!PressAndPunch())
        return;
    DoStateTransition(SelectableState::Pressed, false);
    // A key press does not set isPressed, so the pressed look is ended by time. The state is
    // worked out only then, as it may have changed meanwhile.
    the<Frame>().after(
        0.1f, *this, [this] { DoStateTransition(currentSelectionState(), false); }, Pace::Real);
}

} // namespace nightlatch
