#pragma once

#include "Data/World/NoiseEnums.h"
#include "Database/Model.h"

namespace nightlatch {

class AudioModel;

/// Something that the people of the city can hear. Each noise is made from a template.
class Noise : public Model
{
public:
    Property<NoiseMode> mode;

    Property<NoiseLoudness> loudness;
    Property<NoiseSuspicious> suspicious;
    Property<NoiseVisibility> visibility;
    ListModelReference<AudioModel> sfxList; // one of them is played

    void describe(Description& d);

    /// Any one of its sounds, or none.
    ModelPtr<AudioModel> GetSFX() const;
};

class NoiseTemplate : public Template<Noise>
{
public:
    Property<NoiseLoudness> loudness;
    Property<NoiseSuspicious> suspicious;
    Property<NoiseVisibility> visibility;
    ListModelReference<AudioModel> sfxList;

    void describe(Description& d);
};

} // namespace nightlatch
