/*
 * Writes rewards as rich text: a sprite tag, a separator and the amount. The overloads build on
 * each other, from a list of references through a list of models down to the single reward, whose
 * icon comes from either its item or its resource.
 */
#include "Configurations/MissionConfiguration.h"

#include "Data/Items/Item.h"
#include "Data/Shops/Reward.h"
#include "Database/Found.h"
#include "engine/core/formats.h"

namespace nightlatch {

void MissionConfiguration::describe(Description& d)
{
    d.authored(NAMED(InternalEnterHouseObjective, TagAll, RepeatableList));
    d.authored(NAMED(ResourceIcons, RewardIconValueSeparator, RewardValuesSeparator));
}

std::string MissionConfiguration::GetRewardIcon(ResourceType type) const
{
    const auto found = ResourceIcons.find(type);
    return found == ResourceIcons.end() ? "tip" : found->second;
}

std::string MissionConfiguration::GetRewardIcon(const TemplateReference<ItemTemplate>& item) const
{
    // The picture belongs to the kind behind the template, so either link may be missing; a kind
    // with an empty emoticon counts as having none.
    const ModelPtr<ItemTemplate> source = item.Model();
    const ModelPtr<Item> kind = source ? source->baseModel.Model() : nullptr;
    return !kind || kind->emoticon.get().empty() ? "randomItem" : kind->emoticon.get();
}

std::string MissionConfiguration::GetRewardIcon(const RewardTemplate& reward) const
{
    // The type is read from what Reward() yields, which must not be null, but the item and the
    // resource from the template itself.
    return reward.Reward()->Type.get() == RewardType::Item ? GetRewardIcon(reward.item)
                                                           : GetRewardIcon(reward.resource.get());
}

std::string MissionConfiguration::BuildRewardText(const RewardTemplate& reward) const
{
    return "<sprite name=\"" + GetRewardIcon(reward) + "\" tint=1>" + RewardIconValueSeparator +
           numberText(reward.amount.get());
}

std::string MissionConfiguration::BuildRewardText(const std::vector<ModelPtr<RewardTemplate>>& rewards) const
{
    std::string text;
    // A separator goes in only once there is text, so three rewards get two separators and an
    // empty list gives an empty string.
    for (const ModelPtr<RewardTemplate>& reward : rewards)
        text += (text.empty() ? "" : RewardValuesSeparator) + BuildRewardText(*reward);
    return text;
}

std::string MissionConfiguration::BuildRewardText(const ListTemplateReference<RewardTemplate>& rewards) const
{
    return BuildRewardText(Found(rewards));
}

} // namespace nightlatch
