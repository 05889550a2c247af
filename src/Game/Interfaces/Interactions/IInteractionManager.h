#pragma once

#include "Data/Interactions/InteractionInfo.h"
#include "Data/Utility/StringName.h"
#include "engine/core/property.h"
#include "engine/core/property_list.h"

#include <vector>

namespace nightlatch {

class IInteractable;
class Model;

/// What the player can use, what he aims at, and the prompt for it.
class IInteractionManager
{
public:
    virtual ~IInteractionManager() = default;

    // ------------------------------------------------------------------------------------- what he aims at
    virtual const PropertyList<Ref<IInteractable>>& Interactables() const = 0;
    virtual void Add(IInteractable& interactable) = 0;
    virtual void Remove(IInteractable& interactable) = 0;
    virtual void Clear() = 0;

    /// The prompt; its state is None when there is nothing to do.
    virtual const ReadOnlyProperty<InteractionInfo>& CurrentInfo() const = 0;
    /// Each InteractionSignal does so too.
    virtual void UpdateInteractionInfo() = 0;
    /// The player taps. Nothing happens during a minigame.
    virtual void Interact() = 0;

    // ---------------------------------------------------------------------------- all that is in the scene
    virtual void Register(IInteractable& interactable) = 0;
    virtual void Unregister(IInteractable& interactable) = 0;
    virtual std::vector<IInteractable*> GetControllers(const StringName& id) const = 0;
    virtual std::vector<IInteractable*> GetControllers(InteractionType type) const = 0;
    virtual std::vector<IInteractable*> GetControllers(const Model& model) const = 0;
    /// The first controller of the model, or none.
    virtual IInteractable* GetController(const Model& model, InteractionType type) const = 0;
};

} // namespace nightlatch
