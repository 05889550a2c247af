/*
 * Stands in for the player, the houses, the items and the summary, so that managers can be tested
 * without the real ones. A test offers a fake to the scope, writes its public fields directly, and
 * the manager under test reads them back through the interface. Methods that the tests don't
 * depend on do nothing or give a fixed or empty answer. What a manager reports to the summary is
 * kept in plain fields for the test to compare.
 */
#pragma once

#include "TownPeople.h"

#include "Data/Items/Item.h"
#include "Data/World/House.h"
#include "Game/Interfaces/Heist/ISummaryManager.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "Game/Interfaces/World/IHouseManager.h"

/// Rules of the game that the ones under test ask or tell something.
namespace nightlatch {

// The object's own position counts as the ground position, so moving the object is enough to move
// the player.
struct FakePlayer final : Component, IPlayerController
{
    // The call has to be qualified: a bare object() would call this override again without end.
    Object& object() const override { return Component::object(); }
    Vec3 GetGroundPosition() const override { return object().position(); }
    float GetOffsetForHeadCasting() const override { return 1; }
    float GetOffsetForBodyCasting() const override { return 0.7f; }
    float GetCurrentMoveSpeedRatio() const override { return 0; }
    void PushDisable() override {}
    void PushEnable() override {}
    void WarpTo(Vec3 position) override { object().setPosition(position); }
    // Drops the rotation; a test that cares which way the player faces has to turn the object
    // itself.
    void WarpTo(Vec3 position, Quat) override { WarpTo(position); }
    void describe(Description& d) { Component::describe(d); }
};

struct FakeHouses final : Owner, IHouseManager
{
    // Set by the test to say which house the player is in; setting nullptr means that he has left.
    Property<ModelPtr<House>> entered;
    PropertyList<Ref<IHouseController>> controllers;

    const ReadOnlyProperty<ModelPtr<House>>& EnteredHouse() const override { return entered; }
    const PropertyList<Ref<IHouseController>>& Controllers() const override { return controllers; }
    // Registering changes nothing, so a test that wants GetController to find something must add
    // to controllers itself.
    void RegisterController(IHouseController&) override {}
    void UnregisterController(IHouseController&) override {}
    // Compares addresses, not ids: another instance of the same house isn't found, and the result
    // is then null. Entries are dereferenced without a check, so the list must hold no empty
    // reference.
    IHouseController* GetController(const House& house) const override
    {
        for (const Ref<IHouseController>& each : controllers)
            if (each->House() == &house)
                return each.get();
        return nullptr;
    }
    std::vector<ModelPtr<NPC>> GetNPCs(const House&) const override { return {}; }
    bool IsInitialized(const House&) const override { return false; }
    ParkingSpot* GetClosestParkingSpot(Vec3) const override { return nullptr; }
    void describe(Description&) {}
};

struct FakeSummary final : Owner, ISummaryManager
{
    // Public so that tests can read what was reported. Clear() leaves these fields as they are.
    int highestAlert = 0, policeCalled = 0;
    bool jailed = false;
    std::vector<ModelPtr<SummaryEntry>> entries;

    // The type needs its namespace here, because inside this struct the plain name City means this
    // method.
    ModelPtr<nightlatch::City> City() const override { return {}; }
    LevelProgress BeginXP() const override { return {}; }
    int BeginLevel() const override { return 1; }
    FameRank BeginFameRank() const override { return {}; }
    const std::vector<ModelPtr<SummaryEntry>>& Entries() const override { return entries; }
    int SumValue() const override { return 0; }
    int SumXP() const override { return 0; }
    int HighestAlert() const override { return highestAlert; }
    int PoliceCalled() const override { return policeCalled; }
    bool PoliceEscaped() const override { return false; }
    bool Jailed() const override { return jailed; }
    int GetStealthRating() const override { return 1; }
    int GetRovikRating() const override { return 1; }
    bool ShouldShow() const override { return false; }
    void StartRecording(nightlatch::City&) override {}
    void Fill(const IStolenItemsManager&) override {}
    void Fill(const IStolenMoneyManager&) override {}
    void Fill(const IDestroyedItemsManager&) override {}
    // Keeps the latest value without comparing: 30 followed by 10 would leave 10. Finding the
    // maximum is up to the caller.
    void RegisterHighestAlert(int alert) override { highestAlert = alert; }
    void RegisterPoliceCalled() override { ++policeCalled; }
    void SetJailed() override { jailed = true; }
    void Clear() override {}
    void describe(Description&) {}
};

// An item in the world that can be bound to a model but doesn't act: picking it up or dropping it
// reports success and changes nothing.
struct FakeItem final : Component, IItemController
{
    Object& object() const override { return Component::object(); }
    ModelPtr<Item> Model() const override { return model; }
    ModelPtr<ItemSpawnInfo> SpawnInfo() const override { return {}; }
    StringName SpawnpointId() const override { return {}; }
    StringName InteractableId() const override { return {}; }
    // The spawn info is dropped, so SpawnInfo() stays empty even after binding.
    void Bind(Item& item, const ModelPtr<ItemSpawnInfo>&) override { model = &item; }
    bool PickUp() override { return true; }
    bool Drop() override { return true; }
    bool CanPickupTiny() const override { return true; }
    void PickUpTiny() override {}
    void AnimateDrop() override {}
    void DestroyBlip() override {}
    void describe(Description& d) { Component::describe(d); }
    ModelPtr<Item> model;
};

struct FakeItems final : Owner, IItemManager
{
    // Setting this plays the part of the player taking an item in hand; whoever subscribed through
    // CurrentlyInUse() hears of it.
    Property<Ref<IItemController>> inUse;
    PropertyList<Ref<IItemController>> controllers;

    const ReadOnlyProperty<Ref<IItemController>>& CurrentlyInUse() const override { return inUse; }
    // Makes a new default property on each call, so it doesn't follow inUse: with a tool in hand
    // it still gives the default ToolType.
    ReadOnlyProperty<ToolType> CurrentlyInUseTool() const override { return Property<ToolType>(); }
    const PropertyList<Ref<IItemController>>& Controllers() const override { return controllers; }
    void RegisterController(IItemController&) override {}
    void UnregisterController(IItemController&) override {}
    // Skips empty references and then compares the model's address, so an item that was bound to
    // no listed controller gives null.
    IItemController* GetController(const Item& item) const override
    {
        for (const Ref<IItemController>& controller : controllers)
            if (controller && controller->Model() == &item)
                return controller.get();
        return nullptr;
    }
    std::vector<IItemController*> GetControllersBySpawnpointId(const StringName&) const override { return {}; }
    std::vector<IItemController*> GetControllersBySpawnInfo(const ItemSpawnInfo&) const override { return {}; }
    // The callback is never called, so a rule that waits for its controller here will not go on.
    void GetOrCreateController(const Owner&, Item&, std::function<void(IItemController&)>) override {}
    void MakeTrash(Item&) override {}
    ModelPtr<Item> ProcessItemSpawn(IItemSpawnpoint&, bool) override { return {}; }
    void ClearSpawnPoint(IItemSpawnpoint&) override {}
    void describe(Description&) {}
};

} // namespace nightlatch
