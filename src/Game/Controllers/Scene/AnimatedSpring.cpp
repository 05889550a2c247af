/*
 * Presses a coil by scaling the z of each part and turning it between a flat and an authored
 * rotation. BuildEntries records both ends for the children, and SetLevel applies a level to what
 * was recorded, so the entries have to be built first.
 */
#include "Game/Controllers/Scene/AnimatedSpring.h"

#include "engine/scene/object.h"

namespace nightlatch {

void AnimatedSpring::describe(Description& d)
{
    Component::describe(d);
    d.authored("level", {_level});
    d.operation<&AnimatedSpring::SetLevel>();
}

void AnimatedSpring::onCreated()
{
    BuildEntries();
    SetLevel(_level);
}

void AnimatedSpring::SetLevel(float level)
{
    _level = level;
    for (const Entry& entry : entries) {
        if (!entry.bone)
            continue;
        const Vec3 place = entry.bone->localPosition();
        // Only the height follows a level beyond 1: a part at 0.4 goes to 0.6 at level 1.5, while
        // its rotation stays at the authored one.
        entry.bone->setLocalPosition({place.x, place.y, entry.height * level});
        entry.bone->setLocalRotation(nlerp(entry.minRotation, entry.maxRotation, clamp(level, 0.f, 1.f)));
    }
}

void AnimatedSpring::BuildEntries()
{
    const Quat alongTheWire = Quat::euler({0, 0, -90}) * Quat::euler({90, 0, 0});
    const Quat over = Quat::euler({0, 180, 0});
    entries.clear();
    for (const auto& child : object().children()) {
        if (child->name == "Bone")
            continue;
        if (!entries.empty()) {
            // How a part lies flat depends on where the next one is, so it is filled in one step
            // later. The last part has no next and keeps its rotation at every level.
            Entry& last = entries.back();
            last.next = child.get();
            const Vec3 way = child->localPosition() - last.bone->localPosition();
            last.minRotation = Quat::look({way.x, way.y, 0}) * alongTheWire;
            if ((last.minRotation * Vec3::forward).y < 0)
                last.minRotation = last.minRotation * over;
        }
        const Quat rotation = child->localRotation();
        // The present height counts as level 1. Building anew at level 0.5 would make the
        // half-pressed coil the full length.
        entries.push_back({child.get(), nullptr, child->localPosition().z, rotation, rotation});
    }
}

} // namespace nightlatch
