#include "Game/Controllers/Minimap/RegisterTypes.h"

#include "engine/core/types.h"

namespace nightlatch {

void RegisterMinimapControllers(engine::Types&)
{
}

} // namespace nightlatch
