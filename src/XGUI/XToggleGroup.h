#pragma once

#include "XGUI/Core/XAction.h"

namespace nightlatch {

class XToggle;

/// Toggles that belong together, such as the tabs of a window. Only one of them is on, unless multipleSelect says
/// otherwise.
class XToggleGroup final : public Component
{
public:
    bool multipleSelect = false;
    bool canDeselect = false; // whether the only one that is on can be switched off
    XAction onSelectionChanged;

    /// In the order in which they came.
    const std::vector<Ref<XToggle>>& toggles() const { return _toggles; }
    std::vector<XToggle*> selectedToggles() const;
    /// The first one that is on, or none.
    XToggle* selectedToggle() const;
    /// Switches each of them off, and tells so, also those that were off.
    void ClearSelections();

    void describe(Description& d);

private:
    friend XToggle;
    void RegsiterToggle(XToggle& toggle);
    void UnregisterToggle(XToggle& toggle);
    void RequestToggleOn(XToggle& toggle, bool dontExecuteOnToggledAction);
    void RequestToggleOff(XToggle& toggle, bool dontExecuteOnToggledAction);

    std::vector<Ref<XToggle>> _toggles;
};

} // namespace nightlatch
