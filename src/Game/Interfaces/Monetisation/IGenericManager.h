#pragma once

namespace nightlatch {

/// Stands for the daily missions: they are there as long as it is. The missions themselves are the Generic models of
/// the player's table, and DailyMissionClaimSignal claims one.
class IGenericManager
{
public:
    virtual ~IGenericManager() = default;
};

} // namespace nightlatch
