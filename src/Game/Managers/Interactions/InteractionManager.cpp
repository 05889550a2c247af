/*
 * Keeps the list of interactables the player aims at, shows the prompt for the first of them and
 * passes his tap on to those that are enabled. A separate list of registered interactables answers
 * lookups by id, type or model, whether aimed at or not. Changes to the aimed list, the inventory,
 * the energy or the skills, as well as interaction signals, lead back to UpdateInteractionInfo,
 * which rebuilds the prompt from scratch. Initialize sets up the list, inventory and energy
 * subscriptions, and Dispose drops them.
 */
#include "Game/Managers/Interactions/InteractionManager.h"

#include "Architecture/States/Binding.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Variables/Global.h"
#include "Database/Model.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "Game/Interfaces/Interactions/ISelectionProvider.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Utils/Logger.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

#include <limits>

namespace nightlatch {

namespace {

bool IsInMinigame()
{
    return Global().PlayerState.get() == PlayerState::Minigame;
}

// The cast is to a reference, so an interactable that is not also an Owner makes it throw
// std::bad_cast.
std::string ClassNameOf(const IInteractable& interactable)
{
    return ConstDescribed(&dynamic_cast<const Owner&>(interactable)).type.name;
}

/// Why nothing happens.
LocalizedThing ReasonOf(const InteractionInfo& info)
{
    // A missing skill is named before a missing item; only when neither is the cause does the
    // interactable's own description serve as the reason.
    const auto& needed = info.skillRequirement;
    if (needed && !needed->skillRequirementMet)
        return "Toasts.no_required_skill";
    if (needed && !needed->requiredItemRequirementMet)
        return "Toasts.no_required_item";
    return info.description;
}

// Keeps the order of the list and leaves out references that have become null, so callers may use
// the results unchecked. They are plain pointers and do not keep the objects alive, so they should
// not be stored.
template <class Fits>
std::vector<IInteractable*> Find(const PropertyList<Ref<IInteractable>>& all, Fits fits)
{
    std::vector<IInteractable*> found;
    for (const Ref<IInteractable>& interactable : all)
        if (interactable && fits(*interactable))
            found.push_back(interactable.get());
    return found;
}

} // namespace

// ----------------------------------------------------------------------------------------------- what he aims at

void InteractionManager::Add(IInteractable& interactable)
{
    _interactables.add(&interactable);
    // Something disabled joins the list without being highlighted.
    if (interactable.IsEnabled())
        if (ISelectionProvider* const selection = interactable.SelectionProvider())
            selection->Select();
}

void InteractionManager::Remove(IInteractable& interactable)
{
    _interactables.remove(&interactable);
    // Deselects without asking IsEnabled, since the interactable may have been disabled after Add
    // selected it.
    if (ISelectionProvider* const selection = interactable.SelectionProvider())
        selection->Deselect();
}

void InteractionManager::Clear()
{
    // Works on a copy, so that a Deselect that changes the list cannot upset the loop.
    const auto interactables = _interactables.items();
    for (const Ref<IInteractable>& interactable : interactables)
        if (interactable)
            if (ISelectionProvider* const selection = interactable->SelectionProvider())
                selection->Deselect();
    _interactables.clear();
}

void InteractionManager::AddToFlashlight(IInteractable& interactable)
{
    _interactablesForFlashlight.add(&interactable);
}

// The prompt comes from the first interactable that still exists, even if it is disabled; then the
// prompt is empty, although a later one may be enabled. During a minigame none is picked, which
// empties the prompt too. The old hide callback is taken out of the field before it is called, so
// it runs only once.
void InteractionManager::UpdateInteractionInfo()
{
    IInteractable* top = nullptr;
    if (!IsInMinigame())
        for (const Ref<IInteractable>& interactable : _interactables)
            if (interactable) {
                top = interactable.get();
                break;
            }
    // First the old one goes: the new one may show the same panel.
    if (const auto hide = std::exchange(_onHideInfo, {}))
        hide();
    InteractionInfo info = top && top->IsEnabled() ? top->GetInteractionInfo() : InteractionInfo();
    // The hide callback is kept here for the next update and is moved out before the info itself
    // is moved into the property.
    _onHideInfo = std::move(info.onHideInfo);
    _currentInfo.set(std::move(info));
}

void InteractionManager::OnLearned()
{
    _currentInfo.set({}); // it may read the same, but the bar in it has become longer
    // The blank info above does not touch _onHideInfo, so the old prompt's callback still runs in
    // this update.
    UpdateInteractionInfo();
}

void InteractionManager::Interact()
{
    if (IsInMinigame())
        return;
    const auto interactables = _interactables.items(); // what is done with one may change the list
    for (const Ref<IInteractable>& interactable : interactables) {
        // Checked on each round, because handling an earlier interactable may have destroyed or
        // disabled this one.
        if (!interactable || !interactable->IsEnabled())
            continue;
        const InteractionInfo info = interactable->GetInteractionInfo();
        // A refusal is answered by the interactable's own onRefused if it has one, otherwise by a
        // toast, or by nothing if the reason is empty. The loop then goes on, so one refusal does
        // not keep the others from being used.
        if (info.state != InteractionState::Enabled) {
            if (info.onRefused)
                info.onRefused();
            else if (const std::string reason = ReasonOf(info); !reason.empty())
                _toastsManager->Warning(reason);
            continue;
        }
        // Read before the call, so that the error path need not touch an object that OnInteract
        // may have destroyed.
        const std::string name = ClassNameOf(*interactable);
        try {
            interactable->OnInteract();
        } catch (const std::exception& error) {
            Logger::Log(Channel::Architecture, Priority::Error, "{0}: {1}", {name, error.what()});
            // The original exception stays nested in the new one. Throwing also ends the loop, so
            // the interactables after this one are not reached.
            std::throw_with_nested(std::runtime_error("Interactable internal error (" + name + "): " + error.what()));
        }
    }
}

// ------------------------------------------------------------------------------------------ all that is in the scene

void InteractionManager::Register(IInteractable& interactable)
{
    // Registering twice has no effect, so the lookups do not return the same interactable twice.
    if (!_registered.contains(&interactable))
        _registered.add(&interactable);
}

void InteractionManager::Unregister(IInteractable& interactable)
{
    _registered.remove(&interactable);
}

std::vector<IInteractable*> InteractionManager::GetControllers(const StringName& id) const
{
    return Find(_registered, [&](const IInteractable& interactable) { return interactable.Id() == id; });
}

std::vector<IInteractable*> InteractionManager::GetControllers(InteractionType type) const
{
    return Find(_registered,
                [&](const IInteractable& interactable) { return interactable.GetInteractionType() == type; });
}

std::vector<IInteractable*> InteractionManager::GetControllers(const Model& model) const
{
    // Compares addresses, so a different model with equal contents does not match.
    return Find(_registered, [&](const IInteractable& interactable) { return interactable.GetDataModel() == &model; });
}

// Returns the first match in order of registration, or null if there is none.
IInteractable* InteractionManager::GetController(const Model& model, InteractionType type) const
{
    for (const Ref<IInteractable>& interactable : _registered)
        if (interactable && interactable->GetInteractionType() == type && interactable->GetDataModel() == &model)
            return interactable.get();
    return nullptr;
}

std::vector<IInteractable*> InteractionManager::GetControllers(const StringName& id, InteractionType type) const
{
    std::vector<IInteractable*> found = GetControllers(id);
    std::erase_if(found, [type](const IInteractable* each) { return each->GetInteractionType() != type; });
    return found;
}

std::vector<IInteractable*> InteractionManager::GetControllersInRange(InteractionType type) const
{
    std::vector<IInteractable*> found = GetControllers(type);
    // Narrows the registered ones down to those in the aimed list, so something that was added but
    // never registered is not found.
    std::erase_if(found, [this](IInteractable* each) { return !_interactables.contains(each); });
    return found;
}

// ----------------------------------------------------------------------------------------------------------- life

Task<> InteractionManager::Initialize()
{
    // This is how Add, Remove and Clear reach the prompt without calling the update themselves.
    _interactables.onCountChange(_disposable, [this](std::size_t) { UpdateInteractionInfo(); });
    const auto refresh = [this](auto) { // in the next frame, when whoever has changed something is done
        the<Frame>().after(
            0, _disposable, [this] { UpdateInteractionInfo(); }, Pace::Real);
    };
    // Inventory and energy are optional; without them the prompt simply does not follow their
    // changes.
    if (_inventoryManager)
        _inventoryManager->Items().onCountChange(_disposable, refresh);
    if (_energyManager) // what was too much for him no longer is
        for (const SkillCategory category : {SkillCategory::Agility, SkillCategory::SafeCracking})
            _energyManager->GetEnergyLeft(category).onChange(_disposable, refresh);
    // The subscriptions report only later changes, so the first prompt has to be built by hand.
    UpdateInteractionInfo();
    return doneTask();
}

void InteractionManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    // After everybody else: what they do may change the prompt.
    d.on<InteractionSignal, &InteractionManager::UpdateInteractionInfo>(std::numeric_limits<int>::max());
    d.on<LearnedSkillSignal, &InteractionManager::OnLearned>();
    d.computed<&InteractionManager::Registered, &InteractionManager::Interactables,
               &InteractionManager::InteractablesForFlashlight, &InteractionManager::CurrentInfo>();
    d.operation<&InteractionManager::AddToFlashlight, &InteractionManager::ClearFlashlight>();
    using Found = std::vector<IInteractable*>;
    // GetControllers is overloaded, so each version is named by its signature.
    d.operation<method<Found(const Model&) const>(&InteractionManager::GetControllers),
                method<Found(InteractionType) const>(&InteractionManager::GetControllers),
                method<Found(const StringName&) const>(&InteractionManager::GetControllers),
                method<Found(const StringName&, InteractionType) const>(&InteractionManager::GetControllers)>();
    d.operation<&InteractionManager::GetController, &InteractionManager::GetControllersInRange,
                &InteractionManager::Add, &InteractionManager::Remove, &InteractionManager::Clear,
                &InteractionManager::UpdateInteractionInfo, &InteractionManager::Interact>();
}

} // namespace nightlatch
