#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Architecture/States/ILifetime.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ICarController;
class IPrefabSpawner;
class ISavegameManager;

/// Puts the player's car into a city, and the player into the car.
class MapSceneInitializer final : public ArchitectureBehaviour, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    Inject<IPrefabSpawner> prefabSpawner;
    Inject<ISavegameManager> savegameManager;
    Ref<Object> carSpawnpoint;
    bool startInCar = false;
};

/// Parks the player's car at home.
class HideoutSceneInitializer final : public ArchitectureBehaviour, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    Inject<IPrefabSpawner> prefabSpawner;
    Inject<ISavegameManager> savegameManager;
    Ref<Object> carSpawnpoint;
};

/// Rooms fill faster than a city: nothing else takes much time there.
class HideoutOptimizationFlags final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override;
    void describe(Description& d);

private:
    float _defaultValue = 0;
};

} // namespace nightlatch
