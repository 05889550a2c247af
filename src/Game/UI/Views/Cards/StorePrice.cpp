/*
 * Looks up a product's price text once the store is ready, and falls back to a fixed text when the
 * store, the product or its price is missing.
 */
#include "Game/UI/Views/Cards/StorePrice.h"

#include "Backend/Store/IAPKey.h"
#include "Backend/Store/Purchases.h"
#include "Database/LocalizedThing.h"

namespace nightlatch {

std::string StorePrice(const IAPKey& key)
{
    const Store* const store = ReadyStore();
    if (!store)
        return LocalizedThing("UI.no_store").GetLocalizedString();
    const Store::Product* const product = store->find(key.Id());
    return product && !product->priceText.empty() ? product->priceText : "999 $";
}

} // namespace nightlatch
