#pragma once

#include "XGUI/XDropdown.h"

namespace nightlatch {

class XToggle;

/// A line in the list of a dropdown.
class XDropdownItemTemplate final : public Component
{
public:
    Ref<XToggle> toggle; // on for the option that is selected
    Ref<Text> label;
    Ref<Image> image;

    void Bind(XDropdown& dropdown, const XDropdown::OptionData& data, int index);
    void describe(Description& d);
};

/// Shows what an option has, and switches the others off.
void ShowOption(const XDropdown::OptionData* option, Text* label, Image* image);

} // namespace nightlatch
