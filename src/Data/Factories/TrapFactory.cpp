/*
 * Links a trap to its template and gives security cameras a locked openable for disarming.
 */
#include "Data/Factories/TrapFactory.h"

namespace nightlatch {

void TrapFactory::Initialize(TrapTemplate& sourceTemplate, Trap& trap)
{
    trap.Model::baseModel.SetModel(&sourceTemplate);
    if (trap.type.get() == TrapType::SecurityCamera)
        trap.DisarmOpenable.SetModel(CreateDisarmOpenable(sourceTemplate));
}

ModelPtr<Openable> TrapFactory::CreateDisarmOpenable(const TrapTemplate& sourceTemplate) const
{
    const auto openable = Model::Create<Openable>();
    // The name comes from the template's base model, so the template must have one; the skill
    // comes from the template itself.
    openable->displayName = sourceTemplate.baseModel->displayName;
    openable->openingSkill = sourceTemplate.disarmSkill;
    openable->locked = true;
    openable->Reset();
    return openable;
}

} // namespace nightlatch
