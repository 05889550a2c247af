#pragma once

#include "Database/ModelPtr.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Owner;
}

namespace nightlatch {

class ShopOfferCategory;
class ShopOfferTemplate;

/// How the payment of an offer went. Who cannot pay is refused before anything is taken, and a store hands on only what
/// was paid: so far, all that comes to be processed is Ok.
enum class ShopOfferProcessStatus { Ok, Fail, Error };

/// Special offers. Whoever wants to buy one fires BuyShopOffer; what he gets and may not have is decided here, and the
/// answers are ShopOfferBought and RefreshShopOfferSignal.
class IShopOfferManager
{
public:
    virtual ~IShopOfferManager() = default;

    /// The offer that the player is shown when he comes home; or none, if all are sold out.
    virtual ModelPtr<ShopOfferTemplate> GetPersonalizedOffer() const = 0;

    /// Opens the popup with the offers of an authored category, for when the player runs out of something. False, and
    /// nothing opens, when there is none of that name.
    virtual bool ShowOffers(const std::string& categoryName, bool regenerateBlur = false) = 0;
    /// Calls back once the player has closed it.
    virtual bool ShowOffers(const std::string& categoryName, const engine::Owner& owner, std::function<void()> onClose,
                            bool regenerateBlur = false) = 0;

    /// Asks the player for real money, for goods that are no offers themselves. What he gets is the offer of this
    /// product; without one he is not asked, and a toast says so.
    virtual void PurchaseProduct(const std::string& productId) = 0;

    /// Hands out an offer that was paid for; nothing happens unless the payment went well.
    virtual void ProcessOffer(const ModelPtr<ShopOfferTemplate>& offer, ShopOfferProcessStatus status) = 0;

    /// A choice of what a category has just now: at most as many as it wants to show, a special one first. Another one
    /// each time.
    virtual std::vector<ModelPtr<ShopOfferTemplate>>
    BuildOffersListFromCategory(const ShopOfferCategory& category) const = 0;
};

} // namespace nightlatch
