#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/AssetReferences.h"
#include "engine/core/inject.h"
#include "engine/scene/authored_event.h"
#include "engine/scene/object.h"

namespace nightlatch {

class IPrefabSpawner;

/// Furnishes a house when the player comes near, and clears it when he has been away for a while.
class InteriorAsyncLoader final : public ArchitectureBehaviour
{
public:
    AuthoredEvent onEnter, onSpawned, onExit, onCleanup;

    /// None while he is away.
    Object* Interior() const { return _objectReference.get(); }

    void describe(Description& d);

protected:
    void onTriggerEntered(Collider& other) override;
    void onTriggerLeft(Collider& other) override;

private:
    void Spawned(Object& interior);
    void ScheduleCleanup();
    void Cleanup();

    Inject<IPrefabSpawner> _prefabSpawner;
    float delayedCleanupTime = 3; // seconds
    AssetReference interiorAsset;
    Ref<Object> parent; // or the object itself

    Ref<Object> _objectReference;
    bool _isBeingSpawned = false, _isPlayerNear = false;
    Subscriptions _delayedCleanup{*this};
};

} // namespace nightlatch
