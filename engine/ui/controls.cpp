#include "engine/ui/controls.h"

#include "engine/core/runtime.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/pointers.h"
#include "engine/ui/text.h"

namespace engine {

// ------------------------------------------------------------------------------------------------------------- control

void Control::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(background, interactable));
    d.operation<&Control::setInteractable>();
}

void Control::setInteractable(bool allowed)
{
    if (interactable == allowed)
        return;
    interactable = allowed;
    if (!allowed && the<Pointers>().selected() == &object())
        the<Pointers>().select(nullptr);
    showState(0.1f);
}

void Control::onPointerDown(const Pointer& pointer)
{
    isPressed = pointer.isPrimary() && isInteractable();
    showState(0.1f);
}

void Control::onPointerUp(const Pointer&)
{
    isPressed = false;
    showState(0.1f);
}

void Control::showState(float seconds)
{
    if (!background)
        background = find<Graphic>();
    if (!background)
        return;
    constexpr Color normal{1, 1, 1, 1}, dark{0.8f, 0.8f, 0.8f, 1}, pale{0.8f, 0.8f, 0.8f, 0.5f};
    background->fadeTint(!isInteractable() ? pale : isPressed ? dark : normal, seconds);
}

// -------------------------------------------------------------------------------------------------------------- button

void Button::describe(Description& d)
{
    Control::describe(d);
    d.authored(NAMED(onClick));
}

void Button::onPointerClick(const Pointer& pointer)
{
    if (pointer.isPrimary())
        onSubmit();
}

void Button::onSubmit()
{
    if (isInteractable())
        onClick.invoke();
}

// -------------------------------------------------------------------------------------------------------------- toggle

void Toggle::describe(Description& d)
{
    Control::describe(d);
    d.authored("isOn, mark, onChange", {on, mark, onChange});
}

void Toggle::onEnabled()
{
    Control::onEnabled();
    if (mark)
        mark->setActive(on);
}

void Toggle::setOn(bool isOn)
{
    if (on == isOn)
        return;
    on = isOn;
    if (mark)
        mark->setActive(on);
    onChange.invoke(on);
}

void Toggle::onPointerClick(const Pointer& pointer)
{
    if (pointer.isPrimary())
        onSubmit();
}

void Toggle::onSubmit()
{
    if (isInteractable())
        setOn(!on);
}

// -------------------------------------------------------------------------------------------------------------- slider

void Slider::describe(Description& d)
{
    Control::describe(d);
    d.authored("minValue, maxValue, isWhole, value, fill, handle, onChange",
               {minValue, maxValue, isWhole, current, fill, handle, onChange});
}

void Slider::onEnabled()
{
    Control::onEnabled();
    show();
}

void Slider::setValue(float value)
{
    value = clamp(isWhole ? std::nearbyint(value) : value, minValue, std::max(minValue, maxValue));
    if (current == value)
        return;
    current = value;
    show();
    onChange.invoke(value);
}

void Slider::show()
{
    if (fill)
        fill->fillAmount = share();
    if (handle) {
        handle->setAnchors({share(), handle->anchorMin().y}, {share(), handle->anchorMax().y});
        handle->setAnchoredPosition({0, handle->anchoredPosition().y});
    }
}

void Slider::take(const Pointer& pointer)
{
    RectTransform* const bar = find<RectTransform>();
    if (!bar || !pointer.isPrimary() || !isInteractable())
        return;
    const Rect r = bar->rect();
    if (r.width > 0)
        setValue(lerp(minValue, maxValue, clamp((bar->toLocal(pointer.position).x - r.x) / r.width, 0.f, 1.f)));
}

void Slider::onPointerDown(const Pointer& pointer)
{
    take(pointer);
    Control::onPointerDown(pointer);
}

void Slider::onDrag(const Pointer& pointer) { take(pointer); }

// ------------------------------------------------------------------------------------------------------------ dropdown

void Dropdown::describe(Description& d)
{
    Control::describe(d);
    d.authored("options, value, label, list, item, onChange", {options, chosen, label, list, item, onChange});
}

void Dropdown::onEnabled()
{
    Control::onEnabled();
    if (item)
        item->setActive(false);
    close();
    show();
}

void Dropdown::onDisabled()
{
    close();
    Control::onDisabled();
}

void Dropdown::setOptions(std::vector<std::string> texts)
{
    options = std::move(texts);
    close();
    chosen = std::min(chosen, int(options.size()) - 1);
    show();
}

void Dropdown::setValue(int value)
{
    value = value >= 0 && value < int(options.size()) ? value : -1;
    if (chosen == value)
        return;
    chosen = value;
    show();
    onChange.invoke(value);
}

void Dropdown::show()
{
    if (label)
        label->text = chosen >= 0 && chosen < int(options.size()) ? options[std::size_t(chosen)] : "";
}

void Dropdown::open()
{
    if (!list || !item || isOpen() || !isInteractable())
        return;
    while (items.size() < options.size())
        items.emplace_back(&item->clone(item->parent()));
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (!items[i])
            continue;
        items[i]->setActive(i < options.size());
        if (i >= options.size())
            continue;
        if (Text* text = items[i]->findBelow<Text>())
            text->text = options[i];
        if (Button* button = items[i]->findBelow<Button>()) {
            button->onClick.disconnectAll();
            button->onClick.connect(*this, [this, i] {
                close();
                setValue(int(i));
            });
        }
    }
    list->setActive(true);
    the<Pointers>().select(&object());
}

void Dropdown::close()
{
    if (list)
        list->setActive(false);
}

void Dropdown::onPointerClick(const Pointer& pointer)
{
    if (pointer.isPrimary())
        isOpen() ? close() : open();
}

} // namespace engine
