#pragma once

#include "Game/Controllers/Interactions/InteractableController.h"

namespace nightlatch {

class OpenableInteractableController;

/// The side of a door from which its lock needs no key. It lies on the leaf, and is only a part of it once the door is
/// unlocked.
class LatchInteractable final : public InteractableController
{
public:
    InteractionType GetInteractionType() const override { return InteractionType::None; }
    /// Who sees it sees the door.
    ModelPtr<Model> GetDataModel() const override;
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;
    void describe(Description& d) { InteractableController::describe(d); }

protected:
    void onStarted() override;

private:
    bool IsLatched() const;

    Ref<OpenableInteractableController> _door; // the one above
};

} // namespace nightlatch
