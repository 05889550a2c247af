/*
 * Adds the three interaction managers to the engine's type registry in one call, which spares the
 * caller their headers.
 */
#include "Game/Managers/Interactions/RegisterTypes.h"

#include "Game/Managers/Interactions/InteractionManager.h"
#include "Game/Managers/Interactions/MinigameManager.h"
#include "Game/Managers/Interactions/OpenableManager.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterInteractionManagers(engine::Types& types)
{
    types.add<InteractionManager, OpenableManager, MinigameManager>();
}

} // namespace nightlatch
