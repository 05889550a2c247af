#include "Game/UI/HUD/RegisterTypes.h"

#include "Game/UI/HUD/FloatingText.h"
#include "Game/UI/HUD/MinimapAlertIndicatorHandler.h"
#include "Game/UI/HUD/NPCIndicators.h"
#include "Game/UI/HUD/NoiseMeterHandler.h"
#include "Game/UI/HUD/TouchInputUIController.h"
#include "Game/UI/HUD/WorldMarks.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterHUDViews(engine::Types& types)
{
    types.add<TouchInputUIController, FloatingText>();
    types.add<NoiseMeterHandler, MinimapAlertIndicatorHandler, NPCAlertnessIndicatorHandler, NPCBlipHandler>();
    types.add<HidingSpotIndicatorHandler, InteractionIndicatorHandler, HousePlateNumberController>();
}

} // namespace nightlatch
