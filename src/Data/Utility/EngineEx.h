#pragma once

#include "Utils/Engine.h"
#include "engine/scene/object.h"

namespace nightlatch::EngineEx {

/// Those directly below that pass the filter, with all that is below them.
template <class Filter>
void DestroyImmediateAllChilds(const Object& parent, Filter filter)
{
    std::vector<Ref<Object>> doomed;
    for (const auto& child : parent.children())
        if (filter(*child))
            doomed.push_back(child.get());
    for (const Ref<Object>& child : doomed)
        if (child)
            child->destroyNow();
}
inline void DestroyImmediateAllChilds(const Object& parent)
{
    DestroyImmediateAllChilds(parent, [](const Object&) { return true; });
}

inline void ResetLocals(Object* object)
{
    if (object)
        object->setLocalPose({});
}

inline std::vector<Object*> GetChildren(const Object& parent)
{
    std::vector<Object*> children;
    for (const auto& child : parent.children())
        children.push_back(child.get());
    return children;
}

/// For as long as the trigger exists: AddEventTriggerListener(trigger, &PointerTrigger::click, callback).
template <class Trigger, class Type, class Callback>
void AddEventTriggerListener(Trigger& trigger, Type Trigger::*type, Callback callback)
{
    (trigger.*type).connect(trigger, std::move(callback));
}

/// Where the value is on the way from a to b, also before and behind it.
constexpr float InverseLerpUnclamped(float a, float b, float value)
{
    return (value - a) / (b - a);
}

} // namespace nightlatch::EngineEx
