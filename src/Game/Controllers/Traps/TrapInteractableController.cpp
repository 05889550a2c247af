/*
 * Connects a trap to the openable below it, so that disarming a camera works by opening a lock.
 * The trap arrives through the model property of the trap controller, and Bind runs for each one
 * that is set. Prompts and interaction are then passed on to the openable, as long as the trap is
 * a camera that is still armed.
 */
#include "Game/Controllers/Traps/TrapInteractableController.h"

#include "Data/Interactions/InteractionName.h"
#include "Data/World/Openable.h"
#include "Data/World/Trap.h"
#include "Game/Controllers/Interactions/OpenableInteractableController.h"
#include "Game/Interfaces/Interactions/ISelectionProvider.h"
#include "Game/Interfaces/World/ITrapController.h"
#include "engine/scene/object.h"

namespace nightlatch {

void TrapInteractableController::onCreated()
{
    InteractableController::onCreated();
    _trapController = find<ITrapController>();
}

void TrapInteractableController::onStarted()
{
    InteractableController::onStarted();
    // This must come before the observer below, because Bind needs the openable to attach the
    // lock.
    _openableSubInteractor = object().findBelow<OpenableInteractableController>();
    if (_trapController)
        _trapController->ModelProperty().observe(*this, [this](const ModelPtr<nightlatch::Trap>& trap) {
            // Clearing comes before the null test, so a trap that was taken away can't change the
            // highlight any more.
            _trapChanges.clear();
            if (trap)
                Bind(*trap);
        });
}

void TrapInteractableController::Bind(nightlatch::Trap& trap)
{
    if (const ModelPtr<Openable> lock = trap.DisarmOpenable.Model(); lock && _openableSubInteractor) {
        // The lock state is read before Rebind and written back after it, so a camera that was
        // already disarmed stays so.
        const bool isArmed = lock->isLocked.get(); // he may have been here before
        _openableSubInteractor->Rebind(*lock, false);
        lock->isLocked.set(isArmed);
    }
    if (SelectionProvider())
        trap.IsDiscoveredHighlight.observe(_trapChanges, [this](bool isDiscovered) {
            // The provider is fetched again on each change instead of being kept from the test
            // above.
            if (ISelectionProvider* const selection = SelectionProvider())
                selection->SetHighlight(isDiscovered);
        });
}

ModelPtr<Trap> TrapInteractableController::Trap() const
{
    return _trapController ? _trapController->ModelProperty().get() : nullptr;
}

ModelPtr<Model> TrapInteractableController::GetDataModel() const
{
    return Trap();
}

InteractionInfo TrapInteractableController::GetInteractionInfo()
{
    const ModelPtr<nightlatch::Trap> trap = Trap();
    if (!trap)
        return {};
    // Floors show their name but offer no action, as there is nothing on them to disarm.
    if (trap->type.get() == TrapType::Crackable)
        return InteractionInfo::Disabled(InteractionIcon::None, InteractionName::None, trap->displayName);
    if (trap->IsDisarmed().get())
        return InteractionInfo::Disabled(InteractionIcon::None, InteractionName::Disarmed, trap->displayName);
    if (!_openableSubInteractor)
        return {};
    InteractionInfo info = _openableSubInteractor->GetInteractionInfo();
    // The requirement comes from the lock, so its text is replaced with one about disarming.
    if (info.skillRequirement)
        info.skillRequirement->learnText = "Interaction.learn_to_disarm";
    return info;
}

void TrapInteractableController::OnInteract()
{
    // This repeats the conditions itself and doesn't rely on the prompt having been disabled.
    const ModelPtr<nightlatch::Trap> trap = Trap();
    if (trap && trap->type.get() == TrapType::SecurityCamera && !trap->IsDisarmed().get() && _openableSubInteractor)
        _openableSubInteractor->OnInteract();
}

} // namespace nightlatch
