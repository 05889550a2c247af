#pragma once

#include "Architecture/States/ILifetime.h"
#include "Data/Missions/MissionEnums.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "GraphUtils/Macro/MacroRunner.h"
#include "engine/core/inject.h"

#include <memory>

namespace engine {
class Scope;
} // namespace engine

namespace nightlatch {

class IAnalytics;
class IGameOverrideManager;
class ISavegameManager;
class MissionConfiguration;
class MissionObjectiveController;
class RewardFactory;
class SignalBus;

/// Offers missions as the player gets on, and runs the one that he has taken: its objectives, its script, what it
/// changes in the city, and what it pays. A mission is ready to collect, or has failed, by what becomes of its main
/// objectives.
class MissionNewManager final : public Owner, public IMissionNewManager, public ILifetime
{
public:
    MissionNewManager();
    ~MissionNewManager() override;

    Task<> Initialize() override;
    void Dispose() override;

    ModelPtr<MissionNew> ActiveMission() const override;
    void StartMission(MissionNew& mission) override;
    void CollectActiveMission() override;
    void DismissActiveMission() override;
    void RetryActiveMission() override;

    const PropertyList<ModelPtr<MissionObjectiveEntry>>& ObjectiveEntriesMain() const override
    {
        return _objectiveEntriesMain;
    }
    const PropertyList<ModelPtr<MissionObjectiveEntry>>& ObjectiveEntriesOptional() const override
    {
        return _objectiveEntriesOptional;
    }
    ModelPtr<MissionObjectiveEntry> CreateObjectiveEntry(float order, bool optional) override;
    ModelPtr<MissionObjectiveEntry> GetTemporalObjectiveEntry(MissionObjective& objective, bool optional) override;
    IMissionObjectiveController& GetObjectiveController(MissionObjective& objective) override;

    const std::vector<ModelPtr<ItemSpawnInfo>>& AllMissionSpawnpoints() const override
    {
        return _allMissionSpawnpoints;
    }
    const std::vector<ModelPtr<ItemTemplate>>& AllMissionSpawnItems() const override { return _allMissionSpawnItems; }
    ModelPtr<MissionObjective> GetAssociatedMissionObjective(const Item& item) const override;

    void describe(Description& d);

private:
    // What is on offer.
    void DropUnknownMissions();
    bool ShouldGetUnlocked(const MissionNew& mission) const;
    void CheckRepeatableMissions();

    // From one state to the next.
    ModelPtr<MissionNew> RequireActiveMission() const;
    void EndMission(MissionNew& mission, MissionStateNew state);
    void Report(const char* eventName, const MissionNew& mission) const;
    void TellNewState(MissionNew& mission);
    void ShowMissionDetails();

    // While it is played.
    MissionObjectiveController& ControllerOf(MissionObjective& objective);
    void ObserveActiveMission();
    void OnObjectiveState(const MissionObjective& objective);
    void RefreshMissionState();
    void ForgetObjectives();
    void StartScript(const MissionNew& mission);
    void SwitchOverrides(const MissionNew& mission, bool isOn);
    void GatherSpawnpoints(const MissionNew& mission);
    void ReleaseItems() const;

    Inject<SignalBus> signalBus;
    Inject<ISavegameManager> savegameManager;
    Inject<MissionConfiguration> missionConfiguration;
    Inject<RewardFactory> rewardFactory;
    Inject<Scope> _services;
    InjectOptional<IAnalytics> analytics;
    InjectOptional<IGameOverrideManager> _overrideManager;

    PropertyList<ModelPtr<MissionObjectiveEntry>> _objectiveEntriesMain, _objectiveEntriesOptional; // by order
    std::vector<std::unique_ptr<MissionObjectiveController>> _objectiveControllers;
    std::vector<ModelPtr<ItemSpawnInfo>> _allMissionSpawnpoints;
    std::vector<ModelPtr<ItemTemplate>> _allMissionSpawnItems;
    Subscriptions _disposables{*this}; // to the states of the objectives
    CoroutineHandler _scriptHandle;
};

} // namespace nightlatch
