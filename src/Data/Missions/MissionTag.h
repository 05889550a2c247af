#pragma once

#include "Data/Skills/SkillEnums.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"
#include "engine/core/values.h"

namespace nightlatch {

/// What missions are sorted by on the mission board.
class MissionTag : public Model
{
public:
    LocalizedThing displayName;
    int displayIndex = 0; // its place among the tags
    Color color{1, 1, 1, 1};
    std::string iconName;
    SkillCategory relatedSkill = SkillCategory::NONE;

    void describe(Description& d);
};

} // namespace nightlatch
