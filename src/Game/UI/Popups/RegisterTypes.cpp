/*
 * Adds the popups, together with the opener, entry view and pool that belong with them, to the
 * type registry the caller hands in; it keeps nothing itself.
 */
#include "Game/UI/Popups/RegisterTypes.h"

#include "Game/UI/Popups/CitySummaryPopup.h"
#include "Game/UI/Popups/EndOfUsablesPopupView.h"
#include "Game/UI/Popups/GotCaughtPopup.h"
#include "Game/UI/Popups/OutOfEnergyPopup.h"
#include "Game/UI/Popups/PurchaseSummaryPopup.h"
#include "Game/UI/Popups/RewardsSummaryPopup.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterPopups(engine::Types& types)
{
    types.add<CitySummaryPopup, GotCaughtPopup, OutOfEnergyPopup, PurchaseSummaryPopup, RewardsSummaryPopup>();
    types.add<EndOfUsablesOpener, EndOfUsablesPopupView, SummaryEntryView, SummaryEntryViewPool>();
}

} // namespace nightlatch
