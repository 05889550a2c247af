/*
 * Follows one player object through a trigger volume and turns his movement into enter, step and
 * exit events. Entry stores the object and his position, each stay adds the distance walked, and
 * leaving or being disabled ends the visit through Leave.
 */
#include "Game/Controllers/Traps/TrapPlayerDetector.h"

#include "Data/Utility/TagHelper.h"
#include "engine/physics/collider.h"

#include <cmath>

namespace nightlatch {

void TrapPlayerDetector::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(stepDistance, onEnter, onStep, onExit));
}

void TrapPlayerDetector::onTriggerEntered(Collider& other)
{
    if (other.object().tag != TagHelper::Player || _playerTransform)
        return;
    _playerTransform = &other.object();
    _playerPosition = _playerTransform->position();
    _accumulator = 0;
    onEnter.invoke();
}

void TrapPlayerDetector::onTriggerStayed(Collider& other)
{
    if (_playerTransform != &other.object())
        return;
    const Vec3 position = other.object().position(), way = position - _playerPosition;
    _playerPosition = position;
    // Height is ignored: moving 3 along x and 4 along z adds 5.
    _accumulator += std::hypot(way.x, way.z);
    if (_accumulator < stepDistance)
        return;
    // The surplus is dropped: 0.7 and then 0.6 make a step at 1.3, and counting restarts from 0.
    _accumulator = 0;
    onStep.invoke();
}

void TrapPlayerDetector::onTriggerLeft(Collider& other)
{
    if (_playerTransform == &other.object())
        Leave();
}

void TrapPlayerDetector::Leave()
{
    if (!_playerTransform)
        return;
    // Cleared before the event, so a second Leave raises nothing.
    _playerTransform = nullptr;
    onExit.invoke();
}

} // namespace nightlatch
