/*
 * Serves device time and a faster world time from the engine's clock, and raises the tick with the
 * device's time.
 */
#include "Game/Time/RealTimeProvider.h"

#include "Architecture/States/Binding.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

DateTime RealTimeProvider::Now() const
{
    return the<Clock>().now();
}

DateTime RealTimeProvider::ScaledNow() const
{
    // Two real minutes after Initialize() the world, which starts at 6:00, reads 8:00.
    // Initialize() must run first, as it sets the reference.
    return _startDate + (the<Clock>().utcNow() - _referenceTime) * SecondsScaler;
}

Task<> RealTimeProvider::Initialize()
{
    _referenceTime = the<Clock>().utcNow();
    the<Frame>().every(
        1, _disposable, [this] { tick.raise(Now()); }, Pace::Real);
    return doneTask();
}

void RealTimeProvider::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot, AutoBindingMode::InterfacesAndSelf));
    d.computed<&RealTimeProvider::Now, &RealTimeProvider::ScaledNow, &RealTimeProvider::ScaledHour>();
}

} // namespace nightlatch
