#include "Game/UI/Views/City/RegisterTypes.h"

#include "engine/core/types.h"

namespace nightlatch {

void RegisterCityViews(engine::Types&)
{
}

} // namespace nightlatch
