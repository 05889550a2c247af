/*
 * Declares the camera service, which has no fields of its own and works out each answer from the
 * current camera, so that Initialize and Dispose have nothing to set up or release.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game.Common/Interfaces/ICameraHelper.h"

namespace nightlatch {

class CameraHelper final : public Owner, public ICameraHelper, public ILifetime
{
public:
    engine::Camera& Camera() const override;
    bool CheckVisibilityOnScreen(const Object& object, Vec2& screenPosition, float& depth) const override;
    Ray CreateRay(Vec2 screenPosition) const override;
    Vec2 GetDirectionFromCenterOfScreen(Vec3 worldPosition) const override;

    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}
    void describe(Description& d);
};

} // namespace nightlatch
