/*
 * Carries the player's view settings over to the cameras and the fog. The applier observes the
 * saved field of view and visibility distance, maps each from 0 to 1 onto a configured range, and
 * writes the result wherever its flags allow. The culling component sets one distance for small
 * items when it is created.
 */
#include "Game/Controllers/Scene/CameraSettings.h"

#include "Configurations/CameraConfiguration.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Utility/LayerHelper.h"
#include "engine/render/camera.h"
#include "engine/render/scenery.h"

#include <stdexcept>

namespace nightlatch {

namespace {

float Between(Vec2 range, float setting)
{
    // With a range of 60 to 90, a setting of 0.5 gives 75, and a setting of 2 is held at 90.
    return lerp(range.x, range.y, clamp(setting, 0.f, 1.f));
}

} // namespace

void CameraFromSettingsApplier::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(applyFOV, applyDistance, applyFogDistance, farPlaneTransform));
}

void CameraFromSettingsApplier::onCreated()
{
    _virtualCamera = find<VirtualCamera>();
    // Stops here because the observers below use the camera without a check.
    if (!_virtualCamera)
        throw std::logic_error("A CameraFromSettingsApplier needs a VirtualCamera");
}

void CameraFromSettingsApplier::onStarted()
{
    const ModelPtr<Player> player = savegameManager->Player();
    if (applyFOV)
        player->cameraFoV.observe(*this, [this](float setting) {
            const float degrees = Between(cameraConfiguration->RangeFOV, setting);
            _virtualCamera->lens.fieldOfView = degrees;
            the<Camera>().setHandFieldOfView(degrees);
        });
    // Observed whatever applyDistance says, since the far object and the fog depend on the same
    // distance.
    player->cameraVisibilityDistance.observe(*this, [this](float setting) {
        const float distance = Between(cameraConfiguration->RangeDistance, setting);
        if (applyDistance)
            _virtualCamera->lens.far = distance;
        // At a distance of 200 the object stands at 199.5, just inside the far plane so that it is
        // not clipped, and the fog is complete at 199, before things are cut off.
        if (farPlaneTransform)
            farPlaneTransform->setLocalPosition({0, 0, distance - 0.5f});
        if (applyFogDistance)
            the<Scenery>().fogEnd = distance - 1;
    });
}

void CameraLayerMaskCulling::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(smallItemsCullingRange));
}

void CameraLayerMaskCulling::onCreated()
{
    the<Camera>().setCullDistance(LayerHelper::SmallItemsLayer, float(smallItemsCullingRange));
}

} // namespace nightlatch
