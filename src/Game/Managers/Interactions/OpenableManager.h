/*
 * Declares the manager that ties openable things to the tools the player carries. Questions about
 * a tool type are answered from a counter kept per type, and HasUsable is that counter compared
 * with zero. Minigames, shop offers and analytics are optional injections, so code that uses them
 * has to cope with their absence.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Managers/World/ByPlace.h"
#include "engine/core/inject.h"

#include <map>

namespace engine {
class Description;
}

namespace nightlatch {

class IAnalytics;
class IAudioManager;
class IConfigProvider;
class IInventoryManager;
class IMinigameManager;
class IShopOfferManager;
class Item;
class SignalBus;
class WorldConfiguration;
struct InteractionSignal;

/// Which tool opens which lock. Whoever taps a lock and has the tool gets to work on it; the others see where it is
/// sold.
class OpenableManager final : public Owner, public IOpenableManager, public ILifetime
{
public:
    ReadOnlyProperty<int> GetUsableCounter(ToolType toolType) override;
    bool HasUsable(ToolType toolType) override { return GetUsableCounter(toolType).get() > 0; }
    bool DestroyUsablde(ToolType toolType, int count = 1) override;
    void OpenLock(Openable& openable, CounterType counter = CounterType::None) override;
    ModelPtr<Openable> GetOpenable(Vec3i place, Openable& kind) override;

    void UnlockRequest(const InteractionSignal& signal);

    Task<> Initialize() override { return doneTask(); }
    void Dispose() override;
    void describe(Description& d);

private:
    // Keeps the count together with the subscriptions that feed it, one pair per tool type in the
    // map.
    struct UsableCounter
    {
        explicit UsableCounter(const OpenableManager& manager) : Item(manager) {}
        Property<int> Count;
        Subscriptions Item; // whose count it follows
    };
    Item* FindUsable(ToolType toolType) const;
    void Follow(ToolType toolType, UsableCounter& counter);

    Inject<SignalBus> signalBus;
    Inject<WorldConfiguration> worldConfiguration;
    Inject<IAudioManager> audioManager;
    Inject<IInventoryManager> inventoryManager;
    InjectOptional<IMinigameManager> minigameManager;
    Inject<IConfigProvider> _config;
    InjectOptional<IShopOfferManager> _offerManager;
    InjectOptional<IAnalytics> _analytics;

    // A std::map leaves its nodes where they are, so a reference to one counter stays valid when
    // counters for other tool types are inserted.
    std::map<ToolType, UsableCounter> _usableCounters; // of those that were asked for
    Subscriptions _disposable{*this};
    SeenAtPlaces<Openable> _openables;
};

} // namespace nightlatch
