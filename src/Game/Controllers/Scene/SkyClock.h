#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace nightlatch {

class RealTimeProvider;

/// The light of this place follows the clock of the world.
class SkyClock final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void ShowHour(float blendSeconds);

    Inject<RealTimeProvider> realTimeProvider;
};

} // namespace nightlatch
