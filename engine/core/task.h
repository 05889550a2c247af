#pragma once

#include "engine/core/owner.h"

#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <vector>

/// Work that goes on over many frames, written as if it waited:
///
///     Task<> Door::openSlowly()
///     {
///         co_await seconds(0.5f);
///         lid->setActive(false);
///     }
///
/// A task runs at once, up to its first wait, and goes on inside the frame loop. It belongs to the object whose method
/// it is, or to the first Owner among its arguments, and is dropped when that ends: after a wait, `this` still exists.
/// Whoever awaits it gets its result or its exception; an exception that nobody awaits is logged.
///
/// GCC 12 destroys some temporaries of a `co_await` expression twice: lambdas, plain structs that hold texts, lists or
/// handles, and what `a ? b : c` gives. Give those a line of their own:
///
///     const Task<> work = onWorker(*this, [path] { ... });
///     co_await work;
///
/// onWorker() and until() refuse the other form; nothing else does. It also breaks the coroutine when a condition
/// awaits. Name the answer first, never write `if (co_await open())`:
///
///     const bool isOpen = co_await open();
namespace engine {

/// What a task throws that awaits one which was dropped. Nobody needs to catch it.
struct Cancelled : std::exception
{
    const char* what() const noexcept override { return "cancelled"; }
};

namespace detail {

class TaskState;

/// A coroutine that waits. Dropping it ends its task as cancelled.
class Waiting
{
public:
    Waiting() = default;
    template <class Promise>
    explicit Waiting(std::coroutine_handle<Promise> coroutine) : coroutine(coroutine), task(coroutine.promise().state)
    {
    }
    Waiting(Waiting&& other) noexcept : coroutine(std::exchange(other.coroutine, nullptr)), task(std::move(other.task))
    {
    }
    Waiting& operator=(Waiting&& other) noexcept
    {
        std::swap(coroutine, other.coroutine);
        std::swap(task, other.task);
        return *this;
    }
    ~Waiting() { drop(); }

    bool isOver() const; // its owner has ended
    void resume();
    void drop();

private:
    std::coroutine_handle<> coroutine;
    std::shared_ptr<TaskState> task;
};

class TaskState
{
public:
    explicit TaskState(Life owner) : owner(std::move(owner)) {}
    TaskState(const TaskState&) = delete;
    virtual ~TaskState();

    void finish();
    void fail(std::exception_ptr failure);
    void rethrow();

    const Life owner;
    bool isDone = false;
    std::exception_ptr failure;
    bool isFailureKnown = false;
    std::vector<Waiting> waiting;
};

template <class T>
struct TaskResult : TaskState
{
    using TaskState::TaskState;
    std::optional<T> value;
};
template <>
struct TaskResult<void> : TaskState
{
    using TaskState::TaskState;
};

template <class First, class... Rest>
const Life& ownerAmong(const First& first, const Rest&... rest)
{
    if constexpr (std::is_base_of_v<Owner, First>)
        return first.life();
    else {
        static_assert(sizeof...(Rest) > 0, "a task is a method of an Owner or takes one as its first argument");
        return ownerAmong(rest...);
    }
}

template <class T>
struct TaskPromiseBase
{
    template <class... Args>
    explicit TaskPromiseBase(const Args&... args) : state(std::make_shared<TaskResult<T>>(ownerAmong(args...)))
    {
    }
    std::suspend_never initial_suspend() noexcept { return {}; }
    std::suspend_never final_suspend() noexcept
    {
        state->finish();
        return {};
    }
    void unhandled_exception() { state->failure = std::current_exception(); }
    std::shared_ptr<TaskResult<T>> state;
};

template <class T>
struct TaskPromise : TaskPromiseBase<T>
{
    using TaskPromiseBase<T>::TaskPromiseBase;
    void return_value(T value) { this->state->value = std::move(value); }
};
template <>
struct TaskPromise<void> : TaskPromiseBase<void>
{
    using TaskPromiseBase<void>::TaskPromiseBase;
    void return_void() {}
};

} // namespace detail

/// A handle on a task; letting go of it does not stop the task. Several may await the same one.
template <class T = void>
class [[nodiscard]] Task
{
public:
    struct promise_type : detail::TaskPromise<T>
    {
        using detail::TaskPromise<T>::TaskPromise;
        Task get_return_object() { return Task(this->state); }
    };

    explicit Task(std::shared_ptr<detail::TaskResult<T>> state) : state(std::move(state)) {}

    bool isDone() const { return state->isDone; }
    /// Done, but with an exception. Asking counts as having seen it.
    bool hasFailed() const
    {
        state->isFailureKnown = true;
        return state->isDone && state->failure;
    }
    /// The result of a task that is done, or its exception.
    T get() const
    {
        state->rethrow();
        if constexpr (!std::is_void_v<T>)
            return *state->value;
    }
    /// Start and forget.
    void detach() const {}

    struct Awaiter
    {
        std::shared_ptr<detail::TaskResult<T>> state;
        bool await_ready() const { return state->isDone; }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> coroutine)
        {
            state->waiting.emplace_back(coroutine);
        }
        T await_resume()
        {
            state->rethrow();
            if constexpr (!std::is_void_v<T>) {
                if (state.use_count() == 1)
                    return std::move(*state->value);
                return *state->value;
            }
        }
    };
    Awaiter operator co_await() const& { return {state}; }
    Awaiter operator co_await() && { return {std::move(state)}; }

private:
    std::shared_ptr<detail::TaskResult<T>> state;
};

/// A task that others finish by hand. If it is dropped before, the task ends as cancelled.
template <class T = void>
class Completion
{
public:
    Completion() : state(std::make_shared<detail::TaskResult<T>>(Life())) {}
    Completion(Completion&&) noexcept = default;
    Completion& operator=(Completion&& other) noexcept { return std::swap(state, other.state), *this; }
    ~Completion() { cancel(); }

    Task<T> task() const { return Task<T>(state); }
    bool isDone() const { return !state || state->isDone; }

    // The first of these counts.
    template <class... Value>
    void set(Value&&... value)
    {
        if (isDone())
            return;
        if constexpr (!std::is_void_v<T>)
            state->value.emplace(std::forward<Value>(value)...);
        state->finish();
    }
    void fail(std::exception_ptr failure)
    {
        if (!isDone())
            state->fail(std::move(failure));
    }
    void cancel() { fail(std::make_exception_ptr(Cancelled())); }

private:
    std::shared_ptr<detail::TaskResult<T>> state;
};

template <class T>
Task<T> doneTask(T value)
{
    Completion<T> completion;
    completion.set(std::move(value));
    return completion.task();
}
inline Task<> doneTask()
{
    Completion<> completion;
    completion.set();
    return completion.task();
}

/// Done when all are. The first failure ends the wait with that failure; the other tasks go on.
Task<> whenAll(const Owner& owner, std::vector<Task<>> tasks);

} // namespace engine
