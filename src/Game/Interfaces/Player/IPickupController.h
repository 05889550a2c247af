#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"

#include <functional>

namespace engine {
class Object;
class Owner;
} // namespace engine

namespace nightlatch {

/// What the player holds before him, and how things fly into his backpack and out of it.
class IPickupController
{
public:
    virtual ~IPickupController() = default;

    virtual Object* PickedObject() const = 0; // or none
    /// Held at a pose relative to the hands. Throws std::logic_error when they are full, and DropObject() when they are
    /// empty.
    virtual void PickupObject(Object& object, const Pose& offset = {}) = 0;
    virtual void DropObject() = 0;

    // Small things.
    virtual void AnimatePickupTiny(Object& object, const Owner& owner, std::function<void()> onDone) = 0;
    virtual void AnimateDropTiny(Object& object, Vec3 position, Quat rotation, const Owner& owner,
                                 std::function<void()> onDone) = 0;

    /// Finds a place before the player where something can be put down. False when there is none. Looks from where the
    /// player does, or else along the forward direction of `raySource`.
    virtual bool FetchDropPositionAndRotation(Vec3& position, Quat& rotation,
                                              const Object* raySource = nullptr) const = 0;
};

} // namespace nightlatch
