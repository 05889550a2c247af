#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"
#include "engine/core/values.h"

namespace nightlatch {

class IInput;
class ISavegameManager;

/// Lets the player look around from inside a hiding spot, as far as its opening allows. The object turns from side to
/// side, the one below it up and down.
class HidingSpotCameraController final : public ArchitectureBehaviour
{
public:
    /// Faces the place from which the player looks now.
    void SetCamera();
    void Look(Vec2 look);

    void describe(Description& d);

protected:
    void onLateUpdate() override;

private:
    InjectOptional<IInput> _input;
    Inject<ISavegameManager> _savegameManager;

    Ref<Object> RigCameraTarget;
    // Degrees; up and left are negative.
    float TopClamp = 90, BottomClamp = -90;
    float RightClamp = 90, LeftClamp = -90;
    float RotationSpeed = 1;
    float _rigTargetPitch = 0;
};

} // namespace nightlatch
