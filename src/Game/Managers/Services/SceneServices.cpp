#include "Game/Managers/Services/SceneServices.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateManager.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Variables/Global.h"

#include <limits>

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
