/*
 * Turns minutes into a short label, and opens an OK popup that names what an advertisement has
 * given.
 */
#include "Game/UI/Utility/AdReward.h"

#include "Database/LocalizedThing.h"
#include "Game/UI/Utility/TimeLeftText.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"

namespace nightlatch {

std::string AdTime(int minutes)
{
    // Zero is caught here and gives 0m; the test for whole hours would also accept it.
    if (minutes < 60)
        return std::to_string(minutes) + 'm';
    if (minutes % 60 == 0)
        return std::to_string(minutes / 60) + 'h';
    return HoursText(TimeSpan::minutes(minutes));
}

void ShowAdReward(const Owner& owner, const std::string& textKey)
{
    XPopup::Create(owner, XPopupNames::GenericOk)
        .SetLabelsTexts({LocalizedThing("UI.ad_popup_reward"), LocalizedThing(textKey)})
        .AddToSeparateQueue();
}

} // namespace nightlatch
