/*
 * Gives input actions, categories, layouts, players and on-screen controls names for their
 * numbers. The enums are unscoped with int beneath, so a value goes straight into a call that
 * takes an id, such as GetActionBinding(int). A changed number has to change in the data too, as
 * nothing here ties the two together.
 */
#pragma once

/// The numbers of content/input/actions.json, for those who ask for an action by its id.
namespace nightlatch::InputConsts {

namespace Action {

namespace Default {
// Default, UI and World draw on one row of ids: 4 to 7 are missing here because UI has them, and
// 11 belongs to World.
enum : int {
    Horizontal = 0,
    Vertical = 1,
    Sprint = 2,
    Crouch = 3,
    RotateHorizontal = 8,
    RotateVertical = 9,
    Interact = 10,
    ExitCar = 12,
    Handbrake = 13,
    PickUp = 14,
    Drop = 15,
    OpenInventory = 16,
    HideTool = 17,
    ToggleLight = 18,
    ExitHidingSpot = 19,
    OpenLiveOps = 24,
};
}
namespace UI {
enum : int { UIHorizontal = 4, UIVertical = 5, UISubmit = 6, UICancel = 7, UIContinue = 32 };
}
namespace World {
enum : int { Select = 11 };
}

} // namespace Action

namespace Category {
enum : int { Default = 0, UI = 1 };
}
namespace Layout {
namespace Joystick {
enum : int { Default = 0 };
}
namespace Keyboard {
enum : int { Default = 0 };
}
namespace Mouse {
enum : int { Default = 0 };
}
namespace CustomController {
enum : int { Default = 0 };
}
} // namespace Layout
namespace Player {
enum : int { MainPlayer = 0, System = 9999999 };
}

/// The on-screen controls, by element: see InputPlayer::setControl().
namespace CustomController::CustomController0 {

inline constexpr int sourceId = 0;
inline constexpr const char* name = "CustomController0";
inline constexpr const char* typeGuid = "0642f896-31ca-454a-af84-a799f7fe3fce";

namespace Axis {
// Element ids are not action ids: Sprint is element 4 but action 2. Axes and buttons share one
// row, axes taking 0 to 3.
enum : int { Horizontal = 0, Vertical = 1, Rotate_Horizontal = 2, Rotate_Vertical = 3 };
}
namespace Button {
enum : int {
    Sprint = 4,
    Crouch = 5,
    Interact = 6,
    Exit_Car = 7,
    Handbrake = 8,
    Pick_up = 9,
    Drop = 11,
    Open_Inventory = 12,
    Hide_Tool = 13,
    Toggle_Light = 14,
    Exit_Hiding_Spot = 15,
    RotateLock = 17,
    ExitLockpicking = 18,
    PremiumLockpick = 19,
    OpenLiveOps = 20,
};
}

} // namespace CustomController::CustomController0

} // namespace nightlatch::InputConsts
