#pragma once

#include "Data/Skills/SkillEnums.h"
#include "Database/Model.h"

namespace nightlatch {

/// How much it takes to get on from some number. Those of type Experience are the player's levels: one for each level,
/// with the experience that leads to the next.
class NumberRequirement : public Model
{
public:
    Property<int> Source; // the level
    Property<int> Amount;
    Property<NumberRequirementType> Type;

    void describe(Description& d);
};

} // namespace nightlatch
