/*
 * Makes the service managers and scene components of this folder known to the engine's type
 * registry, in two groups, through one function.
 */
#include "Game/Managers/Services/RegisterTypes.h"

#include "Game/Managers/Services/AudioManager.h"
#include "Game/Managers/Services/ExitToHideout.h"
#include "Game/Managers/Services/ExitToMenu.h"
#include "Game/Managers/Services/InternetConnectivityChecker.h"
#include "Game/Managers/Services/LocationManager.h"
#include "Game/Managers/Services/SceneServices.h"
#include "Game/Managers/Services/StartupServices.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterServiceManagers(engine::Types& types)
{
    // A new class of this kind has to be added to one of these lists to be registered here.
    types.add<AudioManager, LocationManager, SaveOnSceneChange, SaveMonitor, MinimisedPause, GameStateMonitor,
              ExitToHideout, ExitToMenu>();
    types.add<MobileTargetFramerate, AssetCatalogInitializer, SimpleMacrosPreloader, InternetConnectivityChecker>();
}

} // namespace nightlatch
