#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/values.h"

namespace nightlatch {

/// What the player wants his body to do, whatever he plays with. On a computer it also wants the mouse: Escape lets go
/// of it, and a click into the world takes it back.
class ControllerInputProvider final : public ArchitectureBehaviour
{
public:
    Vec2 move; // to the right and ahead
    Vec2 look; // to the right and down
    bool crouch = false, jump = false, sprint = false;
    bool analogMovement = false; // walks slower when the stick is pushed less
    bool cursorLocked = true;    // whether the mouse belongs to the body at all

    void MoveInput(Vec2 value) { move = value; }
    void LookInput(Vec2 value) { look = value; }
    void JumpInput(bool value) { jump = value; }
    void SprintInput(bool value) { sprint = value; }
    void CrouchInput(bool value) { crouch = value; }

    void SetCursorState(bool isLocked);
    /// Whether what moves the mouse is meant to turn the head.
    bool CanLook() const;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onDestroyed() override;

private:
    void FollowMouse();
};

} // namespace nightlatch
