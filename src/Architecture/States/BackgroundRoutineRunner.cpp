#include "Architecture/States/BackgroundRoutineRunner.h"

#include "engine/core/log.h"
#include "engine/scene/object.h"

#include <chrono>

namespace nightlatch {

void BackgroundRoutineRunner::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(SkipTimeMs));
}

void BackgroundRoutineRunner::Enqueue(const Owner& owner, std::function<void()> task)
{
    _backgroundTasks.push_back({owner.life(), std::move(task)});
}

void BackgroundRoutineRunner::MicroUpdate()
{
    using Clock = std::chrono::steady_clock;
    const Clock::time_point begin = Clock::now();
    while (!_backgroundTasks.empty()) {
        const Work task = std::move(_backgroundTasks.front());
        _backgroundTasks.pop_front();
        try {
            if (task.owner)
                task.run();
        } catch (...) {
            logException(object().name);
        }
        if (std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - begin).count() > SkipTimeMs)
            return;
    }
}

} // namespace nightlatch
