/*
 * Adds the mission manager type, MissionNewManager, to the set of types the caller hands in.
 */
#include "Game/Managers/Missions/RegisterTypes.h"

#include "Game/Managers/Missions/MissionNewManager.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterMissionManagers(engine::Types& types)
{
    types.add<MissionNewManager>();
}

} // namespace nightlatch
