#include "Game/Controllers/Minigames/RegisterTypes.h"

#include "Game/Controllers/Minigames/SimpleLockPickController.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterMinigameControllers(Types& types)
{
    types.add<SimpleLockPickController>();
}

} // namespace nightlatch
