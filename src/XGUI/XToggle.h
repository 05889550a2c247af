#pragma once

#include "XGUI/Core/XPressable.h"

namespace nightlatch {

class XToggleGroup;

enum class ToggleState { Off, On };

/// Something that is on or off: a setting, a tab, an entry that opens. In a group it takes the others into account.
class XToggle final : public XPressable
{
public:
    XAction onToggledOff, onToggledOn;
    XActionBoolean onValueChanged; // with each switch
    StyleData<ToggleState> toggleStyle;

    bool isOn() const { return _isOn; }
    /// A group may refuse to switch off the only one that is on.
    void SetIsOn(bool isOn) { isOn ? ToggleOn() : ToggleOff(); }
    // The first two do nothing if it is so already. The argument leaves out onToggledOn or onToggledOff.
    void ToggleOn(bool dontExecuteOnToggledAction);
    void ToggleOn() { ToggleOn(false); }
    void ToggleOff(bool dontExecuteOnToggledAction);
    void ToggleOff() { ToggleOff(false); }
    void Toggle(bool dontExecuteOnToggledAction)
    {
        _isOn ? ToggleOff(dontExecuteOnToggledAction) : ToggleOn(dontExecuteOnToggledAction);
    }
    void Toggle() { Toggle(false); }

    XToggleGroup* toggleGroup() const { return _toggleGroup.get(); }
    /// None leaves the present one.
    void SetToggleGroup(XToggleGroup* group);
    /// Then it is selected while it is on; see SetAutoSelectedState().
    void SetSynchronizeIsOnAsSelectedState(bool value) { Set(_synchronizeIsOnAsSelectedState, value); }

    void describe(Description& d);

protected:
    void onCreated() override;
    void onDestroyed() override;
    void OnPress() override { Toggle(); }
    void showState(float seconds) override;
    void ShowOwnState(bool instant) override;
    Color OwnTintOf(const Graphic& graphic) const override { return toggleStyle.TintOf(graphic); }

private:
    friend XToggleGroup;
    void Switch(bool isOn, bool dontExecuteOnToggledAction);

    bool autoResolveToggleGroupFromParent = false;
    Ref<XToggleGroup> _toggleGroup;
    bool _isOn = false;
    bool _synchronizeIsOnAsSelectedState = false;
};

} // namespace nightlatch
