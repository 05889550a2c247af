#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Items/ItemEnums.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"
#include "engine/core/values.h"
#include "engine/tween/tween.h"
#include "engine/ui/pointer.h"

namespace nightlatch {

class IInput;
class IInventoryManager;
class IItemManager;

/// The tools at hand, in a corner. Folded, only the one in the hands is seen; a tap on it shows them all, and one
/// elsewhere folds them again.
class HUDQuickSlotContainer final : public ArchitectureBehaviour, public SelectHandler, public DeselectHandler
{
public:
    void Open() { Move(true); }
    void Close() { Move(false); }
    void onSelect() override {}
    void onDeselect() override { Close(); }
    /// Places the slots below it in rows, from the upper right corner leftwards.
    void SetLayout();

    Property<float> AnimOpenLevel; // from 0 while it is folded to 1
    Property<bool> IsOpen;

    void describe(Description& d);

protected:
    void onCreated() override { SetLayout(); }
    void onStarted() override;

private:
    void Move(bool isOpen);

    Vec2 itemSize{150, 150}, itemMargin{5, 5};
    int columns = 2;
    float animTime = 0.4f;
    bool isOpenWithKeys = false; // where there are no fingers to unfold it
    Tween _tween;
};

/// A tool at hand. It appears once the tool is in the backpack. Its key takes the tool without unfolding the others.
class HUDQuickSlot final : public ArchitectureBehaviour
{
public:
    nightlatch::ToolType ToolType() const { return toolType; } // None: empty hands
    HUDQuickSlotContainer& Container() const;

    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void OnPressed();
    void UpdateAnimation();
    bool IsInHands() const;

    Inject<IItemManager> itemManager;
    Inject<IInventoryManager> inventoryManager;
    Inject<IInput> input;

    nightlatch::ToolType toolType = nightlatch::ToolType::None;
    std::string keyAction; // by its name
    Vec2 _originalPosition;
};

} // namespace nightlatch
