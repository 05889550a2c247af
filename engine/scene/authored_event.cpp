/*
 * Finds which object or component has the operation that a designer named, and calls it; check
 * does the finding alone.
 */
#include "engine/scene/authored_event.h"

#include "engine/scene/named.h"

namespace engine {

namespace {

Described receiverOf(const AuthoredCall& call)
{
    Owner& target = *call.target;
    // An object leaves the component open, while a component asks for itself.
    if (auto* const object = dynamic_cast<Object*>(&target))
        return whoHas({object, nullptr}, call.call);
    auto& component = dynamic_cast<Component&>(target);
    return whoHas({&component.object(), &component}, call.call);
}

} // namespace

void AuthoredCall::operator()(const Value& given) const
{
    if (target)
        callOperation(receiverOf(*this), call, argument.isNone() ? given : argument);
}

void AuthoredCall::check() const
{
    // The result is dropped: only the exception of a failed search matters.
    if (target)
        receiverOf(*this);
}

void AuthoredCall::describe(Description& d)
{
    d.authored(NAMED(target, call, argument));
}

} // namespace engine
