/*
 * Adds the trap controller, its player detector and its interactable to the registry passed in, so
 * that all three are registered together.
 */
#include "Game/Controllers/Traps/RegisterTypes.h"

#include "Game/Controllers/Traps/TrapController.h"
#include "Game/Controllers/Traps/TrapInteractableController.h"
#include "Game/Controllers/Traps/TrapPlayerDetector.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterTrapControllers(Types& types)
{
    types.add<TrapController, TrapPlayerDetector, TrapInteractableController>();
}

} // namespace nightlatch
