/*
 * Takes a purchase from the request to the goods. Purchase hands product and offer to the store,
 * whose signals then show or clear a waiting overlay and, on completion, lead to the paid
 * receipts. Deliver gives the goods for a receipt once, notes its transaction in the player's data
 * and has Finish save before the store may drop it. Receipts left from earlier sessions take the
 * same path shortly after the start.
 */
#include "Game/Monetisation/Offers/IAPManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Store/Purchases.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Shop.h"
#include "Data/Shops/ShopOffer.h"
#include "Database/DB.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "XGUI/Names/XCanvasNames.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/services/services.h"

namespace nightlatch {

void IAPManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates, AutoBindingMode::SelfOnly));
}

Task<> IAPManager::Initialize()
{
    // Without a store nothing is connected, and no receipts are looked at.
    Store* const store = the<Services>().store.get();
    if (!store)
        return doneTask();
    store->purchaseStarted.connect(
        _disposables, [this](const Store::Product* product, const std::string&) { OnPurchaseStarted(product); });
    store->purchaseFailed.connect(_disposables,
                                  [this](const Store::Product&, const std::string& error) { OnPurchaseFailed(error); });
    store->purchaseCompleted.connect(_disposables,
                                     [this](const Store::Product& product) { OnPurchaseCompleted(product); });
    store->purchaseDeferred.connect(_disposables, [this](const Store::Product&) { OnPurchaseDeferred(); });
    // Finds content mistakes at the start: such a product would be refused in Purchase.
    for (const ModelPtr<ShopItemTemplate>& item : DB::Templates().Get<ShopItemTemplate>())
        if (item->IsIAP() && !FindOffer(item->IAPKey, ""))
            logError("No offer sells " + item->IAPKey + ", so nobody can buy it", item->name.get());
    // Once all services of the state run: delivering needs them.
    the<Frame>().after(
        0, _disposables,
        [this] {
            for (const Store::Receipt& receipt : PaidReceipts())
                if (IsGenuine(receipt))
                    Deliver(receipt);
                else
                    logError("The store's receipt " + receipt.transaction + " is not genuine");
        },
        Pace::Real);
    return doneTask();
}

void IAPManager::Dispose()
{
    Clear();
    _disposables.clear();
}

// Ends the waiting in each of its stages: the flag stops an overlay that is still being created,
// and clearing _timeout stops the timer. The store's signals hang on _disposables and stay
// connected, so a purchase can still complete afterwards.
void IAPManager::Clear()
{
    shouldShowPopup = false;
    _timeout.clear();
    if (_overlayPopup)
        _overlayPopup->Hide();
    _overlayPopup = nullptr;
}

void IAPManager::SayUnknown(const std::string& productId) const
{
    _toastsManager->Error(LocalizedThing("UI.purchase_product_not_found").SetParam("ProductId", productId));
}

// ----------------------------------------------------------------------------------------------------------- paying

void IAPManager::Purchase(const std::string& productId, const std::string& offerId)
{
    Store* const store = ReadyStore();
    // The offer is checked before the store is asked, so that no payment starts for a product that
    // couldn't be delivered.
    if (!store || !store->find(productId))
        _toastsManager->Error(LocalizedThing("UI.purchase_begin_failed"));
    else if (!FindOffer(productId, offerId))
        SayUnknown(productId); // he would pay for nothing
    else
        store->purchase(productId, offerId);
}

void IAPManager::OnPurchaseStarted(const Store::Product* product)
{
    Clear();
    if (!product)
        return _toastsManager->Error(LocalizedThing("UI.purchase_begin_failed"));
    shouldShowPopup = true;
    XPopup::Create(*this, XPopupNames::GenericOverlay, XCanvasNames::SYSTEMCANVASTOP)
        .OnCreated([this](XPopup& created) {
            // Kept before the flag is read, so that Clear can hide this popup if the purchase
            // ended while it was being created.
            _overlayPopup = &created;
            if (shouldShowPopup)
                created.Show();
            else
                Clear();
        })
        .Do();
    // After 10 seconds without an answer the player is told that the purchase is deferred and can
    // go on. If it completes later, OnPurchaseCompleted still delivers it.
    the<Frame>().after(
        TimeoutSeconds, _timeout, [this] { OnPurchaseDeferred(); }, Pace::Real);
}

void IAPManager::OnPurchaseFailed(const std::string& error)
{
    Clear();
    std::string small = error;
    // The error is matched in lower case, so "User Canceled" and "cancelled" both count as
    // canceled. The letter is taken as unsigned char because tolower is undefined for negative
    // values.
    std::ranges::transform(small, small.begin(), [](unsigned char letter) { return std::tolower(letter); });
    _toastsManager->Error(
        LocalizedThing(small.find("cancel") != small.npos ? "UI.purchase_canceled" : "UI.purchase_failed"));
}

void IAPManager::OnPurchaseDeferred()
{
    Clear();
    _toastsManager->Info(LocalizedThing("UI.purchase_deferred"));
}

// ------------------------------------------------------------------------------------------------------- delivering

void IAPManager::OnPurchaseCompleted(const Store::Product& product)
{
    Clear();
    bool isPaid = false;
    // The receipts decide, not the signal alone. Several may be open for one product, and each is
    // delivered under its own transaction.
    for (const Store::Receipt& receipt : PaidReceipts())
        if (receipt.product == product.id && IsGenuine(receipt)) {
            isPaid = true;
            Deliver(receipt);
        }
    if (!isPaid)
        _toastsManager->Error(LocalizedThing("UI.purchase_failed"));
}

ModelPtr<ShopOfferTemplate> IAPManager::FindOffer(const std::string& productId, const std::string& offerId)
{
    const auto chosen = DB::Templates().GetModelByGuid<ShopOfferTemplate>(offerId);
    // The chosen offer counts only if it sells this very product; otherwise the first offer that
    // does takes its place.
    if (chosen && chosen->IAP.Id() == productId)
        return chosen;
    for (const ModelPtr<ShopOfferTemplate>& offer : DB::Templates().Get<ShopOfferTemplate>())
        if (offer->IsIAP() && offer->IAP.Id() == productId)
            return offer;
    return nullptr;
}

void IAPManager::Deliver(const Store::Receipt& receipt)
{
    const PropertyList<std::string>& delivered = _savegameManager->Player()->deliveredPurchases;
    // A transaction that is already noted gives nothing again but still goes to Finish. That
    // happens when the game ended after the save was written and before the store was told.
    if (!delivered.contains(receipt.transaction)) {
        const ModelPtr<ShopOfferTemplate> offer = FindOffer(receipt.product, receipt.note);
        if (!offer)
            return SayUnknown(receipt.product); // the store keeps the receipt: other content may know the product
        // Noted together with the goods and ahead of the save in Finish, so that save holds both.
        delivered.add(receipt.transaction);
        _offerManager->ProcessOffer(offer, ShopOfferProcessStatus::Ok);
        _toastsManager->Reward(LocalizedThing("UI.purchase_success"));
    }
    Finish(receipt.transaction).detach();
}

// Takes the transaction by value, because the coroutine goes on after the caller's receipt is
// gone. If the save fails the store keeps the receipt, and a later start tries again.
Task<> IAPManager::Finish(std::string transaction)
{
    const Task<bool> saving = _savegameManager->SaveGame();
    const bool isSaved = co_await saving;
    if (isSaved)
        the<Services>().store->finish(transaction);
}

} // namespace nightlatch
