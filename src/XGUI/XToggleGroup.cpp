/*
 * Decides which toggles of a set may be on, and tells listeners once a request has gone through.
 * Which ones are on is not stored but read from the toggles each time. Switching runs listeners
 * that may destroy toggles or the group itself, so references and lifetimes are taken before it
 * and checked after it.
 */
#include "XGUI/XToggleGroup.h"

#include "XGUI/XToggle.h"

namespace nightlatch {

void XToggleGroup::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(multipleSelect, canDeselect, onSelectionChanged));
    d.operation<&XToggleGroup::ClearSelections>();
}

std::vector<XToggle*> XToggleGroup::selectedToggles() const
{
    std::vector<XToggle*> selected;
    for (const Ref<XToggle>& toggle : _toggles)
        if (toggle && toggle->isOn())
            selected.push_back(toggle.get());
    return selected;
}

XToggle* XToggleGroup::selectedToggle() const
{
    for (const Ref<XToggle>& toggle : _toggles)
        if (toggle && toggle->isOn())
            return toggle.get();
    return nullptr;
}

void XToggleGroup::ClearSelections()
{
    // Goes through a copy, as listeners may add or remove toggles meanwhile.
    for (const Ref<XToggle>& toggle : std::vector(_toggles))
        if (toggle)
            toggle->Switch(false, false);
}

void XToggleGroup::RegsiterToggle(XToggle& toggle)
{
    // If A is on and B arrives switched on, B gives way without its onToggledOff. B is not in the
    // list yet, so canDeselect cannot refuse this.
    if (toggle.isOn() && !multipleSelect && selectedToggle())
        toggle.ToggleOff(true);
    _toggles.emplace_back(&toggle);
}

void XToggleGroup::UnregisterToggle(XToggle& toggle)
{
    std::erase(_toggles, &toggle);
}

void XToggleGroup::RequestToggleOn(XToggle& toggle, bool dontExecuteOnToggledAction)
{
    const Life lasts = life();
    const Ref<XToggle> next(&toggle);
    // Calls Switch() directly, past the canDeselect rule. If A is on and B is requested, A goes
    // off, B goes on, and onSelectionChanged comes once. A's onToggledOff runs whatever the
    // argument says.
    if (XToggle* const present = multipleSelect ? nullptr : selectedToggle())
        present->Switch(false, false);
    if (next)
        next->Switch(true, dontExecuteOnToggledAction);
    if (lasts)
        onSelectionChanged.Invoke();
}

void XToggleGroup::RequestToggleOff(XToggle& toggle, bool dontExecuteOnToggledAction)
{
    if (!multipleSelect && !canDeselect && selectedToggle() == &toggle)
        return;
    const Life lasts = life();
    toggle.Switch(false, dontExecuteOnToggledAction);
    if (lasts)
        onSelectionChanged.Invoke();
}

} // namespace nightlatch
