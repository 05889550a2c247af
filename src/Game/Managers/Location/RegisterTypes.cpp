/*
 * Adds the location classes to the type registry in one call; a new one has to join the list to be
 * registered.
 */
#include "Game/Managers/Location/RegisterTypes.h"

#include "Game/Managers/Location/ExitToHideout.h"
#include "Game/Managers/Location/LocationManager.h"
#include "Game/Managers/Location/MainMenuController.h"
#include "Game/Managers/Location/SceneServices.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterLocationTypes(Types& types)
{
    types.add<LocationManager, SaveOnSceneChange, GameStateMonitor, ExitToHideout, MainMenuController>();
}

} // namespace nightlatch
