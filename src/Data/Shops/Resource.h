#pragma once

#include "Data/Shops/RewardEnums.h"
#include "Database/Model.h"

namespace nightlatch {

/// A price: so much money, so many diamonds.
class Resource : public Model
{
public:
    int amount = 0;
    ResourceType type = ResourceType::SoftCurrency;

    void describe(Description& d);

    /// "12,345", in every language.
    std::string AmountText() const;
};

} // namespace nightlatch
