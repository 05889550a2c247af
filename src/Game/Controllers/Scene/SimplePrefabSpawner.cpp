/*
 * Makes one object per spawner on request, and counts the pending requests of all spawners
 * together. ScheduleSpawn opens a request, and success, failure, Clear or destruction closes it
 * through Arrived. When the shared count reaches zero, the completion event is raised and a
 * loading screen that was shown is hidden.
 */
#include "Game/Controllers/Scene/SimplePrefabSpawner.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "Architecture/States/LoadingSignals.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

constexpr char loadingKey[] = "INITIALIZE_OVERRIDES";

struct Spawners
{
    int _spawnCounter = 0; // on their way
    bool _canSustainLoadingScreen = true;
    bool _isWaitingForSpawn = false, hasWaited = false;
    Event<> OnPrefabSpawnerComplete;
};

} // namespace

Event<>& SimplePrefabSpawner::OnPrefabSpawnerComplete()
{
    return the<Spawners>().OnPrefabSpawnerComplete;
}

void SimplePrefabSpawner::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(prefabReference, anchor));
    d.operation<static_cast<void (SimplePrefabSpawner::*)()>(&SimplePrefabSpawner::ScheduleSpawn)>();
    d.operation<&SimplePrefabSpawner::Clear>();
}

void SimplePrefabSpawner::onStarted()
{
    // Once any spawner has started, later requests no longer bring up the loading screen.
    the<Spawners>()._canSustainLoadingScreen = false;
}

void SimplePrefabSpawner::ScheduleSpawn(const Owner& owner, std::function<void(Object&)> onSpawn)
{
    if (_instance || _isSpawning || !_prefabSpawner || !prefabReference.isSet())
        return;
    Spawners& all = the<Spawners>();
    if (all._canSustainLoadingScreen && !all.hasWaited) {
        all._isWaitingForSpawn = all.hasWaited = true;
        _signalBus->Fire(ShowLoadingSignal(loadingKey));
    }
    _isSpawning = true;
    ++all._spawnCounter;
    // The callbacks compare this number with the latest: if request 4 is pending and Clear moves
    // _request to 5, object 4 is destroyed on arrival.
    const int request = ++_request;
    _prefabSpawner->Spawn(
        *this, prefabReference.guid,
        [this, request, life = owner.life(), onSpawn = std::move(onSpawn)](Object& object) {
            if (request != _request)
                return object.destroy(); // it was given up meanwhile
            object.setActive(true);
            _instance = &object;
            // If the owner who asked is gone, only his callback is skipped; the object stays.
            if (life && onSpawn)
                onSpawn(object);
            Arrived();
        },
        anchor ? anchor.get() : &this->object(),
        [this, request] {
            if (request == _request)
                Arrived();
        });
}

void SimplePrefabSpawner::Arrived()
{
    // A request is counted down once, however many paths end it.
    if (!std::exchange(_isSpawning, false))
        return;
    Spawners& all = the<Spawners>();
    if (--all._spawnCounter > 0)
        return;
    all.OnPrefabSpawnerComplete.raise();
    if (std::exchange(all._isWaitingForSpawn, false))
        if (SignalBus* const signalBus = SignalBus::Instance())
            signalBus->Fire(HideLoadingSignal(loadingKey));
}

void SimplePrefabSpawner::Clear()
{
    ++_request;
    // The pending request leaves the shared count now, so the others needn't wait for its late
    // callback.
    Arrived();
    if (_instance)
        _instance->destroy();
    _instance = nullptr;
}

void SimplePrefabSpawner::Rebind(AssetReference prefab, bool autoRespawn)
{
    // Clearing comes first, since ScheduleSpawn returns early while an object exists or is on its
    // way.
    Clear();
    prefabReference = std::move(prefab);
    if (autoRespawn)
        ScheduleSpawn();
}

} // namespace nightlatch
