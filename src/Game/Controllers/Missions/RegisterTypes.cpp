/*
 * Adds the twelve objective controllers to the engine's types, the same twelve that
 * MissionObjectiveController::Make can create, so a new kind has to be entered in both places.
 */
#include "Game/Controllers/Missions/RegisterTypes.h"

#include "Game/Controllers/Missions/Objectives.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterMissionControllers(engine::Types& types)
{
    types.add<StealObjective, SellOnRuzuvOdaObjective, DestroyObjective, PutItemObjective, ReplaceItemObjective>();
    types.add<DontGetSeenObjective, DontCallPoliceObjective, DontTouchAnythingElseObjective>();
    types.add<DontBreakOpeanbleObjective, DontOpenOpeanbleObjective, CustomObjective, InternalEnterHouseObjective>();
}

} // namespace nightlatch
