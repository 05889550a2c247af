#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "Utils/Engine.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IAdsService;
class IAPManager;
class IPlayerResourcesManager;
class IRewardsManager;
class ISavegameManager;
class ITimeProvider;
class IToastsManager;
class LocalizedThing;
class RewardFactory;
class ShopOffer;
class ShopOfferFactory;
class SignalBus;
struct AdFailed;
struct BuyShopOffer;

/// Everything that it changes is in the player's models.
class ShopOfferManager final : public Owner, public IShopOfferManager, public ILifetime
{
public:
    /// Repeat offers whose time has come can be bought again.
    Task<> Initialize() override;
    void Dispose() override {}

    ModelPtr<ShopOfferTemplate> GetPersonalizedOffer() const override;
    bool ShowOffers(const std::string& categoryName, bool regenerateBlur) override;
    bool ShowOffers(const std::string& categoryName, const Owner& owner, std::function<void()> onClose,
                    bool regenerateBlur) override;
    bool ShowOffers(const ShopOfferCategory& category, const Owner& owner, std::function<void()> onClose,
                    bool refreshBackground); // always true
    void PurchaseProduct(const std::string& productId) override;
    void ProcessOffer(const ModelPtr<ShopOfferTemplate>& offer, ShopOfferProcessStatus status) override;
    std::vector<ModelPtr<ShopOfferTemplate>>
    BuildOffersListFromCategory(const ShopOfferCategory& category) const override;

    /// Each refusal is one toast, and changes nothing.
    void RequestOfferBuy(const BuyShopOffer& signal);
    /// Whatever he wanted to have for it, also elsewhere.
    void OnAdFailed(const AdFailed& signal);
    void describe(Description& d);

private:
    ModelPtr<ShopOffer> RecordOf(const ShopOfferTemplate& offer) const; // or none
    void Count(ShopOfferTemplate& offer, ShopOffer& record) const;
    /// Why he may not have it; empty if he may.
    LocalizedThing RefusalOf(const ShopOfferTemplate& offer, const ShopOffer* record) const;
    void Pay(const ModelPtr<ShopOfferTemplate>& offer, const ShopOffer* record);

    Inject<SignalBus> _signalBus;
    Inject<IToastsManager> _toastsManager;
    Inject<IPlayerResourcesManager> _resourcesManager;
    Inject<IRewardsManager> _rewardsManager;
    Inject<ShopOfferFactory> _factory;
    Inject<RewardFactory> _rewardFactory;
    Inject<ITimeProvider> _timeProvider;
    Inject<ISavegameManager> _savegameManager;
    Inject<IAdsService> _adsService;
    Inject<IAPManager> _purchases;
};

} // namespace nightlatch
