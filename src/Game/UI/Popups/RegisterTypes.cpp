#include "Game/UI/Popups/RegisterTypes.h"

#include "engine/core/types.h"

namespace nightlatch {

void RegisterPopups(engine::Types&)
{
}

} // namespace nightlatch
