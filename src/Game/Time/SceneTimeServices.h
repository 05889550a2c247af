/*
 * Declares two time services for scenes: one reads the world's clock and the day cycle, the other
 * measures from its own start.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/World/SceneTime.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class DayCycleConfiguration;
class RealTimeProvider;

// Keeps no state of its own: the lapse is worked out at each call.
class DayLapseController final : public Owner, public IDayLapseController
{
public:
    DayLapse CurrentLapse() const override;
    void describe(Description& d);

private:
    Inject<RealTimeProvider> realTimeProvider;
    Inject<DayCycleConfiguration> dayCycleConfiguration;
};

class TimeOnSceneManager final : public Owner, public ITimeOnSceneManager, public ILifetime
{
public:
    // Counts from Initialize(), so that has to run first.
    TimeSpan GetTimeOnScene() const override;

    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    DateTime _startTime; // UTC, as that of the world
};

} // namespace nightlatch
