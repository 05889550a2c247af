/*
 * Does the shared work of things the player can use: it registers them with the interaction
 * manager, announces on the signal bus what was done, and gives derived classes helpers for
 * locking the player, prompts, analytics and minimap blips. What onStarted() registers,
 * onDestroyed() takes back, together with the blip and the lock, so a derived class need not
 * release them itself. Optional services are checked before use, and calls that need a missing one
 * do nothing.
 */
#include "Game/Controllers/Interactions/InteractableController.h"

#include "Architecture/Signal/SignalBus.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Configurations/StringNameDatabase.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/PlayerSignals.h"
#include "Database/Model.h"
#include "Game/Controllers/Interactions/InteractableSensorable.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "Game/Interfaces/Interactions/ISelectionProvider.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "engine/scene/object.h"

namespace nightlatch {

void InteractableController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(id));
    d.computed<&InteractableController::GetInteractionType, &InteractableController::GetDataModel,
               &InteractableController::Id, &InteractableController::SelectionProvider,
               &InteractableController::IsSensorable, &InteractableController::GetRaycastCenter>();
    d.operation<&InteractableController::GetInteractionInfo, &InteractableController::OnInteract>();
    d.operation<&InteractableController::MakeSensorable>();
    d.operation<&InteractableController::ClearSensorable>();
    d.operation<&InteractableController::CreateMinimapBlip>();
    d.operation<&InteractableController::DestroyBlip>();
}

void InteractableController::onCreated()
{
    _selectionProvider = object().findBelow<ISelectionProvider>();
    StringNameDatabase::Check(id);
}

void InteractableController::onStarted()
{
    if (interactionManager)
        interactionManager->Register(*this);
}

void InteractableController::onDestroyed()
{
    if (interactionManager)
        interactionManager->Unregister(*this);
    DestroyBlip();
    UnlockInteractor();
}

// ------------------------------------------------------------------------------------------------ for the residents

bool InteractableController::IsSensorable() const
{
    return bool(_sensorable);
}

void InteractableController::MakeSensorable()
{
    if (_sensorable)
        return;
    Object& trigger = Object::create("Sensorable Trigger", &object());
    // Undoes the object's scale so that it doesn't stretch the sphere: (2, 1, 0.5) gives (0.5, 1,
    // 2). A zero would divide to infinity and counts as 1.
    const auto inverse = [](float scale) { return scale == 0 ? 1 : 1 / scale; };
    const Vec3 scale = object().scale();
    trigger.setLocalScale({inverse(scale.x), inverse(scale.y), inverse(scale.z)});
    _sensorable = &trigger.add<InteractableSensorable>();
}

void InteractableController::ClearSensorable()
{
    if (!_sensorable)
        return;
    // The whole trigger object goes, and InteractableSensorable::onDestroyed() takes this off the
    // sensors it had told. Forgetting it at once lets MakeSensorable() build a new one.
    _sensorable->object().destroy();
    _sensorable = nullptr;
}

Vec3 InteractableController::GetRaycastCenter() const
{
    return object().position();
}

// ----------------------------------------------------------------------------------------------- for the player

void InteractableController::CreateMinimapBlip()
{
    // There is one blip at most. The minimap manager creates it and has to destroy it, so only a
    // reference is kept here.
    if (!minimapManager || _blip)
        return;
    IIconBlip& blip = minimapManager->CreateIconBlip();
    blip.icon = BlipIcon::Item;
    blip.attachedTo = &object();
    blip.edgeClamped = blip.keepFaced = true;
    blip.scale = 0.7f;
    _blip = &blip;
}

void InteractableController::DestroyBlip()
{
    if (minimapManager && _blip)
        minimapManager->DestroyBlip(*_blip);
    _blip = nullptr;
}

// ------------------------------------------------------------------------------------------- for derived classes

void InteractableController::SendInteractionSignal(InteractionContextPtr context)
{
    SendInteractionSignal(GetDataModel(), std::move(context));
}

void InteractableController::SendInteractionSignal(ModelPtr<Model> model, InteractionContextPtr context)
{
    signalBus->Fire(InteractionSignal(id, GetInteractionType(), std::move(model), std::move(context)));
}

void InteractableController::LockInteractor()
{
    // A flag, not a count: however often it is locked, one UnlockInteractor() frees the player.
    _hasLockedInteractor = true;
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Disabled));
}

void InteractableController::UnlockInteractor()
{
    // Only an object that has locked may unlock; otherwise the end of some door could free a
    // player whom something else holds.
    if (!std::exchange(_hasLockedInteractor, false))
        return;
    // Takes the bus from Instance() and checks it, because onDestroyed() also leads here and there
    // may be none left by then.
    if (SignalBus* const bus = SignalBus::Instance())
        bus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Enabled));
}

void InteractableController::StopFromCurrentInteraction()
{
    if (interactionManager)
        interactionManager->Remove(*this);
}

void InteractableController::RefreshPrompt()
{
    // A latch on a door counts too: its prompt comes from the door, so it changes with the door.
    const auto isPart = [this](const Ref<IInteractable>& aimedAt) {
        return aimedAt && aimedAt->object().isBelow(object());
    };
    if (interactionManager && std::ranges::any_of(interactionManager->Interactables(), isPart))
        interactionManager->UpdateInteractionInfo();
}

// Sends the object's name first and the event second; the overload below adds the model name as
// the third value.
void InteractableController::SendAnalytics(EnviroInteractionEvent event)
{
    if (analytics)
        analytics->Custom(AnalyticsEnums::EnviroInteraction, {{ParametersName::StringValue1, object().name},
                                                              {ParametersName::StringValue2, textOf(event)}});
}

void InteractableController::SendAnalytics(EnviroInteractionEvent event, const std::string& modelName)
{
    if (analytics)
        analytics->Custom(AnalyticsEnums::EnviroInteraction, {{ParametersName::StringValue1, object().name},
                                                              {ParametersName::StringValue2, textOf(event)},
                                                              {ParametersName::StringValue3, modelName}});
}

} // namespace nightlatch
