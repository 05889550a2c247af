/*
 * Builds tween motions that move, turn or scale an object towards a target. Each function gives
 * change a way to read the current value and a way to write the next one, both through the
 * object's own getters and setters, in world or in local space. The lambdas refer to the object
 * and do not copy it.
 */
#pragma once

#include "engine/scene/object.h"
#include "engine/tween/tween.h"

/// Motions of objects. Rotations take the shortest way.
namespace engine {

inline TweenMotion toPosition(Object& object, Vec3 to)
{
    return change(
        object, [&object] { return object.position(); }, [&object](Vec3 p) { object.setPosition(p); }, to);
}
inline TweenMotion toRotation(Object& object, Quat to)
{
    return change(
        object, [&object] { return object.rotation(); }, [&object](Quat q) { object.setRotation(q); }, to);
}
inline TweenMotion toLocalPosition(Object& object, Vec3 to)
{
    return change(
        object, [&object] { return object.localPosition(); }, [&object](Vec3 p) { object.setLocalPosition(p); }, to);
}
inline TweenMotion toLocalRotation(Object& object, Quat to)
{
    return change(
        object, [&object] { return object.localRotation(); }, [&object](Quat q) { object.setLocalRotation(q); }, to);
}
inline TweenMotion toLocalScale(Object& object, Vec3 to)
{
    return change(
        object, [&object] { return object.localScale(); }, [&object](Vec3 s) { object.setLocalScale(s); }, to);
}

/// One coordinate alone, while others may change the rest: toLocal(*marker, &Vec3::y, 2).
inline TweenMotion toLocal(Object& object, float Vec3::*axis, float to)
{
    // Reads the whole position anew at each write and replaces one coordinate. If y is in motion
    // and someone else sets x from 1 to 5, the next write keeps the 5.
    const auto set = [&object, axis](float value) {
        Vec3 position = object.localPosition();
        position.*axis = value;
        object.setLocalPosition(position);
    };
    return change(
        object, [&object, axis] { return object.localPosition().*axis; }, set, to);
}
inline TweenMotion toWorld(Object& object, float Vec3::*axis, float to)
{
    // The axis is one of the world, so below a turned parent a single write may change several
    // local coordinates.
    const auto set = [&object, axis](float value) {
        Vec3 position = object.position();
        position.*axis = value;
        object.setPosition(position);
    };
    return change(
        object, [&object, axis] { return object.position().*axis; }, set, to);
}

} // namespace engine
