#pragma once

#include "Data/World/NoiseEnums.h"
#include "Utils/Engine.h"
#include "engine/core/property_list.h"
#include "engine/core/values.h"

namespace nightlatch {

class IConstantNoiseEmitter;
class NoiseTemplate;

/// The noises that people hear and the player sees as rings on the minimap. Those of a moment come as
/// NoiseOneShotSignal; for the others, listeners walk through the emitters.
class INoiseManager
{
public:
    virtual ~INoiseManager() = default;

    /// Listeners go to look at the search position, which is where the noise is unless another one is given. Throws
    /// std::logic_error for a noise that does not end.
    virtual void PlayOneShot(NoiseTemplate& noise, Vec3 position, Vec3 searchPosition) = 0;
    void PlayOneShot(NoiseTemplate& noise, Vec3 position) { PlayOneShot(noise, position, position); }

    virtual const PropertyList<Ref<IConstantNoiseEmitter>>& ConstantEmitters() const = 0;
    virtual void RegisterConstantEmitter(IConstantNoiseEmitter& emitter) = 0;
    virtual void UnregisterConstantEmitter(IConstantNoiseEmitter& emitter) = 0;
    /// On an object of its own, silent at first.
    virtual IConstantNoiseEmitter& CreateConstantEmitter() = 0;

    // What the authored words mean here and now.
    virtual bool IsSuspicious(NoiseSuspicious suspicious) const = 0;
    virtual bool IsVisible(NoiseVisibility visibility) const = 0; // to the player
    virtual float GetRadius(NoiseLoudness loudness) const = 0;    // in metres, within which it is heard; 0 for None
};

} // namespace nightlatch
