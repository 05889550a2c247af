#include "Game/Controllers/Interactions/RegisterTypes.h"

#include "Game/Controllers/Interactions/InteractableSensorable.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterInteractionControllers(Types& types)
{
    types.add<InteractableSensorable>();
}

} // namespace nightlatch
