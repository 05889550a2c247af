#pragma once

#include "Architecture/States/ILifetime.h"

#include <chrono>

namespace engine {
class Description;
}

namespace nightlatch {

/// How long the last frame took, in whole milliseconds. Scripts can expect it to stay small.
class PerformanceMonitor final : public Owner, public ILifetime
{
public:
    /// Of the game's own work, from its first behaviour to its last.
    std::int64_t LastFrameUpdateTimeMs() const { return _lastUpdateTimeMs; }
    std::int64_t LastFrameRenderingTimeMs() const { return _lastRenderingTimeMs; }
    std::int64_t LastTotalFrameTimeMs() const { return _lastUpdateTimeMs + _lastRenderingTimeMs; }

    Task<> Initialize() override;
    void Dispose() override { _hooks.clear(); }
    void describe(Description& d);

private:
    /// Since it was last called.
    std::int64_t Lap();

    std::chrono::steady_clock::time_point _lap;
    std::int64_t _lastUpdateTimeMs = 0, _lastRenderingTimeMs = 0;
    Subscriptions _hooks{*this};
};

} // namespace nightlatch
