/*
 * Links each new reward to the template it was made from and sets nothing else on it here.
 */
#pragma once

#include "Data/Shops/Reward.h"
#include "Database/TemplateModelFactory.h"

namespace nightlatch {

class RewardFactory final : public TemplateModelFactory<RewardTemplate, Reward>
{
protected:
    void Initialize(RewardTemplate& sourceTemplate, Reward& reward) override
    {
        reward.Model::baseModel.SetModel(&sourceTemplate);
    }
};

} // namespace nightlatch
