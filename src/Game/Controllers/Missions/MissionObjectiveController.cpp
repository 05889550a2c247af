/*
 * Ties one objective's data to its line on the screen and to the signals of the game. Initialize()
 * comes first: it creates the line, lets observers copy count, progress and state into it, and
 * remembers how the scene began. After that the derived classes only change the objective, through
 * AddProgress() or Fail(), and the observers do the rest. RevertCurrentProgress() goes back to the
 * remembered values. The texts are built from the objective's custom texts or, failing these, from
 * its targets.
 */
#include "Game/Controllers/Missions/MissionObjectiveController.h"

#include "Architecture/Signal/SignalBus.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Missions/MissionObjectiveEntry.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/World/City.h"
#include "Data/World/House.h"
#include "Data/World/Openable.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/Interfaces/World/ICityManager.h"
#include "Game/Interfaces/World/IHouseManager.h"

namespace nightlatch {

void MissionObjectiveController::Initialize(MissionObjective& objective)
{
    // Set before all else, since Description() and the observers below read it; the line likewise
    // has to exist before they write to it.
    _objective = &objective;
    _mainEntry = missionManager->CreateObjectiveEntry(float(objective.internalOrder), objective.internalOptional);
    _mainEntry->text.set(Description());

    objective.count.observe(*this, [this](int count) { _mainEntry->count.set(count); });
    objective.accumulator.observe(*this, [this](int progress) { _mainEntry->progress.set(progress); });
    objective.state.observe(*this, [this](ObjectiveState) { ShowState(); });
    // With a count of 3, progress 1 and 2 change nothing and 3 completes. The check for more than
    // 0 keeps an objective with a count of 0 from completing before anything was done.
    objective.accumulator.observe(*this, [this](int progress) {
        if (progress > 0 && progress >= _objective->count.get())
            _objective->state.set(ObjectiveState::Completed);
    });

    signalBus->Subscribe<InteractionSignal>(*this,
                                            [this](const InteractionSignal& signal) { OnInteractionSignal(signal); });
    signalBus->Subscribe<PlayerGoingToJailSignal>(*this, [this](const auto&) { RevertCurrentProgress(); });

    const bool hasGivenUp = savegameManager->Player()->hasGivenUp.get(); // else the last scene is behind him
    // After giving up, the values remembered earlier must survive, because the revert at the end
    // of this method needs them. Otherwise the present values become the new starting point.
    if (!hasGivenUp) {
        objective.initialState = objective.state.get();
        objective.initialAccumulator = objective.accumulator.get();
        objective.lockedHere.clear();
        objective.itemsHere.clear();
    }
    // An objective that was already completed at the starting point gets no sound.
    if (objective.initialState != ObjectiveState::Completed)
        objective.state.onChange(*this, [this](ObjectiveState state) {
            if (state == ObjectiveState::Completed)
                audioManager->PlayOneShot(AudioChannel::SFX, worldConfiguration->MissionObjectiveCompleteSFX.Model());
        });
    // The derived class sets itself up before the revert, which is virtual and may rely on that
    // set-up.
    OnInitialize();
    if (hasGivenUp)
        RevertCurrentProgress();
}

/// What is to be avoided counts as done until it has failed.
void MissionObjectiveController::ShowState()
{
    const bool isFailable = MissionObjectiveEx::IsFailable(_objective->type.get());
    // A failable objective shows as completed in every state but Failed; the others are never
    // shown as failed.
    _mainEntry->isCompleted.set(isFailable ? !Is(ObjectiveState::Failed) : Is(ObjectiveState::Completed));
    _mainEntry->isFailed.set(isFailable && Is(ObjectiveState::Failed));
}

void MissionObjectiveController::RevertCurrentProgress()
{
    const ModelPtr<MissionNew> mission = missionManager->ActiveMission();
    // Whoever has failed the job sees by what until he tries again.
    if (!Is(ObjectiveState::Failed) || !mission || mission->state.get() != MissionStateNew::Failed)
        _objective->state.set(_objective->initialState);
    _objective->accumulator.set(_objective->initialAccumulator);
    // Holds only what LockSpawnpoint() added since the starting point, so older locks stay. The
    // list is emptied even without a mission, and a second revert finds nothing to remove.
    for (const Vec3i hash : std::exchange(_objective->lockedHere, {}))
        if (mission)
            mission->lockedSpawnpoints.remove(hash);
}

bool MissionObjectiveController::Is(ObjectiveState state) const
{
    return _objective->state.get() == state;
}

// Completion is left to the observer in Initialize(), which compares the new value with the count.
void MissionObjectiveController::AddProgress()
{
    _objective->accumulator.set(_objective->accumulator.get() + 1);
}

void MissionObjectiveController::Fail()
{
    _objective->state.set(ObjectiveState::Failed);
}

// The toast is optional, the failure is not.
void MissionObjectiveController::FailByOwnFault()
{
    if (toastsManager)
        toastsManager->Warning(LocalizedThing("Toasts.against_the_job").SetParam("rule", Description()));
    Fail();
}

// --------------------------------------------------------------------------------------------------------- places

bool MissionObjectiveController::IsInCity() const
{
    return cityManager && cityManager->CurrentCity();
}

// Two nulls match: a mission without a house, or no mission at all, gives true while no house is
// entered.
bool MissionObjectiveController::IsInHouse() const
{
    const ModelPtr<MissionNew> mission = missionManager->ActiveMission();
    const ModelPtr<House> wanted = mission ? mission->house.Model() : nullptr;
    return wanted == (houseManager ? houseManager->EnteredHouse().get() : nullptr);
}

void MissionObjectiveController::LockSpawnpoint(const Item& fromItem)
{
    const Vec3i hash = fromItem.SpawnpointSourceHash;
    const ModelPtr<MissionNew> mission = missionManager->ActiveMission();
    // Each spawnpoint is noted once, however many items from it are reported.
    if (!mission || std::ranges::find(_objective->lockedHere, hash) != _objective->lockedHere.end())
        return;
    mission->lockedSpawnpoints.add(hash);
    _objective->lockedHere.push_back(hash);
}

// Matches by the id of the spawn info, not by the item itself, so any item from one of the
// objective's spawnpoints passes. An item whose source hash is still the default is refused.
ModelPtr<Item> MissionObjectiveController::ValidateItemInteraction(const InteractionSignal& signal,
                                                                   ItemInteractionType type) const
{
    const auto* const context = signal.Context.as<ItemInteractionContext>();
    const ModelPtr<Item> item = signal.Data.as<Item>();
    if (signal.Type != InteractionType::Item || !context || context->Type != type || !item ||
        item->SpawnpointSourceHash == Vec3i())
        return nullptr;
    for (const ModelPtr<ItemSpawnInfo>& info : _objective->SpawnPoints())
        if (info->Id() == item->SpawnpointInfo.Id())
            return item;
    return nullptr;
}

// ---------------------------------------------------------------------------------------------------------- texts

LocalizedThing MissionObjectiveController::Description() const
{
    const LocalizedThing& custom = _objective->customObjectiveDescription;
    return custom.IsEmpty() ? GetGenericDescription() : custom;
}

// The text methods read _objective, so the foreign objective takes its place while they run, and
// the controller's own is put back afterwards. Only text and count are written, not progress or
// state.
void MissionObjectiveController::FillTemporalEntry(MissionObjective& objective, MissionObjectiveEntry& entry)
{
    const ModelPtr<MissionObjective> own = std::exchange(_objective, &objective);
    entry.text.set(Description());
    entry.count.set(objective.count.get());
    _objective = own;
}

LocalizedThing MissionObjectiveController::WithItemName(const char* text) const
{
    return LocalizedThing(text).SetParam("name", GetTargetItemName().value_or(LocalizedThing()));
}

// Takes the first possible item that names a template, in the order of the spawnpoints. The result
// is the template's base model, not an item standing in the scene.
ModelPtr<Item> MissionObjectiveController::GetMainTargetItem() const
{
    for (const ModelPtr<ItemSpawnInfo>& info : _objective->SpawnPoints())
        for (const TemplateReference<ItemTemplate>& possible : info->GetPossibleItems())
            if (const ModelPtr<ItemTemplate> kind = possible.isNone() ? nullptr : possible.Model())
                return kind->baseModel.Model();
    return nullptr;
}

// The custom item name wins over the custom description, and that over the target's display name.
// By way of Description() the second is always empty, as a custom description is used there
// directly.
std::optional<LocalizedThing> MissionObjectiveController::GetTargetItemName() const
{
    for (const LocalizedThing* custom : {&_objective->customItemName, &_objective->customObjectiveDescription})
        if (!custom->IsEmpty())
            return *custom;
    const ModelPtr<Item> item = GetMainTargetItem();
    return item ? std::optional(item->displayName) : std::nullopt;
}

std::optional<LocalizedThing> MissionObjectiveController::GetTargetOpenableName() const
{
    if (!_objective->customObjectiveDescription.IsEmpty())
        return _objective->customObjectiveDescription;
    const auto openables = _objective->Openables();
    // Only the first openable lends its name, even if the objective has several; with none there
    // is no name.
    return openables.empty() ? std::nullopt : std::optional(openables.front()->displayName);
}

} // namespace nightlatch
