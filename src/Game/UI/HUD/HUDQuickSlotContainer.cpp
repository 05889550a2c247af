/*
 * Lays out the tool buttons as a grid in a corner and moves them between folded and unfolded. The
 * container owns the open state and a level from 0 to 1 driven by a tween; the slots listen to
 * that level and derive their place, size and opacity from it. A slot reads its place in the grid
 * when it starts, so the layout has to be done before that. Taps fold and unfold the container,
 * while a slot's key goes straight to the inventory.
 */
#include "Game/UI/HUD/HUDQuickSlotContainer.h"

#include "Architecture/Input/IInput.h"
#include "Data/Items/Item.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/UI/HUD/HUDButtonBase.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/input.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointers.h"
#include "engine/ui/touch_controls.h"

#include <algorithm>

namespace nightlatch {

// ----------------------------------------------------------------------------------------------------------- container

void HUDQuickSlotContainer::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(itemSize, itemMargin, columns, animTime, isOpenWithKeys));
    d.runtime(NAMED(AnimOpenLevel, IsOpen));
    d.operation<&HUDQuickSlotContainer::Open>();
    d.operation<&HUDQuickSlotContainer::Close>();
}

void HUDQuickSlotContainer::SetLayout()
{
    std::vector<HUDQuickSlot*> slots = object().allBelow<HUDQuickSlot>();
    if (the<Input>().isMobile) // in the corner, a finger's second tap hits it: empty hands do no harm
        std::ranges::stable_partition(slots,
                                      [](const HUDQuickSlot* slot) { return slot->ToolType() == ToolType::None; });
    int i = 0;
    for (HUDQuickSlot* const slot : slots) {
        // With two columns and the default sizes, i = 3 gets cell (1, 1) and lies at (-155, -155)
        // from the corner, i = 0 in the corner itself. columns must not be 0.
        const Vec2 cell{float(i % columns), float(i / columns)};
        RectTransform& rect = *slot->find<RectTransform>();
        rect.setAnchors({1, 1}, {1, 1});
        rect.setPivot({1, 1});
        rect.setSizeDelta(itemSize);
        rect.setAnchoredPosition((itemSize + itemMargin) * cell * -1.f);
        ++i;
    }
}

void HUDQuickSlotContainer::onStarted()
{
    // State and level are set together without a tween, so an Open() that follows finds nothing to
    // do.
    if (isOpenWithKeys && !the<Input>().isMobile) { // from the first picture on
        IsOpen.set(true);
        AnimOpenLevel.set(1);
    }
}

void HUDQuickSlotContainer::Move(bool isOpen)
{
    if (IsOpen.get() == isOpen)
        return;
    IsOpen.set(isOpen);
    // The old tween must go first, or two would write the level. A turn halfway starts from the
    // level reached and takes its share of the time: 0.25 to 1 needs 0.4 * 0.75 = 0.3.
    _tween.kill();
    const float to = isOpen ? 1 : 0, from = AnimOpenLevel.get();
    _tween = tween(*this, change(*this, from, to, [this](float level) { AnimOpenLevel.set(level); }),
                   animTime * std::abs(to - from));
}

// ---------------------------------------------------------------------------------------------------------------- slot

void HUDQuickSlot::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(toolType, keyAction));
}

HUDQuickSlotContainer& HUDQuickSlot::Container() const
{
    return *object().findAbove<HUDQuickSlotContainer>();
}

bool HUDQuickSlot::IsInHands() const
{
    return itemManager->CurrentlyInUseTool().get() == toolType;
}

void HUDQuickSlot::onStarted()
{
    _originalPosition = find<RectTransform>()->anchoredPosition();
    TouchButton& button = find<HUDButtonBase>()->Button();
    button.pressed.connect(*this, [this] { OnPressed(); });
    if (const InputAction* const action = input->GetActionBinding(keyAction).action)
        input->player()->onPressed(action->id, *this, [this] {
            // A key does not pass through the button, so a stopped game or an inactive slot has to
            // be ruled out here.
            if (the<Frame>().timeScale > 0 && object().isActiveInHierarchy())
                inventoryManager->SelectTool(toolType);
        });

    const auto isTool = [this](const ModelPtr<Item>& item) {
        return item->type.get() == ItemType::Tool && item->toolType.get() == toolType;
    };
    const auto& items = inventoryManager->Items();
    if (std::ranges::any_of(items, isTool))
        button.setVisible(true);
    else
        items.onAdd(*this, [this, isTool, &button](std::size_t, const ModelPtr<Item>& item) {
            if (!isTool(item))
                return;
            // UpdateAnimation() leaves the canvas group alone while the button is hidden, so it
            // has to run again after this.
            button.setVisible(true);
            UpdateAnimation();
        });

    itemManager->CurrentlyInUse().observe(*this, [this](const Ref<IItemController>&) {
        find<HUDButtonBase>()->SetIsOn(IsInHands());
        UpdateAnimation();
    });
    Container().AnimOpenLevel.onChange(*this, [this](float) { UpdateAnimation(); });
}

void HUDQuickSlot::OnPressed()
{
    object().setSiblingIndex(object().parent()->children().size()); // above those that come out from under it
    if (!Container().IsOpen.get()) {
        Container().Open();
        return the<Pointers>().select(&Container().object()); // until a finger comes down elsewhere
    }
    if (!IsInHands())
        inventoryManager->SelectTool(toolType);
    Container().Close();
    // Should this reach the container as onDeselect(), its Close() finds it folded already and
    // returns.
    the<Pointers>().select(nullptr);
}

void HUDQuickSlot::UpdateAnimation()
{
    const float level = std::clamp(Container().AnimOpenLevel.get(), 0.f, 1.f);
    const bool isSelected = IsInHands();
    const float shown = isSelected ? 1 : level;
    // At level 0 all slots lie in the corner; at 0.5 one from (-155, -155) is at (-77.5, -77.5).
    // The one in the hands moves too, but keeps its full size.
    find<RectTransform>()->setAnchoredPosition(_originalPosition * level);
    object().setLocalScale({shown, shown, shown});
    if (!find<HUDButtonBase>()->Button().isVisible())
        return;
    CanvasGroup& group = *find<CanvasGroup>();
    group.alpha = shown;
    // Slots that have nearly vanished let taps through; the one in the hands takes them at any
    // level.
    group.blocksPointer = isSelected || level > 0.1f;
}

} // namespace nightlatch
