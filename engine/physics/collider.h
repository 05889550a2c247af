#pragma once

#include "engine/core/event.h"
#include "engine/scene/object.h"

namespace engine {

class RigidBody;

/// The shape of a scene object that others bump into, or, as a trigger, a volume that notices who is in it. It follows
/// its object, whoever moves that. Solid colliders of an object with a RigidBody, and of those below it, are parts of
/// that body.
///
/// Both sides hear of it in their components' hooks (see Component) when one enters a trigger, stays and leaves,
/// triggers among themselves too. A collider that is disabled or destroyed leaves at once. Only scenery keeps quiet:
/// solid colliders that have no body and were never moved.
class Collider : public Component
{
public:
    Collider();
    ~Collider() override;

    bool isTrigger() const { return trigger; }
    void setTrigger(bool isTrigger);

    /// In the space of the object.
    Vec3 center() const { return middle; }
    void setCenter(Vec3 center);

    /// Around it in the world, whether it is enabled or not.
    Bounds bounds() const;

    /// The nearest one on the object or above, or none.
    RigidBody* body() const;

    /// Its surface in the world, in pieces. What is inside a closed one is filled.
    struct Surface
    {
        std::vector<Vec3> vertices;
        std::vector<int> triangles; // three indices each; cross(b - a, c - a) points out of a closed one
        bool isClosed;
    };
    void appendSurfaces(std::vector<Surface>& surfaces) const;

    void describe(Description& d);

protected:
    struct Parts;

    /// To be called after a change of its form.
    void formChanged();

    void onEnabled() override;
    void onDisabled() override;
    void onParentChanged() override;
    void onMoved() override;

private:
    friend class Physics;
    friend class RigidBody;
    friend class CharacterController;
    friend struct Vehicle;
    virtual void makeParts(Vec3 scale, Parts& parts) const = 0;

    bool trigger = false;
    Vec3 middle;

    struct Form;
    std::unique_ptr<Form> form; // while enabled
};

/// Raised for a collider that comes, goes, is moved by code or gets another form, inside the call that does so. Whoever
/// listens must not touch any object.
Event<Collider&>& colliderChanged();

class BoxCollider : public Collider
{
public:
    Vec3 size() const { return extent; }
    void setSize(Vec3 size);

    void describe(Description& d);

private:
    void makeParts(Vec3 scale, Parts& parts) const override;
    Vec3 extent = Vec3::one;
};

class SphereCollider : public Collider
{
public:
    float radius() const { return extent; }
    void setRadius(float radius);

    void describe(Description& d);

private:
    void makeParts(Vec3 scale, Parts& parts) const override;
    float extent = 0.5f;
};

/// Stands upright in its object; the height includes both round ends.
class CapsuleCollider : public Collider
{
public:
    float radius() const { return ownRadius; }
    void setRadius(float radius);
    float height() const { return ownHeight; }
    void setHeight(float height);

    void describe(Description& d);

private:
    void makeParts(Vec3 scale, Parts& parts) const override;
    float ownRadius = 0.5f, ownHeight = 2;
};

/// Any other form: boxes put together, the hull around some points, or, where triangles are given, these as they are.
/// Single triangles are for what stands still and cannot be triggers.
class MeshCollider : public Collider
{
public:
    struct Box
    {
        Vec3 center, rotation, size = Vec3::one;
        void describe(Description& d);
    };
    void setBoxes(std::vector<Box> boxes);
    void setTriangles(std::vector<Vec3> vertices, std::vector<int> triangles);

    void describe(Description& d);

private:
    void makeParts(Vec3 scale, Parts& parts) const override;
    std::vector<Box> boxes;
    std::vector<Vec3> vertices;
    std::vector<int> triangles;
};

} // namespace engine
