/*
 * Each frame replaces the object's rotation with the main camera's yaw, pitch and roll zeroed.
 */
#include "Game/Controllers/Scene/LookAtMainCamera.h"

#include "Game.Common/Interfaces/ICameraHelper.h"
#include "engine/render/camera.h"

namespace nightlatch {

void LookAtMainCamera::onUpdate()
{
    object().setRotation(Quat::euler({0, cameraHelper->Camera().yaw(), 0}));
}

} // namespace nightlatch
