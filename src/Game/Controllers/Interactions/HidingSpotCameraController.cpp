/*
 * Turns a view by the player's input on each late update, as long as the camera target is active.
 * SetCamera() gives the starting direction, and both it and onLateUpdate() go through Look(),
 * which applies the limits. Pitch is kept in a field, while yaw is read back from the object's
 * local rotation.
 */
#include "Game/Controllers/Interactions/HidingSpotCameraController.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/render/camera.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

constexpr float _threshold = 0.01f; // of the squared input
constexpr float maxYawSpeed = 60;

/// The nearer limit for an angle that lies outside.
float ClampYaw(float degrees, float min, float max)
{
    // The remainder lies between -180 and 180, so a direction gives the same answer however it is
    // written: with limits 100 and 200, -170 lies -320 from the middle 150, which wraps to 40 and
    // gives 190. Needs min <= max.
    const auto wrapped = [](float angle) { return std::remainder(angle, 360.f); };
    const float middle = (min + max) / 2, half = (max - min) / 2;
    return middle + std::clamp(wrapped(degrees - middle), -half, half);
}

} // namespace

void HidingSpotCameraController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(RigCameraTarget, TopClamp, BottomClamp, RightClamp, LeftClamp, RotationSpeed));
    d.operation<&HidingSpotCameraController::SetCamera>();
}

void HidingSpotCameraController::SetCamera()
{
    Vec3 towards = the<Camera>().position() - object().position();
    towards.y = 0;
    _rigTargetPitch = 0;
    if (length(towards) > 0.01f)
        object().setRotation(Quat::look(towards));
    // Empty input turns nothing, but it brings the new direction within the limits.
    Look({});
}

void HidingSpotCameraController::onLateUpdate()
{
    InputPlayer* const player = _input ? _input->player() : nullptr;
    if (!player || !RigCameraTarget || !RigCameraTarget->isActive()) // nobody looks through it
        return;
    using namespace InputConsts::Action::Default;
    const Vec2 look = Vec2{player->axis(RotateHorizontal), player->axis(RotateVertical)} *
                      _savegameManager->Player()->CalcCameraGSensitivityGlobalMultiplier();
    if (look.x * look.x + look.y * look.y >= _threshold)
        Look(look);
}

void HidingSpotCameraController::Look(Vec2 look)
{
    const float seconds = the<Frame>().seconds();
    _rigTargetPitch = std::clamp(_rigTargetPitch + look.y * RotationSpeed * seconds, BottomClamp, TopClamp);
    if (RigCameraTarget)
        RigCameraTarget->setLocalRotation(Quat::euler({_rigTargetPitch, 0, 0}));
    Vec3 angles = eulerOf(object().localRotation());
    // Yaw input is capped, pitch is not: an input of 100 at RotationSpeed 1 turns 60 degrees a
    // second, so 1.2 in a frame of 0.02 s.
    angles.y = ClampYaw(angles.y + std::clamp(look.x, -maxYawSpeed, maxYawSpeed) * RotationSpeed * seconds, LeftClamp,
                        RightClamp);
    object().setLocalRotation(Quat::euler(angles));
}

} // namespace nightlatch
