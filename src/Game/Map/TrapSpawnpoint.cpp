/*
 * Decides whether a trap is asked for at this point and keeps hold of the one that is bound.
 * Refresh filters by configuration and active mission, then hands over to ITrapManager.
 * BindController replaces the trap, and Clear and Rebind use it to remove the old one.
 */
#include "Game/Map/TrapSpawnpoint.h"

#include "Data/Missions/MissionNew.h"
#include "Data/World/Trap.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/World/ITrapManager.h"
#include "Game/Map/ItemSpawnpoint.h"
#include "engine/core/log.h"
#include "engine/scene/object.h"

namespace nightlatch {

void TrapSpawnpoint::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(spawnInfo, autoSpawn));
    d.operation<&TrapSpawnpoint::Refresh>();
    d.operation<&TrapSpawnpoint::Clear>();
    d.operation<&TrapSpawnpoint::Rebind>();
}

void TrapSpawnpoint::onCreated()
{
    _hash = SpawnpointHash(object());
}

void TrapSpawnpoint::onDisabled()
{
    // A trap whose object is a child of this one is kept, so the next Refresh passes false; one
    // elsewhere is forgotten without being destroyed.
    if (_trapController && _trapController->object().parent() != &object())
        _trapController = nullptr;
}

void TrapSpawnpoint::Refresh()
{
    if (spawnInfo.Id().empty())
        return;
    const ModelPtr<TrapSpawnInfo> info = GetSpawnInfo();
    if (!info)
        return logError("TrapSpawnpoint is not properly configured!", object().name);
    // forceDisable wins over a mission; missionActivable lets the trap through only while the
    // active mission lists its id.
    if (info->forceDisable.get() || (info->missionActivable.get() && !IsUsedByMission()))
        return;
    if (autoSpawn)
        trapManager->ProcessTrapSpawn(*this, !_trapController);
}

bool TrapSpawnpoint::IsUsedByMission() const
{
    const ModelPtr<MissionNew> mission = missionManager->ActiveMission();
    const auto* const traps = mission ? mission->spawnTraps.List() : nullptr;
    return traps &&
           std::any_of(traps->begin(), traps->end(), [this](const auto& each) { return each.Id() == spawnInfo.Id(); });
}

void TrapSpawnpoint::BindController(ITrapController* controller)
{
    // Binding the same controller again must not destroy its object.
    if (_trapController && _trapController != controller)
        _trapController->object().destroy();
    _trapController = controller;
}

void TrapSpawnpoint::Clear()
{
    trapManager->ClearSpawnPoint(*this);
    BindController(nullptr);
}

void TrapSpawnpoint::Rebind(TrapSpawnInfo& info)
{
    if (GetSpawnInfo() == &info)
        return;
    // The old trap goes first, so that Refresh finds no controller and passes true.
    BindController(nullptr);
    spawnInfo = ModelReference<TrapSpawnInfo>(info);
    Refresh();
}

} // namespace nightlatch
