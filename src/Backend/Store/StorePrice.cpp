/*
 * Looks up the price text by the key's Id; no ready store, unknown product and empty text share
 * one fallback.
 */
#include "Backend/Store/StorePrice.h"

#include "Backend/Store/IAPKey.h"
#include "Backend/Store/Purchases.h"

namespace nightlatch {

std::string StorePrice(const IAPKey& key)
{
    const Store* const store = ReadyStore();
    const Store::Product* const product = store ? store->find(key.Id()) : nullptr;
    return product && !product->priceText.empty() ? product->priceText : "999 $";
}

} // namespace nightlatch
