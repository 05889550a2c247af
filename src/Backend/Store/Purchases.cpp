/*
 * Asks the store of Services for its receipts and checks what they claim. Both queries go through
 * ReadyStore, so an absent store and one that is not ready look the same: nothing is paid.
 * IsGenuine needs no store, just the receipt and the setting.
 */
#include "Backend/Store/Purchases.h"

#include "engine/core/runtime.h"
#include "engine/core/value.h"
#include "engine/files/settings.h"
#include "engine/services/services.h"
#include "engine/services/signature.h"

namespace nightlatch {

Store* ReadyStore()
{
    Store* const store = the<Services>().store.get();
    return store && store->isReady() ? store : nullptr;
}

std::vector<Store::Receipt> PaidReceipts()
{
    const Store* const store = ReadyStore();
    std::vector<Store::Receipt> receipts;
    if (store)
        receipts = store->receipts();
    std::erase_if(receipts, [](const Store::Receipt& receipt) { return !receipt.isPurchased; });
    return receipts;
}

bool IsPurchased(const std::string& productId)
{
    return std::ranges::any_of(PaidReceipts(),
                               [&](const Store::Receipt& receipt) { return receipt.product == productId; });
}

bool IsGenuine(const Store::Receipt& receipt)
{
    // The signature covers the raw text, so it is checked before that text is parsed.
    if (!isSignedBy(the<Settings>().get("storeKey", ""), receipt.json, receipt.signature))
        return false;
    try {
        const Value written = parseJson(receipt.json, "receipt");
        const auto says = [&](std::string_view key, const std::string& value) {
            const Value* const found = written.find(key);
            return found && found->text() == value;
        };
        // The receipt's own fields lie outside the signed text: signed for product "a" but
        // labelled "b", it is refused.
        return says("transaction", receipt.transaction) && says("product", receipt.product);
    } catch (const std::invalid_argument&) {
        return false;
    }
}

} // namespace nightlatch
