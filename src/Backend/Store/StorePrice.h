#pragma once

#include <string>

namespace nightlatch {

class IAPKey;

/// What a product costs, in the words of the store; "999 $" while the store does not tell.
std::string StorePrice(const IAPKey& key);

} // namespace nightlatch
