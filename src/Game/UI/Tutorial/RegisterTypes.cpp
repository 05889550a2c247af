#include "Game/UI/Tutorial/RegisterTypes.h"

#include "Game/UI/Tutorial/TutorialOpener.h"
#include "Game/UI/Tutorial/TutorialPopup.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterTutorialViews(engine::Types& types)
{
    types.add<TutorialOpener, TutorialPopup>();
}

} // namespace nightlatch
