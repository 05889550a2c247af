/*
 * Keeps track of which intel the player can buy, owns and has in effect, and shows what follows
 * from it. Initialize brings the stored states into order and then adds the overrides of active
 * intel; a purchase later does the same for a single one. Missions open their intel at the start
 * and archive it at the end. Item signals draw and clear search areas on the minimap, kept by the
 * id of the item they belong to. Most methods go from an authored intel to the player's runtime
 * copy first, since the state lives there.
 */
#include "Game/Managers/World/IntelManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Data/Intel/Intel.h"
#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/GameOverride.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Signals/MissionSignals.h"
#include "Data/World/House.h"
#include "Database/DB.h"
#include "Database/Found.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Missions/IMissionObjectiveController.h"
#include "Game/Interfaces/World/IGameOverrideManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "XGUI/Signals/UISignals.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

#include <stdexcept>

namespace nightlatch {

namespace {

constexpr char forum[] = "Computer/IntelForums";

std::string entryOf(const House& house)
{
    // The display number becomes part of the identifier: house 12 gives
    // "IntelDistrictFrame/IntelHouseEntry_12".
    return "IntelDistrictFrame/IntelHouseEntry_" + house.displayNumber.get();
}

} // namespace

void IntelManager::describe(Description& d)
{
    for (const GameState state : {GameState::City, GameState::Hideout, GameState::PawnShop})
        d.mark(RegisterInState(this, state));
    d.on<&IntelManager::OnStartMission>();
    d.on<&IntelManager::OnEndMission>();
    d.on<&IntelManager::OnItemSpawn>();
    d.on<&IntelManager::OnItemTouched>();
    d.operation<&IntelManager::IsActive>();
    d.operation<&IntelManager::SetIntelPurchased>();
    d.operation<&IntelManager::GetParametrizedDescription, &IntelManager::CreateIntelArea,
                &IntelManager::ClearIntelArea>();
}

Task<> IntelManager::Initialize()
{
    // Asked once before the loop, because the work on runtime copies below may change what the
    // dynamic database holds.
    const bool firstTime = DB::Dynamic().GetModels<Intel>().empty();
    if (firstTime)
        Notify(forum);
    for (const ModelPtr<House>& house : DB::Static().GetModels<House>()) {
        if (firstTime)
            Notify(entryOf(*house));
        for (const ModelPtr<Intel>& authored : Found(house->defaultIntels)) {
            const ModelPtr<Intel> intel = ModelExtensions::Runtime(*authored);
            // Disposed intel has been replaced by a bought upgrade and must not return to the
            // normal state.
            if (intel->state.get() == IntelState::Disposed)
                continue;
            intel->state.set(IntelState::Normal);
            intel->isNew.set(false);
            if (intel->purchased.get())
                OfferUpgrade(*intel);
        }
    }
    // Needs the loop above to be done, as IsActive counts only intel in the normal state.
    for (const ModelPtr<Intel>& intel : DB::Dynamic().GetModels<Intel>())
        if (IsActive(*intel))
            AddOverrides(*intel);
    return doneTask();
}

bool IntelManager::IsActive(const Intel& intel) const
{
    const ModelPtr<Intel> known = ModelExtensions::Runtime(const_cast<Intel&>(intel)); // finds the player's copy
    // All three must hold: switched on, bought, and neither archived nor disposed. Either the
    // authored model or the player's copy may be passed in.
    return known->isToggled.get() && known->purchased.get() && known->state.get() == IntelState::Normal;
}

void IntelManager::SetIntelPurchased(Intel& intel)
{
    // Writing to an authored model would change the shared data instead of the player's, so this
    // is refused before anything is set.
    if (!intel.IsRuntime())
        throw std::logic_error("Given intel model is not runtime");
    intel.purchased.set(true);
    if (const ModelPtr<Intel> required = intel.requiredIntel.Model()) {
        const ModelPtr<Intel> old = ModelExtensions::Runtime(*required);
        // The upgrade takes the place of the one it requires: the old one no longer counts as
        // active, and its mark as new passes to the upgrade.
        old->state.set(IntelState::Disposed);
        intel.state.set(IntelState::Normal);
        intel.isNew.set(old->isNew.get());
    }
    OfferUpgrade(intel);
    AddOverrides(intel);
}

void IntelManager::OfferUpgrade(Intel& known) const
{
    // Only makes the next level available; it is not bought by this. Without an upgrade nothing
    // happens.
    if (const ModelPtr<Intel> upgrade = known.GetUpgradeIntel())
        ModelExtensions::Runtime(*upgrade)->state.set(IntelState::Normal);
}

void IntelManager::AddOverrides(const Intel& intel)
{
    if (_overrideManager && intel.overrides.List())
        _overrideManager->Add(Found(intel.overrides), intel.overrideOrder.get());
}

void IntelManager::Notify(const std::string& identifier) const
{
    _signalBus->Fire(ShowUINotification(identifier));
}

// ---------------------------------------------------------------------------------------------------------- texts

std::string IntelManager::TargetOfMission() const
{
    const ModelPtr<MissionNew> mission = _missionManager->ActiveMission();
    const ModelPtr<MissionObjectiveGroup> main = mission ? mission->mainObjectives.Model() : nullptr;
    // Only the first main objective names the target. No mission, no main group, no objectives or
    // an objective without an item name all end in "UNKNOWN".
    const auto objectives = main ? Found(main->objectives) : std::vector<ModelPtr<MissionObjective>>();
    const auto name = objectives.empty()
                          ? std::nullopt
                          : _missionManager->GetObjectiveController(*objectives.front()).GetTargetItemName();
    return name ? name->GetLocalizedString() : "UNKNOWN";
}

std::string IntelManager::GetParametrizedDescription(const Intel& intel) const
{
    std::string itemName = "UNKNOWN";
    // Takes the first possible item as an example for the place. The default text stays if the
    // place, its items, the base model or its name is missing.
    if (const ModelPtr<ItemSpawnInfo> place = const_cast<Intel&>(intel).GetRelatedItemSpawnInfo())
        if (const auto kinds = Found(place->GetPossibleItems()); !kinds.empty())
            if (const ModelPtr<Item> item = kinds.front()->baseModel.Model(); item && !item->displayName.IsEmpty())
                itemName = item->displayName.GetLocalizedString();
    return LocalizedThing(intel.description)
        .SetParam("MissionItemName", Value(TargetOfMission()))
        .SetParam("ItemName", Value(itemName))
        .GetLocalizedString();
}

// ------------------------------------------------------------------------------------------------- on the minimap

void IntelManager::CreateIntelArea(const IntelConfiguration::IntelArea& area, Vec3 position, const Model& related)
{
    if (!_minimapManager)
        return;
    // A second area for the same model replaces the first; otherwise the old blips would remain
    // with nothing left that refers to them.
    ClearIntelArea(related);
    Vec3 direction = the<Random>().inUnitSphere();
    direction.y = 0;
    const float length = engine::length(direction);
    // Moves the centre aside on the ground, so the area doesn't give away the exact spot. With
    // direction (0.3, 0, 0.4), length 0.5, a random 0.5 and a radius of 20, the factor is 20 and
    // the shift is (6, 0, 8), which is 10 long. A direction of almost no length is left out, as it
    // can't be divided by.
    if (length >= 0.00001f)
        position += direction * (the<Random>().between(0.f, 1.f) * area.offsetRadius / length);

    Area& made = _intelAreas[related.Id()];
    // The icon is optional, the circle below is not; without an icon its reference stays empty.
    if (area.icon != BlipIcon::None) {
        IIconBlip& icon = _minimapManager->CreateIconBlip();
        icon.keepFaced = true;
        icon.icon = area.icon;
        icon.worldPosition = position;
        icon.tint = area.iconColor;
        icon.scale = area.iconSize;
        _minimapManager->MoveToBack(icon);
        made.icon = &icon;
    }
    IAreaBlip& circle = _minimapManager->CreateAreaBlip();
    circle.type = BlipAreaType::Dashed;
    circle.worldPosition = position;
    circle.radius = area.areaRadius;
    circle.tint = area.areaColor;
    _minimapManager->MoveToBack(circle);
    made.circle = &circle;
}

void IntelManager::ClearIntelArea(const Model& related)
{
    // Takes the entry out of the map and keeps it for the loop. An id without an area gives an
    // empty node, so this may be called for any model.
    const auto made = _intelAreas.extract(related.Id());
    if (!made || !_minimapManager)
        return;
    for (const Ref<IBlip>& blip : {made.mapped().circle, made.mapped().icon})
        if (blip)
            _minimapManager->DestroyBlip(*blip);
}

void IntelManager::OnItemSpawn(const ItemSpawnedSignal& signal)
{
    const ModelPtr<Intel> intel = signal.spawnInfo ? signal.spawnInfo->intel.Model() : nullptr;
    // The area is kept under the item's id and not the intel's, which lets the touch signal below
    // clear just this one.
    if (intel && signal.item && signal.spawnpoint && IsActive(*intel))
        CreateIntelArea(_intelConfiguration->ItemIntelArea, signal.spawnpoint->position(), *signal.item);
}

void IntelManager::OnItemTouched(const ItemFromSpawnpointTouchedSignal& signal)
{
    if (signal.item)
        ClearIntelArea(*signal.item);
}

// ------------------------------------------------------------------------------------------------------- missions

void IntelManager::OnStartMission(const MissionStartSignal& signal)
{
    const auto intels = Found(signal.mission->intels);
    // The notices need both a house and some intel, but the states below are set for a mission
    // without a house too.
    if (const ModelPtr<House> house = signal.mission->house.Model(); house && !intels.empty()) {
        Notify(forum);
        Notify(entryOf(*house));
    }
    for (const ModelPtr<Intel>& authored : intels)
        if (const ModelPtr<Intel> intel = ModelExtensions::Runtime(*authored);
            intel->state.get() != IntelState::Disposed)
            intel->state.set(IntelState::Normal);
}

void IntelManager::OnEndMission(const MissionEndSignal& signal)
{
    for (const ModelPtr<Intel>& authored : Found(signal.mission->intels))
        if (const ModelPtr<Intel> intel = ModelExtensions::Runtime(*authored);
            intel->state.get() != IntelState::Disposed) {
            // Archived intel is no longer active, even if bought. It is switched on again here, so
            // bought intel takes effect at once when a later mission makes it normal.
            intel->state.set(IntelState::Archived);
            intel->isToggled.set(true);
        }
}

} // namespace nightlatch
