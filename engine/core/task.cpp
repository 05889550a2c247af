/*
 * Resumes or cancels waiting coroutines and carries the end of one task to those that await it. A
 * task that ends resumes its waiters in turn. One whose owner has ended is destroyed instead, and
 * its own task fails as Cancelled, which reaches its waiters the same way.
 */
#include "engine/core/task.h"

#include "engine/core/log.h"

namespace engine {

namespace detail {

bool Waiting::isOver() const
{
    return !task || !task->owner;
}

void Waiting::resume()
{
    if (isOver()) {
        drop();
        return;
    }
    // Both members are emptied first, so the destructor's drop() finds nothing; a coroutine that
    // runs to its end frees itself.
    const auto keep = std::move(task);
    std::exchange(coroutine, nullptr).resume();
}

void Waiting::drop()
{
    if (!coroutine)
        return;
    const auto keep = std::move(task);
    std::exchange(coroutine, nullptr).destroy();
    keep->fail(std::make_exception_ptr(Cancelled()));
}

TaskState::~TaskState()
{
    if (!failure || isFailureKnown)
        return;
    try {
        std::rethrow_exception(failure);
    } catch (const Cancelled&) {
    } catch (...) {
        logException("a task");
    }
}

void TaskState::finish()
{
    // Set before anyone resumes: an await from inside a resumed coroutine then goes straight on.
    isDone = true;
    for (Waiting& each : std::exchange(waiting, {}))
        each.resume();
}

void TaskState::fail(std::exception_ptr reason)
{
    failure = std::move(reason);
    finish();
}

void TaskState::rethrow()
{
    isFailureKnown = true;
    if (failure)
        std::rethrow_exception(failure);
}

} // namespace detail

namespace {

struct Gathering
{
    explicit Gathering(std::size_t count) : missing(count) {}
    std::size_t missing;
    Completion<> all;
};

Task<> gather(const Owner&, Task<> task, std::shared_ptr<Gathering> gathering)
{
    try {
        co_await std::move(task);
        if (--gathering->missing == 0)
            gathering->all.set();
    } catch (...) {
        gathering->all.fail(std::current_exception());
    }
}

} // namespace

Task<> whenAll(const Owner& owner, std::vector<Task<>> tasks)
{
    if (tasks.empty())
        return doneTask();
    const auto gathering = std::make_shared<Gathering>(tasks.size());
    const Task<> all = gathering->all.task();
    for (Task<>& task : tasks)
        gather(owner, std::move(task), gathering).detach();
    return all;
}

} // namespace engine
