#pragma once

#include "XGUI/Core/XPressable.h"
#include "engine/core/value.h"

namespace engine {
class Image;
class Text;
} // namespace engine

namespace nightlatch {

class SimpleClickHandler;
class XDropdownItemTemplate;

enum class DropdownState { Collapsed, Expanded };

/// Shows one of several options. A press opens the list of them; another one, a tap elsewhere, the back
/// button or the choice closes it.
class XDropdown final : public XPressable
{
public:
    struct OptionData
    {
        std::string text;
        Sprite image;
        Value custom; // for whoever made the option
        void describe(Description& d) { d.authored(NAMED(text, image)); }
    };

    // Each may be lacking but for the template and the viewport.
    Ref<Text> itemLabel;
    Ref<Image> itemImage;
    Ref<Object> itemPlaceholder;             // while nothing is selected
    Ref<XDropdownItemTemplate> itemTemplate; // copied for each option
    Ref<RectTransform> viewport;             // the list

    XAction onCollapsed, onExpanded;
    XActionInt onValueChanged; // with the index, -1 for none
    StyleData<DropdownState> dropdownStyle;

    XDropdown() { playPunchOnClick = false; }

    // ----------------------------------------------------------------------------------------------------- options
    const std::vector<OptionData>& options() const { return _options; }
    /// What is selected stays if there are enough of them.
    void SetOptions(std::vector<OptionData> options);
    void SetOptions(const std::vector<std::string>& texts);
    void AddOption(OptionData option) { _options.push_back(std::move(option)); }

    int selectedIndex() const { return _selectedIndex; }
    const OptionData* selectedOption() const;
    /// An index that no option has selects none: SetSelected(FindIndex("Deutsch")).
    void SetSelected(int index);
    void SetSelectedDontNotify(int index);
    // Of the first option that has it; -1 if there is none.
    int FindIndex(std::string_view text) const { return Find(&OptionData::text, text); }
    int FindIndex(const Sprite& image) const { return Find(&OptionData::image, image); }
    int FindIndexOfCustom(const Value& custom) const { return Find(&OptionData::custom, custom); }

    // -------------------------------------------------------------------------------------------------------- list
    bool isExpanded() const { return _isExpanded; }
    // The argument leaves out onExpanded or onCollapsed.
    void Expand(bool dontExecuteOnToggledAction = false);
    void Collapse(bool dontExecuteOnToggledAction = false);

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;
    void OnPress() override { _isExpanded ? Collapse() : Expand(); }
    void showState(float seconds) override;
    void ShowOwnState(bool instant) override;
    Color OwnTintOf(const Graphic& graphic) const override { return dropdownStyle.TintOf(graphic); }

private:
    template <class T>
    int Find(T OptionData::*member, const auto& value) const
    {
        for (std::size_t i = 0; i < _options.size(); ++i)
            if (_options[i].*member == value)
                return int(i);
        return -1;
    }
    int Existing(int index) const { return index >= 0 && index < int(_options.size()) ? index : -1; }
    void RefreshShownValue();
    void UpdateItemsList();
    void Block();

    std::vector<OptionData> _options;
    int _selectedIndex = -1;
    bool _isExpanded = false;
    bool _synchronizeIsExpandedAsSelectedState = false;
    Ref<Object> _blocker; // over all the rest while the list is open
    std::vector<Ref<XDropdownItemTemplate>> _items;
};

} // namespace nightlatch
