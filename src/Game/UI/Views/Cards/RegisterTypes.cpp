#include "Game/UI/Views/Cards/RegisterTypes.h"

#include "engine/core/types.h"

namespace nightlatch {

void RegisterCardViews(engine::Types&)
{
}

} // namespace nightlatch
