/*
 * Opens the backpack, frames, the pause popup and the skill tree from keys, the back button or a
 * click. The key handlers register when they start, and refuse to open anything while a window or
 * a minigame has the player's attention. Closing is not held back by that check, so the key that
 * opened something can also put it away. The pause button instead waits at the end of the back
 * button's listeners.
 */
#include "Game/UI/HUD/HUDOpeners.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Architecture/States/GameStateManager.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Variables/Global.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/UI/Base/ShowButtons.h"
#include "XGUI/Names/XFrameNames.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Utils/SimpleClickHandler.h"
#include "XGUI/Windows/BackButtonBridge.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/input/input.h"
#include "engine/ui/image.h"

namespace nightlatch {

namespace {

/// Behind a window, or while he works at a lock, no key opens another one.
bool IsBusy()
{
    return the<Actions>().isPaused("Default") || the<Frame>().timeScale == 0 ||
           Global().PlayerState.get() == PlayerState::Minigame;
}

} // namespace

void InventoryButtonHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(barFill));
}

void InventoryButtonHandler::onStarted()
{
    _inventoryManager->ItemsWeight().observe(*this, [this](int weight) { SetBarFill(weight); });
    // Without an input player the bar still works, but no key is listened to.
    if (InputPlayer* const player = _input->player())
        player->onPressed(InputConsts::Action::Default::OpenInventory, *this, [this] { OnOpenInventory(); });
}

void InventoryButtonHandler::SetBarFill(int itemsWeight)
{
    // The capacity is read when the weight changes, not followed by itself. A weight of 15 with
    // room for 60 fills 0.25; no capacity leaves the bar empty.
    const int capacity = _savegameManager->Player()->BackpackCapacity();
    barFill->fillAmount = capacity > 0 ? float(itemsWeight) / float(capacity) : 0;
}

void InventoryButtonHandler::OnOpenInventory()
{
    // Comes before IsBusy(), so that the key can still hide the backpack while other keys are held
    // back.
    if (_backpack)
        return _backpack->Hide();
    if (!IsBusy())
        XPopup::Create(*this, XPopupNames::Backpack)
            .OnCreated([this](XPopup& popup) { _backpack = &popup; })
            .AddToQueue();
}

void FrameShownByKey::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(action));
}

void FrameShownByKey::onStarted()
{
    const InputAction* const known = _input->GetActionBinding(action).action;
    InputPlayer* const player = _input->player();
    // An action name without a binding gets no listener, and the frame then opens by its button
    // alone.
    if (known && player)
        player->onPressed(known->id, *this, [this] {
            // The show button must be on this same object, as it is used unchecked.
            SimpleFrameShowButton& button = *find<SimpleFrameShowButton>();
            if (button.IsShown())
                BackButtonBridge::Instance().Execute(); // what lies over it goes first
            else if (object().isActiveInHierarchy() && !IsBusy())
                button.OnClick();
        });
}

void PauseButton::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.operation<&PauseButton::Show>();
}

void PauseButton::onStarted()
{
    const auto show = [this] {
        Show();
        return true;
    };
    // LOW lets other listeners, such as the one of the objectives sheet, come before the pause
    // popup.
    BackButtonBridge::Instance().AddListener(*this, show, BackButtonBridge::LOW);
}

void PauseButton::Show()
{
    // The exchange marks the popup as coming and tells whether it was already, so a second press
    // before it is created does nothing. It is not reached during a scene change, so a refused
    // call does not leave the mark set.
    if (GameStateManager::Instance()->IsChangingScene() || std::exchange(_isComing, true))
        return;
    const auto onCreated = [this](XPopup& popup) {
        // Cleared once the popup exists, not when it closes; the mark covers only the time until
        // its creation.
        _isComing = false;
        // Whoever clicks beside it wants something else on the screen, and his mouse for it.
        popup.overlayToHideOnClick->find<SimpleClickHandler>()->onClick.connect(
            *this, [] { the<Input>().lockPointer(false); });
    };
    // In a queue of its own, so that its questions come while it is there.
    XPopup::Create(*this, XPopupNames::Pause).OnCreated(onCreated).AddToSeparateQueue();
}

void SkillTreeOpener::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.operation<&SkillTreeOpener::OnClick>();
}

void SkillTreeOpener::OnClick()
{
    // Nothing waits for the frame, so the task is left to run by itself.
    XFrameContainer::Default()->ShowFrame(XFrameNames::SkillTree).detach();
}

} // namespace nightlatch
