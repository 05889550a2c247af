/*
 * Adds the hideout mission helper, the police tutorial and the tutorial analytics helper to the
 * caller's registry.
 */
#include "Game/Controllers/Tutorial/RegisterTypes.h"

#include "Game/Controllers/Tutorial/TutorialControllers.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterTutorialControllers(engine::Types& types)
{
    types.add<HideoutMissionHelper, PoliceTutorialController, TutorialAnalyticsHelper>();
}

} // namespace nightlatch
