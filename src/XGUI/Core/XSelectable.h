#pragma once

#include "XGUI/Core/Style/StyleEntity.h"
#include "XGUI/Core/XAction.h"
#include "XGUI/Signals/UISignals.h"
#include "engine/ui/controls.h"

namespace nightlatch {

/// What the interface tells a control, by names that leave those of the actions free.
class XSelectableEvents : public Control,
                          public PointerEnterHandler,
                          public PointerExitHandler,
                          public SelectHandler,
                          public DeselectHandler
{
public:
    void onPointerDown(const Pointer& pointer) final { OnPointerDown(pointer); }
    void onPointerUp(const Pointer& pointer) final { OnPointerUp(pointer); }
    void onPointerEnter(const Pointer&) final { OnPointerEnter(); }
    void onPointerExit(const Pointer&) final { OnPointerExit(); }
    void onSelect() final { OnSelect(); }
    void onDeselect() final { OnDeselect(); }

protected:
    virtual void OnPointerDown(const Pointer& pointer) = 0;
    virtual void OnPointerUp(const Pointer& pointer) = 0;
    virtual void OnPointerEnter() = 0;
    virtual void OnPointerExit() = 0;
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};

/// A control of the interface. It looks as its state says: by its style, or without one lighter, darker or paler as a
/// whole. Each event has an action, also while the control can't be used; and while it can, the rest of the game hears
/// of each by a SelectableUISignal.
class XSelectable : public XSelectableEvents
{
public:
    XAction onPointerEnter, onPointerExitt;
    XAction onPointerDown, onPointerUp; // of a finger or the left button
    XAction onSelect, onDeselect;

    StyleData<SelectableState> style;

    /// What it looks like; see the switches below.
    SelectableState currentSelectionState() const;

    // Selected is what was pressed last, or with autoSelectedState off what selectedState says.
    void SetAutoSelectedState(bool value) { Set(_autoSelectedState, value); }
    void SetSelectedState(bool value) { Set(_selectedState, value); }
    bool selectedState() const { return _selectedState; }
    // Highlighted is what is under the pointer, and with autoHighlightState off also what highlightState says; but not
    // a control that is selected by selectedState, if overrideHighlightState is on.
    void SetAutoHighlightState(bool value) { Set(_autoHighlightState, value); }
    void SetHighlightState(bool value) { Set(_highlightState, value); }
    void SetOverrideHighlightState(bool value) { Set(_overrideHighlightState, value); }

    /// As if it had been pressed last.
    void Select();

    void describe(Description& d);

protected:
    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnPointerEnter() override;
    void OnPointerExit() override;
    void OnSelect() override;
    void OnDeselect() override;
    void onDisabled() override;
    void showState(float seconds) override;

    void DoStateTransition(SelectableState state, bool instant, bool force = false);
    void EvaluateAndTransitionToSelectionState();
    /// Another state of the control, such as on and off. Its look wins.
    virtual void ShowOwnState(bool /*instant*/) {}
    virtual Color OwnTintOf(const Graphic&) const { return {1, 1, 1, 1}; }
    /// Of what its look depends on.
    void Set(bool& field, bool value);

private:
    void FadeTint(const Object& part, Color tint, float seconds);

    bool _autoSelectedState = true, _selectedState = false, _overrideHighlightState = false;
    bool _autoHighlightState = true, _highlightState = false;
    bool _isPointerInside = false, _hasSelection = false;
};

} // namespace nightlatch
