#pragma once

#include "Database/Model.h"

namespace nightlatch {

class ShopItemTemplate;

/// Who wants to buy what on the online market. The requests are the RuzuvOdaOffer models of the player's table.
class IRuzuvOdaOffersManager
{
public:
    virtual ~IRuzuvOdaOffersManager() = default;

    /// Marks again what the player holds: before the list is shown, and after he has sold something.
    virtual void UpdateKnowledge() = 0;
    /// What it always buys, and what the job at hand has to do with.
    virtual std::vector<ModelPtr<ShopItemTemplate>> Goods() const = 0;
};

} // namespace nightlatch
