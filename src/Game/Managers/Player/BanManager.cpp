/*
 * Runs the ban after jail as a timer that the player's savegame refers to. Initialize first
 * settles a timer from an earlier visit, then starts a new one if the summary says the player was
 * jailed. Time left and ratio are read from the player at each question, and both Lift and the
 * timer's completion end in TimerEnd.
 */
#include "Game/Managers/Player/BanManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Database/ITimeProvider.h"
#include "Database/ITimerManager.h"
#include "Game/Interfaces/Heist/ISummaryManager.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"

namespace nightlatch {

void BanManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Hideout));
    d.computed<&BanManager::IsBan>();
    d.operation<&BanManager::Lift>();
    d.computed<&BanManager::GetTimeLeft, &BanManager::GetTimeLeftRatio>();
    d.operation<&BanManager::Advance>();
}

Task<> BanManager::Initialize()
{
    ModelReference<Timer>& banTimer = _savegameManager->Player()->banTimer;
    if (const ModelPtr<Timer> timer = banTimer.Model()) {
        // No lifetime comes back for a timer that is over, so no completion would follow; it is
        // ended here by hand.
        if (const Ref<TimerLifetime> running = _timerManager->Restore(*timer).Lifetime)
            running->OnComplete.connect(*this, [this] { TimerEnd(); });
        else
            TimerEnd();
    }
    if (!_summaryManager->Jailed())
        return doneTask();
    // The old timer goes first: SetModel below replaces the reference through which TimerEnd finds
    // it.
    TimerEnd();
    const Ref<TimerLifetime> timer = _timerManager->Create("ban", BanTime(), TimerType::Single);
    banTimer.SetModel(timer->Timer);
    timer->OnComplete.connect(*this, [this] { TimerEnd(); });
    XPopup::Create(*this, XPopupNames::BannedPopup).AddToQueue();
    return doneTask();
}

TimeSpan BanManager::BanTime() const
{
    return TimeSpan::minutes(_configProvider->Get<int>(ConfigKeys::BanTime));
}

TimeSpan BanManager::GetTimeLeft() const
{
    return _savegameManager->Player()->BanTimeLeft(_timeProvider->Now());
}

float BanManager::GetTimeLeftRatio() const
{
    // Measured against the present setting, not the length the timer was made with: 15 minutes
    // left of 60 give 0.25.
    return float(GetTimeLeft().totalSeconds() / BanTime().totalSeconds());
}

void BanManager::Advance(TimeSpan by)
{
    if (const ModelPtr<Timer> timer = _savegameManager->Player()->banTimer.Model())
        timer->Advance(by);
}

void BanManager::TimerEnd()
{
    ModelReference<Timer>& banTimer = _savegameManager->Player()->banTimer;
    if (const ModelPtr<Timer> timer = banTimer.Model())
        _timerManager->Destroy(*timer);
    banTimer.SetModel(nullptr);
}

} // namespace nightlatch
