/*
 * Shows a reward on a card by handing its template to the item display, and puts a pool of such
 * cards in order. Binding a template runs ModelBound, which also picks the reward that RewardModel
 * returns; binding a reward itself goes the same way and then replaces that choice.
 */
#include "Game/UI/Views/Cards/RewardView.h"

#include "Game/UI/Views/Cards/ItemDisplayView.h"

#include <algorithm>

namespace nightlatch {

void RewardView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(itemDisplayView));
}

void RewardView::Bind(Reward& reward)
{
    Bind(reward.Template());
    // Must come after the template is bound, because ModelBound writes the same field from the
    // template.
    _rewardModel = &reward;
}

void RewardView::ModelBound(const ModelPtr<RewardTemplate>& reward)
{
    _rewardModel = reward ? reward->Reward() : nullptr;
    if (reward && itemDisplayView)
        itemDisplayView->Bind(reward);
}

void RewardsViewPool::SortRewardViews()
{
    const auto rank = [](const RewardView& view) {
        const ModelPtr<RewardTemplate> reward = view.Model();
        if (reward->item)
            return 4;
        switch (reward->resource.get()) {
        case ResourceType::Experience:
            return 0;
        case ResourceType::SoftCurrency:
            return 1;
        case ResourceType::HardCurrency:
            return 2;
        default:
            return 3;
        }
    };
    auto views = List();
    // Stable, so cards of equal rank keep the order they had: item A, soft currency, item B,
    // experience becomes experience, soft currency, item A, item B.
    std::ranges::stable_sort(views, {}, [&](const auto& view) { return rank(*view); });
    for (std::size_t i = 0; i < views.size(); ++i)
        views[i]->object().setSiblingIndex(i);
}

} // namespace nightlatch
