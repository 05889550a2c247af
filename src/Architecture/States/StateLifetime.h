#pragma once

#include "Architecture/States/GameState.h"
#include "Utils/Engine.h"
#include "engine/core/event.h"
#include "engine/core/task.h"

namespace engine {
class Class;
class Scope;
} // namespace engine

namespace nightlatch {

class ILifetime;
class SignalBus;

namespace Extensions {
/// Stops it. What it throws is logged.
void DisposeSecure(ILifetime& lifetime);
} // namespace Extensions

/// Starts and stops what belongs to one scope: its lifetimes by their order, and the signal handlers of its objects.
class StateLifetime final : public Owner
{
public:
    StateLifetime();
    ~StateLifetime() override;

    /// Makes the services of a state, offers them in the scope and adds them here, which owns them from now on.
    void CreateServices(GameState state, Scope& scope);
    /// Once the scope is complete.
    void InjectServices(const Scope& scope);
    Owner* FindService(std::string_view className) const;

    /// It starts with the others, at once if they have, and while they start in its turn or next.
    void Add(ILifetime& lifetime);
    /// It stops now, whether or not it was started.
    void Remove(ILifetime& lifetime);
    void Replace(ILifetime& present, ILifetime& next);
    /// From the start on, until the object or this ends, its described methods receive signals.
    void RegisterSignalAttributes(Owner& object);

    /// `name` is for the log. Fails with what the first failing service threw, after it was reported as a
    /// GameException; no later group starts then.
    Task<> Initialize(std::string name, SignalBus& signalBus);
    Event<> OnLifetimesInitialized;

    /// Once: the handlers first, then the lifetimes by their order, whatever they throw. The services exist as long as
    /// this.
    void Dispose();

private:
    struct Entry
    {
        Ref<ILifetime> lifetime;
        const Class* type;
        bool wasStarted = false;
    };
    bool Has(const ILifetime& lifetime) const;
    /// Those of the lowest order among all that have not started; from now on they have.
    std::vector<Entry> NextGroup();
    Task<> Start(Ref<ILifetime> lifetime);

    std::vector<std::unique_ptr<Owner>> _services;
    std::vector<Entry> _lifetimes;
    std::vector<Ref<Owner>> _receivers;
    Ref<SignalBus> _signalBus; // from the start on
    Subscriptions _signals{*this};
    bool _wasInitialized = false, _wasDisposed = false;
};

} // namespace nightlatch
