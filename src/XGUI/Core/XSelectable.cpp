/*
 * Keeps what pointer, selection and switches say about a control in flags, derives one state from
 * them and shows it. The event handlers set their flag first, then let the state be signalled and
 * shown, and raise their action last. The look comes from the style, then from the control's own
 * state; without style entities a tint is faded over its graphics as well.
 */
#include "XGUI/Core/XSelectable.h"

#include "Architecture/Signal/SignalBus.h"
#include "XGUI/XIdentifier.h"
#include "engine/ui/pointers.h"

namespace nightlatch {

namespace {

// Factors for a graphic's colour: a channel of 0.6 becomes 0.69 when lighter and 0.48 when darker,
// while paler also halves the alpha.
constexpr Color lighter{1.15f, 1.15f, 1.15f, 1}, darker{0.8f, 0.8f, 0.8f, 1}, paler{0.8f, 0.8f, 0.8f, 0.5f};

} // namespace

void XSelectable::describe(Description& d)
{
    Control::describe(d);
    d.authored(NAMED(onPointerEnter, onPointerExitt, onPointerDown, onPointerUp, onSelect, onDeselect));
    d.authored("style", {style.entities});
    d.authored("autoSelectedState, selectedState, overrideHighlightState, autoHighlightState, highlightState",
               {_autoSelectedState, _selectedState, _overrideHighlightState, _autoHighlightState, _highlightState});
    d.operation<&XSelectable::SetAutoSelectedState, &XSelectable::SetSelectedState,
                &XSelectable::SetOverrideHighlightState, &XSelectable::SetAutoHighlightState,
                &XSelectable::SetHighlightState, &XSelectable::Select>();
}

SelectableState XSelectable::currentSelectionState() const
{
    // The order of the tests is the precedence: a control that is not allowed looks disabled even
    // while it is pressed, and a pressed one never looks highlighted.
    if (!isAllowed())
        return SelectableState::Disabled;
    if (isPressed)
        return SelectableState::Pressed;
    const bool isSelected = _autoSelectedState ? _hasSelection : _selectedState;
    const bool isHighlighted = _isPointerInside || (!_autoHighlightState && _highlightState);
    // With autoSelectedState off, selectedState on and the pointer inside, the result is Selected
    // if overrideHighlightState is on, otherwise Highlighted. With autoSelectedState on, the
    // override has no effect.
    if (isHighlighted && !(isSelected && !_autoSelectedState && _overrideHighlightState))
        return SelectableState::Highlighted;
    return isSelected ? SelectableState::Selected : SelectableState::Normal;
}

void XSelectable::Set(bool& field, bool value)
{
    // The new value is stored before the state is derived from it. This way only the look changes;
    // no signal is fired.
    if (std::exchange(field, value) != value)
        showState(0.1f);
}

void XSelectable::Select()
{
    the<Pointers>().select(&object());
}

// -------------------------------------------------------------------------------------------------------------- events

void XSelectable::OnPointerDown(const Pointer& pointer)
{
    if (!pointer.isPrimary())
        return;
    if (isInteractable())
        Select();
    // Kept even when the control can't be used, so that it looks pressed if it becomes usable
    // while still held.
    isPressed = true;
    EvaluateAndTransitionToSelectionState();
    onPointerDown.Invoke();
}

void XSelectable::OnPointerUp(const Pointer& pointer)
{
    if (!pointer.isPrimary())
        return;
    isPressed = false;
    EvaluateAndTransitionToSelectionState();
    onPointerUp.Invoke();
}

void XSelectable::OnPointerEnter()
{
    _isPointerInside = true;
    EvaluateAndTransitionToSelectionState();
    onPointerEnter.Invoke();
}

void XSelectable::OnPointerExit()
{
    _isPointerInside = false;
    EvaluateAndTransitionToSelectionState();
    onPointerExitt.Invoke();
}

void XSelectable::OnSelect()
{
    _hasSelection = true;
    EvaluateAndTransitionToSelectionState();
    onSelect.Invoke();
}

void XSelectable::OnDeselect()
{
    _hasSelection = false;
    EvaluateAndTransitionToSelectionState();
    onDeselect.Invoke();
}

void XSelectable::onDisabled()
{
    // Otherwise the control could come back pressed, highlighted or selected when it is enabled
    // again.
    isPressed = _isPointerInside = _hasSelection = false;
    if (the<Pointers>().selected() == &object())
        the<Pointers>().select(nullptr);
}

// ---------------------------------------------------------------------------------------------------------------- look

void XSelectable::EvaluateAndTransitionToSelectionState()
{
    if (!isInteractable())
        return;
    const SelectableState state = currentSelectionState();
    if (const SignalBus* const bus = SignalBus::Instance())
        bus->Fire(SelectableUISignal(object().name, XIdentifier::NameOf(object()), state));
    DoStateTransition(state, false);
}

void XSelectable::showState(float seconds)
{
    // Zero or less also forces the transition, so a state that was already shown is applied again.
    // The length of a positive time goes no further than this.
    DoStateTransition(currentSelectionState(), seconds <= 0, seconds <= 0);
}

/// The control with all that is in it, but for other controls.
void XSelectable::FadeTint(const Object& part, Color tint, float seconds)
{
    // The control's tint and the graphic's own are multiplied, so 0.8 and 0.5 give 0.4.
    if (Graphic* const graphic = part.find<Graphic>())
        graphic->fadeTint(tint * OwnTintOf(*graphic), seconds);
    // A child that is a control is left out with all below it, as it shows its own state.
    for (const auto& child : part.children())
        if (!child->find<Control>())
            FadeTint(*child, tint, seconds);
}

void XSelectable::DoStateTransition(SelectableState state, bool instant, bool force)
{
    if (!object().isActiveInHierarchy())
        return; // it takes its look when it is enabled
    style.DoStateTransition(*this, state, instant, force);
    // Follows the style so that it can override what that has set.
    ShowOwnState(instant);
    if (style.entities.empty())
        FadeTint(object(),
                 state == SelectableState::Highlighted ? lighter
                 : state == SelectableState::Pressed   ? darker
                 : state == SelectableState::Disabled  ? paler
                                                       : Color{1, 1, 1, 1},
                 instant ? 0 : 0.1f);
}

} // namespace nightlatch
