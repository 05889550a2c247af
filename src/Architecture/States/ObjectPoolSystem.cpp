/*
 * Holds copies in a list of places and treats an inactive copy as free, so there is no second
 * record of what is in use. Rent() activates a copy and gives it a lifetime, which Tick() counts
 * down; Return() or the end of that time deactivates it again. Places are not removed while the
 * pool lives, so positions stay valid.
 */
#include "Architecture/States/ObjectPoolSystem.h"

#include "engine/core/frame.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

namespace nightlatch {

ObjectPoolSystem::ObjectPoolSystem(std::shared_ptr<const ObjectTemplate> prefab, std::size_t minInstances,
                                   std::size_t maxInstances, float minLifeTime, float maxLifeTime)
    : _prefab(std::move(prefab)), _maxInstances(maxInstances), _minLifeTime(minLifeTime), _maxLifeTime(maxLifeTime)
{
    while (_instances.size() < minInstances)
        _instances.push_back({&Make()});
}

ObjectPoolSystem::~ObjectPoolSystem()
{
    for (const ObjectPoolData& each : _instances)
        if (each.goInstance)
            each.goInstance->destroy();
}

Object& ObjectPoolSystem::Make() const
{
    Object& instance = _prefab->instantiate(nullptr, false);
    instance.name += " PoolInstance";
    return instance;
}

Object& ObjectPoolSystem::Rent(bool recycleFirst)
{
    auto place = std::ranges::find_if(_instances, [](const ObjectPoolData& each) {
        return !each.goInstance || !each.goInstance->isActiveInHierarchy();
    });
    if (place == _instances.end()) {
        // With a maximum of 2 and both in use, recycling takes the first copy, while otherwise a
        // third is added. The test for an empty list matters for a maximum of 0, where there is no
        // first copy to take.
        const bool isFull = !_instances.empty() && _instances.size() >= _maxInstances;
        place = recycleFirst && isFull ? _instances.begin() : _instances.insert(place, ObjectPoolData());
    }
    if (!place->goInstance) // it is new, or was destroyed with its scene
        place->goInstance = &Make();
    place->lifeTime = the<Random>().between(_minLifeTime, _maxLifeTime);
    Object& instance = *place->goInstance;
    // A recycled copy is still active, so it is switched off first to go through its activation
    // again.
    instance.setActive(false);
    instance.setActive(true);
    return instance;
}

void ObjectPoolSystem::Return(const Object& instance)
{
    for (std::size_t i = 0; i < _instances.size(); ++i)
        if (_instances[i].goInstance == &instance)
            return Return(i);
}

void ObjectPoolSystem::Return(std::size_t position)
{
    if (position < _instances.size() && _instances[position].goInstance)
        _instances[position].goInstance->setActive(false);
}

void ObjectPoolSystem::Tick()
{
    if (_maxLifeTime <= 0)
        return;
    for (std::size_t i = 0; i < _instances.size(); ++i) { // what is put back may rent another one
        // The reference is not used after setActive(), since renting there may move the list. A
        // lifetime of 0.05 at 0.02 seconds a frame ends in the third call.
        ObjectPoolData& each = _instances[i];
        each.lifeTime -= the<Frame>().seconds();
        if (each.lifeTime <= 0 && each.goInstance)
            each.goInstance->setActive(false);
    }
}

} // namespace nightlatch
