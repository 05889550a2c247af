#pragma once

#include "engine/core/values.h"

#include <LinearMath/btTransform.h>

/// How our space maps to the ones of the physics and the navigation library.
///
/// Ours is left-handed, theirs are called right-handed, but neither of them ever looks at a hand: all they know are
/// numbers and the formulas for products of vectors and rotations, and ours are the same. What they compute is a mirror
/// image of what they think it is, and looked at with our axes it is right again. So all numbers pass unchanged:
/// forward stays z, and a positive turn around y still goes to the right.
///
/// One thing is left to be careful with. Walkable ground is told from ceilings by cross(b - a, c - a) of its triangles,
/// which has to point up.
namespace engine {

inline btVector3 toBullet(Vec3 v)
{
    return {v.x, v.y, v.z};
}
inline btQuaternion toBullet(Quat q)
{
    return {q.x, q.y, q.z, q.w};
}
inline btTransform toBullet(Vec3 position, Quat rotation)
{
    return btTransform(toBullet(rotation), toBullet(position));
}

inline Vec3 fromBullet(const btVector3& v)
{
    return {v.x(), v.y(), v.z()};
}
inline Quat fromBullet(const btQuaternion& q)
{
    return {q.x(), q.y(), q.z(), q.w()};
}

} // namespace engine
