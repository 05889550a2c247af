/*
 * Runs the active mission: keeps a controller for each of its objectives, watches their states and
 * derives the mission's own state from the main group. A change goes from the objective to
 * OnObjectiveState and on to RefreshMissionState, which marks the mission as failed or ready and
 * leaves a flag for TellNewState. The rest switches the mission's effects on and off in the world
 * and settles which items belong to a job. ForgetObjectives undoes the observing and has to run
 * before another mission is observed.
 */
#include "Game/Managers/Missions/MissionNewManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Configurations/MissionConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/GameOverride.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Missions/MissionObjectiveEntry.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Database/DB.h"
#include "Database/Found.h"
#include "Game/Controllers/Missions/MissionObjectiveController.h"
#include "Game/Interfaces/World/IGameOverrideManager.h"
#include "XGUI/Names/XIdentifierNames.h"
#include "XGUI/Signals/UISignals.h"
#include "engine/core/enums.h"
#include "engine/core/log.h"
#include "engine/scope/scope.h"

#include <stdexcept>

/// The second half of the manager: what it does while a mission is played.
namespace nightlatch {

namespace {

// Never returns null: a type that has no controller ends in an exception.
std::unique_ptr<MissionObjectiveController> MakeController(const MissionObjective& objective)
{
    auto controller = MissionObjectiveController::Make(objective.type.get());
    if (!controller)
        throw std::invalid_argument("Unsuppored objective type " + textOf(objective.type.get()));
    return controller;
}

} // namespace

// ------------------------------------------------------------------------------------------ the lists on the screen

ModelPtr<MissionObjectiveEntry> MissionNewManager::CreateObjectiveEntry(float order, bool optional)
{
    const auto entry = Model::Create<MissionObjectiveEntry>();
    entry->order.set(order);
    entry->isOptional.set(optional);
    const auto& entries = optional ? _objectiveEntriesOptional : _objectiveEntriesMain;
    std::size_t place = 0;
    // Passing equal orders keeps entries in the order in which they were made: with 1, 2, 2, 3 on
    // the list, a new 2 goes to index 3, just before the 3.
    while (place < entries.size() && entries[place]->order.get() <= order)
        ++place;
    entries.insert(place, entry);
    return entry;
}

// The entry goes to the caller only and not onto the lists on the screen. Its controller is thrown
// away at once and is neither injected nor initialized, so FillTemporalEntry must do without
// services.
ModelPtr<MissionObjectiveEntry> MissionNewManager::GetTemporalObjectiveEntry(MissionObjective& objective, bool optional)
{
    const auto entry = Model::Create<MissionObjectiveEntry>();
    entry->isOptional.set(optional);
    MakeController(objective)->FillTemporalEntry(objective, *entry);
    return entry;
}

// ------------------------------------------------------------------------------------------------- the objectives

IMissionObjectiveController& MissionNewManager::GetObjectiveController(MissionObjective& objective)
{
    return ControllerOf(objective);
}

// Finds or makes the single controller of an objective. The list holds pointers, so a returned
// reference survives when more controllers are added, but not ForgetObjectives or Dispose.
MissionObjectiveController& MissionNewManager::ControllerOf(MissionObjective& authored)
{
    const ModelPtr<MissionObjective> objective = ModelExtensions::Runtime(authored);
    for (const auto& controller : _objectiveControllers)
        if (controller->Objective() == objective)
            return *controller;
    auto controller = MakeController(*objective);
    // Services are injected before Initialize, which may then use them.
    _services->inject(controller.get());
    controller->Initialize(*objective);
    return *_objectiveControllers.emplace_back(std::move(controller));
}

void MissionNewManager::ForgetObjectives()
{
    // The subscriptions go first, so nothing that happens while the controllers are destroyed can
    // reach OnObjectiveState.
    _disposables.clear();
    _objectiveControllers.clear();
    _objectiveEntriesMain.clear();
    _objectiveEntriesOptional.clear();
}

// Expects an active mission; both callers have made sure of it.
void MissionNewManager::ObserveActiveMission()
{
    const ModelPtr<MissionNew> mission = ActiveMission();
    auto objectives = mission->GetFlatObjectives();
    if (const ModelPtr<MissionObjective> enterHouse = missionConfiguration->InternalEnterHouseObjective.Model())
        objectives.insert(objectives.begin(), ModelExtensions::Runtime(*enterHouse));
    std::vector<ModelPtr<MissionObjective>> main;
    if (const ModelPtr<MissionObjectiveGroup> group = mission->mainObjectives.Model())
        main = Found(group->objectives);

    int counter = 0;
    for (const ModelPtr<MissionObjective>& objective : objectives) {
        const int displayOrder = objective->displayOrder.get();
        // An explicit order wins and zero takes the next free count: display orders 0, 5, 0 become
        // 0, 5, 1. This and the optional flag are set before ControllerOf, which may initialize a
        // controller that reads them.
        objective->internalOrder = displayOrder ? displayOrder : counter++;
        const bool isMain = std::any_of(main.begin(), main.end(),
                                        [&](const auto& authored) { return authored->IsSameBaseModel(*objective); });
        // An objective outside the main group is optional only if its type is below 100.
        objective->internalOptional = !isMain && objective->type.get() < ObjectiveType(100);
        ControllerOf(*objective);
        // The subscription lives in _disposables, so it ends with ForgetObjectives or Dispose.
        objective->state.observe(
            _disposables, [this, objective = Ref(objective.get())](ObjectiveState) { OnObjectiveState(*objective); });
    }
}

void MissionNewManager::OnObjectiveState(const MissionObjective& objective)
{
    if (const ModelPtr<MissionNew> mission = ActiveMission(); mission && analytics)
        analytics->Custom(AnalyticsEnums::MissionStageCompleted,
                          {{ParametersName::StringValue1, mission->name.get()},
                           {ParametersName::StringValue2, objective.name.get()}});
    // Runs whether or not there are analytics; without an active mission it does nothing.
    RefreshMissionState();
}

void MissionNewManager::RefreshMissionState()
{
    const ModelPtr<MissionNew> mission = ActiveMission();
    const ModelPtr<MissionObjectiveGroup> main = mission ? mission->mainObjectives.Model() : nullptr;
    if (!main)
        return;
    const bool isReady = main->IsReadyToCollect();
    // Being ready can be lost again. The mission then becomes active first, so that the checks
    // below can still turn it into a failed one in the same pass.
    if (mission->state.get() == MissionStateNew::ReadyToCollect && !isReady)
        mission->state.set(MissionStateNew::Active); // or failed, after all
    // A failed mission stops here: later changes to its objectives don't bring it back.
    if (mission->state.get() != MissionStateNew::Active)
        return;
    // Failure is checked before readiness, so it wins if the group reports both.
    if (main->IsFailed()) {
        mission->state.set(MissionStateNew::Failed);
        mission->needToNotifyState.set(true);
    } else if (isReady) {
        mission->state.set(MissionStateNew::ReadyToCollect);
        mission->needToNotifyState.set(true);
        signalBus->Fire(ShowUINotification(XIdentifierName(XIdentifierNames::Computer_VivoVUdir).Name()));
    }
}

// ------------------------------------------------------------------------------------------ what it does in the world

void MissionNewManager::StartScript(const MissionNew& mission)
{
    if (mission.script.guid.empty())
        return;
    try {
        // The handle is kept so that EndMission and Dispose can stop the script.
        _scriptHandle = MacroRunner::CallCoroutine(mission.script);
    } catch (const std::exception& error) { // the mission can be played without
        logError(std::string("The script of a mission has failed: ") + error.what(), mission.name.get());
    }
}

// Adds and removes by the same walk over the mission and its objectives, so that switching off
// takes back what switching on has added. Without an override manager neither does anything.
void MissionNewManager::SwitchOverrides(const MissionNew& mission, bool isOn)
{
    if (!_overrideManager)
        return;
    const auto change = [&](const ListTemplateReference<GameOverrideTemplate>& list) {
        if (!list.List())
            return;
        if (isOn)
            _overrideManager->Add(Found(list));
        else
            _overrideManager->Remove(Found(list));
    };
    change(mission.globalOverrides);
    for (const ModelPtr<MissionObjective>& objective : mission.GetFlatObjectives())
        change(objective->overrides);
}

void MissionNewManager::GatherSpawnpoints(const MissionNew& mission)
{
    for (const ModelPtr<ItemSpawnInfo>& info : mission.SpawnPoints()) {
        // Nothing is filtered here: an item that is possible at two places is listed twice.
        _allMissionSpawnpoints.push_back(info);
        for (const ModelPtr<ItemTemplate>& possible : Found(info->GetPossibleItems()))
            _allMissionSpawnItems.push_back(possible);
    }
}

/// What he owns and no job asks for is loot like any other, wherever it came from. What one wants sold counts whenever
/// he sells it, also if he had given that job up meanwhile.
void MissionNewManager::ReleaseItems() const
{
    const ModelPtr<MissionNew> mission = ActiveMission();
    // Starts with what the active mission wants, or with nothing. Objectives of the selling type
    // are then added from all missions, so their items keep their link even when no mission is
    // active.
    auto wanted = mission ? mission->SpawnPoints() : std::vector<ModelPtr<ItemSpawnInfo>>();
    for (const ModelPtr<MissionObjective>& objective : DB::Static().GetModels<MissionObjective>())
        if (objective->type.get() == ObjectiveType::SellOnRuzuvOda)
            std::ranges::copy(objective->SpawnPoints(), std::back_inserter(wanted));
    for (const ModelPtr<Item>& item : savegameManager->Player()->AllItems())
        if (std::ranges::find(wanted, item->SpawnpointInfo.Model()) == wanted.end())
            item->SpawnpointInfo.SetModel(nullptr);
}

ModelPtr<MissionObjective> MissionNewManager::GetAssociatedMissionObjective(const Item& item) const
{
    const ModelPtr<MissionNew> mission = ActiveMission();
    // Only an item that still has a spawnpoint can belong to an objective; ReleaseItems takes that
    // link away.
    if (!mission || !item.SpawnpointInfo)
        return nullptr;
    for (const ModelPtr<MissionObjective>& objective : mission->GetFlatObjectives()) {
        // Within an objective, the very item is looked for first, then one of the same base model
        // among what its spawnpoints may hold. The first objective that matches wins, even if a
        // later one names the item itself.
        const auto items = Found(objective->items);
        if (std::find(items.begin(), items.end(), &item) != items.end())
            return objective;
        for (const ModelPtr<ItemSpawnInfo>& info : objective->SpawnPoints())
            for (const ModelPtr<ItemTemplate>& possible : Found(info->GetPossibleItems()))
                if (item.IsSameBaseModel(possible->baseModel))
                    return objective;
    }
    return nullptr;
}

} // namespace nightlatch
