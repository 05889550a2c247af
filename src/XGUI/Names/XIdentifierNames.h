/*
 * Gives code compile-time handles for single elements of the interface, each a bare pointer to a
 * literal that turns into an XIdentifierName where one is asked for. Two identifiers are equal
 * when their whole texts are, so the text is the key and the C++ name just a handle. The slashes
 * look like a path, but XName neither splits nor normalises them: "HUD/Phone" does not match
 * "HUD/Phone/Missions". CheckWindowNames passes over identifiers, so a text that belongs to no
 * element is not reported there.
 */
#pragma once

#include "XGUI/Names/XNames.h"

/// Elements of the interface that code and graphs look for, to point at them or to hide them.
namespace nightlatch::XIdentifierNames {

inline constexpr XIdentifierName::Constant Computer_RuzuvOda{"Computer/RuzuvOda"};
inline constexpr XIdentifierName::Constant Computer_Tools4Roviks{"Computer/Tools4Roviks"};
// Not equal to Frame_VivoVUdir, whose text is "Frame/Vivo V Udir", with another prefix and with
// spaces.
inline constexpr XIdentifierName::Constant Computer_VivoVUdir{"Computer/VivoVUdir"};
inline constexpr XIdentifierName::Constant Computer_IntelForums{"Computer/IntelForums"};
inline constexpr XIdentifierName::Constant Computer_HouseRipoff{"Computer/HouseRipoff"};
inline constexpr XIdentifierName::Constant FrameExitButton{"FrameExitButton"};
inline constexpr XIdentifierName::Constant HUD_SkillTree{"HUD/SkillTree"};
// Frame_VivoVUdirDetails is a separate identifier, "Frame/Vivo V Udir Details".
inline constexpr XIdentifierName::Constant Computer_VivoVUdirDetails{"Computer/VivoVUdirDetails"};
inline constexpr XIdentifierName::Constant HUD_ToggleLight{"HUD/ToggleLight"};
inline constexpr XIdentifierName::Constant HUD_Cowbar{"HUD/Cowbar"};
inline constexpr XIdentifierName::Constant HUD_Hand{"HUD/Hand"};
inline constexpr XIdentifierName::Constant Popups_SkillLearnConfirmation{"Popups/SkillLearnConfirmation"};
inline constexpr XIdentifierName::Constant Computer_AcceptMissionButton{"Computer/AcceptMissionButton"};
inline constexpr XIdentifierName::Constant HUD_SneakingButton{"HUD/SneakingButton"};
inline constexpr XIdentifierName::Constant HUD_Sprint{"HUD/Sprint"};
inline constexpr XIdentifierName::Constant HUD_QuickSlotsContainer{"HUD/QuickSlotsContainer"};
// Has spaces and no slash, unlike the "HUD/" texts around it, so a search by that prefix would
// pass it by.
inline constexpr XIdentifierName::Constant HUDMainContainer{"HUD Main Container"};
inline constexpr XIdentifierName::Constant HUD_MissionTracker{"HUD/MissionTracker"};
inline constexpr XIdentifierName::Constant Computer_LiveOps{"Computer/LiveOps"};
inline constexpr XIdentifierName::Constant Tutorial_CrowBarIndicator{"Tutorial/CrowBarIndicator"};
inline constexpr XIdentifierName::Constant Tutorial_CarTrunkIndicator{"Tutorial/CarTrunkIndicator"};
inline constexpr XIdentifierName::Constant Tutorial_ComputerIndicator{"Tutorial/ComputerIndicator"};
inline constexpr XIdentifierName::Constant Computer_ShopButtons{"Computer/ShopButtons"};
inline constexpr XIdentifierName::Constant SkillTree_DetailsFrame{"SkillTree/DetailsFrame"};
inline constexpr XIdentifierName::Constant SkillTree_LearnSkillButton{"SkillTree/LearnSkillButton"};
// The popup itself is called "Purchase Summary" in XPopupNames. This text would not be found in
// the popup table.
inline constexpr XIdentifierName::Constant Popups_PurchaseSummaryPopup{"Popups/PurchaseSummaryPopup"};
inline constexpr XIdentifierName::Constant Popups_PurchaseSummaryBuyButton{"Popups/PurchaseSummaryBuyButton"};
inline constexpr XIdentifierName::Constant Popups_ChooseLocation{"Popups/ChooseLocation"};
inline constexpr XIdentifierName::Constant Pawn_SellButton{"Pawn/SellButton"};
inline constexpr XIdentifierName::Constant HUD_Backpack{"HUD/Backpack"};
// Differs from Popup_ExitButton by the slash alone: "PopupExitButton" and "Popup/ExitButton" are
// two identifiers, so code has to take the one that the element carries.
inline constexpr XIdentifierName::Constant PopupExitButton{"PopupExitButton"};
inline constexpr XIdentifierName::Constant Minigame_ExitButton{"Minigame/Exit Button"};
inline constexpr XIdentifierName::Constant Minigame_UsePremiumUsable{"Minigame/Use Premium Usable"};
inline constexpr XIdentifierName::Constant HUD_Phone{"HUD/Phone"};
// Not the same as Phone_Missions, "Phone/Missions"; a shared ending does not make two texts match.
inline constexpr XIdentifierName::Constant HUD_Phone_Missions{"HUD/Phone/Missions"};
inline constexpr XIdentifierName::Constant HUD_Phone_Missions_Daily{"HUD/Phone/Missions/Daily"};
inline constexpr XIdentifierName::Constant Phone_Missions{"Phone/Missions"};
inline constexpr XIdentifierName::Constant Phone_QuickShop{"Phone/QuickShop"};
inline constexpr XIdentifierName::Constant Frame_RuzuvOda{"Frame/Ruzuv Oda"};
inline constexpr XIdentifierName::Constant Frame_Tools4Roviks{"Frame/Tools 4 Roviks"};
inline constexpr XIdentifierName::Constant Frame_VivoVUdir{"Frame/Vivo V Udir"};
inline constexpr XIdentifierName::Constant VivoVUdir_DetailsButton{"Vivo V Udir/Details Button"};
inline constexpr XIdentifierName::Constant VivoVUdir_AcceptButton{"Vivo V Udir/Accept Button"};
inline constexpr XIdentifierName::Constant VivoVUdir_CollectButton{"Vivo V Udir/Collect Button"};
inline constexpr XIdentifierName::Constant VivoVUdirDetails_IntelsButton{"Vivo V Udir Details/Intels Button"};
inline constexpr XIdentifierName::Constant IntelTip_BuyButton{"Intel Tip/Buy Button"};
// Begins with the whole text of IntelTip_BuyButton, yet neither finds the other, as equality takes
// the full text.
inline constexpr XIdentifierName::Constant IntelTip_BuyButtonInPopup{"Intel Tip/Buy Button In Popup"};
inline constexpr XIdentifierName::Constant Frame_VivoVUdirDetails{"Frame/Vivo V Udir Details"};
inline constexpr XIdentifierName::Constant Frame_IntelDistrict{"Frame/Intel District"};
inline constexpr XIdentifierName::Constant Frame_IntelHouse{"Frame/Intel House"};
inline constexpr XIdentifierName::Constant Popups_IntelBuyTip{"Popups/IntelBuyTip"};
inline constexpr XIdentifierName::Constant Popup_ExitButton{"Popup/ExitButton"};
inline constexpr XIdentifierName::Constant Backpack_DropButton{"Backpack/DropButton"};
inline constexpr XIdentifierName::Constant Frame_BackpackFrame{"Frame/Backpack Frame"};
inline constexpr XIdentifierName::Constant Popups_CitySummary{"Popups/CitySummary"};
inline constexpr XIdentifierName::Constant TravelMenu_PawnShopButton{"TravelMenu/PawnShopButton"};
// The prefix is "Popup/" here and "Popups/" in names such as Popups_CitySummary; both spellings
// are in use.
inline constexpr XIdentifierName::Constant Popup_CollectButton{"Popup/CollectButton"};
// XFrameNames::Computer is plain "Computer". That one opens a template through the frame table,
// this one does not.
inline constexpr XIdentifierName::Constant Frame_Computer{"Frame/Computer"};
inline constexpr XIdentifierName::Constant Popups_RewardsSummary{"Popups/RewardsSummary"};
// Separate from HUD_MissionTracker, so that each can be pointed at or hidden without the other.
inline constexpr XIdentifierName::Constant HUD_MissionTrackerBtn{"HUD/MissionTrackerBtn"};
inline constexpr XIdentifierName::Constant Tutorial_ExitSceneIndicator{"Tutorial/ExitSceneIndicator"};
inline constexpr XIdentifierName::Constant Pawn_MainFrame{"Pawn/MainFrame"};
inline constexpr XIdentifierName::Constant VivoVUdirDetails_AcceptButton{"Vivo V Udir Details/Accept Button"};
// The first part is "IntelDistrictFrame", not the "Frame/Intel District" of Frame_IntelDistrict.
inline constexpr XIdentifierName::Constant IntelDistrictFrame_IntelHouseEntry{"IntelDistrictFrame/IntelHouseEntry"};
inline constexpr XIdentifierName::Constant Settings_CommunityChat{"Settings/CommunityChat"};
inline constexpr XIdentifierName::Constant Settings_SocialPage{"Settings/SocialPage"};
// XPopupNames::Settings has the same text. The two cannot be mixed up, since each kind of name has
// its own Constant type and neither converts to the other.
inline constexpr XIdentifierName::Constant Settings{"Settings"};
inline constexpr XIdentifierName::Constant HUD_Ranking{"HUD/Ranking"};

} // namespace nightlatch::XIdentifierNames
