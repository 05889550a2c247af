/*
 * Runs jobs and shared loops on a fixed set of threads around one mutex. A job goes from begin()
 * into the waiting queue, runs on a worker with the mutex free, lands in done, and is handed back
 * by deliver(), either in Phase::Routines or from finish(). parallel() lists its loop where free
 * workers find it and works on it too. One condition variable wakes the workers, the other those
 * who wait for them.
 */
#include "engine/core/workers.h"

#include "engine/core/frame.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace engine {

namespace {

/// A loop that several threads share. It lives on the stack of the one that began it.
struct Loop
{
    std::size_t count;
    std::size_t share; // calls taken at once
    const Callback<std::size_t>& work;
    std::atomic<std::size_t> next = 0;
    int helpers = 0; // these two are guarded by the pool's mutex
    std::exception_ptr failure;

    bool isTaken() const { return next >= count; }

    // Each thread takes blocks until none is left: with count 10 and share 4 they start at 0, 4
    // and 8, the last one holding just 8 and 9.
    void run()
    {
        for (std::size_t from; (from = next.fetch_add(share)) < count;)
            for (std::size_t i = from; i < std::min(from + share, count); ++i)
                work(i);
    }
};

} // namespace

struct Workers::Pool
{
    std::mutex mutex;
    std::condition_variable somethingToDo, somethingDone;
    std::deque<std::unique_ptr<Job>> waiting;
    std::vector<std::unique_ptr<Job>> done;
    std::optional<std::size_t> settled; // so many of these arrive next, not those that come after them
    std::uint64_t begun = 0;
    std::vector<Loop*> loops;
    std::size_t running = 0;
    bool isEnding = false;
    std::vector<std::thread> threads;

    void work()
    {
        std::unique_lock lock(mutex);
        while (true) {
            // Loops come before jobs, since a caller of parallel() stands still until its loop is
            // done.
            if (Loop* loop = openLoop())
                help(*loop, lock);
            else if (isEnding)
                return;
            else if (!waiting.empty()) {
                std::unique_ptr<Job> job = std::move(waiting.front());
                waiting.pop_front();
                // Counted before the mutex is let go, or settle() could take the pool for idle
                // while this job runs.
                ++running;
                lock.unlock();
                job->run();
                lock.lock();
                --running;
                done.push_back(std::move(job));
                somethingDone.notify_all();
            } else
                somethingToDo.wait(lock);
        }
    }

    bool isIdle() const { return waiting.empty() && running == 0; }

    Loop* openLoop() const
    {
        for (Loop* loop : loops)
            if (!loop->isTaken())
                return loop;
        return nullptr;
    }

    // Called with the mutex held, and holds it again on return.
    void help(Loop& loop, std::unique_lock<std::mutex>& lock)
    {
        ++loop.helpers;
        lock.unlock();
        std::exception_ptr failure;
        try {
            loop.run();
        } catch (...) {
            failure = std::current_exception();
            // No block is handed out after this, so the other threads finish theirs and leave.
            loop.next = loop.count;
        }
        lock.lock();
        if (failure)
            loop.failure = failure;
        if (--loop.helpers == 0)
            somethingDone.notify_all();
    }
};

Workers::Workers() : pool(std::make_unique<Pool>())
{
    the<Frame>().on(Phase::Routines, *this, [this] { deliver(); });
    // At least three: two may wait for something outside of the program while the third writes the player's game.
    const unsigned count = std::clamp(std::thread::hardware_concurrency(), 4u, 9u) - 1;
    // A hardware count of 0, for unknown, gives 3 threads, 8 gives 7, and 9 or more gives 8.
    for (unsigned i = 0; i < count; ++i)
        pool->threads.emplace_back([pool = pool.get()] { pool->work(); });
}

Workers::~Workers()
{
    std::deque<std::unique_ptr<Job>> dropped;
    {
        const std::lock_guard lock(pool->mutex);
        pool->isEnding = true;
        // Taken out under the mutex but destroyed after the joins, as the end of a job may lead to
        // begin(), which locks it.
        dropped.swap(pool->waiting);
    }
    pool->somethingToDo.notify_all();
    for (std::thread& thread : pool->threads)
        thread.join();
    const auto undelivered = std::move(pool->done); // whoever hears that it ends as cancelled may still ask for more
}

std::size_t Workers::threadCount() const
{
    return pool->threads.size();
}

void Workers::begin(std::unique_ptr<Job> job)
{
    {
        const std::lock_guard lock(pool->mutex);
        if (pool->isEnding)
            return;
        job->number = ++pool->begun;
        pool->waiting.push_back(std::move(job));
    }
    pool->somethingToDo.notify_one();
}

void Workers::deliver()
{
    std::vector<std::unique_ptr<Job>> arrived;
    {
        const std::lock_guard lock(pool->mutex);
        auto& done = pool->done;
        // After settle() only the jobs it counted go, from the front: with settled 3 and 5 done,
        // the last 2 stay for the next call.
        const auto end = done.begin() + std::ptrdiff_t(std::exchange(pool->settled, {}).value_or(done.size()));
        std::move(done.begin(), end, std::back_inserter(arrived));
        done.erase(done.begin(), end);
    }
    std::ranges::sort(arrived, {}, [](const auto& job) { return job->number; });
    // Runs without the mutex, because what resumes here may call begin().
    for (const auto& job : arrived)
        job->deliver();
}

void Workers::settle()
{
    std::unique_lock lock(pool->mutex);
    pool->somethingDone.wait(lock, [this] { return pool->isIdle(); });
    pool->settled = pool->done.size();
}

void Workers::finish()
{
    finishing.raise();
    const auto isIdle = [this] { return pool->isIdle(); };
    for (std::unique_lock lock(pool->mutex); !isIdle() || !pool->done.empty(); lock.lock()) {
        pool->somethingDone.wait(lock, [&] { return isIdle() || !pool->done.empty(); });
        lock.unlock();
        deliver();
    }
}

void Workers::parallel(std::size_t count, Callback<std::size_t> work)
{
    if (count == 0)
        return;
    // About four blocks per thread, so that a slow one holds up little: 100 calls with 7 workers
    // give 100 / 32 + 1 = 4 at once.
    Loop loop{count, count / (4 * (pool->threads.size() + 1)) + 1, work, {}, 0, {}};
    std::unique_lock lock(pool->mutex);
    pool->loops.push_back(&loop);
    lock.unlock();
    for (std::size_t i = 0; i < pool->threads.size() && (i + 1) * loop.share < count; ++i)
        pool->somethingToDo.notify_one();
    lock.lock();
    pool->help(loop, lock);
    // The loop lies on this stack, so it must stay until no helper uses it.
    pool->somethingDone.wait(lock, [&] { return loop.helpers == 0; });
    std::erase(pool->loops, &loop);
    if (loop.failure)
        std::rethrow_exception(loop.failure);
}

} // namespace engine
