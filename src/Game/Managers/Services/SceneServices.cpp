#include "Game/Managers/Services/SceneServices.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/EnginePrefabSpawner.h"
#include "Architecture/States/GameStateManager.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Variables/Global.h"

#include <limits>
#include <utility>

namespace nightlatch {

void SaveOnSceneChange::Dispose()
{
    if (GameStateManager::Instance()->IsChangingScene())
        _signalBus->Fire(SaveGameSignal());
}

void SaveOnSceneChange::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.mark(Order{std::numeric_limits<int>::min() + 2});
}

Task<> HideoutOptimizationFlags::Initialize()
{
    _defaultValue = std::exchange(_prefabSpawner->FrameTimePercentageForSpawn, 2.f);
    return doneTask();
}

void HideoutOptimizationFlags::Dispose()
{
    _prefabSpawner->FrameTimePercentageForSpawn = _defaultValue;
}

void HideoutOptimizationFlags::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Hideout | GameState::PawnShop));
    d.mark(Order{-1});
}

void GameStateMonitor::OnStatePush(const StatePushSignal& signal)
{
    Global().CurrentGameState.set(signal.State);
}

void GameStateMonitor::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.on<&GameStateMonitor::OnStatePush>();
}

} // namespace nightlatch
