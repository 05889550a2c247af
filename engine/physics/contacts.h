#pragma once

#include "engine/physics/physics.h"

namespace engine {

/// Who touches whom, from one physics step to the next, and the hooks that are told of it.
struct Physics::Contacts
{
    /// After a step: compares, and notes what there is to tell.
    void find(btDiscreteDynamicsWorld& world, std::uint32_t step);
    /// Hooks may change the world as they like.
    void tell();
    /// A collider has just gone from the world: it leaves the triggers that it was in.
    void leave(Collider& collider);

private:
    struct Touch
    {
        Collider *a, *b;
        std::uint32_t seen; // in which step
        bool isSolid, isTold;
    };
    enum class Kind : std::uint8_t { Entered, Stayed, Left, Collided };
    struct News
    {
        Ref<Collider> a, b;
        Kind kind;
        std::uint64_t key;
        Vec3 normal; // towards a
        std::size_t firstPoint, pointCount;
    };

    static bool hasMoved(const btCollisionObject& object, std::uint32_t step);
    static Object* bodyOf(const Collider& collider);
    static std::uint64_t keyOf(const Collider& a, const Collider& b);
    Touch& see(Collider& a, Collider& b, bool isSolid, std::uint32_t step);
    void findInTriggers(btDiscreteDynamicsWorld& world, std::uint32_t step);
    void findCollisions(btDiscreteDynamicsWorld& world, std::uint32_t step);

    std::unordered_map<std::uint64_t, Touch> touches;
    std::vector<News> news;
    std::vector<Vec3> points;
};

} // namespace engine
