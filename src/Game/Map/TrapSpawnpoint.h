/*
 * Joins an authored trap setting to the live trap that stands for it. Each enabling runs Refresh,
 * and the trap's controller is set through BindController.
 */
#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/ModelReference.h"
#include "Game/Interfaces/World/ITrapController.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IMissionNewManager;
class ITrapManager;

/// A place for an alarm or a camera, as ItemSpawnpoint is one for items.
class TrapSpawnpoint final : public ArchitectureBehaviour, public ITrapSpawnpoint
{
public:
    Object& object() const override { return Component::object(); }
    Vec3i GetHash() const override { return _hash; }
    ModelPtr<TrapSpawnInfo> GetSpawnInfo() const override { return spawnInfo.Model(); }

    void Refresh();
    void BindController(ITrapController* controller) override;
    void Clear();
    void Rebind(TrapSpawnInfo& spawnInfo) override;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onEnabled() override { Refresh(); }
    void onDisabled() override;

private:
    bool IsUsedByMission() const;

    Inject<ITrapManager> trapManager;
    Inject<IMissionNewManager> missionManager;

    ModelReference<TrapSpawnInfo> spawnInfo;
    // When false, Refresh still checks the configuration but does not call the trap manager.
    bool autoSpawn = true;

    // Taken from the object's position once, in onCreated, so a later move does not change it.
    Vec3i _hash;
    // Null while no trap is bound.
    Ref<ITrapController> _trapController;
};

} // namespace nightlatch
