/*
 * Makes the views of the computer's sites known to engine::Types, grouped roughly by site, with
 * the item views and pools listed beside the frames that use them.
 */
#include "Game/UI/Views/Computer/RegisterTypes.h"

#include "Game/UI/Views/Computer/DebugMissions.h"
#include "Game/UI/Views/Computer/EarlierSites.h"
#include "Game/UI/Views/Computer/Forum.h"
#include "Game/UI/Views/Computer/Market.h"
#include "Game/UI/Views/Computer/MissionBoard.h"
#include "Game/UI/Views/Computer/ToolShop.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterComputerViews(engine::Types& types)
{
    types.add<VivovUdirFrame, VivovUdirMissionView, VivovUdirMissionViewPool, VivovUdirDetailsFrame>();
    // A pool such as MissionObjectiveGroupViewPool is listed beside its view, since registering
    // the view does not name the pool. The same goes for pools with an empty body, which are still
    // types of their own.
    types.add<MissionTagView, MissionTagViewPool, MissionObjectiveGroupView, MissionObjectiveGroupViewPool>();
    types.add<DebugMissionsFrame, DebugMissionView, DebugMissionViewPool>();
    types.add<ForumDistrictsView, IntelDistrictButtonView, IntelDistrictButtonViewPool, IntelHouseView,
              IntelHouseViewPool>();
    types.add<ForumHouseFrame, IntelEntryView, IntelEntryViewPool, TipBuyPopup, KnownTips>();
    types.add<RuzuvOdaView, RuzuvOdaNewView, RuzuvOdaItemView, RuzuvOdaItemViewPool>();
    types.add<RuzuvOda, RuzuvOdaItem, Tools4Roviks, Tools4RoviksItem>();
    types.add<Tools4RoviksView, GenericsListView, GenericView, GenericViewPool>();
}

} // namespace nightlatch
