#pragma once

#include "engine/core/type.h"
#include "engine/physics/queries.h"
#include "engine/physics/rigid_body.h"
#include "engine/physics/space.h"

#include <btBulletDynamicsCommon.h>

/// The simulated world behind the components. Only this room includes it.
namespace engine {

inline constexpr Vec3 gravity{0, -9.81f, 0};

struct Vehicle;
struct RayWork;

/// What a collider is made of: simple shapes and their places in its object, whose scale they already contain.
struct Collider::Parts
{
    struct Part
    {
        std::unique_ptr<btTriangleMesh> triangles; // of a shape that needs them
        std::unique_ptr<btCollisionShape> shape;
        btTransform place;
    };
    std::vector<Part> list;

    void add(std::unique_ptr<btCollisionShape> shape, Vec3 position, Quat rotation = {})
    {
        list.push_back({nullptr, std::move(shape), toBullet(position, rotation)});
    }
};

std::unique_ptr<btCollisionShape> capsuleOf(float radius, float height, Vec3 scale);

/// An enabled collider in the world: either an object of its own or, if it is solid and has a body, a part of that.
struct Collider::Form
{
    std::uint32_t id = 0;  // never used again
    std::size_t place = 0; // in the list of all
    Vec3 scale;
    Parts parts;

    RigidBody* body = nullptr;
    std::unique_ptr<btCollisionObject> object;
    std::unique_ptr<btCompoundShape> whole; // of an own object with several parts
    bool wasMoved = false;                  // by code, ever

    bool isChanged = false, isStale = false; // is in the list of changes; has another form or parent
    std::uint32_t movedAt = 0;               // the last step that found it elsewhere or new
    int touches = 0;
};

struct RigidBody::Running
{
    std::size_t place = 0;
    btCompoundShape shape;
    std::unique_ptr<btRigidBody> body;
    std::vector<Collider*> colliders;
    std::unique_ptr<Vehicle> vehicle;

    Vec3 center;                                     // of mass, in the object without its scale
    btTransform before = btTransform::getIdentity(); // the step before the last
    bool isStale = false, isMoved = false, isShown = true;
};

class Physics : public Owner
{
public:
    Physics();
    ~Physics() override;

    // What components tell.
    void add(Collider& collider);
    void remove(Collider& collider);
    void changed(Collider& collider, bool hasOtherForm);
    void add(RigidBody& body);
    void remove(RigidBody& body);
    void changed(RigidBody& body);
    void moved(RigidBody& body);
    bool isMovingObjects() const { return movesObjects; }
    Event<Collider&> colliderChanged;

    /// Lets the world follow all that code has moved or changed. Whoever looks into the world calls it first.
    void update();
    /// Whose shape it is, or that of one of its parts.
    static Collider* colliderOf(const btCollisionObject& object, int part);
    static const RigidBody* bodyOf(const btCollisionObject& object);

    struct Filter
    {
        LayerMask mask = allLayers;
        Triggers triggers = Triggers::Ignore;
        const btCollisionObject* apart = nullptr; // is not seen
        const Object* without = nullptr;          // nor is what belongs to this object and those below
        bool accepts(const Collider& collider) const;
    };
    struct RawHit
    {
        Collider* collider = nullptr;
        Vec3 normal, point;
        float share = 1; // of the way
    };

    // Any thread may call these while nobody changes the world.

    /// The nearest hit between two points.
    RawHit cast(Vec3 from, Vec3 to, const Filter& filter) const;
    /// The nearest hit of each collider on the way, in any order.
    void castThrough(Vec3 from, Vec3 to, const Filter& filter, Callback<const RawHit&> found) const;

    // These belong to the main thread.

    /// The first hit of a shape on its way. If it touches something from the start, the share is 0.
    RawHit sweep(const btConvexShape& shape, Vec3 from, Vec3 to, const Filter& filter) const;
    /// All that a shape touches, and how it would get free: by which way in which direction.
    void overlap(const btConvexShape& shape, Vec3 place, const Filter& filter,
                 Callback<Collider&, Vec3 /*direction*/, float /*depth*/> found) const;

    void add(RayBatch& batch);
    void remove(RayBatch& batch);
    /// Waits for the workers. All that changes the world does so first.
    void finishRays();

private:
    void build(Collider& collider);
    void takeOut(Collider& collider);
    void follow(Collider& collider);
    void joinParts(RigidBody& body);
    void build(RigidBody& body);
    void follow(RigidBody& body);

    void step();
    void show();
    void show(RigidBody& body, const btTransform& place);
    void startRays();

    static bool castAt(Collider& collider, const btCollisionShape& shape, const btTransform& place, Vec3 from, Vec3 to,
                       float enter, float leave, RawHit& hit);
    using Visit = Callback<Collider&, const btCollisionShape&, const btTransform&, float, float>;
    /// Visits the shapes that a box of this half size may meet on its way, with the shares of the way where it enters
    /// and leaves what surrounds them. Those behind `limit`, which may shrink meanwhile, are passed over.
    void visitAlong(Vec3 from, Vec3 to, Vec3 halfSize, const float& limit, const Filter& filter, Visit visit) const;

    struct World;
    std::unique_ptr<btDefaultCollisionConfiguration> configuration;
    std::unique_ptr<btCollisionDispatcher> dispatcher;
    std::unique_ptr<btDbvtBroadphase> broadphase;
    std::unique_ptr<btSequentialImpulseConstraintSolver> solver;
    std::unique_ptr<btDiscreteDynamicsWorld> world;

    std::vector<Collider*> colliders, changes;
    std::vector<RigidBody*> bodies, changedBodies;
    std::uint32_t lastId = 0, steps = 1;
    bool movesObjects = false;

    struct Contacts;
    std::unique_ptr<Contacts> contacts;

    std::vector<RayBatch*> waitingBatches, castBatches;
    std::shared_ptr<RayWork> rays;
};

} // namespace engine
