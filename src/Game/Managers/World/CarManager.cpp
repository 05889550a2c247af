/*
 * Tracks which car the player occupies, from vehicle interactions. An enter signal is resolved to
 * a registered controller through GetController, and other car interactions clear the property.
 * Controllers have to be registered before their car is entered.
 */
#include "Game/Managers/World/CarManager.h"

#include "Architecture/States/Binding.h"
#include "Data/Player/Car.h"
#include "Data/Signals/InteractionSignal.h"

#include <stdexcept>

namespace nightlatch {

void CarManager::describe(Description& d)
{
    for (const GameState state : {GameState::City, GameState::Hideout, GameState::PawnShop})
        d.mark(RegisterInState(this, state));
    d.on<&CarManager::OnInteractionSignal>();
    d.computed<&CarManager::OccupiedCar, &CarManager::Controllers>();
    d.operation<&CarManager::GetController>();
}

void CarManager::UnregisterController(ICarController& controller)
{
    ControllerList::UnregisterController(controller);
    // The property must not keep a controller that has gone.
    if (_occupiedCar.get() == &controller)
        _occupiedCar.set(nullptr);
}

ICarController* CarManager::GetController(const Car& car) const
{
    return Find([&](const ICarController& each) { return each.Model() == &car; });
}

void CarManager::OnInteractionSignal(const InteractionSignal& signal)
{
    if (signal.Type != InteractionType::Vehicle)
        return;
    const auto* const context = signal.Context.as<CarInteractionContext>();
    const ModelPtr<Car> car = signal.Data.as<Car>();
    if (!context || !car)
        throw std::invalid_argument("an interaction with a vehicle names a car, and whether it is entered");
    // A car without a registered controller gives null, so entering it reads as no occupied car.
    _occupiedCar.set(context->Type == CarInteractionType::Enter ? GetController(*car) : nullptr);
}

} // namespace nightlatch
