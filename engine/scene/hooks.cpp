/*
 * Brings trigger and collision events to components. The event methods wrap their hook in a
 * lambda, and call collects the components of both objects before it runs any hook, since a hook
 * may change what it would otherwise be walking through.
 */
#include "engine/scene/hooks.h"

#include "engine/core/runtime.h"
#include "engine/scene/running.h"

namespace engine {

template <class Hook>
void SceneHooks::call(Object& object, Object* body, Hook hook)
{
    Scenes::Running& running = *the<Scenes>().running;
    Scenes::Running::Visit visit(running);
    visit.collect(object);
    if (body && body != &object)
        visit.collect(*body);
    // An earlier hook may have destroyed this one or ended its stage, so both are checked just
    // before its turn.
    for (const Ref<Component>& component : visit.components)
        if (component && component->stage == Component::Stage::Created)
            Scenes::Running::Call(running, *component)(hook);
}

void SceneHooks::triggerEntered(Object& object, Object* body, Collider& other)
{
    call(object, body, [&](Component& component) { component.onTriggerEntered(other); });
}

void SceneHooks::triggerStayed(Object& object, Object* body, Collider& other)
{
    // The default onTriggerStayed clears bit 8, so once no component keeps it, the collecting is
    // skipped.
    const auto listens = [](const Object& object) {
        return std::any_of(object.parts.begin(), object.parts.end(), [](auto& part) { return part->wants & 8; });
    };
    if (listens(object) || (body && listens(*body)))
        call(object, body, [&](Component& component) {
            // One listener brings all components here, including those that dropped out.
            if (component.wants & 8)
                component.onTriggerStayed(other);
        });
}

void SceneHooks::triggerLeft(Object& object, Object* body, Collider& other)
{
    call(object, body, [&](Component& component) { component.onTriggerLeft(other); });
}

void SceneHooks::collisionEntered(Object& object, Object* body, const Contact& contact)
{
    call(object, body, [&](Component& component) { component.onCollisionEntered(contact); });
}

} // namespace engine
