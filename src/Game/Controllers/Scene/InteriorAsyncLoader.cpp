/*
 * Spawns an interior when the player enters the trigger and destroys it some time after he has
 * left. Entering, leaving and the end of the spawn can come in different orders, so _isPlayerNear
 * and _isBeingSpawned record what is going on, and each handler decides by them.
 */
#include "Game/Controllers/Scene/InteriorAsyncLoader.h"

#include "Architecture/States/IPrefabSpawner.h"
#include "Data/Utility/TagHelper.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/physics/collider.h"

namespace nightlatch {

void InteriorAsyncLoader::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(delayedCleanupTime, interiorAsset, parent, onEnter, onSpawned, onExit, onCleanup));
}

void InteriorAsyncLoader::onTriggerEntered(Collider& other)
{
    if (other.object().tag != TagHelper::Player)
        return;
    _isPlayerNear = true;
    // Coming back in time cancels the pending cleanup, and the interior that is still there is
    // used again.
    _delayedCleanup.clear();
    onEnter.invoke();
    if (_isBeingSpawned || _objectReference)
        return;
    _isBeingSpawned = true;
    // The last callback only clears the flag, so that a later entry can ask for the interior
    // again.
    _prefabSpawner->Spawn(
        *this, interiorAsset.guid, [this](Object& interior) { Spawned(interior); }, parent ? parent.get() : &object(),
        [this] { _isBeingSpawned = false; });
}

void InteriorAsyncLoader::Spawned(Object& interior)
{
    _isBeingSpawned = false;
    // Set before the signal, because listeners such as HomeLights ask for the interior while it is
    // being sent.
    _objectReference = &interior;
    onSpawned.invoke();
    if (!_isPlayerNear)
        ScheduleCleanup(); // he has left before it was there
}

void InteriorAsyncLoader::onTriggerLeft(Collider& other)
{
    if (other.object().tag != TagHelper::Player)
        return;
    _isPlayerNear = false;
    onExit.invoke();
    // If the spawn is still running there is nothing to remove yet, and Spawned schedules the
    // cleanup instead.
    if (_objectReference)
        ScheduleCleanup();
}

void InteriorAsyncLoader::ScheduleCleanup()
{
    // Drops an earlier timer, so that the delay counts from the latest call.
    _delayedCleanup.clear();
    the<Frame>().after(delayedCleanupTime, _delayedCleanup, [this] { Cleanup(); });
}

void InteriorAsyncLoader::Cleanup()
{
    // The interior may have gone by other means; onCleanup is sent either way.
    if (_objectReference)
        _objectReference->destroy();
    _objectReference = nullptr;
    onCleanup.invoke();
}

} // namespace nightlatch
