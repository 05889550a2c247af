#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Binder/IView.h"
#include "Data/Shops/ShopEnums.h"
#include "Database/AssetReferences.h"
#include "engine/core/dates.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"

namespace nightlatch {

class IAdsService;
class ISavegameManager;
class ITimeProvider;
class Item;
class ItemsConfiguration;
class ItemTemplate;
class ResourceView;
class RewardTemplate;
class ShopOffer;
class ShopOfferTemplate;
class SignalBus;
class XTooltipable;

/// The card of one piece of goods: an item, a reward, or an offer with its state and limits. It only says what there is
/// to show; the card's Binders read its values, and the fields of what it shows.
class ItemDisplayView final : public ArchitectureBehaviour, public IView
{
public:
    void Bind(const ModelPtr<Item>& item);
    void Bind(const ModelPtr<ItemTemplate>& item);
    void Bind(const ModelPtr<RewardTemplate>& reward);
    /// What the player has bought of it counts, unless it is forced. None hides the card.
    void Bind(const ModelPtr<ShopOfferTemplate>& offer, bool force = false);
    void Bind(const ModelPtr<ShopOffer>& offer);

    ModelPtr<Model> BoundModel() const override { return _model; }
    void describe(Description& d);

    Property<std::string> displayName, description;
    Property<bool> HasDescription;
    Property<ShopOfferType> category;
    Property<OfferCategory> offer;
    Property<SpriteRef> icon;
    Property<RemoteSpriteRef> image; // of an offer
    Property<int> count;

    // Of offers:
    Property<OfferBadge> badge;
    Property<int> discount, oldPrice;
    Property<ShopOfferState> offerState;
    Property<bool> requirementMet;
    Property<std::string> requirementText, requirementTextBtn; // what is missing, and how a button says it
    Property<bool> IsFree;                                     // now; later it may take advertisements
    Property<bool> IsAdOffer;                                  // an advertisement gives one more
    Property<bool> IsTimerActivated, ResetTimerActive;
    Property<std::string> timer;

protected:
    void onCreated() override;

private:
    void Take(const ModelPtr<Model>& model);
    void ShowItem(const Item& item, int amount);
    void RefreshRequirements(const ShopOfferTemplate& offer);
    void ShowPrice(const ShopOfferTemplate& offer);
    void RefreshOffer(ShopOffer& offer);
    void RefreshTimer(DateTime end, DateTime now);

    Inject<ItemsConfiguration> itemsConfiguration;
    InjectOptional<IAdsService> _adsService;
    InjectOptional<ISavegameManager> _savegameManager;
    InjectOptional<ITimeProvider> _timeProvider;
    InjectOptional<SignalBus> _signalBus;

    std::vector<Ref<ResourceView>> _resourceView; // where the price stands
    Ref<XTooltipable> tooltip;

    ModelPtr<Model> _model;
    Subscriptions _disposables{*this}; // until it shows something else
};

} // namespace nightlatch
