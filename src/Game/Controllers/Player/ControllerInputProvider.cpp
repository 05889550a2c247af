#include "Game/Controllers/Player/ControllerInputProvider.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/input.h"

namespace nightlatch {

void ControllerInputProvider::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(analogMovement, cursorLocked));
    d.runtime(NAMED(move, look, crouch, jump, sprint));
}

void ControllerInputProvider::SetCursorState(bool isLocked)
{
    the<Input>().lockPointer(isLocked && !the<Input>().isMobile);
}

bool ControllerInputProvider::CanLook() const
{
    return the<Input>().isMobile || !cursorLocked || the<Input>().isPointerLocked();
}

void ControllerInputProvider::onCreated()
{
    SetCursorState(cursorLocked);
    // In a car or a wardrobe the player's body is switched off, maybe before it starts, and he still wants his mouse.
    if (!the<Input>().isMobile && cursorLocked)
        the<Frame>().on(Phase::Input, *this, [this] { FollowMouse(); });
}

void ControllerInputProvider::FollowMouse()
{
    const Input& input = the<Input>();
    if (!input.isPointerLocked() && input.wentDown(MouseButton::Left) && !input.isTaken(MouseButton::Left))
        SetCursorState(true);
}

void ControllerInputProvider::onDestroyed()
{
    SetCursorState(false);
}

} // namespace nightlatch
