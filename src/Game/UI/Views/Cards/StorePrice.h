#pragma once

#include <string>

namespace nightlatch {

class IAPKey;

/// What a product costs, in the words of the store; "999 $" if it does not tell. Without a store, that there is none.
std::string StorePrice(const IAPKey& key);

} // namespace nightlatch
