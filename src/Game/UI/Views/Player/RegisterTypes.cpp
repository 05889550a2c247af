#include "Game/UI/Views/Player/RegisterTypes.h"

#include "engine/core/types.h"

namespace nightlatch {

void RegisterPlayerViews(engine::Types&)
{
}

} // namespace nightlatch
