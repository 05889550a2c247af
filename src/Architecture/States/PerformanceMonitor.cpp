/*
 * Splits each frame into two spans by reading a steady clock at three phases. The lap at Input
 * only restarts the clock, so the time between End and the next Input is not counted.
 */
#include "Architecture/States/PerformanceMonitor.h"

#include "Architecture/States/Binding.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

void PerformanceMonitor::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot, AutoBindingMode::SelfOnly));
    d.computed<&PerformanceMonitor::LastFrameUpdateTimeMs>();
    d.computed<&PerformanceMonitor::LastFrameRenderingTimeMs>();
    d.computed<&PerformanceMonitor::LastTotalFrameTimeMs>();
}

Task<> PerformanceMonitor::Initialize()
{
    Frame& frame = the<Frame>();
    frame.on(Phase::Input, _hooks, [this] { Lap(); });
    frame.on(Phase::Cameras, _hooks, [this] { _lastUpdateTimeMs = Lap(); });
    frame.on(Phase::End, _hooks, [this] { _lastRenderingTimeMs = Lap(); });
    return doneTask();
}

std::int64_t PerformanceMonitor::Lap()
{
    const auto now = std::chrono::steady_clock::now();
    const auto passed = now - std::exchange(_lap, now);
    // Fractions are cut off, so spans of 8.6 and 7.9 give 8 and 7, and a total of 15.
    return std::chrono::duration_cast<std::chrono::milliseconds>(passed).count();
}

} // namespace nightlatch
