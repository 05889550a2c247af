/*
 * Adds the three time classes to the registry; a new one has to join this list.
 */
#include "Game/Time/RegisterTypes.h"

#include "Game/Time/RealTimeProvider.h"
#include "Game/Time/SceneTimeServices.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterTimeTypes(engine::Types& types)
{
    types.add<RealTimeProvider, DayLapseController, TimeOnSceneManager>();
}

} // namespace nightlatch
