#include "Game/UI/Minigames/RegisterTypes.h"

#include "Game/UI/Minigames/CircleTouchRotator.h"
#include "Game/UI/Minigames/HUDMinigameCanvas.h"
#include "Game/UI/Minigames/HackingViews.h"
#include "Game/UI/Minigames/LockpickViews.h"
#include "Game/UI/Minigames/SafeCrackingViews.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterMinigameViews(Types& types)
{
    types.add<HUDMinigameCanvas, CircleTouchRotator, LockpickLayerView, LockpicksAmountUpdater>();
    types.add<GateView, GateIndicatorView, HackingCableHealthView, HackingView>();
    types.add<SafeNotchView, SafeNotchViewPool, SafeCrackingCodeNumbers, SafeTopBarLine, SafeTopBarNotches,
              SafeCrackingRotationArrowsView, SafeTryLeftView, MinigameHintAnimation>();
}

} // namespace nightlatch
