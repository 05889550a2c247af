/*
 * Turns the player's deeds into progress on a mission objective: stealing, selling, destroying,
 * delivering items and entering the house. Stealing, destroying and delivering react in
 * OnInteractionSignal, while selling and entering are watched through subscriptions made in
 * OnInitialize. Stealing and delivery keep two lists on the Objective() model: items, which
 * MissionStop settles, and itemsHere, which RevertCurrentProgress undoes. Delivery also needs
 * MissionStart first, since that hands out the items and fills the list.
 */
#include "Game/Controllers/Missions/Objectives.h"

#include "Architecture/Signal/SignalBus.h"
#include "Data/Factories/ItemFactory.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Missions/MissionObjectiveEntry.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/World/House.h"
#include "Database/DB.h"
#include "Database/Found.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Items/IItemSpawnpoint.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "engine/core/log.h"

namespace nightlatch {

// ---------------------------------------------------------------------------------------------------------- steal

void StealObjective::PreProcessObjectiveSpawnpoint(IItemSpawnpoint& spawnpoint)
{
    spawnpoint.forcePickUp = true;
}

void StealObjective::OnInitialize()
{
    const MissionObjective& objective = *Objective();
    const ModelPtr<Item> item = GetMainTargetItem();
    // Without a large target item, or with a description of the objective's own, there is no
    // second entry. _putInTrunkEntry then stays null, which is why later code tests it.
    if (!objective.customObjectiveDescription.IsEmpty() || !item || item->type.get() != ItemType::PickableLarge)
        return;
    // The quarter places the entry just behind its objective: internalOrder 2 gives 2.25, still
    // ahead of 3.
    _putInTrunkEntry =
        missionManager->CreateObjectiveEntry(float(objective.internalOrder) + 0.25f, objective.internalOptional);
    _putInTrunkEntry->text.set(WithItemName("Mission.obj_put_in_trunk"));
    // The trunk entry mirrors the accumulator, so it shows what has been loaded, while the main
    // entry also shows what is still being carried.
    objective.count.observe(*this, [this](int count) { _putInTrunkEntry->count.set(count); });
    objective.accumulator.observe(*this, [this](int progress) { _putInTrunkEntry->progress.set(progress); });
    // Each entry judges its own completion, and takes it back if its progress falls below the
    // count again. The loop captures the bare entry pointer, not the loop variable, which is gone
    // when the observer runs.
    for (const ModelPtr<MissionObjectiveEntry>& entry : {_putInTrunkEntry, MainEntry()})
        entry->progress.observe(
            *this, [entry = entry.get()](int progress) { entry->isCompleted.set(progress >= entry->count.get()); });
}

void StealObjective::OnInteractionSignal(const InteractionSignal& signal)
{
    if (!IsInCity())
        return;
    // What fits in the inventory is stolen at the moment of pick-up, so it counts here without a
    // trunk.
    if (const auto item = ValidateItemInteraction(signal, ItemInteractionType::PickUpToInventory);
        item && IsInHouse() && !WasCounted(*item))
        Count(*item);
    // A large item is only remembered here and counts once it lies in the trunk. The search keeps
    // an item that was put down and lifted again from being listed twice.
    if (const auto item = ValidateItemInteraction(signal, ItemInteractionType::PickUp);
        item && IsInHouse() && !WasCounted(*item) &&
        std::find(_itemsToTrunk.begin(), _itemsToTrunk.end(), item) == _itemsToTrunk.end()) {
        _itemsToTrunk.push_back(item);
        if (_putInTrunkEntry && !MainEntry()->isCompleted.get() && !Is(ObjectiveState::Completed))
            MainEntry()->progress.set(MainEntry()->progress.get() + 1);
    }
    const auto* const trunk = signal.Context.as<CarTrunkInteractionContext>();
    // std::erase both forgets the item and tells whether it was awaited, so a trunk signal for an
    // unlisted item counts nothing. It must run before ShowCarried, or the loaded item would be
    // added twice, as progress and as carried. IsInHouse is not asked, so loading can happen
    // outside.
    if (signal.Type == InteractionType::CarTrunk && trunk && trunk->Type == CarTrunkInteractionType::ItemPut &&
        trunk->Item && std::erase(_itemsToTrunk, trunk->Item)) {
        Count(*trunk->Item);
        ShowCarried();
    }
}

/// Whoever drops it and takes it again has not stolen two.
bool StealObjective::WasCounted(const Item& item) const
{
    // Compares addresses, so it must be the same item model; another item of the same name still
    // counts.
    const auto items = Found(Objective()->items);
    return std::find(items.begin(), items.end(), &item) != items.end();
}

void StealObjective::Count(Item& item)
{
    // Items beyond the goal add no progress but are still recorded, so that they are not counted
    // later and a revert takes them back too.
    if (!Is(ObjectiveState::Completed))
        AddProgress();
    Objective()->items.add(ModelReference<Item>(item));
    Objective()->itemsHere.emplace_back(item);
    LockSpawnpoint(item);
}

void StealObjective::ShowCarried()
{
    // Loaded plus carried, capped at the goal: with a count of 3, 1 loaded and 1 carried give 2,
    // while 1 loaded and 4 carried give 3.
    if (_putInTrunkEntry)
        MainEntry()->progress.set(
            std::min(Objective()->count.get(), Objective()->accumulator.get() + int(_itemsToTrunk.size())));
}

void StealObjective::RevertCurrentProgress()
{
    MissionObjectiveController::RevertCurrentProgress();
    // The exchange empties itemsHere before the loop, which then walks its own list. A reference
    // that no longer finds its item is still struck from items.
    for (const ModelReference<Item>& item : std::exchange(Objective()->itemsHere, {})) {
        if (const ModelPtr<Item> stolen = item.Model())
            trade->Take(*stolen);
        Objective()->items.remove(item);
    }
    _itemsToTrunk.clear();
    // Comes last because it reads both the accumulator and the list just emptied.
    ShowCarried();
}

void StealObjective::MissionStop()
{
    // items can be longer than the progress, because Count also records the surplus. With a
    // progress of 2 and three items listed, two are taken and the third stays with the player. A
    // failed removal does not lower toTake, so the next item is tried instead.
    int toTake = Objective()->accumulator.get();
    for (const ModelPtr<Item>& item : Found(Objective()->items)) {
        if (toTake <= 0)
            break;
        if (TakeFromPlayer(*item))
            --toTake;
        else
            logError("Error while removing item " + (item->IsRuntime() ? item->baseModel->Id() : item->Id()) +
                     " from mission objective! Both InventoryManager and PlayerSafeManager failed to remove it!");
    }
}

/// That very one, or else one like it from the trunk.
bool StealObjective::TakeFromPlayer(Item& item)
{
    if (trade->Take(item))
        return true;
    const ModelPtr<Car> car = savegameManager->Player()->Car();
    if (!car)
        return false;
    const auto trunk = Found(car->trunkItems);
    // The match is by name alone, so any item of that name in the trunk will do.
    const auto like = std::ranges::find(trunk, item.name.get(), [](const auto& entry) { return entry->name.get(); });
    return like != trunk.end() && trade->Take(**like);
}

// ------------------------------------------------------------------------------------------------ sell and destroy

void SellOnRuzuvOdaObjective::OnInitialize()
{
    signalBus->Subscribe<SoldItemSignal>(*this, [this](const SoldItemSignal& sold) {
        if (Is(ObjectiveState::Completed) || sold.shopType != ShopType::RuzuvOda || !sold.item)
            return;
        const auto places = Objective()->SpawnPoints();
        // A sale counts if the item came from one of the objective's spawnpoints, compared by id.
        if (std::any_of(places.begin(), places.end(),
                        [&](const auto& place) { return place->Id() == sold.item->SpawnpointInfo.Id(); }))
            AddProgress();
    });
}

void DestroyObjective::PreProcessObjectiveSpawnpoint(IItemSpawnpoint& spawnpoint)
{
    spawnpoint.forceDestroy = true;
}

void DestroyObjective::OnInteractionSignal(const InteractionSignal& signal)
{
    // Once the goal is reached, further destruction neither counts nor locks a spawnpoint.
    if (Is(ObjectiveState::Completed) || !IsAtWork())
        return;
    if (const auto item = ValidateItemInteraction(signal, ItemInteractionType::Destroy)) {
        AddProgress();
        LockSpawnpoint(*item);
    }
}

// ------------------------------------------------------------------------------------------------ put and replace

void DeliveryObjective::MissionStart()
{
    // One pair for each template a spawnpoint may hold, so a spawnpoint with three possible items
    // appears three times. Empty and unresolved references are left out.
    std::vector<std::pair<ModelPtr<ItemSpawnInfo>, ModelPtr<ItemTemplate>>> kinds;
    for (const ModelPtr<ItemSpawnInfo>& info : Objective()->SpawnPoints())
        for (const TemplateReference<ItemTemplate>& possible : info->GetPossibleItems())
            if (const ModelPtr<ItemTemplate> kind = possible.isNone() ? nullptr : possible.Model())
                kinds.emplace_back(info, kind);
    if (kinds.empty())
        return logError("A mission has nothing to deliver", Objective()->name.get());

    for (int i = 0; i < Objective()->count.get(); ++i) {
        // Goes round the pairs: 2 pairs and a count of 5 give 0, 1, 0, 1, 0. The check for an
        // empty list above keeps the remainder from dividing by zero.
        const auto& [info, kind] = kinds[std::size_t(i) % kinds.size()];
        const ModelPtr<Item> item = itemFactory->Create(*kind);
        item->SpawnpointInfo.SetModel(info);
        for (const Property<int>& worth : {item->price, item->experience, item->weight})
            worth.set(0);
        // Runs before the item enters the inventory, so a replacement is already marked as fake
        // when it gets there.
        Prepare(*item);
        inventoryManager->Add(*item);
        Objective()->items.add(ModelReference<Item>(*item));
    }
}

void DeliveryObjective::MissionStop()
{
    // When Remove fails, the item is taken to have been delivered rather than carried, and one
    // that is not yet temporal is made so.
    for (const ModelPtr<Item>& item : Found(Objective()->items))
        if (!inventoryManager->Remove(*item, 1) && !item->isTemporal)
            DB::Dynamic().MakeTemporal(*item); // it is where it belongs
}

void DeliveryObjective::OnInteractionSignal(const InteractionSignal& signal)
{
    if (Is(ObjectiveState::Completed) || !IsAtWork())
        return;
    if (const auto item = ValidateItemInteraction(signal, Delivery())) {
        AddProgress();
        LockSpawnpoint(*item);
        // Dereferences the context unchecked, relying on ValidateItemInteraction to accept nothing
        // but item interactions.
        if (const ModelPtr<Item> left = signal.Context.as<ItemInteractionContext>()->RelatedIten) {
            if (left->isTemporal)
                DB::Dynamic().SaveTemporal(*left); // he may need it again
            Objective()->itemsHere.emplace_back(*left);
        }
    }
}

void DeliveryObjective::RevertCurrentProgress()
{
    MissionObjectiveController::RevertCurrentProgress();
    // Puts the related items of this attempt back into the inventory; GiveBack then lets the kind
    // of delivery adjust each one.
    for (const ModelPtr<Item>& item : Found(std::exchange(Objective()->itemsHere, {}))) {
        inventoryManager->Add(*item);
        GiveBack(*item);
    }
}

void PutItemObjective::PreProcessObjectiveSpawnpoint(IItemSpawnpoint& spawnpoint)
{
    spawnpoint.setMissing = true;
}

ItemInteractionType PutItemObjective::Delivery() const
{
    return ItemInteractionType::Place;
}

void ReplaceItemObjective::PreProcessObjectiveSpawnpoint(IItemSpawnpoint& spawnpoint)
{
    spawnpoint.needReplace = true;
}

ItemInteractionType ReplaceItemObjective::Delivery() const
{
    return ItemInteractionType::Replace;
}

void ReplaceItemObjective::Prepare(Item& item) const
{
    item.isFake.set(true);
}

void ReplaceItemObjective::GiveBack(Item& item) const
{
    item.replaceState.set(ItemReplaceState::PlacedAsFake);
}

// ------------------------------------------------------------------------------------------------------ the house

LocalizedThing InternalEnterHouseObjective::GetGenericDescription() const
{
    const ModelPtr<MissionNew> mission = missionManager->ActiveMission();
    const ModelPtr<House> house = mission ? mission->house.Model() : nullptr;
    // Without an active mission or a house the number is left empty.
    return LocalizedThing("Mission.obj_enter_house").SetParam("number", Value(house ? house->displayNumber.get() : ""));
}

void InternalEnterHouseObjective::OnInitialize()
{
    if (!houseManager)
        return;
    const ModelPtr<MissionNew> mission = missionManager->ActiveMission();
    const ModelPtr<House> target = mission ? mission->house.Model() : nullptr;
    houseManager->EnteredHouse().observe(*this, [this, target](const ModelPtr<House>& entered) {
        if (entered == target)
            Objective()->state.set(ObjectiveState::Completed);
    });
    // The controller of the target house may not exist yet. In that case the list is watched and
    // the house is marked when its controller is added.
    if (const IHouseController* const house = target ? houseManager->GetController(*target) : nullptr)
        return Mark(*house);
    houseManager->Controllers().onAdd(*this, [this, target](std::size_t, const Ref<IHouseController>& house) {
        if (house->House() == target)
            Mark(*house);
    });
}

void InternalEnterHouseObjective::Mark(const IHouseController& house)
{
    _number = house.MinimapTextBlip();
    if (!_number)
        return;
    // The former tint is kept because the destructor has to put it back.
    _tintBefore = std::exchange(_number->tint, {1, 1, 1, 1});
    _number->edgeClamped = true;
}

InternalEnterHouseObjective::~InternalEnterHouseObjective()
{
    if (!_number)
        return;
    _number->tint = _tintBefore;
    _number->edgeClamped = false;
}

} // namespace nightlatch
