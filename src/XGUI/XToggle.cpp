/*
 * Gives an element an on/off state, with every change ending in Switch(). The public calls only
 * find out whether a change is due; with a group they pass the wish on, and the group calls
 * Switch() on this toggle and perhaps on others, or refuses.
 */
#include "XGUI/XToggle.h"

#include "XGUI/XToggleGroup.h"

namespace nightlatch {

void XToggle::describe(Description& d)
{
    XPressable::describe(d);
    d.authored("autoResolveToggleGroupFromParent, toggleGroup, isOn, synchronizeIsOnAsSelectedState",
               {autoResolveToggleGroupFromParent, _toggleGroup, _isOn, _synchronizeIsOnAsSelectedState});
    d.authored(NAMED(onToggledOff, onToggledOn, onValueChanged));
    d.authored("toggleStyle", {toggleStyle.entities});
    d.operation<&XToggle::SetIsOn, &XToggle::SetToggleGroup, &XToggle::SetSynchronizeIsOnAsSelectedState,
                method<void()>(&XToggle::ToggleOn), method<void(bool)>(&XToggle::ToggleOn),
                method<void()>(&XToggle::ToggleOff), method<void(bool)>(&XToggle::ToggleOff),
                method<void()>(&XToggle::Toggle), method<void(bool)>(&XToggle::Toggle)>();
}

void XToggle::onCreated()
{
    if (autoResolveToggleGroupFromParent) {
        // This replaces a group named in content, even if none is found above.
        _toggleGroup = object().findAbove<XToggleGroup>();
        if (!_toggleGroup)
            logWarning("Couldn't find XToggleGroup in parent for " + object().name, object().name);
    }
    // Registered directly, because SetToggleGroup() would return early: the group is already the
    // present one.
    if (_toggleGroup)
        _toggleGroup->RegsiterToggle(*this);
}

void XToggle::onDestroyed()
{
    SetToggleGroup(nullptr);
}

void XToggle::SetToggleGroup(XToggleGroup* group)
{
    if (_toggleGroup == group)
        return;
    if (_toggleGroup)
        _toggleGroup->UnregisterToggle(*this);
    // Set before registering, since RegsiterToggle() may switch this toggle off, and that request
    // has to go to the new group.
    _toggleGroup = group;
    if (group)
        group->RegsiterToggle(*this);
}

void XToggle::ToggleOn(bool dontExecuteOnToggledAction)
{
    if (_isOn)
        return;
    if (_toggleGroup)
        _toggleGroup->RequestToggleOn(*this, dontExecuteOnToggledAction);
    else
        Switch(true, dontExecuteOnToggledAction);
}

void XToggle::ToggleOff(bool dontExecuteOnToggledAction)
{
    if (!_isOn)
        return;
    if (_toggleGroup)
        _toggleGroup->RequestToggleOff(*this, dontExecuteOnToggledAction);
    else
        Switch(false, dontExecuteOnToggledAction);
}

void XToggle::Switch(bool isOn, bool dontExecuteOnToggledAction)
{
    // A listener of onValueChanged may destroy this toggle. The local copy can still be asked
    // afterwards, before another member is touched.
    const Life lasts = life();
    // Set before anything is shown or invoked, so that listeners which read isOn() get the new
    // value.
    _isOn = isOn;
    showState(0.1f);
    onValueChanged.Invoke(isOn);
    if (lasts && !dontExecuteOnToggledAction)
        (isOn ? onToggledOn : onToggledOff).Invoke();
}

void XToggle::showState(float seconds)
{
    // Brought up to date first, so that the base class shows the state with the selection already
    // right.
    if (_synchronizeIsOnAsSelectedState)
        SetSelectedState(_isOn);
    XPressable::showState(seconds);
}

void XToggle::ShowOwnState(bool instant)
{
    toggleStyle.DoStateTransition(*this, _isOn ? ToggleState::On : ToggleState::Off, instant, instant);
}

} // namespace nightlatch
