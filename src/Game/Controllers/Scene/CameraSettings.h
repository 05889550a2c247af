#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace engine {
class VirtualCamera;
}

namespace nightlatch {

class CameraConfiguration;
class ISavegameManager;

/// Makes the camera on its object see as wide and as far as the player has set.
class CameraFromSettingsApplier final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onCreated() override;
    void onStarted() override;

private:
    Inject<CameraConfiguration> cameraConfiguration;
    Inject<ISavegameManager> savegameManager;

    bool applyFOV = true, applyDistance = true, applyFogDistance = true;
    Ref<Object> farPlaneTransform; // what is to stand where the view ends, or none
    Ref<VirtualCamera> _virtualCamera;
};

/// Leaves small things out of the picture where they are too far away to matter.
class CameraLayerMaskCulling final : public Component
{
public:
    void describe(Description& d);

protected:
    void onCreated() override;

private:
    int smallItemsCullingRange = 7; // metres
};

} // namespace nightlatch
