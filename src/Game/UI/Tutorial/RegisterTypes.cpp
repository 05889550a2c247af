/*
 * Makes the component types of the tutorial known to the engine in one call; a new component in
 * these headers has to be added to a list here as well.
 */
#include "Game/UI/Tutorial/RegisterTypes.h"

#include "Game/UI/Tutorial/TutorialCanvas.h"
#include "Game/UI/Tutorial/TutorialHelpers.h"
#include "Game/UI/Tutorial/TutorialIndicator3D.h"
#include "Game/UI/Tutorial/TutorialOpener.h"
#include "Game/UI/Tutorial/TutorialPopup.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterTutorialViews(engine::Types& types)
{
    types.add<TutorialOpener, TutorialPopup, TutorialCanvas, TutorialIndicator3D, TutorialIndicator3DHandler>();
    types.add<TutorialTitleController, HideoutTutorialController>();
}

} // namespace nightlatch
