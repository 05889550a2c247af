#pragma once

#include "Data/Player/MinigameEnums.h"
#include "Database/AssetReferences.h"
#include "Database/ModelReference.h"
#include "Game.Common/AbstractGameConfiguration.h"
#include "engine/core/values.h"

namespace nightlatch {

class NoiseTemplate;

/// What noise the player makes, and how noises are shown.
class NoiseConfiguration : public AbstractGameConfiguration
{
public:
    Color neutralColor{1, 1, 1, 1}, suspiciousColor{1, 0, 0, 1};
    float colorFadeoutTime = 2; // seconds
    AssetReference ConstantEmitterPrefab;

    // Steps; the heavy ones are those with something large in the hands.
    TemplateReference<NoiseTemplate> CrouchNoise, CrouchNoiseHeavy;
    TemplateReference<NoiseTemplate> WalkNoise, WalkNoiseHeavy;
    TemplateReference<NoiseTemplate> RunNoise, RunNoiseHeavy;
    TemplateReference<NoiseTemplate> CreackyFloor; // no rule reads it: each loose floorboard names its own noise
    std::map<Minigame, TemplateReference<NoiseTemplate>> OpenableMinigameNoise; // when it succeeds

    void describe(Description& d)
    {
        d.authored(NAMED(neutralColor, suspiciousColor, colorFadeoutTime, ConstantEmitterPrefab));
        d.authored(NAMED(CrouchNoise, CrouchNoiseHeavy, WalkNoise, WalkNoiseHeavy, RunNoise, RunNoiseHeavy));
        d.authored(NAMED(CreackyFloor, OpenableMinigameNoise));
    }
};

} // namespace nightlatch
