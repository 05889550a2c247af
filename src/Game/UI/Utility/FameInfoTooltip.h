#pragma once

#include "Data/World/WorldEnums.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"

namespace nightlatch {

/// What it means that the city has heard of the player, or not.
class FameInfoTooltip final : public XTooltipBehaviour
{
public:
    void SetFame(FameRank rank);
    void describe(engine::Description& d);

    Property<FameRank> Rank;
    Property<std::string> Status, Title, Description;
};

} // namespace nightlatch
