/*
 * Sends the player home when he reaches the exit, on foot or in the car he is driving. Whoever
 * enters the trigger is remembered and tried at once by GoHome, which holds all the reasons to
 * refuse. When one of those reasons may have passed, CheckAgain tries everybody still inside, so
 * he needn't leave and come back. Loot is settled just before the scene changes.
 */
#include "Game/Managers/Services/ExitToHideout.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateManager.h"
#include "Data/Items/Item.h"
#include "Data/Minimap/IBlip.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Utility/TagHelper.h"
#include "Data/Variables/Global.h"
#include "Game/Interfaces/Heist/HeistLoot.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Services/ILocationManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/physics/collider.h"

namespace nightlatch {

namespace {

// How long to wait after his hands are empty before looking at the exit again.
constexpr float lettingGo = 0.5f; // seconds

} // namespace

void ExitToHideout::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this, AutoBindingMode::SelfOnly));
    d.authored(NAMED(roadblock));
    d.computed<&ExitToHideout::IsBlocked>();
}

void ExitToHideout::onStarted()
{
    if (minimapManager) {
        IIconBlip& blip = minimapManager->CreateIconBlip();
        blip.attachedTo = &object();
        blip.icon = BlipIcon::Hideout;
        blip.keepFaced = blip.edgeClamped = true;
        _blip = &blip;
    }
    // Hidden before the police are watched below, so the way starts out open.
    if (roadblock)
        roadblock->setActive(false);
    Global().IsExitDisabled.onChange(*this, [this](bool) { CheckAgain(); });
    if (carManager)
        carManager->OccupiedCar().onChange(*this, [this](const Ref<ICarController>&) { CheckAgain(); });
    if (itemManager)
        itemManager->CurrentlyInUse().onChange(*this, [this](const Ref<IItemController>& held) {
            if (!held) // what was too heavy may lie on the ground, or soon in the trunk
                the<Frame>().after(lettingGo, *this, [this] { CheckAgain(); });
        });
    Global().PoliceState.observe(*this, [this](PoliceState state) {
        // On other difficulties the roadblock stays as it is. On Hard, any state but Searching
        // opens the way.
        if (Global().AIDifficulty.get() == AIDifficulty::Hard)
            SetBlocked(state == PoliceState::Searching);
    });
}

bool ExitToHideout::IsBlocked() const
{
    return roadblock && roadblock->isActive();
}

void ExitToHideout::SetBlocked(bool isBlocked)
{
    // Without a real change nothing is checked again, so a repeated state can't catch him twice.
    if (!roadblock || roadblock->isActive() == isBlocked)
        return;
    roadblock->setActive(isBlocked);
    if (_blip)
        _blip->enabled = !isBlocked;
    CheckAgain(); // whoever stands there is caught, or may pass
}

bool ExitToHideout::IsPlayer(const Collider& other) const
{
    if (other.object().tag == TagHelper::Player)
        return true;
    // A parked car in the trigger doesn't count: it must be the very one he occupies.
    const auto* const car = other.object().tag == TagHelper::Car ? other.object().findAbove<ICarController>() : nullptr;
    return car && carManager && carManager->OccupiedCar().get() == car;
}

void ExitToHideout::onTriggerEntered(Collider& other)
{
    // Kept even if GoHome refuses, since CheckAgain works from this list.
    _there.emplace_back(&other);
    GoHome(other);
}

void ExitToHideout::onTriggerLeft(Collider& other)
{
    // Colliders that have been destroyed are cleared out along the way.
    std::erase_if(_there, [&](const Ref<Collider>& somebody) { return !somebody || somebody == &other; });
}

void ExitToHideout::CheckAgain()
{
    // GoHome would only show the toast once more to somebody who is already standing there.
    if (Global().IsExitDisabled.get())
        return;
    // Goes through a copy, so the loop holds even if something GoHome sets off changes the list.
    for (const Ref<Collider>& somebody : std::vector(_there))
        if (somebody)
            GoHome(*somebody);
}

void ExitToHideout::GoHome(const Collider& who)
{
    // He and his car may both be in the trigger. Once the first has started the change, the second
    // must not settle the loot again.
    if (GameStateManager::Instance()->IsChangingScene())
        return;
    if (!IsPlayer(who))
        return;
    if (Global().IsExitDisabled.get()) {
        toastsManager->Info(LocalizedThing("General.exit_disabled"));
        return;
    }
    // Comes before the look at his hands, so he is caught whether or not he carries something
    // large.
    if (IsBlocked()) {
        signalBus->Fire(CaughtByPoliceSignal());
        return;
    }
    const Ref<IItemController> inHands = itemManager ? itemManager->CurrentlyInUse().get() : nullptr;
    if (const ModelPtr<Item> item = inHands ? inHands->Model() : nullptr;
        item && item->type.get() == ItemType::PickableLarge) {
        toastsManager->Warning(LocalizedThing("Toasts.put_item_in_trunk_first"));
        return;
    }
    // These managers are optional, and one that is absent is passed over.
    if (stolenItemsManager)
        stolenItemsManager->ApplyStolen();
    if (stolenMoneyManager)
        stolenMoneyManager->ApplyStolen();
    if (destroyedItemsManager)
        destroyedItemsManager->ApplyDestroyed();
    sceneDatabase->GoToHideout();
}

} // namespace nightlatch
