#pragma once

#include "engine/scene/object.h"

namespace engine {

/// How other rooms of the engine reach the hooks of components.
struct SceneHooks
{
    /// From now on, components of the object hear onMoved().
    static void watchPlace(Object& object) { object.isWatched = true; }

    /// Tells the components of the object that has the collider, and those of `body` if that is another one. They may
    /// do anything, and what they throw is logged.
    static void triggerEntered(Object& object, Object* body, Collider& other);
    static void triggerStayed(Object& object, Object* body, Collider& other);
    static void triggerLeft(Object& object, Object* body, Collider& other);
    static void collisionEntered(Object& object, Object* body, const Contact& contact);

private:
    template <class Hook>
    static void call(Object& object, Object* body, Hook hook);
};

} // namespace engine
