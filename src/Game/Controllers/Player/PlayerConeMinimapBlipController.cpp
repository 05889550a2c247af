/*
 * Keeps a white cone blip on the minimap that follows the player or the car he has entered.
 * Initialize() must run first to create it; until then, or if the minimap or the player is absent,
 * signals are ignored. Afterwards interaction signals change its opacity and what it is attached
 * to.
 */
#include "Game/Controllers/Player/PlayerConeMinimapBlipController.h"

#include "Architecture/States/Binding.h"
#include "Data/Minimap/IBlip.h"
#include "Data/Player/Car.h"
#include "Data/Signals/InteractionSignal.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "engine/scene/object.h"

namespace nightlatch {

void PlayerConeMinimapBlipController::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
    d.mark(Order{1});
    d.on<&PlayerConeMinimapBlipController::OnInteractionSignal>();
}

Task<> PlayerConeMinimapBlipController::Initialize()
{
    if (!_minimapManager || !_playerController)
        return doneTask();
    _blip = &_minimapManager->CreateConeBlip();
    _blip->color = BlipConeColor::White;
    _blip->attachedTo = &_playerController->object();
    return doneTask();
}

void PlayerConeMinimapBlipController::OnInteractionSignal(const InteractionSignal& signal)
{
    if (!_blip)
        return;
    if (const auto* const hiding = signal.Context.as<HidingSpotInteractionContext>())
        _blip->opacity = hiding->Type == HidingSpotInteractionType::Enter ? 0 : 1;
    if (const auto* const driving = signal.Context.as<CarInteractionContext>()) {
        const ModelPtr<Car> car = signal.Data.as<Car>();
        // Any driving type but Enter, a missing car or a car without a controller gives null, and
        // the blip goes back to the player.
        ICarController* const controller =
            driving->Type == CarInteractionType::Enter && car ? _carManager->GetController(*car) : nullptr;
        _blip->attachedTo = controller ? &controller->object() : &_playerController->object();
    }
}

} // namespace nightlatch
