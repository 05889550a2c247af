#pragma once

#include "Architecture/States/ILifetime.h"
#include "Database/ModelPtr.h"
#include "engine/core/inject.h"
#include "engine/services/store.h"

namespace nightlatch {

class ISavegameManager;
class IShopOfferManager;
class IToastsManager;
class ShopOfferTemplate;
class XPopup;

/// What the player buys in the store. He gets each payment exactly once, whatever happens on the way: the store keeps
/// the receipt until the save that holds the purchase is written, and the save remembers which receipts it has.
class IAPManager final : public Owner, public ILifetime
{
public:
    static constexpr int TimeoutSeconds = 10;

    /// Also delivers what was paid for earlier.
    Task<> Initialize() override;
    void Dispose() override;

    /// Asks him to pay for the offer with that id, or for the first one that sells the product.
    void Purchase(const std::string& productId, const std::string& offerId);
    void describe(Description& d);

private:
    void OnPurchaseStarted(const Store::Product* product);
    void OnPurchaseFailed(const std::string& error);
    void OnPurchaseDeferred();
    void OnPurchaseCompleted(const Store::Product& product);
    void Clear();

    /// None if no offer sells the product.
    static ModelPtr<ShopOfferTemplate> FindOffer(const std::string& productId, const std::string& offerId);
    void Deliver(const Store::Receipt& receipt);
    /// Lets the store forget the receipt as soon as the save is on the disk.
    Task<> Finish(std::string transaction);
    void SayUnknown(const std::string& productId) const;

    Inject<IToastsManager> _toastsManager;
    Inject<IShopOfferManager> _offerManager;
    Inject<ISavegameManager> _savegameManager;

    Ref<XPopup> _overlayPopup;
    bool shouldShowPopup = false;
    Subscriptions _timeout{*this}, _disposables{*this};
};

} // namespace nightlatch
