/*
 * Enables one of three audio players by the hour of the scaled clock, first at start and then on
 * each tick.
 */
#include "Game/Controllers/Audio/StreetAir.h"

#include "Game/Controllers/Audio/AudioModelPlayer.h"
#include "Game/Time/RealTimeProvider.h"

namespace nightlatch {

void StreetAir::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(day, twilight, night));
}

void StreetAir::onStarted()
{
    FollowClock();
    realTimeProvider->onTick().connect(*this, [this](DateTime) { FollowClock(); });
}

void StreetAir::FollowClock()
{
    const double hour = realTimeProvider->ScaledNow().timeOfDay().totalHours();
    // Twilight is what remains: 6.0 and 19.0 are neither night nor day.
    const bool isNight = hour < 5 || hour >= 21, isDay = hour >= 7.5 && hour < 18.5;
    day->setEnabled(isDay);
    twilight->setEnabled(!isDay && !isNight);
    night->setEnabled(isNight);
}

} // namespace nightlatch
