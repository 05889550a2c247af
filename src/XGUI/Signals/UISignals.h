#pragma once

#include "Architecture/Signal/ISignal.h"
#include "XGUI/Names/XNames.h"

#include <string>

/// What the windows and controls tell the rest of the game, and what the game asks of them.
namespace nightlatch {

/// What a control looks like.
enum class SelectableState : std::int32_t { Normal, Highlighted, Pressed, Selected, Disabled };

struct BaseIdentifierSignal : ISignal
{
    BaseIdentifierSignal() = default;
    explicit BaseIdentifierSignal(std::string identifier) : Identifier(std::move(identifier)) {}

    /// Such as "HUD/Phone/Missions".
    std::string Identifier;
    void describe(Description& d);
};

/// The identifier is empty for a window or control that has none.
struct BaseUISignal : BaseIdentifierSignal
{
    BaseUISignal() = default;
    BaseUISignal(std::string name, std::string identifier)
        : BaseIdentifierSignal(std::move(identifier)), Name(std::move(name))
    {
    }

    std::string Name;
    void describe(Description& d);
};

/// A frame or popup starts to appear.
struct ShowWindowUISignal : BaseUISignal
{
    using BaseUISignal::BaseUISignal;
};

/// A frame or popup is gone.
struct HideWindowUISignal : BaseUISignal
{
    using BaseUISignal::BaseUISignal;
};

/// A control that can be used was pressed, left, or the like. Its name is that of its object.
struct SelectableUISignal : BaseUISignal
{
    SelectableUISignal() = default;
    SelectableUISignal(std::string name, std::string identifier, SelectableState state)
        : BaseUISignal(std::move(name), std::move(identifier)), State(state)
    {
    }
    SelectableState State{};
    void describe(Description& d);
};

/// Asks for the badge that says "there is something new here": see XGUI/Notifiers/INotifierManager.h.
struct ShowUINotification : BaseIdentifierSignal
{
    using BaseIdentifierSignal::BaseIdentifierSignal;
};

/// Asks for that badge to go.
struct HideUINotification : BaseIdentifierSignal
{
    using BaseIdentifierSignal::BaseIdentifierSignal;
};

/// Asks for a frame.
struct FrameShowSignal : ISignal
{
    explicit FrameShowSignal(XFrameName frameName = {}) : FrameName(std::move(frameName)) {}
    void describe(Description& d);

    XFrameName FrameName;
};

enum class MainMenuButton { Play, Settings };

struct MenuMenubuttonClickedSignal : ISignal
{
    explicit MenuMenubuttonClickedSignal(MainMenuButton button = {}) : button(button) {}
    void describe(Description& d);

    MainMenuButton button;
};

} // namespace nightlatch
