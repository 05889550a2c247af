#pragma once

#include "Architecture/Signal/ISignal.h"

#include <string>

/// What the windows and controls tell the rest of the game, and what the game asks of them.
namespace nightlatch {

/// What a control looks like.
enum class SelectableState : std::int32_t { Normal, Highlighted, Pressed, Selected, Disabled };

struct BaseIdentifierSignal : ISignal
{
    /// Such as "HUD/Phone/Missions".
    std::string Identifier;
    void describe(Description& d);

protected:
    BaseIdentifierSignal() = default;
    explicit BaseIdentifierSignal(std::string identifier) : Identifier(std::move(identifier)) {}
};

/// The identifier is empty for a window or control that has none.
struct BaseUISignal : BaseIdentifierSignal
{
    std::string Name;
    void describe(Description& d);

protected:
    BaseUISignal() = default;
    BaseUISignal(std::string name, std::string identifier)
        : BaseIdentifierSignal(std::move(identifier)), Name(std::move(name))
    {
    }
};

/// A frame or popup starts to appear.
struct ShowWindowUISignal : BaseUISignal
{
    ShowWindowUISignal() = default;
    using BaseUISignal::BaseUISignal;
};

/// A frame or popup is gone.
struct HideWindowUISignal : BaseUISignal
{
    HideWindowUISignal() = default;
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
    ShowUINotification() = default;
    explicit ShowUINotification(std::string identifier) : BaseIdentifierSignal(std::move(identifier)) {}
};

/// Asks for that badge to go.
struct HideUINotification : BaseIdentifierSignal
{
    HideUINotification() = default;
    explicit HideUINotification(std::string identifier) : BaseIdentifierSignal(std::move(identifier)) {}
};

} // namespace nightlatch
