/*
 * Logs the template's name whenever a skill is made from it, and leaves the new skill itself
 * untouched here.
 */
#pragma once

#include "Data/Skills/Skill.h"
#include "Database/TemplateModelFactory.h"
#include "engine/core/log.h"

namespace nightlatch {

class SkillFactory final : public TemplateModelFactory<SkillTemplate, Skill>
{
protected:
    void Initialize(SkillTemplate& sourceTemplate, Skill&) override
    {
        logInfo("Creating model from template: " + sourceTemplate.name.get());
    }
};

} // namespace nightlatch
