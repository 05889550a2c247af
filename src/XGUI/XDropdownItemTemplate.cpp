/*
 * Fills one line of a dropdown's list and lets a click on it choose the option. ShowOption also
 * serves the dropdown itself, for the option it shows while closed.
 */
#include "XGUI/XDropdownItemTemplate.h"

#include "XGUI/XToggle.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace nightlatch {

void XDropdownItemTemplate::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(toggle, label, image));
}

void XDropdownItemTemplate::Bind(XDropdown& dropdown, const XDropdown::OptionData& data, int index)
{
    ShowOption(&data, label.get(), image.get());
    if (!toggle)
        return;
    toggle->SetIsOn(index == dropdown.selectedIndex());
    toggle->onClick.SetAction(dropdown, [&dropdown, index] {
        // Closed first, so onCollapsed comes before onValueChanged and its listeners find the list
        // shut.
        dropdown.Collapse();
        dropdown.SetSelected(index);
    });
}

void ShowOption(const XDropdown::OptionData* option, Text* label, Image* image)
{
    if (label) {
        // Without an option, or with an empty text, the label is switched off and keeps its old
        // text.
        label->setEnabled(option && !option->text.empty());
        if (label->isEnabled())
            label->text = option->text;
    }
    if (image) {
        image->setEnabled(option && option->image);
        if (image->isEnabled())
            image->sprite = option->image;
    }
}

} // namespace nightlatch
