#pragma once

#include "Game/Controllers/Interactions/InteractableController.h"
#include "Game/Interfaces/Interactions/IOpenableController.h"

namespace nightlatch {

class IGateManager;

/// A gate of the premium estate. A tap shows the passes; whether they are enough is up to the IGateManager.
class GateInteractableController final : public InteractableController, public IGateController
{
public:
    InteractionType GetInteractionType() const override { return InteractionType::Gate; }
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;
    /// For good.
    void OpenGate() override;
    void describe(Description& d);

protected:
    void onStarted() override;
    void onDestroyed() override;

private:
    InjectOptional<IGateManager> _gateManager;

    Ref<Object> gateHolderTransform; // what moves
    Vec3 openRotation;
    float timeToOpen = 1; // seconds
};

} // namespace nightlatch
