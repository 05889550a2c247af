#pragma once

#include "engine/core/event.h"
#include "engine/core/runtime.h"
#include "engine/core/task.h"
#include "engine/core/type.h"

/// Slow work beside the main thread: files, compression, decoding, batches of rays. It gets plain data, gives plain
/// data back, and touches nothing else of the program but the log.
///
///     Task<> Album::show(std::string path)
///     {
///         Task<Picture> picture = onWorker(*this, [path] { return decodePicture(readFileNow(path)); });
///         frame->show(co_await std::move(picture));
///     }
namespace engine {

class Workers : public Owner
{
public:
    Workers();
    /// Waits for what runs; what has not started is dropped.
    ~Workers() override;

    /// Waits until all work is done and its results have arrived, and the work begun by those. For the normal end of
    /// the program, and for tests.
    void finish();
    /// Waits until no worker has anything to do. Just these results arrive in the next frame, in the order in which
    /// their work began: so the course of a game doesn't depend on which worker was first.
    void settle();
    /// Comes first in finish(): the last moment to begin writing what must be kept.
    Event<> finishing;

    std::size_t threadCount() const;

    /// Comes into being and ends on the main thread.
    struct Job
    {
        virtual ~Job() = default;
        virtual void run() = 0;     // on a worker
        virtual void deliver() = 0; // on the main thread
        std::uint64_t number = 0;   // in the order of beginning
    };
    void begin(std::unique_ptr<Job> job);

    void parallel(std::size_t count, Callback<std::size_t> work);

private:
    struct Pool;
    void deliver();
    std::unique_ptr<Pool> pool;
};

namespace detail {

template <class F>
struct WorkerJob : Workers::Job
{
    using Result = std::invoke_result_t<F&>;

    WorkerJob(const Owner& owner, F work) : owner(owner.life()), work(std::move(work)) {}

    void run() override
    {
        try {
            if constexpr (std::is_void_v<Result>)
                work();
            else
                result.emplace(work());
        } catch (...) {
            failure = std::current_exception();
        }
    }

    void deliver() override
    {
        if (!owner)
            return;
        if (failure)
            completion.fail(std::move(failure));
        else if constexpr (std::is_void_v<Result>)
            completion.set();
        else
            completion.set(std::move(*result));
    }

    Life owner;
    F work;
    std::optional<std::conditional_t<std::is_void_v<Result>, bool, Result>> result;
    std::exception_ptr failure;
    Completion<Result> completion;
};

/// A task that must be given a name before it is awaited: see task.h.
template <class T>
struct UnnamedTask : Task<T>
{
    explicit UnnamedTask(Task<T> task) : Task<T>(std::move(task)) {}
    template <class U = T>
    auto operator co_await() const
    {
        static_assert(!sizeof(U*), "give this task a name first, as a Task<T>: see task.h");
        return std::suspend_never();
    }
};

} // namespace detail

/// Runs `work` on a worker. Its result or exception arrives during Phase::Routines; if the owner has ended by then, the
/// work is still done, but the task ends as cancelled.
template <class F>
auto onWorker(const Owner& owner, F&& work)
{
    using Work = std::decay_t<F>;
    using Result = std::invoke_result_t<Work&>;
    auto job = std::make_unique<detail::WorkerJob<Work>>(owner, std::forward<F>(work));
    const Task<Result> task = job->completion.task();
    the<Workers>().begin(std::move(job));
    if constexpr (std::is_trivially_copyable_v<Work>)
        return Task<Result>(task);
    else
        return detail::UnnamedTask<Result>(task);
}

/// Calls work(0) to work(count - 1) on all threads at once and returns when all are done. An exception out of one call
/// keeps those that have not begun from running, and reaches the caller. Sharing costs about 0.1 ms: give it half a
/// millisecond of work or more.
inline void parallel(std::size_t count, Callback<std::size_t> work)
{
    the<Workers>().parallel(count, work);
}

} // namespace engine
