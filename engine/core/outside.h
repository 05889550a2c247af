#pragma once

#include "engine/core/frame.h"
#include "engine/core/workers.h"

#include <future>
#include <stdexcept>
#include <thread>

/// What lies outside of the program may never answer: a folder on a network drive, a pipe, a service. Each gets its few
/// seconds, and then the program goes on without it.
namespace engine {

constexpr float patience = 5; // seconds

/// One thing that is read or written there:
///
///     const Task<> writing = drive.ask([path, save] { replaceFile(path, save); });
///     co_await writing;
///
/// The work runs beside the main thread. When it takes too long the task fails, and as long as it still has not come
/// back, so does whatever else is asked. It may outlast the program, so it touches only what it was given, and the log.
class Outside : public Owner
{
public:
    explicit Outside(std::string name) : name(std::move(name)) {}

    template <class F>
    auto ask(F work) const
    {
        return onWorker(*this, [name = name, isBusy = isBusy, work = std::move(work)]() mutable {
            if (isBusy->exchange(true))
                throw std::runtime_error(name + " still does not answer");
            std::packaged_task<std::invoke_result_t<F&>()> task([isBusy, work = std::move(work)]() mutable {
                const Visit visit{*isBusy};
                return work();
            });
            auto answer = task.get_future();
            std::thread(std::move(task)).detach();
            if (answer.wait_for(std::chrono::duration<float>(patience)) != std::future_status::ready)
                throw std::runtime_error(name + " does not answer");
            return answer.get();
        });
    }

private:
    struct Visit
    {
        std::atomic<bool>& isBusy;
        ~Visit() { isBusy = false; }
    };
    std::string name;
    std::shared_ptr<std::atomic<bool>> isBusy = std::make_shared<std::atomic<bool>>(false);
};

/// Waits for the answer of a service, which may have to ask the player: it gets more time. The task may not be done
/// afterwards. It does not ask how the task went.
template <class T>
Task<> waitAWhile(const Owner&, Task<T> answer, double seconds = 3 * patience)
{
    const double end = the<Frame>().realTime() + seconds;
    while (!answer.isDone() && the<Frame>().realTime() < end)
        co_await nextFrame();
}

} // namespace engine
