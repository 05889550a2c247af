/*
 * Answers which lapse of the day it is in the world, and how long the scene has run.
 */
#include "Game/Time/SceneTimeServices.h"

#include "Architecture/States/Binding.h"
#include "Configurations/DayCycleConfiguration.h"
#include "Game/Time/RealTimeProvider.h"
#include "engine/core/runtime.h"

#include <limits>

namespace nightlatch {

DayLapse DayLapseController::CurrentLapse() const
{
    // Uses the scaled world time, not the device's.
    return dayCycleConfiguration->GetCurrentDayLapse(realTimeProvider->ScaledNow());
}

void DayLapseController::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City | GameState::PawnShop));
    d.mark(Order{std::numeric_limits<int>::max()});
}

Task<> TimeOnSceneManager::Initialize()
{
    // Each call starts the count again; UTC keeps summer time and zone changes out of the
    // difference.
    _startTime = the<Clock>().utcNow();
    return doneTask();
}

TimeSpan TimeOnSceneManager::GetTimeOnScene() const
{
    return the<Clock>().utcNow() - _startTime;
}

void TimeOnSceneManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
    d.computed<&TimeOnSceneManager::GetTimeOnScene>();
}

} // namespace nightlatch
