#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class EnginePrefabSpawner;
class SignalBus;
struct StatePushSignal;

/// Leaving a place saves what the player has done there, before its services end.
class SaveOnSceneChange final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override;
    void describe(Description& d);

private:
    Inject<SignalBus> _signalBus;
};

/// Nothing dangerous happens at home: things may appear there twice as fast as the frames have time.
class HideoutOptimizationFlags final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override;
    void describe(Description& d);

private:
    Inject<EnginePrefabSpawner> _prefabSpawner;
    float _defaultValue = 0;
};

/// Tells the graphs in which state the game is.
class GameStateMonitor final : public Owner
{
public:
    void OnStatePush(const StatePushSignal& signal);
    void describe(Description& d);
};

} // namespace nightlatch
