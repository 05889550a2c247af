/*
 * Moves the player's capsule and his eyes by what the input provider holds, and lets him push
 * loose bodies. An update settles vertical speed, ground contact, the move and crouching, in that
 * order, so jumping goes by the ground contact of the update before. The late update turns the
 * body sideways and the eyes up and down. Touching a low fence is noted by the hit callback,
 * judged in Move, and answered in the late update by bowing the view. BasicRigidBodyPush listens
 * to the same controller's hits and works on its own.
 */
#include "Game/Controllers/Player/FirstPersonController.h"

#include "Architecture/States/Binding.h"
#include "Data/Utility/LayerHelper.h"
#include "Game/Controllers/Player/ControllerInputProvider.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/queries.h"
#include "engine/physics/rigid_body.h"

#include <cmath>
#include <limits>
#include <stdexcept>

namespace nightlatch {

namespace {

constexpr float _terminalVelocity = 53; // upwards
constexpr float fastestLook = 60;
// Compared with the square of the input's length, so input shorter than 0.1 counts as none.
constexpr float leastLook = 0.01f;   // squared
constexpr float headRoom = 1;        // metres above the eyes, to stand up
constexpr float belowPicture = 0.3f; // metres from his eyes down, of what he touches
constexpr float bowed = 45, timeUntilHeBows = 0.4f, timeToBow = 0.5f;

} // namespace

void FirstPersonController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(NAMED(MoveSpeed, CrouchSpeed, SprintSpeed, RotationSpeed, SpeedChangeRate));
    d.authored(NAMED(JumpHeight, Gravity, JumpTimeout, RigCameraTarget, TopClamp, BottomClamp));
    d.authored(NAMED(GroundedOffset, GroundedRadius, GroundLayers));
    d.authored(NAMED(crouchHeight, StandingHeight, timeToCrouch, crouchingCenter, standingCenter));
    d.authored(NAMED(crouchingGroundOffset, standingGroundOffset));
    d.runtime(NAMED(Grounded, isCrouching, duringCrouchAnimation, _rigTargetPitch, _speed));
    d.operation<&FirstPersonController::PushDisable>();
    d.operation<&FirstPersonController::PushEnable>();
    d.computed<&FirstPersonController::GetGroundPosition, &FirstPersonController::GetCurrentMoveSpeedRatio,
               &FirstPersonController::GetOffsetForHeadCasting, &FirstPersonController::GetOffsetForBodyCasting>();
    d.operation<method<void(Vec3)>(&FirstPersonController::WarpTo)>();
}

void FirstPersonController::onCreated()
{
    _controller = find<CharacterController>();
    _input = find<ControllerInputProvider>();
    _ground = GroundLayers.empty() ? rayLayers : the<LayerNames>().mask(GroundLayers);
    if (!_controller || !_input || !RigCameraTarget)
        throw std::logic_error(
            "A FirstPersonController needs a CharacterController, a ControllerInputProvider and eyes");
    // One move can hit several things, so a single low one is enough, and Move clears the flag
    // beforehand. With the eyes at 1.6 metres, a thing whose top is below 1.3 counts.
    _controller->hit.connect(*this, [this](const Collider& thing, Vec3) {
        if (thing.object().layer == LayerHelper::GivesWayLayer)
            _isAtFence |= thing.bounds().max.y < RigCameraTarget->position().y - belowPicture;
    });
}

// ------------------------------------------------------------------------------------------------- what others ask

Vec3 FirstPersonController::GetGroundPosition() const
{
    // The bottom of the capsule: a centre at 0.9 and a height of 1.8 put it at the object's
    // origin.
    return object().position() + _controller->center() - Vec3::up * (_controller->height() / 2);
}

float FirstPersonController::WantedSpeed() const
{
    // Crouching outweighs sprinting.
    return isCrouching ? CrouchSpeed : _input->sprint ? SprintSpeed : MoveSpeed;
}

float FirstPersonController::GetCurrentMoveSpeedRatio() const
{
    return WantedSpeed() * length(_input->move) / std::max({MoveSpeed, CrouchSpeed, SprintSpeed});
}

void FirstPersonController::PushDisable()
{
    // Calls are counted, so after two PushDisable it takes two PushEnable until he moves again.
    ++_disableCounter;
    setEnabled(_disableCounter <= 0);
}

void FirstPersonController::PushEnable()
{
    --_disableCounter;
    setEnabled(_disableCounter <= 0);
}

void FirstPersonController::WarpTo(Vec3 position)
{
    WarpTo(position, object().rotation());
}

