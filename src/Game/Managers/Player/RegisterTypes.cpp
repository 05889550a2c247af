#include "Game/Managers/Player/RegisterTypes.h"

#include "Game/Managers/Player/PlayerResourcesManager.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterPlayerManagers(Types& types)
{
    types.add<PlayerResourcesManager>();
}

} // namespace nightlatch
