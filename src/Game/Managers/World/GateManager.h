/*
 * Declares the service that opens the gates and the one that counts the passes for them. The first
 * asks the second through its interface only, so the rules for passes can change without touching
 * the gates.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Interactions/IOpenableController.h"
#include "Game/Interfaces/World/IGateManager.h"
#include "Game/Managers/World/ControllerList.h"
#include "engine/core/inject.h"
#include "engine/core/property_list.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IAnalytics;
class IAudioManager;
class ICityManager;
class IInventoryManager;
class ISavegameManager;
class SignalBus;
class WorldConfiguration;
struct InteractionSignal;

// The list of gate controllers comes from ControllerList; this class adds the price and the opened
// flag.
class GateManager final : public Owner, public ControllerList<IGateManager, IGateController>, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}

    const ReadOnlyProperty<bool>& GateOpened() const override { return _gateOpened; }
    void OpenGates() override;

    void describe(Description& d);

private:
    void OnInteractionSignal(const InteractionSignal& signal);

    Inject<SignalBus> _signalBus;
    Inject<WorldConfiguration> _worldConfiguration;
    Inject<IAudioManager> _audioManager;
    Inject<IPremiumEstatePassManager> _passManager;
    Inject<IInventoryManager> _inventoryManager;
    // May be missing, so it is tested before use.
    InjectOptional<IAnalytics> _analytics;

    // Changed only through OpenGates; others get it read-only through GateOpened and can watch it.
    Property<bool> _gateOpened;
};

// Has nothing to set up or dispose of, as it reads the city and the player at each call.
class PremiumEstatePassManager final : public Owner, public IPremiumEstatePassManager, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}

    ModelPtr<Item> GetPassForCity(const City& city) const override;
    int GetPassCountForCity(const City& city) const override;
    bool HasPassFor(const City& city) const override;

    ModelPtr<Item> GetPassForCurrentCity() const override;
    int GetPassCountForCurrentCity() const override;
    int GetRequiredPassCountForCurrentCity() const override;
    bool HasPassForCurrentCity() const override;

    void describe(Description& d);

private:
    ModelPtr<City> CurrentCity() const;

    Inject<ISavegameManager> _savegameManager;
    // Optional: without it CurrentCity gives null, and the methods for the current city give their
    // defaults.
    InjectOptional<ICityManager> _cityManager;
};

} // namespace nightlatch
