/*
 * Runs queued tasks in each frame until the time is used up, and leaves the rest for the next.
 */
#include "Architecture/States/BackgroundRoutineRunner.h"

#include "engine/core/dates.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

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
    const double begin = the<Clock>().seconds();
    while (!_backgroundTasks.empty()) {
        // Taken off the queue before it runs, so a task may enqueue others, and one that throws is
        // logged and not repeated.
        const Work task = std::move(_backgroundTasks.front());
        _backgroundTasks.pop_front();
        try {
            if (task.owner)
                task.run();
        } catch (...) {
            logException(object().name);
        }
        // The fraction is cut off: with a limit of 2, 2.9 milliseconds still allow another task, 3
        // do not.
        if (std::int64_t(1000 * (the<Clock>().seconds() - begin)) > SkipTimeMs)
            return;
    }
}

} // namespace nightlatch
