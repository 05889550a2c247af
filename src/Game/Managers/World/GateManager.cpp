/*
 * Opens the city's gates in exchange for passes, and answers how many passes the player has and
 * needs. A gate interaction or a direct call leads to OpenGates, which asks the pass manager about
 * the current city, takes the passes from the inventory and only then sets the opened flag and
 * tells the gate controllers. The pass manager keeps no state of its own: each answer is worked
 * out anew from the city's pass reference and the player's items. Its methods for the current city
 * fall back to a default when there is no city.
 */
#include "Game/Managers/World/GateManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/World/City.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Interfaces/World/ICityManager.h"
#include "engine/core/enums.h"

namespace nightlatch {

void GateManager::describe(Description& d)
{
    for (const GameState state : {GameState::City, GameState::Hideout, GameState::PawnShop})
        d.mark(RegisterInState(this, state));
    d.on<&GateManager::OnInteractionSignal>();
    d.runtime(NAMED(_gateOpened));
    d.operation<&GateManager::OpenGates>();
    d.computed<&GateManager::GateOpened, &GateManager::AreGatesOpened>();
}

void GateManager::OnInteractionSignal(const InteractionSignal& signal)
{
    if (signal.Type == InteractionType::Gate)
        OpenGates();
}

void GateManager::OpenGates()
{
    // Both checks come before anything is taken, so gates that are already open cost no more
    // passes. Without a current city the second check passes and the count below is 0, so the
    // gates open without a pass.
    if (AreGatesOpened() || !_passManager->HasPassForCurrentCity())
        return;
    const int count = _passManager->GetRequiredPassCountForCurrentCity();
    for (int i = 0; i < count; ++i) {
        // The pass is looked up again in each round, as the removal before it may have changed
        // what the player holds. When one can't be removed, the gates stay shut and no use is
        // counted.
        const ModelPtr<Item> pass = _passManager->GetPassForCurrentCity();
        if (!pass || !_inventoryManager->Remove(*pass))
            return;
    }
    const GenericContext whatFor{int(ToolType::PremiumEstatePass)};
    _signalBus->Fire(CounterSignal(CounterType::UsableUse, count, whatFor));

    // Set before the controllers are told, so whatever a gate sets off already finds the gates
    // open.
    _gateOpened.set(true);
    const auto gates = _controllers.items();
    // Each reference is tested, since a gate's object may be gone while its entry is still in the
    // list.
    for (const Ref<IGateController>& gate : gates)
        if (gate)
            gate->OpenGate();
    if (_analytics)
        _analytics->Custom(AnalyticsEnums::EnviroInteraction,
                           {{ParametersName::StringValue1, "GATE"},
                            {ParametersName::StringValue2, std::string(textOf(EnviroInteractionEvent::EnterPE))}});
    _audioManager->PlayOneShot(AudioChannel::SFX, _worldConfiguration->PremiumEstateEnterSFX.Model());
}

// --------------------------------------------------------------------------------------------------------- passes

void PremiumEstatePassManager::describe(Description& d)
{
    for (const GameState state : {GameState::City, GameState::Hideout, GameState::PawnShop})
        d.mark(RegisterInState(this, state));
    d.computed<&PremiumEstatePassManager::GetPassCountForCurrentCity, &PremiumEstatePassManager::GetPassForCurrentCity,
               &PremiumEstatePassManager::GetRequiredPassCountForCurrentCity,
               &PremiumEstatePassManager::HasPassForCurrentCity>();
    d.operation<&PremiumEstatePassManager::GetPassForCity, &PremiumEstatePassManager::GetPassCountForCity,
                &PremiumEstatePassManager::HasPassFor>();
}

ModelPtr<Item> PremiumEstatePassManager::GetPassForCity(const City& city) const
{
    const ModelPtr<Item> pass = city.premiumEstatePassReference.Model();
    // Null either when the city names no pass or when the lookup among the player's items finds
    // none.
    return pass ? _savegameManager->Player()->GetItem(*pass) : nullptr;
}

int PremiumEstatePassManager::GetPassCountForCity(const City& city) const
{
    const ModelPtr<Item> pass = GetPassForCity(city);
    return pass ? pass->count.get() : 0;
}

bool PremiumEstatePassManager::HasPassFor(const City& city) const
{
    // A city that requires 0 passes is open to everybody, as a missing pass counts as 0. With 2
    // required, 1 pass is too few, and 2 or more will do.
    return GetPassCountForCity(city) >= city.requiredPassCount;
}

ModelPtr<City> PremiumEstatePassManager::CurrentCity() const
{
    return _cityManager ? _cityManager->CurrentCity() : nullptr;
}

ModelPtr<Item> PremiumEstatePassManager::GetPassForCurrentCity() const
{
    const ModelPtr<City> city = CurrentCity();
    return city ? GetPassForCity(*city) : nullptr;
}

int PremiumEstatePassManager::GetPassCountForCurrentCity() const
{
    const ModelPtr<City> city = CurrentCity();
    return city ? GetPassCountForCity(*city) : 0;
}

int PremiumEstatePassManager::GetRequiredPassCountForCurrentCity() const
{
    const ModelPtr<City> city = CurrentCity();
    return city ? city->requiredPassCount : 0;
}

bool PremiumEstatePassManager::HasPassForCurrentCity() const
{
    const ModelPtr<City> city = CurrentCity();
    // No city means that no pass is asked for, which agrees with the required count of 0 above.
    // OpenGates relies on the two giving matching answers.
    return !city || HasPassFor(*city);
}

} // namespace nightlatch
