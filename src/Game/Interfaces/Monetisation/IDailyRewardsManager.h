#pragma once

namespace nightlatch {

/// The calendar of rewards for coming home every day. Its days are Player::dailyRewards.
class IDailyRewardsManager
{
public:
    virtual ~IDailyRewardsManager() = default;

    virtual void HidePopup() = 0;
    virtual void ShowPopup() = 0;
};

} // namespace nightlatch
