#pragma once

#include "Utils/Engine.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

/// Waits for the answer of an outside service, but not for ever: the task may not be done afterwards. It does not ask
/// how the task went.
template <class T>
Task<> WaitAWhile(const Owner&, Task<T> answer, double seconds = 15)
{
    const double end = the<Frame>().realTime() + seconds;
    while (!answer.isDone() && the<Frame>().realTime() < end)
        co_await nextFrame();
}

} // namespace nightlatch
