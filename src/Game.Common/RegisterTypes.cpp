/*
 * Adds the components, services and the installer of this module to the engine's table of types.
 * Classes are looked up and made by name from that table, so a new one has to be listed here.
 */
#include "Game.Common/RegisterTypes.h"

#include "Game.Common/CameraHelper.h"
#include "Game.Common/Clickable3D.h"
#include "Game.Common/Clickable3DProcessor.h"
#include "Game.Common/GameConfigurationInstaller.h"
#include "Game.Common/UI/PointerMonitor.h"
#include "Game.Common/UI/UIAttacher3D.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterGameCommonTypes(engine::Types& types)
{
    types.add<CameraHelper, Clickable3D, Clickable3DProcessor, Clickable3DProcessorMobileInputSupport>();
    types.add<GameConfigurationInstaller, PointerMonitor, UIAttacher3D>();
}

} // namespace nightlatch
