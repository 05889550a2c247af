/*
 * Decides which missions are on offer and moves the player's one active mission from state to
 * state. Initialize recomputes the offers and then resumes a mission that is under way.
 * StartMission, CollectActiveMission, DismissActiveMission and RetryActiveMission are the changes
 * made on request, and the last three all end in EndMission. Progress is kept on runtime models,
 * so authored missions are turned into those before their state is read or set. The active mission
 * hangs on the player's currentMissionNew, which has to be set before anything that calls
 * ActiveMission.
 */
#include "Game/Managers/Missions/MissionNewManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateManager.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Binder/ModelPopup.h"
#include "Configurations/MissionConfiguration.h"
#include "Data/Factories/RewardFactory.h"
#include "Data/Intel/ForumUser.h"
#include "Data/Items/Item.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Signals/MissionSignals.h"
#include "Data/Signals/PlayerSignals.h"
#include "Database/Found.h"
#include "Game/Controllers/Missions/Objectives.h"
#include "XGUI/Names/XPopupNames.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"
#include "engine/ui/pointers.h"
#include "engine/ui/taps.h"

#include <stdexcept>

namespace nightlatch {

MissionNewManager::MissionNewManager() = default;
MissionNewManager::~MissionNewManager() = default;

void MissionNewManager::describe(Description& d)
{
    for (const GameState state : {GameState::City, GameState::Hideout, GameState::PawnShop})
        d.mark(RegisterInState(this, state));
    d.operation<&MissionNewManager::ActiveMission>();
    d.operation<&MissionNewManager::StartMission>();
    d.operation<&MissionNewManager::CollectActiveMission>();
    d.operation<&MissionNewManager::DismissActiveMission>();
    d.operation<&MissionNewManager::RetryActiveMission>();
    d.computed<&MissionNewManager::ObjectiveEntriesMain, &MissionNewManager::ObjectiveEntriesOptional,
               &MissionNewManager::AllMissionSpawnpoints, &MissionNewManager::AllMissionSpawnItems>();
    d.operation<&MissionNewManager::CreateObjectiveEntry, &MissionNewManager::GetTemporalObjectiveEntry,
                &MissionNewManager::GetAssociatedMissionObjective, &MissionNewManager::GetObjectiveController>();
}

Task<> MissionNewManager::Initialize()
{
    // Has to come first: an unknown mission still marked as available would count as in play in
    // CheckRepeatableMissions, and an unknown active one would be resumed below.
    DropUnknownMissions();
    for (const ModelPtr<MissionNew>& authored : DB::Static().GetModels<MissionNew>()) {
        const Property<MissionStateNew> state = ModelExtensions::Runtime(*authored)->state;
        // Only these two states are worked out afresh. A mission that is active, failed, ready or
        // completed keeps its state.
        if (state.get() == MissionStateNew::Unavailable || state.get() == MissionStateNew::Available)
            state.set(ShouldGetUnlocked(*authored) ? MissionStateNew::Available : MissionStateNew::Unavailable);
    }
    CheckRepeatableMissions();
    ReleaseItems();

    // Resuming neither resets the mission nor calls MissionStart on its controllers, so the
    // progress made in an earlier scene stands.
    if (const ModelPtr<MissionNew> mission = ActiveMission()) {
        ObserveActiveMission();
        SwitchOverrides(*mission, true);
        TellNewState(*mission);
        StartScript(*mission);
        GatherSpawnpoints(*mission);
    }
    savegameManager->Player()->hasGivenUp.set(false); // by now that night is undone
    return doneTask();
}

/// The content may have lost a job that the player has, or that is on offer. It must not keep others away.
void MissionNewManager::DropUnknownMissions()
{
    for (const ModelPtr<MissionNew>& mission : DB::Dynamic().GetModels<MissionNew>()) {
        // Completed ones are left as they are, since they are no longer on offer.
        if (mission->IsRuntime() || mission->state.get() == MissionStateNew::Completed)
            continue;
        mission->state.set(MissionStateNew::Unavailable);
        if (mission == ActiveMission())
            savegameManager->Player()->currentMissionNew.SetModel(nullptr);
    }
}

// Stops what runs in this scene but leaves the player's current mission set, so the next
// Initialize can resume it.
void MissionNewManager::Dispose()
{
    _objectiveControllers.clear();
    _disposables.clear();
    _scriptHandle.Dispose();
}

// --------------------------------------------------------------------------------------------- what is on offer

bool MissionNewManager::ShouldGetUnlocked(const MissionNew& mission) const
{
    // With no required missions the loop is passed and the level alone decides. Reaching it is
    // enough: level 5 unlocks a mission that requires 5.
    for (const ModelPtr<MissionNew>& required : Found(mission.requiredMissions))
        if (ModelExtensions::Runtime(*required)->state.get() != MissionStateNew::Completed)
            return false;
    return savegameManager->Player()->level.get() >= mission.requiredLevel.get();
}

/// Whoever has done everything gets one of the old missions again. It goes when there is something new.
void MissionNewManager::CheckRepeatableMissions()
{
    std::vector<ModelPtr<MissionNew>> repeatable = Found(missionConfiguration->RepeatableList);
    // Authored models are swapped for runtime ones, because the search below compares them with
    // missions from the dynamic database.
    for (ModelPtr<MissionNew>& mission : repeatable)
        mission = ModelExtensions::Runtime(*mission);

    std::vector<ModelPtr<MissionNew>> replayed;
    std::size_t inPlay = 0;
    for (const ModelPtr<MissionNew>& mission : DB::Dynamic().GetModels<MissionNew>()) {
        const MissionStateNew state = mission->state.get();
        if (state != MissionStateNew::Available && state != MissionStateNew::Active &&
            state != MissionStateNew::ReadyToCollect)
            continue;
        ++inPlay;
        if (mission->completionCount.get() > 0 &&
            std::find(repeatable.begin(), repeatable.end(), mission) != repeatable.end())
            replayed.push_back(mission);
    }
    // Fewer replayed than in play means that something else is there. With one replayed and one
    // new mission, 1 < 2 and the replayed offer goes back to completed. If only the replayed one
    // is there, 1 < 1 fails and it stays. One already taken is never withdrawn.
    if (replayed.size() < inPlay)
        for (const ModelPtr<MissionNew>& mission : replayed)
            if (mission->state.get() == MissionStateNew::Available)
                mission->state.set(MissionStateNew::Completed);
    // The count is from before the withdrawal above, so an old mission is offered only when
    // nothing was in play at all.
    if (inPlay > 0)
        return;

    std::erase_if(repeatable, [](const auto& mission) { return mission->state.get() != MissionStateNew::Completed; });
    // Picks among those played least: counts of 2, 1 and 1 give 1, the first drops out, and chance
    // decides between the other two. If nothing is completed, the list is empty and there is no
    // offer.
    int fewest = std::numeric_limits<int>::max();
    for (const ModelPtr<MissionNew>& mission : repeatable)
        fewest = std::min(fewest, mission->completionCount.get());
    std::erase_if(repeatable, [=](const auto& mission) { return mission->completionCount.get() > fewest; });
    if (!repeatable.empty())
        the<Random>().pick(repeatable)->state.set(MissionStateNew::Available);
}

// ------------------------------------------------------------------------------------- from one state to the next

ModelPtr<MissionNew> MissionNewManager::ActiveMission() const
{
    return savegameManager->Player()->CurrentMission();
}

// For the calls that make no sense without an active mission: they get an exception, never null.
ModelPtr<MissionNew> MissionNewManager::RequireActiveMission() const
{
    const ModelPtr<MissionNew> mission = ActiveMission();
    return mission ? mission : throw std::logic_error("There is no active mission");
}

void MissionNewManager::StartMission(MissionNew& authored)
{
    const ModelPtr<MissionNew> mission = ModelExtensions::Runtime(authored);
    if (ActiveMission())
        throw std::logic_error("There is already active mission");
    if (mission->state.get() != MissionStateNew::Available)
        throw std::logic_error("Given mission is not available");

    // The mission is reset before it becomes current, and it is current before
    // ObserveActiveMission asks for it.
    mission->Reset();
    savegameManager->Player()->currentMissionNew.SetModel(mission);
    mission->state.set(MissionStateNew::Active);

    // This objective comes from the configuration and is added to whichever mission is active, so
    // it is reset here on its own.
    if (const ModelPtr<MissionObjective> enterHouse = missionConfiguration->InternalEnterHouseObjective.Model())
        ModelExtensions::Runtime(*enterHouse)->Reset();
    // Drops the controllers and subscriptions of an earlier mission, so that new ones are made for
    // the objectives just reset and none is observed twice.
    ForgetObjectives();
    ObserveActiveMission();
    // Comes after the observing, so a state that changes during MissionStart is noticed.
    for (const ModelPtr<MissionObjective>& objective : mission->GetFlatObjectives())
        ControllerOf(*objective).MissionStart();
    StartScript(*mission);
    SwitchOverrides(*mission, true);

    the<Pointers>().finishTap(); // a double one doesn't give it up at once
    Report(AnalyticsEnums::MissionStarted, *mission);
    signalBus->Fire(MissionStartSignal(mission));
    // The save is asked for last, when the mission's new state is complete.
    signalBus->Fire(SaveGameSignal());
}

void MissionNewManager::CollectActiveMission()
{
    const ModelPtr<MissionNew> mission = RequireActiveMission();
    // Checked before anything is given, so a mission can't pay out early.
    if (mission->state.get() != MissionStateNew::ReadyToCollect)
        throw std::logic_error("Active mission is not ready to collect");

    const auto rewardsOf = [this](const MissionObjectiveGroup& group) {
        std::vector<ModelPtr<Reward>> rewards;
        for (const ModelPtr<RewardTemplate>& authored : Found(group.rewards)) {
            rewards.push_back(rewardFactory->Temporal(*authored));
            rewards.back()->state.set(RewardState::Available);
        }
        return rewards;
    };
    // Secondary groups pay only if they are ready themselves; the others are skipped without
    // holding up the mission.
    std::vector<ModelPtr<Reward>> extraRewards;
    for (const ModelPtr<MissionObjectiveGroup>& group : Found(mission->secondaryObjectiveGroups))
        if (group->IsReadyToCollect())
            for (const ModelPtr<Reward>& reward : rewardsOf(*group))
                extraRewards.push_back(reward);
    signalBus->Fire(GiveRewardsSignal(rewardsOf(*mission->mainObjectives), extraRewards,
                                      AnalyticsEnums::ResourceOriginMissions, mission->name.get()));

    // Must precede the loop below: ShouldGetUnlocked accepts a follower only if this mission
    // already counts as completed.
    EndMission(*mission, MissionStateNew::Completed);
    // Raised before CheckRepeatableMissions, which compares these counts to find the mission
    // played least.
    mission->completionCount.set(mission->completionCount.get() + 1);
    for (const ModelPtr<MissionNew>& follower : DB::Static().GetModels<MissionNew>())
        if (follower->HasInRequired(*mission) && ShouldGetUnlocked(*follower))
            ModelExtensions::Runtime(*follower)->state.set(MissionStateNew::Available);

    Report(AnalyticsEnums::MissionCompleted, *mission);
    signalBus->Fire(MissionEndSignal(mission));
    // Comes after the followers are unlocked, as a new offer keeps an old mission from being
    // brought back.
    CheckRepeatableMissions();
    signalBus->Fire(SaveGameSignal());
}

void MissionNewManager::DismissActiveMission()
{
    const ModelPtr<MissionNew> mission = RequireActiveMission();
    // The mission goes back on offer, though CheckRepeatableMissions below may withdraw it if it
    // was a replay.
    EndMission(*mission, MissionStateNew::Available);
    Report(AnalyticsEnums::MissionCanceled, *mission);
    signalBus->Fire(MissionEndSignal(mission));
    CheckRepeatableMissions();
}

void MissionNewManager::RetryActiveMission()
{
    // Fetched before the dismissal, which leaves the player without a current mission.
    const ModelPtr<MissionNew> mission = RequireActiveMission();
    DismissActiveMission();
    mission->state.set(MissionStateNew::Available); // one that is played again may have been withdrawn
    StartMission(*mission);
}

void MissionNewManager::EndMission(MissionNew& mission, MissionStateNew state)
{
    // The controllers are stopped while the mission is still the active one. If that changes an
    // objective, RefreshMissionState may still alter the mission, which is why the final state is
    // set afterwards.
    for (const ModelPtr<MissionObjective>& objective : mission.GetFlatObjectives())
        ControllerOf(*objective).MissionStop();
    _scriptHandle.Dispose();
    SwitchOverrides(mission, false);
    savegameManager->Player()->currentMissionNew.SetModel(nullptr);
    mission.state.set(state);
    ForgetObjectives();
    // Needs the player's current mission to be cleared already: otherwise this mission's
    // spawnpoints would still count as wanted and its items would stay tied to it.
    ReleaseItems();
}

void MissionNewManager::Report(const char* eventName, const MissionNew& mission) const
{
    if (analytics)
        analytics->Custom(eventName, {{ParametersName::StringValue1, mission.name.get()}});
}

// ------------------------------------------------------------------------------------------------- back at home

void MissionNewManager::TellNewState(MissionNew& mission)
{
    const GameStateManager* const states = GameStateManager::Instance();
    // A failed one hangs on no board: he is asked until he has decided.
    const bool isOpen = mission.needToNotifyState.get() || mission.state.get() == MissionStateNew::Failed;
    // Outside the hideout the flag is left set, so the news waits for an Initialize that runs
    // there.
    if (!isOpen || !states || states->CurrentState() != GameState::Hideout)
        return;
    mission.needToNotifyState.set(false);

    const ModelPtr<ForumUser> author = mission.author.Model();
    const auto text = [&](const char* key) {
        return LocalizedThing(key)
            .SetParam("mission", mission.displayName)
            .SetParam("author", author ? author->displayName : LocalizedThing())
            .GetLocalizedString();
    };
    const auto details = [this] { ShowMissionDetails(); };
    // The button callbacks go with the last two labels in order: here the first button only closes
    // the popup and the second opens the details.
    if (mission.state.get() == MissionStateNew::ReadyToCollect)
        XPopup::Create(*this, XPopupNames::GenericYesInfo)
            .SetLabelsTexts({text("UI.popup_mission_completed"), text("UI.popup_mission_completed_desc"), text("UI.ok"),
                             text("UI.vivo_v_udir")})
            .SetButtonsCallbacks({{}, details})
            .AddToQueue();
    else if (mission.state.get() == MissionStateNew::Failed)
        XPopup::Create(*this, XPopupNames::GenericYesDismiss)
            .SetLabelsTexts({text("UI.popup_mission_failed"), text("UI.popup_mission_failed_desc"),
                             text("UI.vivo_v_udir"), text("UI.dismiss")})
            .SetButtonsCallbacks({details, [this] { DismissActiveMission(); }})
            .OnCreated([](XPopup& popup) {
                popup.hideOnBackButton = false; // without an answer he gets no other job
                popup.object().add<TapOnPurpose>().comesUnasked = true;
            })
            .AddToQueue();
}

// The mission is looked up when the button is pressed, not when the popup was queued.
void MissionNewManager::ShowMissionDetails()
{
    CreatePopup(*this, XPopupNames::VivoVUdir_DetailsMissionPopup, ActiveMission()).AddToSeparateQueue();
}

} // namespace nightlatch
