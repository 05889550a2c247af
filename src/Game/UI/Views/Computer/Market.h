#pragma once

#include "Binder/ViewPool.h"
#include "Data/Shops/RuzuvOdaOffer.h"
#include "Database/AssetReferences.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IRuzuvOdaOffersManager;
class ITimeProvider;
class ITrade;
class ItemsConfiguration;
class ShopItemView;
class ShopItemViewPool;
struct SoldItemSignal;

/// The site "Lost & Sold": what it always buys, and what the job at hand has to do with.
class RuzuvOdaView final : public ArchitectureBehaviour
{
public:
    void Refresh();
    std::vector<Ref<ShopItemView>> shopItems() const;
    void describe(Description& d);

protected:
    void OnEnableStarted() override { Refresh(); }

private:
    void OnSold(const SoldItemSignal& signal); // he may have another one

    Inject<IRuzuvOdaOffersManager> ruzuvOdaOffersManager;
    Ref<ShopItemViewPool> viewPool;
};

/// Somebody looks for a thing, and pays for it until his time is up.
class RuzuvOdaItemView final : public View<RuzuvOdaOffer>
{
public:
    void OnSell();
    void UpdateLeftTime(DateTime now);
    void describe(Description& d);

    Property<std::string> ParsedTimeString;
    Property<bool> IsRedTimer;

protected:
    void ModelBound(const ModelPtr<RuzuvOdaOffer>& offer) override;

private:
    ModelPtr<Item> Wanted() const;
    std::string ItemModelName() const;
    std::string ItemName() const;
    std::string ParsedItemName() const; // with a mark if he has it
    SpriteRef ItemIcon() const;
    bool IsOnPlayer() const { return Model() && Model()->status.get() == OfferStatus::Known; }
    std::string ParsedItemPrice() const;

    Inject<ITimeProvider> _timeProvider;
    Inject<ITrade> _trade;
    Inject<ItemsConfiguration> _itemsConfiguration;
};

class RuzuvOdaItemViewPool final : public ViewPool<RuzuvOdaItemView, RuzuvOdaOffer>
{
};

/// The same site's requests, in a section for each kind.
class RuzuvOdaNewView final : public ArchitectureBehaviour
{
public:
    void Refresh();
    std::vector<Ref<RuzuvOdaItemView>> shopItems() const; // of all kinds
    void describe(Description& d);

protected:
    void onStarted() override;
    void OnEnableStarted() override { Refresh(); }

private:
    void Refresh(RuzuvOdaOfferType type);
    void OnSold(const SoldItemSignal& signal); // one vase does for one request only

    Inject<IRuzuvOdaOffersManager> ruzuvOdaOffersManager;
    Inject<ITimeProvider> _timeProvider;
    std::map<RuzuvOdaOfferType, Ref<RuzuvOdaItemViewPool>> viewPools;
    std::map<RuzuvOdaOfferType, Ref<Object>> offerTypeTitles; // there while there are requests of the kind
    std::vector<ModelPtr<RuzuvOdaOffer>> _listed;
};

} // namespace nightlatch
