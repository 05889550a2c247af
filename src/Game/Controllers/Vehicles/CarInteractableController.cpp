/*
 * Offers the car as something to interact with and turns the player's input into getting in or
 * out. The car controller above it does the actual work and answers whether it succeeded; only
 * then are the interaction, the player's state and the analytics updated. The exit has its own
 * input action, so it does not depend on what the player is looking at.
 */
#include "Game/Controllers/Vehicles/CarInteractableController.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Architecture/Signal/SignalBus.h"
#include "Data/Interactions/InteractionName.h"
#include "Data/Player/Car.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Variables/Global.h"
#include "Game/Controllers/Items/ItemPrompt.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/World/ICarController.h"
#include "engine/input/actions.h"
#include "engine/scene/object.h"

namespace nightlatch {

void CarInteractableController::describe(Description& d)
{
    InteractableController::describe(d);
    d.operation<&CarInteractableController::OnInteract>();
    d.operation<&CarInteractableController::OnExitInput>();
}

void CarInteractableController::onCreated()
{
    InteractableController::onCreated();
    _carController = object().findAbove<ICarController>();
}

void CarInteractableController::onStarted()
{
    InteractableController::onStarted();
    // Without an input player no exit control is connected.
    if (InputPlayer* const player = _input->player())
        player->onPressed(InputConsts::Action::Default::ExitCar, *this, [this] { OnExitInput(); });
}

ModelPtr<Model> CarInteractableController::GetDataModel() const
{
    return _carController ? ModelPtr<Model>(_carController->Model()) : nullptr;
}

InteractionInfo CarInteractableController::GetInteractionInfo()
{
    const ModelPtr<Car> car = _carController->Model();
    // A car without a model still gets a prompt, under a plain name.
    const LocalizedThing name = car ? car->displayName : LocalizedThing::MakeCustom("Car");
    // Full hands come before everything else: the prompt is then disabled, in the hideout as in
    // the city.
    if (AreHandsFull(*_itemManager))
        return InteractionInfo::Disabled(InteractionIcon::EnterCar, InteractionName::DropItemFirst, name);
    const bool isHome = Global().CurrentGameState.get() == GameState::Hideout;
    return InteractionInfo::Enabled(InteractionIcon::EnterCar,
                                    isHome ? InteractionName::TapToGoToCity : InteractionName::TapToEnter, name);
}

void CarInteractableController::OnInteract()
{
    // Enter comes first, as it throws if any car is occupied, and then nothing below has been
    // changed.
    if (!_carController->Enter())
        return;
    _inventoryManager->HideTool();
    SendInteractionSignal(CarInteractionContext(CarInteractionType::Enter));
    Global().PlayerState.set(PlayerState::Driving);
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Disabled));
    StopFromCurrentInteraction();
    SendAnalytics(EnviroInteractionEvent::EnterCar, CarName());
}

void CarInteractableController::OnExitInput()
{
    // The action can be pressed at any time. On foot Exit answers false, so no state changes and
    // nothing is reported.
    if (!_carController->Exit())
        return;
    SendInteractionSignal(CarInteractionContext(CarInteractionType::Exit));
    Global().PlayerState.set(PlayerState::Normal);
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Enabled));
    SendAnalytics(EnviroInteractionEvent::ExitCar, CarName());
}

std::string CarInteractableController::CarName() const
{
    const ModelPtr<Car> car = _carController->Model();
    return car ? car->name.get() : std::string();
}

} // namespace nightlatch
