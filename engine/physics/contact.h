#pragma once

#include "engine/physics/collider.h"

#include <span>

namespace engine {

/// Two solid colliders that have just begun to touch, as one of them sees it.
struct Contact
{
    Collider& other;
    Vec3 normal; // away from the other one
    std::span<const Vec3> points;

    Object& object() const { return other.object(); }
};

} // namespace engine
