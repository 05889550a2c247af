#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IEnergyManager;
class IInventoryManager;
class IToastsManager;

/// Stands between the player's aim and the things of the world. What he taps reaches every one that he aims at and that
/// can be used; the prompt is of the first.
class InteractionManager final : public Owner, public IInteractionManager, public ILifetime
{
public:
    const PropertyList<Ref<IInteractable>>& Interactables() const override { return _interactables; }
    void Add(IInteractable& interactable) override;
    void Remove(IInteractable& interactable) override;
    void Clear() override;

    /// For graphs that keep in mind what the flashlight has shown.
    const PropertyList<Ref<IInteractable>>& InteractablesForFlashlight() const { return _interactablesForFlashlight; }
    void AddToFlashlight(IInteractable& interactable);
    void ClearFlashlight() { _interactablesForFlashlight.clear(); }

    const ReadOnlyProperty<InteractionInfo>& CurrentInfo() const override { return _currentInfo; }
    void UpdateInteractionInfo() override;
    void Interact() override;

    /// In the order in which they came.
    const PropertyList<Ref<IInteractable>>& Registered() const { return _registered; }
    void Register(IInteractable& interactable) override;
    void Unregister(IInteractable& interactable) override;
    std::vector<IInteractable*> GetControllers(const StringName& id) const override;
    std::vector<IInteractable*> GetControllers(InteractionType type) const override;
    std::vector<IInteractable*> GetControllers(const Model& model) const override;
    IInteractable* GetController(const Model& model, InteractionType type) const override;

    std::vector<IInteractable*> GetControllers(const StringName& id, InteractionType type) const;
    /// Of those that the player aims at.
    std::vector<IInteractable*> GetControllersInRange(InteractionType type) const;

    Task<> Initialize() override;
    void Dispose() override { _disposable.clear(); }
    void describe(Description& d);

private:
    void OnLearned();

    Inject<IToastsManager> _toastsManager;
    InjectOptional<IInventoryManager> _inventoryManager;
    InjectOptional<IEnergyManager> _energyManager;
    PropertyList<Ref<IInteractable>> _registered, _interactables, _interactablesForFlashlight;
    Property<InteractionInfo> _currentInfo;
    std::function<void()> _onHideInfo; // of the present prompt
    Subscriptions _disposable{*this};
};

} // namespace nightlatch
