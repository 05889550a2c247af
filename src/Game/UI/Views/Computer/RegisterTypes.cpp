#include "Game/UI/Views/Computer/RegisterTypes.h"

#include "engine/core/types.h"

namespace nightlatch {

void RegisterComputerViews(engine::Types&)
{
}

} // namespace nightlatch
