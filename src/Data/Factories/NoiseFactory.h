/*
 * Makes noises from their templates, taking over loudness, suspicion, visibility and sounds.
 */
#pragma once

#include "Data/World/Noise.h"
#include "Database/TemplateModelFactory.h"

namespace nightlatch {

class NoiseFactory final : public TemplateModelFactory<NoiseTemplate, Noise>
{
protected:
    void Initialize(NoiseTemplate& sourceTemplate, Noise& noise) override
    {
        // The noise keeps a link to its template besides holding its own loudness, suspicion and
        // visibility, which are set here one by one.
        noise.Model::baseModel.SetModel(&sourceTemplate);
        noise.loudness.set(sourceTemplate.loudness.get());
        noise.suspicious.set(sourceTemplate.suspicious.get());
        noise.visibility.set(sourceTemplate.visibility.get());
        noise.sfxList = sourceTemplate.sfxList;
    }
};

} // namespace nightlatch
