#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Utils/ColorGradient.h"
#include "engine/core/inject.h"

namespace engine {
class Image;
}

namespace nightlatch {

enum class NoiseLoudness;
class IPlayerNoiseEmitter;
struct NoiseOneShotSignal;

/// How loud the player is: it jumps up with each noise and sinks back.
class NoiseMeterHandler final : public ArchitectureBehaviour
{
public:
    void JumpNoise(NoiseLoudness loudness);
    void JumpNoise(float level);

    void describe(Description& d);

protected:
    void onUpdate() override;

private:
    void OnNoiseOneShot(const NoiseOneShotSignal& signal);

    InjectOptional<IPlayerNoiseEmitter> playerNoiseEmitter;
    Ref<Image> imgGround, imgFill, imgIcon;
    ColorGradient gradient;
    float noiseFallSpeed = 0.5f;                 // of the whole meter, a second
    float perlinSpeed = 10, perlinOffset = 0.3f; // how fast it trembles, and how much

    float _noise = 0; // up to 1
};

} // namespace nightlatch