void FirstPersonController::WarpTo(Vec3 position, Quat rotation)
{
    // Makes the next onUpdate do nothing, so no move or gravity is added to the new place at once.
    _isWarping = true;
    object().setPosition(position - (GetGroundPosition() - object().position())); // his feet, also while he crouches
    object().setRotation(rotation);
}

// --------------------------------------------------------------------------------------------------------- moving

void FirstPersonController::onUpdate()
{
    if (std::exchange(_isWarping, false))
        return;
    JumpAndGravity();
    GroundedCheck();
    Move();
    HandleCrouch();
}

void FirstPersonController::JumpAndGravity()
{
    const float seconds = the<Frame>().seconds();
    if (Grounded) {
        if (_verticalVelocity < 0)
            _verticalVelocity = -2; // keeps him on the ground
        // The speed that just reaches JumpHeight: 1.2 metres with a Gravity of -15 give the root
        // of 36, which is 6. Gravity has to be negative.
        if (_input->jump && _jumpTimeoutDelta <= 0)
            _verticalVelocity = std::sqrt(JumpHeight * -2 * Gravity);
        if (_jumpTimeoutDelta >= 0)
            _jumpTimeoutDelta -= seconds;
    } else {
        // Refilled in the air and counted down on the ground, so the wait begins with the landing.
        // A jump asked for in the air is dropped, not kept for later.
        _jumpTimeoutDelta = JumpTimeout;
        _input->jump = false;
    }
    if (_verticalVelocity < _terminalVelocity)
        _verticalVelocity += Gravity * seconds;
}

void FirstPersonController::GroundedCheck()
{
    // A positive offset puts the sphere below the origin. CrouchStand changes it along with the
    // capsule.
    const Vec3 center = object().position() - Vec3::up * GroundedOffset;
    Grounded = touchesSphere(center, GroundedRadius, _ground, Triggers::Ignore);
}

void FirstPersonController::Move()
{
    const float seconds = the<Frame>().seconds();
    const Vec2 move = _input->move;
    const float pushed = length(move);
    const float target = pushed > 0 ? WantedSpeed() : 0;
    const Vec3 velocity = _controller->velocity();
    // Taken from what the controller really did, so a wall that slows him also lowers the speed he
    // continues from. Falling doesn't count.
    const float current = length(Vec3{velocity.x, 0, velocity.z});
    if (std::abs(current - target) > 0.1f) {
        // Two keys at once are no more than one.
        const float wanted = _input->analogMovement ? target * std::min(pushed, 1.f) : target;
        // From 2 towards 4, with a rate of 10 and a frame of 0.02, the share is 0.2 and the speed
        // 2.4. The clamp keeps a long frame from overshooting.
        _speed = lerp(current, wanted, clamp(seconds * SpeedChangeRate, 0.f, 1.f));
        _speed = std::nearbyint(_speed * 1000) / 1000;
    } else {
        _speed = target;
    }

    _isAtFence = false;
    if (pushed > 0.1f) {
        // Gives the direction alone; how far the stick is pushed is already in _speed.
        const Vec3 direction = normalized(object().rotation() * Vec3{move.x, 0, move.y});
        _controller->move(direction * (_speed * seconds) + Vec3::up * (_verticalVelocity * seconds));
    } else {
        _controller->simpleMove({});
    }
    const Vec3 way = _controller->velocity();
    // With a target of 4 he counts as stopped below 0.8. Without a push the target is 0, which no
    // length falls below.
    _isStopped = _isAtFence && length(Vec3{way.x, 0, way.z}) < target / 5; // else he gets on along it
}

// ------------------------------------------------------------------------------------------------------- crouching

void FirstPersonController::HandleCrouch()
{
    // The input is looked at again in every update, so crouch held during a jump takes effect
    // after the landing.
    if (!Grounded || duringCrouchAnimation)
        return;
    if (isCrouching ? !_input->crouch || _input->sprint : _input->crouch)
        CrouchStand().detach();
}

