/*
 * Gives code compile-time handles for the canvases, each a bare pointer to a literal that becomes
 * an XCanvasName, with a string of its own, where one is needed. The text is what gets compared,
 * not the C++ name.
 */
#pragma once

#include "XGUI/Names/XNames.h"

/// The named canvases, from which everything on the screen hangs.
namespace nightlatch::XCanvasNames {

inline constexpr XCanvasName::Constant MainCanvas{"Main Canvas"};
inline constexpr XCanvasName::Constant PopupCanvas{"Popup Canvas"};
inline constexpr XCanvasName::Constant FrameCanvas{"Frame Canvas"};
inline constexpr XCanvasName::Constant TutorialCanvas{"Tutorial Canvas"};
inline constexpr XCanvasName::Constant ToastsCanvas{"Toasts Canvas"};
inline constexpr XCanvasName::Constant NametagCanvas{"Nametag Canvas"};
inline constexpr XCanvasName::Constant HUDCanvas_TouchControl{"HUD Canvas - Touch Control"};
// Spaces and dashes count: "HUD Canvas UI" would be another canvas.
inline constexpr XCanvasName::Constant HUDCanvas_UI{"HUD Canvas - UI"};
inline constexpr XCanvasName::Constant HUDCanvas_BottomUI{"HUD Canvas - Bottom UI"};
inline constexpr XCanvasName::Constant MinigameCanvas{"Minigame Canvas"};
// A name of its own; nothing in XName relates it to "Minigame Canvas".
inline constexpr XCanvasName::Constant MinigameCanvasSub{"Minigame Canvas Sub"};
inline constexpr XCanvasName::Constant TutorialBlockerCanvas{"Tutorial Blocker Canvas"};
inline constexpr XCanvasName::Constant SYSTEMCANVASTOP{"SYSTEM CANVAS TOP"};
inline constexpr XCanvasName::Constant TooltipCanvas{"Tooltip Canvas"};

} // namespace nightlatch::XCanvasNames
