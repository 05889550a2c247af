/*
 * Two plain signals for the interface, each carrying one value: a frame name or a main menu
 * button.
 */
#pragma once

#include "Architecture/Signal/ISignal.h"
#include "XGUI/Names/XNames.h"

namespace nightlatch {

struct FrameShowSignal : ISignal
{
    explicit FrameShowSignal(XFrameName frameName = {}) : FrameName(std::move(frameName)) {}
    void describe(Description& d);

    XFrameName FrameName;
};

enum class MainMenuButton { Play, Settings };

struct MenuMenubuttonClickedSignal : ISignal
{
    // Without an argument the button is Play, the enumerator with value 0.
    explicit MenuMenubuttonClickedSignal(MainMenuButton button = {}) : button(button) {}
    void describe(Description& d);

    MainMenuButton button;
};

} // namespace nightlatch