// Changes between standing and crouching over several frames. isCrouching flips only at the end,
// so until then WantedSpeed goes by the old posture.
Task<> FirstPersonController::CrouchStand()
{
    const Ray up{RigCameraTarget->position(), Vec3::up};
    // Something too close overhead keeps him down. Nothing has changed yet, so HandleCrouch can
    // simply try again in the next update.
    if (isCrouching && castRay(up, headRoom, rayLayers, Triggers::Ignore))
        co_return;

    // Set before the first wait, or HandleCrouch would start a second change on top of this one.
    duringCrouchAnimation = true;
    struct Posture
    {
        float height;
        Vec3 center;
        float groundOffset;
    };
    const Posture from{_controller->height(), _controller->center(), GroundedOffset};
    const Posture to = isCrouching ? Posture{StandingHeight, standingCenter, standingGroundOffset}
                                   : Posture{crouchHeight, crouchingCenter, crouchingGroundOffset};
    const auto take = [this, from, to](float share) {
        // Measured before the capsule changes, so that the shift below can undo what the change
        // does to the feet. If height goes from 1.8 to 1 around the same centre, they rise by 0.4,
        // and the object sinks by 0.4.
        const Vec3 feet = GetGroundPosition();
        _controller->setHeight(lerp(from.height, to.height, share));
        _controller->setCenter(lerp(from.center, to.center, share));
        GroundedOffset = lerp(from.groundOffset, to.groundOffset, share);
        object().setPosition(object().position() + feet - GetGroundPosition()); // or he could step up meanwhile
    };
    for (float elapsed = 0; elapsed < timeToCrouch; elapsed += the<Frame>().seconds()) {
        take(elapsed / timeToCrouch);
        co_await nextFrame();
    }
    // The loop ends before the share reaches 1, so this sets the exact posture. With a
    // timeToCrouch of 0 the loop doesn't run, and nothing is divided by it.
    take(1);
    duringCrouchAnimation = false;
    isCrouching = !isCrouching;
}

// --------------------------------------------------------------------------------------------------------- looking

void FirstPersonController::onLateUpdate()
{
    const float seconds = the<Frame>().seconds();
    const Vec2 look = _input->look;
    const bool isLooking = dot(look, look) >= leastLook;
    // Looking round before the bow begins restarts the wait. Once he has begun to bow it sets
    // minus infinity, which no added seconds can lift, so he must get away from the fence before
    // it can happen again.
    if (!_isStopped)
        _timeAtFence = 0;
    else if (isLooking) // the view is his: whoever looks up from a fence is not shown it again
        _timeAtFence = _bow > 0 ? -std::numeric_limits<float>::infinity() : std::min(_timeAtFence, 0.f);
    else
        _timeAtFence += seconds;
    // A frame of 0.1 changes the bow by 0.2, so five such frames take it all the way, and back
    // again as fast.
    const float bow = clamp(_bow + (_timeAtFence > timeUntilHeBows ? seconds : -seconds) / timeToBow, 0.f, 1.f);
    // Stores the new bow even when it returns. With no look input and the bow resting at 0 or 1,
    // the rotations are left alone.
    if (!isLooking && std::exchange(_bow, bow) == bow)
        return;
    const float share = isLooking ? RotationSpeed * seconds : 0;
    _bow = bow;
    _rigTargetPitch = clamp(_rigTargetPitch + look.y * share, BottomClamp, TopClamp);
    // At half a bow, a pitch of 10 becomes 27.5. A pitch of 60 stays, as the bow never lifts the
    // view. _rigTargetPitch keeps his own pitch to come back to.
    const float pitch = lerp(_rigTargetPitch, std::max(_rigTargetPitch, bowed), _bow);
    RigCameraTarget->setLocalRotation(Quat::euler({pitch, 0, 0}));
    const float yaw = clamp(look.x, -fastestLook, fastestLook) * share;
    object().setRotation(Quat::euler({0, eulerOf(object().rotation()).y + yaw, 0}));
}

// --------------------------------------------------------------------------------------------------------- pushing

void BasicRigidBodyPush::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(pushLayers, canPush, strength));
}

void BasicRigidBodyPush::onCreated()
{
    _pushed = pushLayers.empty() ? allLayers : the<LayerNames>().mask(pushLayers);
    if (auto* const controller = find<CharacterController>())
        controller->hit.connect(*this, [this](Collider& collider, Vec3 direction) { Push(collider, direction); });
    // He pushes until he moves again: as hard in a few long frames as in many short ones.
    the<Frame>().on(Phase::PhysicsStep, *this, [this] {
        // The factor is 1 at a sixtieth of a second and 2 at a thirtieth, so the push over a
        // second stays equal.
        for (const auto& [body, impulse] : _pushes)
            if (body)
                body->addImpulse(impulse * (the<Frame>().seconds() * 60));
    });
    // The next frame's hits start from an empty list; physics steps until then reuse the old one.
    the<Frame>().on(Phase::Input, *this, [this] { _pushes.clear(); });
}

void BasicRigidBodyPush::Push(const Collider& collider, Vec3 direction)
{
    RigidBody* const body = collider.body();
    // A direction that points clearly down means he stands on the thing, and that must not push
    // it.
    if (!canPush || !body || body->isKinematic() || direction.y < -0.3f || !(_pushed & maskOf(body->object().layer)))
        return;
    // Only the level part counts, so a slanted hit pushes less.
    _pushes.emplace_back(body, Vec3{direction.x, 0, direction.z} * strength);
}

} // namespace nightlatch
