#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/AssetReferences.h"
#include "engine/core/event.h"
#include "engine/core/inject.h"
#include "engine/scene/object.h"

namespace nightlatch {

class IPrefabSpawner;
class SignalBus;

/// A place where one object is made when somebody asks for it. While the first ones of the program are made, the
/// loading screen stays.
class SimplePrefabSpawner final : public ArchitectureBehaviour
{
public:
    /// The object, once it is there.
    Object* Instance() const { return _instance.get(); }
    const AssetReference& Prefab() const { return prefabReference; }

    /// Nothing happens if it is there, or on its way.
    void ScheduleSpawn() { ScheduleSpawn(*this, {}); }
    void ScheduleSpawn(const Owner& owner, std::function<void(Object&)> onSpawn);
    /// Also an object that is on its way.
    void Clear();
    /// Makes something else from now on.
    void Rebind(AssetReference prefab, bool autoRespawn);

    /// Raised whenever all that was asked for, wherever, is there.
    static Event<>& OnPrefabSpawnerComplete();

    void describe(Description& d);

protected:
    void onStarted() override;
    void onDestroyed() override { Arrived(); }

private:
    void Arrived();

    InjectOptional<IPrefabSpawner> _prefabSpawner;
    Inject<SignalBus> _signalBus;
    AssetReference prefabReference;
    Ref<Object> anchor; // or the object itself

    Ref<Object> _instance;
    bool _isSpawning = false;
    int _request = 0; // the last one
};

} // namespace nightlatch
