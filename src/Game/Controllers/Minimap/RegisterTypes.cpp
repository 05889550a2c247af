/*
 * Hands the minimap's classes to the engine's type registry: the controller, projector and
 * switcher, and the four kinds of marker that MinimapController makes by cloning its templates.
 */
#include "Game/Controllers/Minimap/RegisterTypes.h"

#include "Game/Controllers/Minimap/MinimapBlips.h"
#include "Game/Controllers/Minimap/MinimapController.h"
#include "Game/Controllers/Minimap/MinimapProjector.h"
#include "Game/Controllers/Minimap/TutorialHouseMinimapSwitcher.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterMinimapControllers(engine::Types& types)
{
    types.add<MinimapController, MinimapProjector, TutorialHouseMinimapSwitcher>();
    types.add<IconMinimapBlip, TextMinimapBlip, ConeMinimapBlip, AreaMinimapBlip>();
}

} // namespace nightlatch
