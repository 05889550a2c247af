#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "engine/core/task.h"
#include "engine/scene/layers.h"

namespace engine {
class CharacterController;
class Collider;
class RigidBody;
} // namespace engine

namespace nightlatch {

class ControllerInputProvider;

/// The player's body on foot: a capsule that goes where the ControllerInputProvider beside it says.
///
/// To crouch, the capsule draws up its lower end, and the whole body sinks by as much; so the eyes need no motion of
/// their own. The object is therefore where the feet are only while he stands: see GetGroundPosition().
class FirstPersonController final : public ArchitectureBehaviour, public IPlayerController
{
public:
    Object& object() const override { return Component::object(); }
    Vec3 GetGroundPosition() const override;
    float GetOffsetForHeadCasting() const override { return 1; }
    float GetOffsetForBodyCasting() const override { return 0.7f; }
    float GetCurrentMoveSpeedRatio() const override;

    void PushDisable() override;
    void PushEnable() override;

    void WarpTo(Vec3 position) override;
    void WarpTo(Vec3 position, Quat rotation) override;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onStarted() override { _jumpTimeoutDelta = JumpTimeout; }
    void onUpdate() override;
    void onLateUpdate() override;

private:
    float WantedSpeed() const;
    void JumpAndGravity();
    void GroundedCheck();
    void Move();
    void HandleCrouch();
    Task<> CrouchStand();

    // Metres, seconds, degrees.
    float MoveSpeed = 4, CrouchSpeed = 2, SprintSpeed = 6;
    float RotationSpeed = 1; // a second, for each unit of the look
    float SpeedChangeRate = 10;
    float JumpHeight = 1.2f, Gravity = -15, JumpTimeout = 0.1f;
    Ref<Object> RigCameraTarget; // the eyes, which look up and down
    float TopClamp = 90, BottomClamp = -90;

    // The sphere that looks for ground, below the object.
    bool Grounded = true;
    float GroundedOffset = -0.14f, GroundedRadius = 0.5f;
    std::vector<std::string> GroundLayers; // none: all that rays find
    LayerMask _ground = 0;

    float crouchHeight = 0.5f, StandingHeight = 0.5f, timeToCrouch = 0.5f;
    Vec3 crouchingCenter{0, 0.5f, 0}, standingCenter;
    float crouchingGroundOffset = -0.14f, standingGroundOffset = -0.14f;
    bool isCrouching = false, duringCrouchAnimation = false;

    // A fence that holds him lies below the picture, so he looks down at it.
    bool _isAtFence = false, _isStopped = false;
    float _timeAtFence = 0, _bow = 0; // from 0 to 1

    float _rigTargetPitch = 0, _speed = 0, _verticalVelocity = 0, _jumpTimeoutDelta = 0;
    bool _isWarping = false; // the next frame leaves him where he was put
    int _disableCounter = 0;
    Ref<CharacterController> _controller;
    Ref<ControllerInputProvider> _input;
};

/// Pushes loose things that the body beside it walks into.
class BasicRigidBodyPush final : public Component
{
public:
    void describe(Description& d);

protected:
    void onCreated() override;

private:
    void Push(const Collider& collider, Vec3 direction);

    std::vector<std::string> pushLayers; // none: all
    LayerMask _pushed = 0;
    bool canPush = true;
    float strength = 1.1f;                                // of the impulse, in a 60th of a second
    std::vector<std::pair<Ref<RigidBody>, Vec3>> _pushes; // of the last move
};

} // namespace nightlatch
