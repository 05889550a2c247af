/*
 * Starts the record of a visit in the City state, and queues its popup and fires its counters in
 * the Hideout state. The two classes meet only in ISummaryManager, which carries the record from
 * one state to the other. Pawn shops, and scenes without a city, start no record.
 */
#include "Game/Managers/Heist/CitySummaryLauncher.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/Variables/Saved.h"
#include "Data/World/City.h"
#include "Game/Interfaces/Heist/ISummaryManager.h"
#include "Game/Interfaces/World/ICityManager.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"

namespace nightlatch {

void CitySummaryLauncherBegin::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
}

Task<> CitySummaryLauncherBegin::Initialize()
{
    if (_cityManager && !_cityManager->IsPawnShop())
        if (const ModelPtr<City> city = _cityManager->CurrentCity())
            _summaryManager->StartRecording(*city);
    return doneTask();
}

void CitySummaryLauncherShow::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Hideout));
    d.computed<&CitySummaryLauncherShow::IsShowed>();
}

Task<> CitySummaryLauncherShow::Initialize()
{
    if (!_summaryManager->ShouldShow() || !Saved().HasFinishedTutorial4Part2Part.get())
        return doneTask();
    // Set before the popup is asked for, so that the callback that resets it has the last word
    // even if it runs at once.
    _isShowed = true;
    XPopup::Create(*this, XPopupNames::CitySummaryPopup).OnCreated([this](XPopup&) { _isShowed = false; }).AddToQueue();
    _signalBus->Fire(
        CounterSignal(CounterType::SummaryMarkAbove, 1, GenericContext(_summaryManager->GetRovikRating())));
    if (_summaryManager->PoliceEscaped())
        _signalBus->Fire(CounterSignal(CounterType::PoliceEscape));
    return doneTask();
}

void CitySummaryLauncherShow::Dispose()
{
    // Runs even if Initialize returned early, so a record that was not shown is dropped too.
    _summaryManager->Clear();
}

} // namespace nightlatch
