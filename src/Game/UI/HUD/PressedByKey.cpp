/*
 * Turns the key of an action into pointer events on the XButton beside it. A key press only sets
 * isWaiting; onUpdate sends the pointer down once TapOnPurpose finds the object ready, and the
 * release sends the pointer up.
 */
#include "Game/UI/HUD/PressedByKey.h"

#include "Architecture/Input/IInput.h"
#include "XGUI/XButton.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"
#include "engine/ui/taps.h"

namespace nightlatch {

void PressedByKey::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(action));
}

void PressedByKey::onStarted()
{
    const InputAction* const known = _input->GetActionBinding(action).action;
    InputPlayer* const player = _input->player();
    if (!known || !player)
        return;
    player->onPressed(known->id, *this, [this] { isWaiting = object().isActiveInHierarchy(); });
    player->onReleased(known->id, *this, [this] {
        // A key let go while still waiting cancels its press, and the time is kept for isReady to
        // take into account.
        if (std::exchange(isWaiting, false))
            hastyAt = the<Frame>().realTime();
        if (object().isActiveInHierarchy())
            Send(&Control::onPointerUp);
    });
}

void PressedByKey::onUpdate()
{
    // A second press of the key that has brought it here isn't meant for it yet.
    if (!isWaiting || !TapOnPurpose::isReady(object(), hastyAt))
        return;
    // Cleared so that one key press sends a single pointer down, however long the key is held.
    isWaiting = false;
    Send(&Control::onPointerDown);
}

void PressedByKey::Send(void (Control::*event)(const Pointer&))
{
    Pointer asMouse;
    asMouse.id = 0;
    (static_cast<Control&>(*find<XButton>()).*event)(asMouse);
}

} // namespace nightlatch
