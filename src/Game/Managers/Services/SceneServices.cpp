/*
 * Connects signals and window changes to saving, popups, frozen time and the state that graphs
 * read. SaveOnSceneChange fires a save when it is disposed during a scene change; SaveMonitor
 * turns save results into popups, with _isFailing as its memory of the last one. MinimisedPause
 * and GameStateMonitor are registered in Boot and need nothing from the other two.
 */
#include "Game/Managers/Services/SceneServices.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateManager.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Utility/TimeUtility.h"
#include "Data/Variables/Global.h"
#include "Database/DB.h"
#include "Database/LocalizedThing.h"
#include "Utils/Flags.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/runtime.h"
#include "engine/window/window.h"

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

// A new game was saved before anybody could hear of it, and begins in the street at once.
void SaveMonitor::OnStatePush(const StatePushSignal& signal)
{
    // The state is tested first, so pushes of other states leave _hasBegun alone; only the first
    // walking state gets past.
    if (!Contains(walkingStates, signal.State) || std::exchange(_hasBegun, true))
        return;
    if (!DB::KeptAside().empty())
        Say("save_damaged");
    OnSaveEnded(SaveEndedSignal(DB::IsSaved()));
}

void SaveMonitor::OnSaveEnded(const SaveEndedSignal& signal)
{
    // Speaks only on a change: written, failed, failed, written gives save_fails at the second
    // result and save_works at the fourth.
    if (_isFailing == !signal.isWritten)
        return;
    _isFailing = !signal.isWritten;
    Say(_isFailing ? "save_fails" : "save_works");
}

void SaveMonitor::Say(const std::string& text)
{
    XPopup::Create(*this, XPopupNames::GenericOk)
        .SetLabelsTexts({LocalizedThing("UI." + text + "_title"),
                         LocalizedThing("UI." + text + "_desc").SetParam("file", DB::KeptAside())})
        .AddToQueue();
}

void SaveMonitor::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.on<&SaveMonitor::OnSaveEnded>();
    d.on<&SaveMonitor::OnStatePush>();
}

Task<> MinimisedPause::Initialize()
{
    the<Window>().seenChanged.connect(*this, [this](bool isSeen) {
        // _isPushedFreeze records whether a freeze from here is outstanding, so two reports of
        // unseen in a row push once and each pop has its push.
        if (std::exchange(_isPushedFreeze, !isSeen) == !isSeen)
            return;
        if (isSeen)
            TimeUtility::PopFreeze();
        else
            TimeUtility::PushFreeze();
    });
    return doneTask();
}

void MinimisedPause::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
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
