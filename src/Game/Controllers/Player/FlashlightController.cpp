/*
 * Fades between a far light, a near light and a beam according to the free space ahead. Being
 * enabled is being on: SetOn() switches the component, and onEnabled() and onDisabled() pass that
 * on to _isOn. Each frame onUpdate() derives three wanted intensities from FreeDistance() and
 * moves the present ones towards them by a limited step.
 */
#include "Game/Controllers/Player/FlashlightController.h"

#include "Architecture/States/Binding.h"
#include "Data/Variables/Global.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/physics/queries.h"
#include "engine/render/light.h"
#include "engine/scene/object.h"

#include <cmath>

namespace nightlatch {

namespace {

float Towards(float from, float to, float step)
{
    return from + clamp(to - from, -step, step);
}

// Below the threshold the light is off but keeps its intensity, from which the next step goes on.
void Shine(Light& light, float intensity)
{
    light.setIntensity(intensity);
    light.setEnabled(intensity >= 0.001f);
}

} // namespace

void FlashlightController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this, AutoBindingMode::InterfacesAndSelf));
    d.authored(NAMED(lightBlendDistance, blendSpeedIn, blendSpeedOut, raycastTransforms));
    d.authored(NAMED(farLight, nearLight, lightBeam));
    d.runtime("IsOn", {_isOn});
    d.operation<&FlashlightController::SetOn>();
}

void FlashlightController::onCreated()
{
    _farIntensity = farLight->intensity;
    _nearIntensity = nearLight->intensity;
    _beamIntensity = lightBeam->intensity;
}

void FlashlightController::onEnabled()
{
    if (!Global().LightState.get())
        return setEnabled(false);
    lightBeam->setEnabled(true);
    _isOn.set(true);
}

void FlashlightController::onDisabled()
{
    if (farLight)
        farLight->setEnabled(false);
    if (nearLight)
        nearLight->setEnabled(false);
    if (lightBeam)
        lightBeam->setEnabled(false);
    _isOn.set(false);
}

// A ray that hits nothing counts as the longest distance: with 4 as longest, one hit at 2 and one
// miss give 3.
float FlashlightController::FreeDistance() const
{
    const float longest = lightBlendDistance.y;
    float sum = 0;
    for (const Ref<Object>& eye : raycastTransforms) {
        const Hit hit = castRay({eye->position(), eye->forward()}, longest, rayLayers, Triggers::Ignore);
        sum += hit ? hit.distance : longest;
    }
    return raycastTransforms.empty() ? longest : sum / float(raycastTransforms.size());
}

void FlashlightController::onUpdate()
{
    const auto [nearest, farthest] = lightBlendDistance;
    const float distance = FreeDistance();
    float wantedFar = 0, wantedNear = _nearIntensity, wantedBeam = 0;
    if (distance >= farthest) {
        wantedFar = _farIntensity;
        wantedNear = 0;
        wantedBeam = _beamIntensity;
    } else if (distance >= nearest) {
        // With limits of 2 and 4, a distance of 3 gives a share of 0.5: far light 0.25, near light
        // about 0.71 and beam 0.5 of the authored intensity. Equal limits never get here, so the
        // divisor is not zero.
        const float share = (distance - nearest) / (farthest - nearest);
        wantedFar = share * share * _farIntensity;
        wantedNear = std::sqrt(1 - share) * _nearIntensity;
        wantedBeam = share * _beamIntensity;
    }

    // The far light's direction sets the speed for all three. A speed of 2 takes the far and near
    // lights through their full range in half a second.
    const float speed = farLight->intensity > wantedFar ? blendSpeedIn : blendSpeedOut;
    const float step = speed * the<Frame>().seconds();
    Shine(*farLight, Towards(farLight->intensity, wantedFar, step * _farIntensity));
    Shine(*nearLight, Towards(nearLight->intensity, wantedNear, step * _nearIntensity));
    lightBeam->setIntensity(Towards(lightBeam->intensity, wantedBeam, step * _farIntensity));
}

} // namespace nightlatch
