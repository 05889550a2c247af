#pragma once

#include "Utils/Engine.h"
#include "engine/core/task.h"
#include "engine/scene/object.h"

#include <functional>

namespace engine {
class Scope;
}

namespace nightlatch {

/// Makes objects from templates while the game runs. They take part in the running state like those of its scene: they
/// are injected, and hear signals.
///
/// Spawn() spreads the work over the next frames, so that a whole house appears without a hitch; objects of one
/// template come in the order in which they were asked for, and all behaviours of one wake up together. If the state
/// ends before that, the callbacks are dropped, and tasks end as cancelled. A template is named by its path below
/// content/, "props/door", and stays loaded.
class IPrefabSpawner
{
public:
    virtual ~IPrefabSpawner() = default;

    /// Ready when the call returns. Without a parent it stands at the top of the scene.
    virtual Object& SpawnInstant(const Object& prefab, Object* parent = nullptr) = 0;
    virtual Object& SpawnInstant(const std::string& prefab, Object* parent = nullptr) = 0;

    using OnSpawn = std::function<void(Object&)>;
    using OnCancel = std::function<void()>;
    /// `onCancel` is for a template that cannot be loaded, and a parent or object that is destroyed meanwhile. Both are
    /// logged.
    virtual void Spawn(const Owner& owner, const Object& prefab, OnSpawn onSpawn, Object* parent = nullptr,
                       OnCancel onCancel = {}) = 0;
    virtual void Spawn(const Owner& owner, std::string prefab, OnSpawn onSpawn, Object* parent = nullptr,
                       OnCancel onCancel = {}) = 0;

    /// Gives the new object, or its component: const Ref<Door> door = co_await spawner->Spawn<Door>("props/door");
    Task<Ref<Object>> Spawn(std::string prefab, Object* parent = nullptr);
    template <class T>
    Task<Ref<T>> Spawn(std::string prefab, Object* parent = nullptr)
    {
        return PartOf<T>(dynamic_cast<const Owner&>(*this), Spawn(std::move(prefab), parent));
    }

    /// A new component that takes part like those of a new object. Its services come from `container`, else from the
    /// local scope on the object, else from the running state. The object is active afterwards.
    virtual Component& AddComponent(Object& object, const Class& type, const Scope* container = nullptr) = 0;
    template <class T>
    T& AddComponent(Object& object, const Scope* container = nullptr)
    {
        return static_cast<T&>(AddComponent(object, classOf<T>(), container));
    }

private:
    template <class T>
    static Task<Ref<T>> PartOf(const Owner&, Task<Ref<Object>> spawning)
    {
        const Ref<Object> object = co_await std::move(spawning);
        co_return object ? object->find<T>() : nullptr;
    }
};

} // namespace nightlatch
