#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace nightlatch {

class RealTimeProvider;

/// Hands that show the time of the world. At twelve they are as they were authored.
class WallClock final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void ShowTime();

    Ref<Object> hourHand, minuteHand;
    InjectOptional<RealTimeProvider> realTimeProvider; // a scene may only be looked at
};

} // namespace nightlatch
