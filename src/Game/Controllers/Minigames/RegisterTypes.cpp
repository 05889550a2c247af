/*
 * Hands the three minigame controllers to the given type registry in a single call; another
 * controller would join the same list.
 */
#include "Game/Controllers/Minigames/RegisterTypes.h"

#include "Game/Controllers/Minigames/HackingController.h"
#include "Game/Controllers/Minigames/SafeCrackingController.h"
#include "Game/Controllers/Minigames/SimpleLockPickController.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterMinigameControllers(Types& types)
{
    types.add<HackingController, SafeCrackingController, SimpleLockPickController>();
}

} // namespace nightlatch
