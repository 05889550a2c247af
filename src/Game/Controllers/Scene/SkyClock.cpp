/*
 * Sets the scenery's hour from the scaled world time, at once on start and then with a blend on
 * each tick.
 */
#include "Game/Controllers/Scene/SkyClock.h"

#include "Game/Time/RealTimeProvider.h"
#include "engine/core/runtime.h"
#include "engine/render/scenery.h"

namespace nightlatch {

void SkyClock::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
}

void SkyClock::onStarted()
{
    ShowHour(0);
    realTimeProvider->onTick().connect(*this, [this](DateTime) { ShowHour(2); });
}

void SkyClock::ShowHour(float blendSeconds)
{
    // Minutes count as fractions: 6:30 gives 6.5.
    the<Scenery>().setHour(float(realTimeProvider->ScaledNow().timeOfDay().totalHours()), blendSeconds);
}

} // namespace nightlatch
