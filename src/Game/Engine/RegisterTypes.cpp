/*
 * Adds the click configuration, the graph activator and the two waiting units to the engine's
 * types, where classes can be found by name.
 */
#include "Game/Engine/RegisterTypes.h"

#include "Game/Engine/Clickable3DProcessorConfig.h"
#include "Game/Engine/Graph/GraphMachineActivator.h"
#include "Game/Engine/Graph/WaitForInteractionUnit.h"
#include "Game/Engine/Graph/WaitForXIdentifier.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterGameEngineTypes(engine::Types& types)
{
    types.add<Clickable3DProcessorConfig, GraphMachineActivator, WaitForInteractionUnit, WaitForXIdentifier>();
}

} // namespace nightlatch
