#pragma once

#include "Data/Shops/RewardEnums.h"
#include "Database/Model.h"
#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

class ItemTemplate;
class MissionNew;
class MissionObjective;
class MissionTag;
class RewardTemplate;

/// What all missions have in common, and how their rewards are written.
class MissionConfiguration : public AbstractGameConfiguration
{
public:
    ModelReference<MissionObjective> InternalEnterHouseObjective; // comes first in every mission
    ModelReference<MissionTag> TagAll;                            // stands for all missions on the board
    ListModelReference<MissionNew> RepeatableList;                // offered again when nothing else is left

    std::map<ResourceType, std::string> ResourceIcons; // names of inline pictures
    std::string RewardIconValueSeparator = " ";
    std::string RewardValuesSeparator = "    ";

    // Names of inline pictures: "tip" and "randomItem" where there is none.
    std::string GetRewardIcon(ResourceType type) const;
    std::string GetRewardIcon(const TemplateReference<ItemTemplate>& item) const;
    std::string GetRewardIcon(const RewardTemplate& reward) const;

    // The picture and the amount.
    std::string BuildRewardText(const RewardTemplate& reward) const;
    std::string BuildRewardText(const std::vector<ModelPtr<RewardTemplate>>& rewards) const;
    std::string BuildRewardText(const ListTemplateReference<RewardTemplate>& rewards) const;

    void describe(Description& d);
};

} // namespace nightlatch
