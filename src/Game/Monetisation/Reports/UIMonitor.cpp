/*
 * Turns three UI signals into analytics events of the one type EventTypes::UI, which differ only
 * in their fields. Windows report themselves as the current screen, toasts are reported like
 * controls, and closing a window names the game view as the screen that follows. Nothing is kept
 * between signals, so each event is built from its signal alone.
 */
#include "Game/Monetisation/Reports/UIMonitor.h"

#include "Architecture/States/Binding.h"
#include "Backend/Analytics/IAnalytics.h"
#include "XGUI/Signals/UISignals.h"
#include "engine/core/enums.h"

namespace nightlatch {

void UIMonitor::describe(Description& d)
{
    d.mark(RegisterInState(this, everyStateButBoot));
    d.on<&UIMonitor::OnShowUIWindow>();
    d.on<&UIMonitor::OnHideUIWindow>();
    d.on<&UIMonitor::OnSelectableInteraction>();
}

void UIMonitor::OnShowUIWindow(const ShowWindowUISignal& signal)
{
    std::string name = signal.Name;
    // Lower case lets "RewardToast" match as well as "toast_reward"; unsigned char keeps
    // std::tolower defined for bytes above 127.
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    if (name.find("toast") != name.npos)
        _analytics->Report(
            EventTypes::UI,
            {{"selectable_name", signal.Name}, {"selectable_state", "showed"}, {"selectable_id", signal.Identifier}});
    else
        _analytics->Report(EventTypes::UI,
                           {{"screen_current_name", signal.Name}, {"screen_current_id", signal.Identifier}});
}

void UIMonitor::OnHideUIWindow(const HideWindowUISignal& signal)
{
    constexpr char game[] = "default-game-view";
    _analytics->Report(EventTypes::UI, {{"screen_current_name", game},
                                        {"screen_current_id", game},
                                        {"screen_previous_name", signal.Name},
                                        {"screen_previous_id", signal.Identifier}});
}

void UIMonitor::OnSelectableInteraction(const SelectableUISignal& signal)
{
    // Highlights are left out; every other state is reported.
    if (signal.State != SelectableState::Highlighted)
        _analytics->Report(EventTypes::UI, {{"selectable_name", signal.Name},
                                            {"selectable_state", textOf(signal.State)},
                                            {"selectable_id", signal.Identifier}});
}

} // namespace nightlatch
