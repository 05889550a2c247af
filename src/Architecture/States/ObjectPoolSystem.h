#pragma once

#include "Utils/Engine.h"
#include "engine/scene/object_template.h"

namespace nightlatch {

/// Copies of one thing that are used again and again, such as sparks or footprints. Whoever has the pool calls Tick()
/// in each frame; the copies end with it.
class ObjectPoolSystem
{
public:
    /// A copy is put back when its time is over, which is drawn between these two, in seconds; with 0, only Return()
    /// puts it back.
    ObjectPoolSystem(std::shared_ptr<const ObjectTemplate> prefab, std::size_t minInstances, std::size_t maxInstances,
                     float minLifeTime, float maxLifeTime);
    ObjectPoolSystem(const ObjectPoolSystem&) = delete;
    ~ObjectPoolSystem();

    /// One that nobody uses, now active. When all are in use the pool grows, beyond `maxInstances` too unless
    /// `recycleFirst`: then its first copy starts anew.
    Object& Rent(bool recycleFirst = false);
    void Return(const Object& instance);
    /// By its place, in the order in which they were made. There may be none.
    void Return(std::size_t position);
    void Tick();

private:
    struct ObjectPoolData
    {
        Ref<Object> goInstance;
        float lifeTime = 0; // left
    };
    Object& Make() const;

    const std::shared_ptr<const ObjectTemplate> _prefab;
    const std::size_t _maxInstances;
    const float _minLifeTime, _maxLifeTime;
    std::vector<ObjectPoolData> _instances;
};

} // namespace nightlatch
