#pragma once

#include "engine/core/value.h"

#include <concepts>
#include <memory>

namespace nightlatch {

/// What a signal tells beyond its own fields: any class derived from Base, or none. It is made from the context itself,
/// and copies share that.
template <class Base>
class ContextPtr
{
public:
    using Target = Base;

    ContextPtr() = default;
    template <std::derived_from<Base> Context>
    ContextPtr(Context context) : context(std::make_shared<Context>(std::move(context)))
    {
    }

    Base* get() const { return context.get(); }
    explicit operator bool() const { return context != nullptr; }
    /// None when it is of another kind.
    template <class Context>
    const Context* as() const
    {
        return dynamic_cast<const Context*>(context.get());
    }

    // Graphs see and give the context itself.
    friend void showTarget(const ContextPtr& pointer, engine::Value& value)
    {
        value = pointer.context ? engine::Value::of(*pointer.context) : engine::Value();
    }
    friend bool setTarget(ContextPtr& pointer, const engine::Value& value)
    {
        const auto* const held = value.as<engine::Value::Shared>();
        Base* const context = held ? value.object<Base>() : nullptr;
        pointer.context = context ? std::shared_ptr<Base>(held->object, context) : nullptr;
        return context || value.isNone();
    }

private:
    std::shared_ptr<Base> context;
};

} // namespace nightlatch
