/*
 * Declares the interactable side of a trap, which finds its trap controller and openable at run
 * time and works through them.
 */
#pragma once

#include "Game/Controllers/Interactions/InteractableController.h"
#include "engine/core/property.h"

namespace nightlatch {

class ITrapController;
class OpenableInteractableController;
class Trap;

/// Lets the player switch off a camera: its lock is an openable below it.
class TrapInteractableController final : public InteractableController
{
public:
    InteractionType GetInteractionType() const override { return InteractionType::None; }
    ModelPtr<nightlatch::Model> GetDataModel() const override;
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;
    void describe(Description& d) { InteractableController::describe(d); }

protected:
    void onCreated() override;
    void onStarted() override;

private:
    // Inside the class this method hides the type of the same name, so the type is written with
    // its namespace here.
    ModelPtr<nightlatch::Trap> Trap() const;
    void Bind(nightlatch::Trap& trap);

    Ref<ITrapController> _trapController;
    Ref<OpenableInteractableController> _openableSubInteractor;
    // Holds what is observed on the current trap, apart from the lasting observer of the model
    // property, so it can be cleared alone.
    Subscriptions _trapChanges{*this};
};

} // namespace nightlatch
