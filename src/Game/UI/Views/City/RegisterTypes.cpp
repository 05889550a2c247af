/*
 * Hands the city menu's views and frames, with the ban view and the destination popup, to the
 * engine's type registry in a single call.
 */
#include "Game/UI/Views/City/RegisterTypes.h"

#include "Game/UI/Views/City/BanView.h"
#include "Game/UI/Views/City/ChooseDestinationHandler.h"
#include "Game/UI/Views/City/CityView.h"
#include "Game/UI/Views/City/FameManagerFrame.h"
#include "Game/UI/Views/City/TravelMenuFrame.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterCityViews(engine::Types& types)
{
    types.add<BanView, ChooseDestinationHandler, CityView, FameManagerFrame, TravelMenuFrame>();
}

} // namespace nightlatch
