/*
 * Drives a meter that leaps up with a noise and drains at a steady rate. One-shot signals and the
 * player's constant noise both end in JumpNoise, which can only raise _noise. onUpdate lowers it,
 * after drawing the current value with a slight tremble.
 */
#include "Game/UI/HUD/NoiseMeterHandler.h"

#include "Data/Signals/NPCSignals.h"
#include "Data/World/Noise.h"
#include "Game/Interfaces/World/IConstantNoiseEmitter.h"
#include "engine/core/runtime.h"
#include "engine/ui/image.h"

namespace nightlatch {

void NoiseMeterHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.on<&NoiseMeterHandler::OnNoiseOneShot>();
    d.authored(NAMED(imgGround, imgFill, imgIcon, gradient, noiseFallSpeed, perlinSpeed, perlinOffset));
    d.runtime(NAMED(_noise));
}

void NoiseMeterHandler::JumpNoise(NoiseLoudness loudness)
{
    switch (loudness) {
    case NoiseLoudness::Low:
        return JumpNoise(0.3f);
    case NoiseLoudness::Medium:
        return JumpNoise(0.65f);
    case NoiseLoudness::High:
        return JumpNoise(1);
    case NoiseLoudness::None:
        break;
    }
}

void NoiseMeterHandler::JumpNoise(float level)
{
    // A quieter noise doesn't pull the meter down: at 0.65, a level of 0.3 changes nothing.
    _noise = std::max(_noise, clamp(level, 0.f, 1.f));
}

void NoiseMeterHandler::OnNoiseOneShot(const NoiseOneShotSignal& signal)
{
    if (signal.noise)
        JumpNoise(signal.noise->loudness.get());
}

void NoiseMeterHandler::onUpdate()
{
    if (const IConstantNoiseEmitter* const steps = playerNoiseEmitter ? playerNoiseEmitter->Emitter() : nullptr)
        if (const ModelPtr<Noise> noise = steps->CurrentNoise())
            JumpNoise(noise->loudness.get());

    const float time = float(the<Frame>().time()) * perlinSpeed;
    const float tremble = (std::sin(time) + std::sin(time * 2.3f)) / 4; // half to each side
    // The tremble grows with the noise, so a silent meter stands still; at _noise 1 and
    // perlinOffset 0.3 the amount stays between 0.85 and 1.15.
    imgFill->fillAmount = _noise - _noise * tremble * perlinOffset;
    imgFill->color = imgIcon->color = ColorAt(gradient, _noise);
    if (imgGround)
        imgGround->color = {1, 1, 1, imgIcon->color.a};
    // At 0.5 a second a full meter drains in two seconds.
    _noise = std::max(0.f, _noise - noiseFallSpeed * the<Frame>().seconds());
}

} // namespace nightlatch
