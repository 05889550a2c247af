/*
 * Gives code compile-time handles for the popups, whose texts are the keys that PrefabAsset looks
 * up in the popup table. A text without an entry there compiles, but throws std::out_of_range when
 * its template is looked up. Keep each text in step with ui/windows/popups.json.
 */
#pragma once

#include "XGUI/Names/XNames.h"

/// The popups.
namespace nightlatch::XPopupNames {

inline constexpr XPopupName::Constant Backpack{"Backpack"};
inline constexpr XPopupName::Constant BannedPopup{"Banned Popup"};
inline constexpr XPopupName::Constant BigOfferPopup{"Big Offer Popup"};
inline constexpr XPopupName::Constant CitySummaryPopup{"City Summary Popup"};
inline constexpr XPopupName::Constant DailyRewardsPopup{"Daily Rewards Popup"};
inline constexpr XPopupName::Constant EndOfUsablesPopup{"End Of Usables Popup"};
inline constexpr XPopupName::Constant PurchaseSummary{"Purchase Summary"};
inline constexpr XPopupName::Constant FameInfoPopup{"Fame Info Popup"};
// "Generic Dismiss Yes" and "Generic Yes Dismiss" are two entries, so the order of the words
// matters.
inline constexpr XPopupName::Constant GenericDismissYes{"Generic Dismiss Yes"};
inline constexpr XPopupName::Constant GenericOk{"Generic Ok"};
inline constexpr XPopupName::Constant GenericYesDismiss{"Generic Yes Dismiss"};
inline constexpr XPopupName::Constant GenericYesInfo{"Generic Yes Info"};
inline constexpr XPopupName::Constant GenericYesInfoWithSub{"Generic Yes Info With Sub"};
// Has no space, unlike the other Generic texts.
inline constexpr XPopupName::Constant GenericOverlay{"GenericOverlay"};
inline constexpr XPopupName::Constant GotCaughtPopup{"Got Caught Popup"};
inline constexpr XPopupName::Constant IntelBuyTipPopup{"Intel Buy Tip Popup"};
inline constexpr XPopupName::Constant MultipleOfferPopup{"Multiple Offer Popup"};
inline constexpr XPopupName::Constant OutOfEnergyPopup{"Out Of Energy Popup"};
inline constexpr XPopupName::Constant VivoVUdir_DetailsMissionPopup{"VivoVUdir - Details Mission Popup"};
inline constexpr XPopupName::Constant Pause{"Pause"};
// The identifier Popups_RewardsSummary is spelt with "Rewards"; this key is not.
inline constexpr XPopupName::Constant RewardSummary{"Reward Summary"};
inline constexpr XPopupName::Constant SafeCrackingFailedPopup{"SafeCracking Failed Popup"};
inline constexpr XPopupName::Constant SafeCrackingSuccessPopup{"SafeCracking Success Popup"};
inline constexpr XPopupName::Constant Settings{"Settings"};
inline constexpr XPopupName::Constant StoragePopup{"Storage Popup"};
// Being an XPopupName, it is checked against the popup table like the rest.
inline constexpr XPopupName::Constant ToastDefault{"Toast Default"};
inline constexpr XPopupName::Constant Trunk{"Trunk"};
inline constexpr XPopupName::Constant TutorialPopup{"Tutorial Popup"};

} // namespace nightlatch::XPopupNames
