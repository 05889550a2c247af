/*
 * Announces a gate to the gate manager for as long as it exists, and reports taps on it.
 * OnInteract itself turns nothing: it sends a signal and analytics, while OpenGate, also offered
 * as an operation, does the turning.
 */
#include "Game/Controllers/Interactions/GateInteractableController.h"

#include "Data/Interactions/InteractionName.h"
#include "Game/Interfaces/World/IGateManager.h"
#include "engine/scene/motions.h"

namespace nightlatch {

void GateInteractableController::describe(Description& d)
{
    InteractableController::describe(d);
    d.authored(NAMED(gateHolderTransform, openRotation, timeToOpen));
    d.operation<&GateInteractableController::OpenGate>();
}

void GateInteractableController::onStarted()
{
    InteractableController::onStarted();
    // The manager may be absent; the gate then works without being registered.
    if (_gateManager)
        _gateManager->RegisterController(*this);
}

void GateInteractableController::onDestroyed()
{
    InteractableController::onDestroyed();
    if (_gateManager)
        _gateManager->UnregisterController(*this);
}

InteractionInfo GateInteractableController::GetInteractionInfo()
{
    return InteractionInfo::Enabled(InteractionIcon::Open, InteractionName::TapToEnterPremiumEstate);
}

void GateInteractableController::OnInteract()
{
    SendInteractionSignal({});
    SendAnalytics(EnviroInteractionEvent::AttemptToEnterPE);
}

void GateInteractableController::OpenGate()
{
    // Without a holder nothing happens at all. Otherwise the interaction is stopped and the
    // component disabled only once the turn is complete, after timeToOpen.
    if (gateHolderTransform)
        tween(*this, toLocalRotation(*gateHolderTransform, Quat::euler(openRotation)), timeToOpen,
              {.completed = [this] {
                  StopFromCurrentInteraction();
                  setEnabled(false);
              }});
}

} // namespace nightlatch
