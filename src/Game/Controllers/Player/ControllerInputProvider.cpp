#include "Game/Controllers/Player/ControllerInputProvider.h"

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

void ControllerInputProvider::onStarted()
{
    SetCursorState(cursorLocked);
}

void ControllerInputProvider::onUpdate()
{
    const Input& input = the<Input>();
    if (input.isMobile || !cursorLocked)
        return;
    if (input.isPointerLocked() && input.wentDown(Key::Escape))
        SetCursorState(false);
    else if (!input.isPointerLocked() && input.wentDown(MouseButton::Left) && !input.isTaken(MouseButton::Left))
        SetCursorState(true);
}

void ControllerInputProvider::onDestroyed()
{
    SetCursorState(false);
}

} // namespace nightlatch
