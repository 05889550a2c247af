/*
 * Fills the popup by renting one pooled view for the template of each reward, the ordinary ones
 * first and the extra ones after them.
 */
#include "Game/UI/Popups/RewardsSummaryPopup.h"

#include "Game/UI/Views/Cards/RewardView.h"

namespace nightlatch {

void RewardsSummaryPopup::describe(Description& d)
{
    XPopupBehaviour::describe(d);
    d.authored(NAMED(viewPoolMain));
}

void RewardsSummaryPopup::Fill(const std::vector<ModelPtr<Reward>>& rewards,
                               const std::vector<ModelPtr<Reward>>& extraRewards)
{
    viewPoolMain->Hide();
    // Pointers, because a braced list of the vectors themselves would copy both.
    for (const auto* const list : {&rewards, &extraRewards})
        for (const ModelPtr<Reward>& reward : *list)
            viewPoolMain->Rent(*this, reward->Template());
}

} // namespace nightlatch
