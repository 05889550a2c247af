/*
 * Shows the selected option on the button itself and, while expanded, a list of all options.
 * SetOptions and SetSelected keep the index valid and refresh the button. Expand opens the
 * viewport, lays a blocker under the dropdown and fills the list with copies of the template;
 * Collapse undoes this except for the copies and the canvas, which are kept for the next time. A
 * press, the blocker, the back button, a chosen item and disabling all end in Collapse.
 */
#include "XGUI/XDropdown.h"

#include "XGUI/Utils/SimpleClickHandler.h"
#include "XGUI/Windows/BackButtonBridge.h"
#include "XGUI/XDropdownItemTemplate.h"
#include "engine/ui/image.h"

namespace nightlatch {

void XDropdown::describe(Description& d)
{
    XPressable::describe(d);
    d.authored(NAMED(itemLabel, itemImage, itemPlaceholder, itemTemplate, viewport));
    d.authored("options, selectedIndex, synchronizeIsExpandedAsSelectedState",
               {_options, _selectedIndex, _synchronizeIsExpandedAsSelectedState});
    d.authored(NAMED(onCollapsed, onExpanded, onValueChanged));
    d.authored("dropdownStyle", {dropdownStyle.entities});
    d.operation<&XDropdown::SetSelected, method<void(std::vector<OptionData>)>(&XDropdown::SetOptions)>();
}

void XDropdown::onEnabled()
{
    // The template is only the original for the copies, so it stays hidden itself.
    if (itemTemplate)
        itemTemplate->object().setActive(false);
    if (viewport)
        viewport->object().setActive(false);
    RefreshShownValue();
    XPressable::onEnabled();
}

void XDropdown::onDisabled()
{
    Collapse();
    XPressable::onDisabled();
}

// ------------------------------------------------------------------------------------------------------------- options

void XDropdown::SetOptions(std::vector<OptionData> options)
{
    _options = std::move(options);
    // The cast matters: compared as unsigned, -1 would count as too large. With index 3, a list of
    // four keeps the index without a notification, even if another option now stands there; a list
    // of two selects none and reports -1.
    if (_selectedIndex < int(_options.size()))
        RefreshShownValue();
    else
        SetSelected(-1);
    if (_isExpanded)
        UpdateItemsList();
}

void XDropdown::SetOptions(const std::vector<std::string>& texts)
{
    std::vector<OptionData> options;
    for (const std::string& text : texts)
        options.push_back({text, {}, {}});
    SetOptions(std::move(options));
}

const XDropdown::OptionData* XDropdown::selectedOption() const
{
    return Existing(_selectedIndex) < 0 ? nullptr : &_options[std::size_t(_selectedIndex)];
}

void XDropdown::SetSelected(int index)
{
    const int before = _selectedIndex;
    SetSelectedDontNotify(index);
    // Compared after the index was checked: with three options, SetSelected(7) reports -1 if 1 was
    // selected, and nothing if none was.
    if (_selectedIndex != before)
        onValueChanged.Invoke(_selectedIndex);
}

void XDropdown::SetSelectedDontNotify(int index)
{
    _selectedIndex = Existing(index);
    RefreshShownValue();
}

void XDropdown::RefreshShownValue()
{
    const OptionData* const option = selectedOption();
    ShowOption(option, itemLabel.get(), itemImage.get());
    if (itemPlaceholder)
        itemPlaceholder->setActive(!option);
}

// ---------------------------------------------------------------------------------------------------------------- list

void XDropdown::Expand(bool dontExecuteOnToggledAction)
{
    if (_isExpanded || !viewport || !itemTemplate)
        return;
    _isExpanded = true;
    viewport->object().setActive(true);
    Block();
    // One above the popups, so an open list inside a popup is closed before the popup. Returning
    // true claims the press.
    BackButtonBridge::Instance().AddListener(
        *this, [this] { return Collapse(), true; }, BackButtonBridge::POPUP + 1);
    UpdateItemsList();
    // Comes after _isExpanded has changed, because the style shown is chosen from it.
    showState(0.1f);
    if (!dontExecuteOnToggledAction)
        onExpanded.Invoke();
}

void XDropdown::Collapse(bool dontExecuteOnToggledAction)
{
    // Makes the call harmless on a closed list; onDisabled relies on this.
    if (!_isExpanded)
        return;
    _isExpanded = false;
    BackButtonBridge::Instance().RemoveListener(*this);
    if (viewport)
        viewport->object().setActive(false);
    if (Canvas* const canvas = find<Canvas>())
        canvas->overridesSorting = false;
    if (_blocker) {
        _blocker->setActive(false);
        _blocker->destroy();
    }
    showState(0.1f);
    if (!dontExecuteOnToggledAction)
        onCollapsed.Invoke();
}

/// Raises the dropdown above the rest of the interface, and puts something in between that closes it.
void XDropdown::Block()
{
    Canvas* canvas = find<Canvas>();
    // A canvas that is already there keeps its own sort order. One added here gets 30000, which
    // puts the blocker at 29999: above what is sorted lower, but below the list.
    if (!canvas) {
        canvas = &object().add<Canvas>();
        canvas->sortOrder = 30000;
    }
    canvas->overridesSorting = true;

    Object& blocker = Object::create("#Dropdown.Blocker", &canvas->root().object());
    RectTransform& rect = blocker.add<RectTransform>();
    rect.setAnchors({0, 0}, {1, 1});
    rect.setSizeDelta({0, 0});
    rect.setAnchoredPosition({0, 0});
    Canvas& below = blocker.add<Canvas>();
    below.overridesSorting = true;
    below.sortOrder = canvas->sortOrder - 1;
    // Fully transparent, so the blocker takes up the whole root canvas without being seen.
    blocker.add<Image>().color = {0, 0, 0, 0};
    blocker.add<SimpleClickHandler>().onClick.connect(*this, [this] { Collapse(); });
    _blocker = &blocker;
}

// Runs at each Expand, so options from AddOption appear at the next opening. Copies are reused and
// not removed: with five copies and three options, the last two are switched off.
void XDropdown::UpdateItemsList()
{
    Object& original = itemTemplate->object();
    while (_items.size() < _options.size())
        _items.emplace_back(original.clone(original.parent()).find<XDropdownItemTemplate>());
    for (std::size_t i = 0; i < _items.size(); ++i) {
        if (!_items[i])
            continue;
        _items[i]->object().setActive(i < _options.size());
        if (i < _options.size())
            _items[i]->Bind(*this, _options[i], int(i));
    }
}

void XDropdown::showState(float seconds)
{
    // Done before the base class shows the state, so that the selected look already matches the
    // list.
    if (_synchronizeIsExpandedAsSelectedState)
        SetSelectedState(_isExpanded);
    XPressable::showState(seconds);
}

void XDropdown::ShowOwnState(bool instant)
{
    dropdownStyle.DoStateTransition(*this, _isExpanded ? DropdownState::Expanded : DropdownState::Collapsed, instant,
                                    instant);
}

} // namespace nightlatch
