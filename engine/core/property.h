#pragma once

#include "engine/core/event.h"

namespace engine {

namespace detail {

struct PropertyState
{
    struct Observer : Callbacks::Entry
    {
        using Entry::Entry;
        virtual void call(const void* value) = 0;
    };

    virtual ~PropertyState() = default;
    static void notify(std::shared_ptr<PropertyState> state, const void* value);
    Callbacks observers;
};

template <class T>
struct PropertyValue : PropertyState
{
    explicit PropertyValue(T value) : value(std::move(value)) {}
    T value;
};

} // namespace detail

/// What all properties have in common, for those who do not know the type of the value.
class Observable
{
public:
    /// False for a property that stands for none: it has no value to read or write.
    explicit operator bool() const { return state != nullptr; }
    /// Whether both are the same property, not whether their values are equal.
    bool isSameAs(const Observable& other) const { return state == other.state; }
    /// What its copies have in common, for stored forms.
    std::shared_ptr<void> shared() const { return state; }
    /// Calls back at each change, without the value.
    void onAnyChange(const Owner& owner, std::function<void()> callback) const;

protected:
    explicit Observable(std::shared_ptr<detail::PropertyState> state) : state(std::move(state)) {}
    std::shared_ptr<detail::PropertyState> state;
};

/// A value to read and to observe, but not to write.
template <class T>
class ReadOnlyProperty : public Observable
{
public:
    using Value = T;

    const T& get() const { return static_cast<detail::PropertyValue<T>&>(*state).value; }

    /// Calls back now, with the present value, and at each change.
    void observe(const Owner& owner, std::function<void(const T&)> callback) const
    {
        const Life life = owner.life();
        const ReadOnlyProperty keep = *this;
        callback(get());
        if (life)
            keep.onChange(owner, std::move(callback));
    }

    /// Calls back at each change only.
    void onChange(const Owner& owner, std::function<void(const T&)> callback) const
    {
        struct Call : detail::PropertyState::Observer
        {
            Call(const Owner& owner, std::function<void(const T&)> callback)
                : Observer(owner), callback(std::move(callback))
            {
            }
            void call(const void* value) override { callback(*static_cast<const T*>(value)); }
            std::function<void(const T&)> callback;
        };
        state->observers.add(std::make_unique<Call>(owner, std::move(callback)));
    }

protected:
    using Observable::Observable;
};

/// A value that tells its observers when it changes. It is a handle: copies share the value and its observers, clone()
/// makes an independent one, and a property can be none.
template <class T>
class Property : public ReadOnlyProperty<T>
{
public:
    Property(T value = {}) : Property(std::make_shared<detail::PropertyValue<T>>(std::move(value))) {}
    explicit Property(std::shared_ptr<detail::PropertyValue<T>> state) : ReadOnlyProperty<T>(std::move(state)) {}

    static Property none() { return Property(std::shared_ptr<detail::PropertyValue<T>>()); }
    Property clone() const { return *this ? Property(this->get()) : none(); }
    /// From another property of the same type: becomes a copy of that one.
    void join(std::shared_ptr<void> shared)
    {
        this->state = std::static_pointer_cast<detail::PropertyState>(std::move(shared));
    }

    /// An equal value changes nothing.
    void set(T value) const
    {
        T& present = static_cast<detail::PropertyValue<T>&>(*this->state).value;
        if (present == value)
            return;
        present = std::move(value);
        if (!this->state->observers.isEmpty())
            detail::PropertyState::notify(this->state, &present);
    }
};

/// A value that follows others for as long as somebody holds it:
///
///     const auto rank = derive([](int fame) { return fame / 100; }, player.fame);
template <class F, class... From>
auto derive(F compute, const ReadOnlyProperty<From>&... from)
{
    using T = std::decay_t<std::invoke_result_t<F, const From&...>>;
    struct State : detail::PropertyValue<T>
    {
        explicit State(std::function<T()> compute) : detail::PropertyValue<T>(compute()), compute(std::move(compute)) {}
        std::function<T()> compute;
        Owner sources;
    };
    const auto state = std::make_shared<State>([=] { return compute(from.get()...); });
    const auto update = [weak = std::weak_ptr<State>(state)] {
        if (const auto state = weak.lock())
            Property<T>(state).set(state->compute());
    };
    (from.onAnyChange(state->sources, update), ...);
    return ReadOnlyProperty<T>(Property<T>(state));
}

} // namespace engine
