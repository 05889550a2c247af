#include "Game/Monetisation/RegisterTypes.h"

#include "engine/core/types.h"

namespace nightlatch {

void RegisterMonetisation(engine::Types&)
{
}

} // namespace nightlatch
