#pragma once

#include "Architecture/States/IPrefabSpawner.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

#include <stdexcept>

namespace nightlatch {

/// Makes empty objects, a frame after somebody asked. The template "none" can't be had.
struct TestSpawner final : Owner, IPrefabSpawner
{
    /// What else the objects are to have.
    std::function<void(Object&)> furnish = [](Object&) {};

    Object& SpawnInstant(const Object&, Object*) override { throw std::logic_error("unused"); }
    Object& SpawnInstant(const std::string&, Object*) override { throw std::logic_error("unused"); }
    void Spawn(const Owner&, const Object&, OnSpawn, Object*, OnCancel) override { throw std::logic_error("unused"); }
    void Spawn(const Owner& owner, std::string prefab, OnSpawn onSpawn, Object* parent, OnCancel onCancel) override
    {
        the<Frame>().after(0, owner, [=, this] {
            if (prefab == "none")
                return onCancel();
            Object& object = Object::create(prefab, parent);
            furnish(object);
            onSpawn(object);
        });
    }
    Component& AddComponent(Object&, const Class&, const Scope*) override { throw std::logic_error("unused"); }
    void describe(Description&) {}
};

} // namespace nightlatch
