/*
 * Gives code compile-time handles for the frames, whose texts are the keys that PrefabAsset looks
 * up in the frame table. A changed text therefore has to change in ui/windows/frames.json too,
 * while the C++ name is free.
 */
#pragma once

#include "XGUI/Names/XNames.h"

/// The full-screen windows.
namespace nightlatch::XFrameNames {

inline constexpr XFrameName::Constant RuzuvOdaFrame{"RuzuvOda Frame"};
inline constexpr XFrameName::Constant Computer{"Computer"};
inline constexpr XFrameName::Constant Debug_MissionsDebugger{"Debug - Missions Debugger"};
inline constexpr XFrameName::Constant FameManager{"Fame Manager"};
// The underscore belongs to the text here, whereas in Intel_HouseFrame it stands for " - ".
inline constexpr XFrameName::Constant HUD_TopRight{"HUD_TopRight"};
inline constexpr XFrameName::Constant Intel_DistrictFrame{"Intel - District Frame"};
inline constexpr XFrameName::Constant Intel_HouseFrame{"Intel - House Frame"};
inline constexpr XFrameName::Constant LiveOpsDetailsFrame{"LiveOps Details Frame"};
inline constexpr XFrameName::Constant LiveOpsEventsMain{"LiveOps Events Main"};
inline constexpr XFrameName::Constant LoadingScreen{"LoadingScreen"};
inline constexpr XFrameName::Constant MainMenu{"Main Menu"};
inline constexpr XFrameName::Constant PawnShop{"PawnShop"};
// Written without spaces, unlike "Main Menu"; the lookup is exact, so neither spelling can be
// derived from the C++ name.
inline constexpr XFrameName::Constant PhoneMainMenu{"PhoneMainMenu"};
inline constexpr XFrameName::Constant PhoneMissions{"PhoneMissions"};
inline constexpr XFrameName::Constant VivoVUdir{"VivoVUdir"};
inline constexpr XFrameName::Constant ShopNew{"Shop New"};
inline constexpr XFrameName::Constant SkillTree{"SkillTree"};
inline constexpr XFrameName::Constant TravelMenu{"Travel Menu"};

} // namespace nightlatch::XFrameNames
