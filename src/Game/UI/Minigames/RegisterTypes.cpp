#include "Game/UI/Minigames/RegisterTypes.h"

#include "Game/UI/Minigames/CircleTouchRotator.h"
#include "Game/UI/Minigames/HUDMinigameCanvas.h"
#include "Game/UI/Minigames/LockpickViews.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterMinigameViews(Types& types)
{
    types.add<HUDMinigameCanvas, CircleTouchRotator, LockpickLayerView, LockpicksAmountUpdater>();
}

} // namespace nightlatch
