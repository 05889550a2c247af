/*
 * Adds the main menu and the two loading screen classes to the type registry the caller hands in.
 */
#include "Game/UI/Start/RegisterTypes.h"

#include "Game/UI/Start/LoadingScreenController.h"
#include "Game/UI/Start/MainMenuController.h"
#include "Game/UI/Start/RovikLoadingScreen.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterStartViews(engine::Types& types)
{
    types.add<LoadingScreenController, MainMenuController, RovikLoadingScreen>();
}

} // namespace nightlatch
