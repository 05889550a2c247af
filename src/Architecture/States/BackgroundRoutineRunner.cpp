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
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(SkipTimeMs);
    while (!_backgroundTasks.empty()) {
        const Work task = std::move(_backgroundTasks.front());
        _backgroundTasks.pop_front();
        try {
            if (task.owner)
                task.run();
        } catch (...) {
            logException(object().name);
        }
        if (std::chrono::steady_clock::now() > end)
            return;
    }
}

} // namespace nightlatch
