#pragma once

namespace nightlatch {

/// Who wants to buy what on the online market. The requests are the RuzuvOdaOffer models of the player's table.
class IRuzuvOdaOffersManager
{
public:
    virtual ~IRuzuvOdaOffersManager() = default;

    /// Marks again what the player holds: before the list is shown, and after he has sold something.
    virtual void UpdateKnowledge() = 0;
};

} // namespace nightlatch
