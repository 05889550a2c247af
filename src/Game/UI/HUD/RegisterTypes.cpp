#include "Game/UI/HUD/RegisterTypes.h"

#include "Game/UI/HUD/FloatingText.h"
#include "Game/UI/HUD/TouchInputUIController.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterHUDViews(engine::Types& types)
{
    types.add<TouchInputUIController, FloatingText>();
}

} // namespace nightlatch
