#pragma once

#include "Data/World/Openable.h"
#include "Data/World/Trap.h"
#include "Database/TemplateModelFactory.h"

namespace nightlatch {

class TrapFactory final : public TemplateModelFactory<TrapTemplate, Trap>
{
public:
    /// What the player unlocks to disarm a trap. It stands in no table.
    ModelPtr<Openable> CreateDisarmOpenable(const TrapTemplate& sourceTemplate) const;

protected:
    void Initialize(TrapTemplate& sourceTemplate, Trap& trap) override;
};

} // namespace nightlatch
