#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"

#include <deque>
#include <functional>

namespace nightlatch {

/// Work that can wait, such as filling a long list: it is done bit by bit, for a short time in each frame.
class BackgroundRoutineRunner final : public ArchitectureBehaviour
{
public:
    /// Whole milliseconds. No new task begins in a frame once more than these have passed.
    std::int64_t SkipTimeMs = 2;

    /// In the order of coming. Dropped if its owner ends before.
    void Enqueue(const Owner& owner, std::function<void()> task);
    /// The share of one frame, and one task at least.
    void MicroUpdate();

    void describe(Description& d);

protected:
    void onUpdate() override { MicroUpdate(); }

private:
    struct Work
    {
        Life owner;
        std::function<void()> run;
    };
    std::deque<Work> _backgroundTasks;
};

} // namespace nightlatch
