/*
 * Gives tests a player with a backpack capacity of 10 and the managers that keep his items and
 * resources. A test describes a kind with makeKind, turns it into a thing with makeItem, and
 * announces what is done to it on the bus with use. The player comes from the shared save, so what
 * a manager changes there can be read back through the same pointer. Tests that trade call
 * startTrade once their InventoryManager is running; after that the fakes for offers and
 * advertisements hold what the trade asked of them.
 */
#pragma once

#include "tests/src/Database/TestClock.h"
#include "tests/src/Game/Managers/World/TownTest.h"
#include "tests/src/Game/TestAudio.h"

#include "Backend/Ads/IAdsService.h"
#include "Configurations/Constants.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Factories/ItemFactory.h"
#include "Data/Factories/ShopItemFactory.h"
#include "Data/Factories/SkillFactory.h"
#include "Data/Interactions/InteractionContexts.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Skills/NumberRequirement.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "Game/Managers/Items/InventoryManager.h"
#include "Game/Managers/Items/ItemManager.h"
#include "Game/Managers/Items/ItemSpawnpointManager.h"
#include "Game/Managers/Items/PlayerSafeManager.h"
#include "Game/Managers/Player/PawnShopManager.h"
#include "Game/Managers/Player/PlayerResourcesManager.h"
#include "Game/Managers/Player/RewardsManager.h"
#include "Game/Managers/Player/Trade.h"

/// A burglar with his backpack.
namespace nightlatch {

// Bind has to come before SpawnpointId, which reads through the model without looking for null.
// Picking up and dropping succeed at once and change nothing here, so a change that a test sees
// comes from the managers.
struct FakeItemObject final : Component, IItemController
{
    Object& object() const override { return Component::object(); }
    ModelPtr<Item> Model() const override { return model; }
    ModelPtr<ItemSpawnInfo> SpawnInfo() const override { return info; }
    StringName SpawnpointId() const override { return model->SpawnpointId; }
    StringName InteractableId() const override { return {}; }
    void Bind(Item& item, const ModelPtr<ItemSpawnInfo>& spawnInfo) override { model = &item, info = spawnInfo; }
    bool PickUp() override { return true; }
    bool Drop() override { return true; }
    bool CanPickupTiny() const override { return true; }
    void PickUpTiny() override {}
    void AnimateDrop() override { ++drops; }
    void DestroyBlip() override {}
    void describe(Description& d) { Component::describe(d); }

    ModelPtr<Item> model;
    ModelPtr<ItemSpawnInfo> info;
    int drops = 0;
};

/// Has no offers, and remembers for which product the player was asked for real money.
struct FakeOffers final : Owner, IShopOfferManager
{
    ModelPtr<ShopOfferTemplate> GetPersonalizedOffer() const override { return nullptr; }
    bool ShowOffers(const std::string&, bool) override { return false; }
    bool ShowOffers(const std::string&, const Owner&, std::function<void()>, bool) override { return false; }
    void PurchaseProduct(const std::string& productId) override { asked = productId; }
    void ProcessOffer(const ModelPtr<ShopOfferTemplate>&, ShopOfferProcessStatus) override {}
    std::vector<ModelPtr<ShopOfferTemplate>> BuildOffersListFromCategory(const ShopOfferCategory&) const override
    {
        return {};
    }
    void describe(Description&) {}

    std::string asked;
};

// Holds the reward back until a test calls onSuccess itself, which lets the test decide what has
// happened to the viewer in the meantime. A second advertisement replaces the callback of the
// first.
struct FakeAds final : Owner, IAdsService
{
    Property<bool> isAvailable;
    std::function<void()> onSuccess; // of the one that is shown
    const ReadOnlyProperty<bool>& IsRewardedAdAvailable() const override { return isAvailable; }
    void ShowRewardedAd(const Owner&, std::function<void()> callback, const std::string&) override
    {
        onSuccess = std::move(callback);
    }
    void ShowInterstitial(const Owner&, std::function<void()>, const std::string&) override {}
    void describe(Description&) {}
};

class Economy : public Town
{
protected:
    Economy()
    {
        // The key must stay the one that makeKind gives as prefab, or an item of such a kind finds
        // no template to be spawned from.
        spawner.templates["item"] = [](Object& object) { object.add<FakeItemObject>(); };
        offer<ItemFactory>();
        offer<WorldConfiguration>();
        offer<Constants>();
        audio = &offer<TestAudio>();
        resources = &start<PlayerResourcesManager>();
        start<ItemSpawnpointManager>();
        items = &start<ItemManager>();
        player = save.player;
        player->backpackCapacity.set(10);
    }

    // Two calls make two different kinds, even though both carry the same name. Tests that need
    // things of one kind have to keep the returned pointer and pass it to makeItem again.
    ModelPtr<Item> makeKind(ItemType type, int weight = 1, ToolType tool = {})
    {
        const ModelPtr<Item> kind = make<Item>("thing");
        kind->type.set(type);
        kind->toolType.set(tool);
        kind->defaultWeight = weight;
        kind->prefab = AssetReference("item");
        return kind;
    }
    static ModelPtr<Item> makeItem(const ModelPtr<Item>& kind, int price = 0, int experience = 0)
    {
        // The weight is carried over by hand from the default of the kind, while price and
        // experience belong to this one thing and are 0 unless a test asks for more.
        const ModelPtr<Item> item = DB::Dynamic().InstantiateTemporal(*kind);
        item->weight.set(kind->defaultWeight);
        item->price.set(price);
        item->experience.set(experience);
        return item;
    }
    /// After the backpack.
    ITrade& startTrade()
    {
        offer<TestClock>();
        offer<ShopItemFactory>();
        offer<SkillFactory>();
        offers = &offer<FakeOffers>();
        ads = &offer<FakeAds>();
        start<PlayerSafeManager>();
        start<PawnShopManager>();
        scope.inject(&offer<RewardsManager>()); // it pays, and hears nothing
        return start<Trade>();
    }
    // Only the signal is sent. Whatever should happen to the item happens in the handler of a
    // manager, which therefore has to be started before.
    void use(const ModelPtr<Item>& item, ItemInteractionType type)
    {
        bus.Fire(InteractionSignal({}, InteractionType::Item, item, ItemInteractionContext(type)));
    }

    ModelPtr<Player> player;
    TestAudio* audio;
    PlayerResourcesManager* resources;
    ItemManager* items;
    // Both fakes are null until startTrade has offered them.
    FakeOffers* offers = nullptr;
    FakeAds* ads = nullptr;
};

} // namespace nightlatch
