/*
 * Carries one lasting noise at a time and draws its reach on the minimap. SetNoise chooses the
 * noise from a template; Radius, IsSuspicious and InRange ask the noise manager about it, with
 * None and No standing in when there is none. The manager knows the emitter only while it is
 * enabled. Without a minimap there is no blip, and only the drawing falls away.
 */
#include "Game/Controllers/Player/ConstantNoiseEmitter.h"

#include "Configurations/NoiseConfiguration.h"
#include "Data/Factories/NoiseFactory.h"
#include "Data/Minimap/IBlip.h"
#include "Data/World/Noise.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "Game/Interfaces/World/INoiseManager.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

namespace nightlatch {

void ConstantNoiseEmitter::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.computed<&ConstantNoiseEmitter::CurrentNoise>();
}

void ConstantNoiseEmitter::SetNoise(const ModelPtr<NoiseTemplate>& noise)
{
    if (noise == _currentTemplate)
        return;
    _currentTemplate = noise;
    if (!noise) {
        _currentNoise = nullptr;
        return;
    }
    // Each template id gets its Noise once, so switching back and forth between templates makes no
    // new models.
    ModelPtr<Noise>& known = _noiseModelCache[noise->Id()];
    if (!known)
        known = _noiseFactory->Detached(*noise);
    _currentNoise = known;
}

float ConstantNoiseEmitter::Radius() const
{
    return _noiseManager->GetRadius(_currentNoise ? _currentNoise->loudness.get() : NoiseLoudness::None);
}

bool ConstantNoiseEmitter::IsSuspicious() const
{
    return _noiseManager->IsSuspicious(_currentNoise ? _currentNoise->suspicious.get() : NoiseSuspicious::No);
}

bool ConstantNoiseEmitter::InRange(Vec3 position) const
{
    return length(position - object().position()) < Radius();
}

void ConstantNoiseEmitter::onStarted()
{
    if (!_minimapManager)
        return;
    _blip = &_minimapManager->CreateAreaBlip();
    _blip->type = BlipAreaType::RadialSteps;
    // Starts unseen; onUpdate raises it once there is a noise to show.
    _blip->opacity = 0;
    _minimapManager->MoveToBack(*_blip);
}

void ConstantNoiseEmitter::onEnabled()
{
    if (_blip)
        _blip->enabled = true;
    _noiseManager->RegisterConstantEmitter(*this);
}

void ConstantNoiseEmitter::onDisabled()
{
    if (_blip)
        _blip->enabled = false;
    _noiseManager->UnregisterConstantEmitter(*this);
}

void ConstantNoiseEmitter::onDestroyed()
{
    if (_blip && _minimapManager)
        _minimapManager->DestroyBlip(*_blip);
}

void ConstantNoiseEmitter::onUpdate()
{
    if (!_blip)
        return;
    float wanted = 0;
    // Without a noise the blip keeps its last place, radius and tint while it fades out.
    if (_currentNoise) {
        _blip->worldPosition = object().position();
        _blip->radius = Radius();
        _blip->tint = IsSuspicious() ? _configuration->suspiciousColor : _configuration->neutralColor;
        wanted = _noiseManager->IsVisible(_currentNoise->visibility.get()) ? 1 : 0;
    }
    // A fadeout time of 0 would divide by zero, so it means a full step at once.
    const float step =
        _configuration->colorFadeoutTime > 0 ? the<Frame>().seconds() / _configuration->colorFadeoutTime : 1;
    // Appears at once but fades slowly: with a fadeout time of 0.5 and a frame of 0.1, opacity
    // falls from 1 to 0.8. As wanted is at least 0, it can't go below 0.
    _blip->opacity = std::max(wanted, _blip->opacity - step);
}

} // namespace nightlatch
