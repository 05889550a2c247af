#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/Player/IFlashlightController.h"
#include "engine/core/values.h"

#include <vector>

namespace engine {
class Light;
class LightBeam;
} // namespace engine

namespace nightlatch {

/// The light in the player's hand. Near a wall it is soft and wide, so that it does not dazzle; in the open it reaches
/// far, and draws a beam into the air. It shines while Global().LightState wants it to.
class FlashlightController final : public ArchitectureBehaviour, public IFlashlightController
{
public:
    const ReadOnlyProperty<bool>& IsOn() const override { return _isOn; }
    void SetOn(bool isOn) override { setEnabled(isOn); }

    void describe(Description& d);

protected:
    void onCreated() override;
    void onEnabled() override;
    void onUpdate() override;
    void onDisabled() override;

private:
    float FreeDistance() const;

    Vec2 lightBlendDistance{2, 4}; // metres: up to x it is all near, from y on all far
    float blendSpeedIn = 2, blendSpeedOut = 2;
    std::vector<Ref<Object>> raycastTransforms; // each looks ahead; their mean counts
    Ref<Light> farLight, nearLight;
    Ref<LightBeam> lightBeam;

    float _farIntensity = 0, _nearIntensity = 0, _beamIntensity = 0; // as authored
    Property<bool> _isOn;
};

} // namespace nightlatch
