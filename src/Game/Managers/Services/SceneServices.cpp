#include "Game/Managers/Services/SceneServices.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateManager.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Variables/Global.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/text/texts.h"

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

void SaveMonitor::OnSaveEnded(const SaveEndedSignal& signal)
{
    if (_isFailing == !signal.isWritten)
        return;
    _isFailing = !signal.isWritten;
    const auto text = [](const char* key) { return the<Texts>().get("UI", key); };
    XPopup::Create(*this, XPopupNames::GenericOk)
        .SetLabelsTexts(_isFailing ? std::vector{text("save_fails_title"), text("save_fails_desc")}
                                   : std::vector{text("save_works_title"), text("save_works_desc")})
        .AddToQueue();
}

void SaveMonitor::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.on<&SaveMonitor::OnSaveEnded>();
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
