#pragma once

#include "engine/core/event.h"
#include "engine/core/value.h"
#include "engine/scene/component.h"

namespace engine {

/// A call that a designer set up: an operation of an object or a component, with one constant argument or none.
struct AuthoredCall
{
    Ref<Owner> target; // of an object, also the first of its components that has the operation
    std::string call;
    Value argument;

    /// Does nothing once the target is destroyed. Whatever is wrong with the call is a std::invalid_argument.
    void operator()(const Value& given = {}) const;
    /// Throws what the call would throw for a missing operation.
    void check() const;
    void describe(Description& d);
};

/// A field for what designers want to happen, next to those who connect at run time. In content it is a list of calls:
///
///     "onOpen": [{ "target": "Lamp.Light", "call": "setEnabled", "argument": true }, { "target": "Alarm", "call": "ring" }]
///
/// An event with a value gives it to the calls that have no argument of their own.
template <class... T>
class AuthoredEventOf : public Owner
{
    static_assert(sizeof...(T) <= 1);

public:
    /// The authored calls first, then the others in the order in which they came. An exception out of one reaches the
    /// caller.
    void invoke(T... value) const
    {
        const Life lasts = life(); // a call may end the object that holds this event
        for (std::size_t i = 0; lasts && i < calls.size(); ++i)
            calls[i](Value(value)...);
        if (lasts)
            listeners.raise(value...);
    }

    /// Ends with its owner: to end one earlier, give it a Subscriptions of yours.
    void connect(const Owner& owner, std::function<void(T...)> callback)
    {
        listeners.connect(owner, std::move(callback));
    }
    std::size_t authoredCount() const { return calls.size(); }

    // The authored calls, as the list that content sees.
    using value_type = AuthoredCall;
    AuthoredEventOf() = default;
    explicit AuthoredEventOf(std::size_t count) : calls(count) {}
    AuthoredCall& operator[](std::size_t i) { return calls[i]; }
    auto begin() const { return calls.begin(); }
    auto end() const { return calls.end(); }
    void swap(AuthoredEventOf& other) { calls.swap(other.calls); }

private:
    std::vector<AuthoredCall> calls;
    Event<T...> listeners;
};

using AuthoredEvent = AuthoredEventOf<>;

} // namespace engine
