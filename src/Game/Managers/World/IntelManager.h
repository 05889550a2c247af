#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/World/IIntelManager.h"
#include "engine/core/inject.h"
#include "engine/core/owner.h"

#include <map>

namespace nightlatch {

class IGameOverrideManager;
class IMinimapManager;
class IMissionNewManager;
class SignalBus;
struct ItemFromSpawnpointTouchedSignal;
struct ItemSpawnedSignal;
struct MissionEndSignal;
struct MissionStartSignal;

/// What is on the forum, what the player has bought there, and the hints on the minimap that come of it.
class IntelManager final : public Owner, public IIntelManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}

    bool IsActive(const Intel& intel) const override;
    void SetIntelPurchased(Intel& intel) override;
    std::string GetParametrizedDescription(const Intel& intel) const override;

    void CreateIntelArea(const IntelConfiguration::IntelArea& area, Vec3 position, const Model& related) override;
    void ClearIntelArea(const Model& related) override;

    void OnStartMission(const MissionStartSignal& signal);
    void OnEndMission(const MissionEndSignal& signal);
    void OnItemSpawn(const ItemSpawnedSignal& signal);
    void OnItemTouched(const ItemFromSpawnpointTouchedSignal& signal);
    void describe(Description& d);

private:
    void AddOverrides(const Intel& intel);
    void OfferUpgrade(Intel& known) const; // to whoever has bought the first half
    void Notify(const std::string& identifier) const;
    std::string TargetOfMission() const;

    Inject<SignalBus> _signalBus;
    Inject<IntelConfiguration> _intelConfiguration;
    Inject<IMissionNewManager> _missionManager;
    InjectOptional<IMinimapManager> _minimapManager;
    InjectOptional<IGameOverrideManager> _overrideManager;

    struct Area
    {
        Ref<IBlip> circle, icon;
    };
    std::map<std::string, Area> _intelAreas; // by the id of what it is around
};

} // namespace nightlatch
