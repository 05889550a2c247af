/*
 * Turns both hands from the same fractional hour, on start and on each tick.
 */
#include "Game/Controllers/Scene/WallClock.h"

#include "Game/Time/RealTimeProvider.h"
#include "engine/scene/object.h"

namespace nightlatch {

void WallClock::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(hourHand, minuteHand));
}

void WallClock::onStarted()
{
    if (!realTimeProvider)
        return;
    ShowTime();
    realTimeProvider->onTick().connect(*this, [this](DateTime) { ShowTime(); });
}

void WallClock::ShowTime()
{
    const double hours = realTimeProvider->ScaledNow().timeOfDay().totalHours();
    // At 3:15 the hour is 3.25, so this hand stands at -97.5 degrees and the minute hand at -1170,
    // which looks like -90.
    hourHand->setLocalRotation(Quat::euler({0, 0, float(-30 * hours)}));
    minuteHand->setLocalRotation(Quat::euler({0, 0, float(-360 * hours)}));
}

} // namespace nightlatch
