#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace nightlatch {

class AudioModelPlayer;
class RealTimeProvider;

/// What a street sounds like when nothing happens, by the clock of the world.
class StreetAir final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void FollowClock();

    Inject<RealTimeProvider> realTimeProvider;
    Ref<AudioModelPlayer> day, twilight, night;
};

} // namespace nightlatch
