/*
 * Raises a city's fame after a visit and lowers it when the city's timer ends. Initialize first
 * settles the timers of all cities, then lets the visited one grow if it has none running. The
 * timer reference in the city thus doubles as the lock against further growth.
 */
#include "Game/Managers/Player/FameManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/World/City.h"
#include "Database/DB.h"
#include "Database/ITimerManager.h"
#include "Game/Interfaces/Heist/ISummaryManager.h"

namespace nightlatch {

void FameManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Hideout));
    d.operation<&FameManager::NewID>();
}

Task<> FameManager::Initialize()
{
    for (const ModelPtr<City>& authored : DB::Static().GetModels<City>()) {
        const ModelPtr<City> city = ModelExtensions::Runtime(*authored);
        const ModelPtr<Timer> timer = city->fameTimer.Model();
        if (!timer)
            continue;
        if (const Ref<TimerLifetime> running = _timerManager->Restore(*timer).Lifetime)
            running->OnComplete.connect(*this, [this, city] { TimerEnd(*city); });
        else
            TimerEnd(*city);
    }
    // Has to follow the loop: a timer that ran out meanwhile is dropped there, and the city can
    // grow again at once.
    if (const ModelPtr<City> visited = _summaryManager->City(); visited && !visited->fameTimer)
        Grow(*visited);
    return doneTask();
}

void FameManager::Grow(City& city)
{
    const int divider = _configProvider->Get<int>(ConfigKeys::FameAlertDivider);
    // A divider of 0 switches growth off. Integer division drops small alerts: 70 by 20 gives 3,
    // 15 by 20 gives 0 and starts no timer.
    const int gain = divider ? _summaryManager->HighestAlert() / divider : 0;
    if (gain <= 0)
        return;
    city.fame.set(std::min(city.fame.get() + gain, 100));
    const TimeSpan duration = TimeSpan::minutes(_configProvider->Get<int>(ConfigKeys::FameTimer));
    const Ref<TimerLifetime> timer = _timerManager->Create("fame_reset", duration, TimerType::Single);
    city.fameTimer.SetModel(timer->Timer);
    timer->OnComplete.connect(*this, [this, city = ModelPtr<City>(&city)] { TimerEnd(*city); });
}

void FameManager::TimerEnd(City& city)
{
    if (!city.fameTimer)
        return;
    const int threshold = _configProvider->Get<int>(ConfigKeys::FameTreshold);
    // Fame falls in two stages: with a threshold of 30, 80 drops to 30, while 30 or less drops to
    // 0.
    city.fame.set(city.fame.get() > threshold ? threshold : 0);
    DropTimer(city);
}

void FameManager::NewID(City& city)
{
    const ModelPtr<City> visited = ModelExtensions::Runtime(city);
    // Without the timer, the next visit may raise fame anew.
    DropTimer(*visited);
    visited->fame.set(0);
}

void FameManager::DropTimer(City& city)
{
    // Destroyed before the reference is cleared, since the reference leads to the timer.
    if (const ModelPtr<Timer> timer = city.fameTimer.Model())
        _timerManager->Destroy(*timer);
    city.fameTimer.SetModel(nullptr);
}

} // namespace nightlatch
