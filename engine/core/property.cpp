/*
 * Passes a property's change on to its observers and registers those that don't want the value.
 */
#include "engine/core/property.h"

namespace engine {

// `state` comes by value so that the observers and what `value` points to outlive a callback that
// drops the last property.
void detail::PropertyState::notify(std::shared_ptr<PropertyState> state, const void* value)
{
    Callbacks::Visit visit(state->observers);
    while (Callbacks::Entry* entry = visit.next())
        static_cast<Observer*>(entry)->call(value);
}

void Observable::onAnyChange(const Owner& owner, std::function<void()> callback) const
{
    struct Call : detail::PropertyState::Observer
    {
        Call(const Owner& owner, std::function<void()> callback) : Observer(owner), callback(std::move(callback)) {}
        void call(const void*) override { callback(); }
        std::function<void()> callback;
    };
    state->observers.add(std::make_unique<Call>(owner, std::move(callback)));
}

} // namespace engine
