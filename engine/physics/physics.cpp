/*
 * Keeps a Bullet world in line with the scene's colliders and bodies, steps it, and puts the
 * bodies' objects where Bullet has moved them. Changes are only noted as they come, in changes and
 * changedBodies; update works them off before a step, colliders first, because they queue the
 * bodies they belong to. step then runs Bullet and lets Contacts find and tell who touches whom;
 * between steps, show places interpolated bodies between their last two poses. A collider with
 * parts is either an object of its own in the world or a set of children in its body's compound
 * shape.
 */
#include "engine/physics/physics.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/contacts.h"
#include "engine/physics/vehicle.h"

namespace engine {

namespace {

// Who can meet whom in Bullet's lists of pairs. Scenery is what no code has ever moved.
enum Group { Scenery = 1, Movable = 2, Kinematic = 4, Dynamic = 8, Trigger = 16 };

// Bullet pairs two objects only if each accepts the other, so a change here must be made on both
// sides. Scenery and Trigger do not list each other, which keeps triggers from noticing walls that
// never moved.
constexpr int partners(Group group)
{
    switch (group) {
    case Scenery:
        return Dynamic;
    case Movable:
    case Kinematic:
        return Dynamic | Trigger;
    case Dynamic:
        return Scenery | Movable | Kinematic | Dynamic | Trigger;
    default:
        return Movable | Kinematic | Dynamic | Trigger;
    }
}

/// Bodies that lie still do not notice what others do to them.
void wakeNear(const btCollisionObject& object, btDbvtBroadphase& broadphase)
{
    struct Wake : btBroadphaseAabbCallback
    {
        bool process(const btBroadphaseProxy* proxy) override
        {
            if (proxy->m_collisionFilterGroup == Dynamic)
                static_cast<btCollisionObject*>(proxy->m_clientObject)->activate();
            return true;
        }
    } wake;
    // Uses the box that Bullet stored last, so the object must still be in the world and its box
    // up to date.
    const btBroadphaseProxy& proxy = *object.getBroadphaseHandle();
    broadphase.aabbTest(proxy.m_aabbMin, proxy.m_aabbMax, wake);
}

constexpr float fixedDistance = 1e-4f; // below this, a part of a body has not moved in it

btTransform placeOf(const Object& object)
{
    return toBullet(object.position(), object.rotation());
}

bool isSame(const btTransform& a, const btTransform& b)
{
    // q and -q are the same rotation, hence the abs. A dot product of 1 - 1e-6 corresponds to a
    // turn of about 0.16 degrees.
    return (a.getOrigin() - b.getOrigin()).length2() < fixedDistance * fixedDistance &&
           std::abs(a.getRotation().dot(b.getRotation())) > 1 - 1e-6f;
}

/// The middle of its mass in the object: there Bullet has a body.
btTransform centerOf(const auto& running)
{
    return btTransform(btQuaternion::getIdentity(), toBullet(running.center));
}

bool passes(const btBroadphaseProxy& proxy, const btBroadphaseProxy& other)
{
    const RigidBody* const body = Physics::bodyOf(*static_cast<const btCollisionObject*>(proxy.m_clientObject));
    if (!body || !body->passed())
        return false;
    // For a body of several colliders, the layer of its first part decides for all of them. On
    // layer 3, bit 3 of passed() is asked.
    const Collider* const met = Physics::colliderOf(*static_cast<const btCollisionObject*>(other.m_clientObject), 0);
    return met && body->passed() >> (met->object().layer & 31) & 1;
}

/// Triggers are looked after by Contacts; everything else is Bullet's business.
void meet(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info)
{
    if (passes(*pair.m_pProxy0, *pair.m_pProxy1) || passes(*pair.m_pProxy1, *pair.m_pProxy0))
        return;
    if (!((pair.m_pProxy0->m_collisionFilterGroup | pair.m_pProxy1->m_collisionFilterGroup) & Trigger))
        btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
}

} // namespace

/// Bullet's world, which here looks only at what can have moved.
struct Physics::World : btDiscreteDynamicsWorld
{
    using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;
    // Objects outside this list keep their old box until updateSingleAabb is called for them, as
    // follow does.
    void updateAabbs() override
    {
        for (int i = 0; i < m_nonStaticRigidBodies.size(); ++i)
            if (m_nonStaticRigidBodies[i]->isActive())
                updateSingleAabb(m_nonStaticRigidBodies[i]);
    }
};

Physics::Physics()
    : configuration(std::make_unique<btDefaultCollisionConfiguration>()),
      dispatcher(std::make_unique<btCollisionDispatcher>(configuration.get())),
      broadphase(std::make_unique<btDbvtBroadphase>()), solver(std::make_unique<btSequentialImpulseConstraintSolver>()),
      world(std::make_unique<World>(dispatcher.get(), broadphase.get(), solver.get(), configuration.get())),
      contacts(std::make_unique<Contacts>())
{
    dispatcher->setNearCallback(meet);
    world->setGravity(toBullet(gravity));

    Frame& frame = the<Frame>();
    frame.on(Phase::PhysicsStep, *this, [this] { step(); });
    frame.on(Phase::Input, *this, [this] {
        finishRays();
        show();
    });
    frame.on(Phase::Cameras, *this, [this] { startRays(); });
}

Physics::~Physics()
{
    finishRays();
    for (RayBatch* batch : waitingBatches)
        if (batch)
            batch->isListed = false;
    // Colliders can outlive this object. Once their form is gone, they no longer call here when
    // they are disabled. The bodies come after them, since takeOut reaches into the running state
    // of a collider's body.
    while (!colliders.empty()) {
        Collider& collider = *colliders.back();
        takeOut(collider);
        collider.form.reset();
        colliders.pop_back();
    }
    for (RigidBody* body : bodies) {
        if (body->running->body)
            world->removeRigidBody(body->running->body.get());
        body->running.reset();
    }
}

// ------------------------------------------------------------------------------------------------------------ colliders

void Physics::add(Collider& collider)
{
    collider.form = std::make_unique<Collider::Form>();
    collider.form->id = ++lastId;
    collider.form->place = colliders.size();
    colliders.push_back(&collider);
    changed(collider, true);
}

void Physics::remove(Collider& collider)
{
    finishRays();
    Collider::Form& form = *collider.form;
    takeOut(collider);
    colliders[form.place] = colliders.back();
    colliders[form.place]->form->place = form.place;
    colliders.pop_back();
    // Null instead of erasing, so that the other entries keep their index; update skips it.
    if (form.isChanged)
        std::replace(changes.begin(), changes.end(), &collider, static_cast<Collider*>(nullptr));
    // From here on the collider counts as disabled, so hooks that change it do not reach Physics
    // again. last keeps the form alive until its touches have been looked at.
    const std::unique_ptr<Collider::Form> last = std::move(collider.form);
    colliderChanged.raise(collider);
    if (last->touches)
        contacts->leave(collider);
}

// Queues the collider once, however often it changes before the next update. A change of form is
// not lost when mere moves follow, as isStale is only ever added to here. Listeners hear of every
// call.
void Physics::changed(Collider& collider, bool hasOtherForm)
{
    Collider::Form& form = *collider.form;
    form.isStale |= hasOtherForm;
    if (!form.isChanged)
        changes.push_back(&collider);
    form.isChanged = true;
    colliderChanged.raise(collider);
}

Event<Collider&>& colliderChanged()
{
    return the<Physics>().colliderChanged;
}

void Physics::takeOut(Collider& collider)
{
    Collider::Form& form = *collider.form;
    if (form.object) {
        // Bodies resting on it must wake up, or they would stay where they are in mid-air. This
        // needs the broadphase handle, which goes with the removal.
        if (form.object->getBroadphaseHandle()->m_collisionFilterGroup != Trigger)
            wakeNear(*form.object, *broadphase);
        world->removeCollisionObject(form.object.get());
        form.object.reset();
        form.whole.reset();
    }
    if (form.body) {
        RigidBody::Running& running = *form.body->running;
        for (const auto& part : form.parts.list)
            running.shape.removeChildShape(part.shape.get());
        // The body may use a child shape directly (see isSimple in build), and that shape can be
        // freed soon.
        if (running.body)
            running.body->setCollisionShape(&running.shape);
        // Drops what Bullet has cached for pairs with the old shapes.
        if (running.body && running.body->getBroadphaseHandle())
            broadphase->getOverlappingPairCache()->cleanProxyFromPairs(running.body->getBroadphaseHandle(),
                                                                       dispatcher.get());
        std::erase(running.colliders, &collider);
        changed(*form.body);
        form.body = nullptr;
    }
}

void Physics::build(Collider& collider)
{
    takeOut(collider);
    Collider::Form& form = *collider.form;
    const Object& object = collider.object();
    form.scale = object.scale();
    form.movedAt = steps;
    form.parts.list.clear();
    collider.makeParts(form.scale, form.parts);
    for (const auto& part : form.parts.list)
        part.shape->setUserPointer(&collider);

    // Triggers stay out of bodies, even on a body's own object. A body that is not running does
    // not count either: the collider then stands by itself until add(RigidBody&) has it built
    // again.
    RigidBody* const body = collider.trigger ? nullptr : collider.body();
    if (body && body->running) {
        form.body = body;
        body->running->colliders.push_back(&collider);
        changed(*body);
        return;
    }
    if (form.parts.list.empty())
        return;

    form.object = std::make_unique<btCollisionObject>();
    // A single part is used directly, and its offset goes into the world transform below. Only
    // several parts need a compound, which holds the offsets itself.
    if (form.parts.list.size() == 1) {
        form.object->setCollisionShape(form.parts.list[0].shape.get());
    } else {
        form.whole = std::make_unique<btCompoundShape>();
        for (const auto& part : form.parts.list)
            form.whole->addChildShape(part.place, part.shape.get());
        form.object->setCollisionShape(form.whole.get());
    }
    // A character is movable from the start, so triggers can notice it before its first move.
    const bool isMovable = form.wasMoved || dynamic_cast<CharacterController*>(&collider);
    const Group group = collider.trigger ? Trigger : isMovable ? Movable : Scenery;
    form.object->setCollisionFlags(group == Trigger   ? btCollisionObject::CF_NO_CONTACT_RESPONSE
                                   : group == Movable ? btCollisionObject::CF_KINEMATIC_OBJECT
                                                      : btCollisionObject::CF_STATIC_OBJECT);
    // Bullet does not test two sleeping objects against each other. This saves work beside bodies
    // at rest, but they have to be woken with wakeNear when a solid collider moves.
    form.object->forceActivationState(ISLAND_SLEEPING);
    form.object->setWorldTransform(placeOf(object) *
                                   (form.whole ? btTransform::getIdentity() : form.parts.list[0].place));
    world->addCollisionObject(form.object.get(), group, partners(group));
}

void Physics::follow(Collider& collider)
{
    Collider::Form& form = *collider.form;
    const Vec3 scale = collider.object().scale();
    // The shapes have the old scale in them. The tolerance grows with the scale: about 0.00017 for
    // (1, 1, 1).
    if (distance(scale, form.scale) > fixedDistance * length(scale))
        return build(collider);

    const btTransform place = placeOf(collider.object());
    if (form.body) {
        // Most often it has only moved together with its body.
        const RigidBody::Running& running = *form.body->running;
        if (running.isStale || form.parts.list.empty())
            return;
        // Compares where the first part is now, seen from the body's object, with where the
        // compound has it. All parts share the collider's place, so one is enough. Children are
        // stored relative to the center of mass, so the center is added again: with a center at y
        // = 1, a child at y = 0 is known at y = 1.
        const btTransform inBody = placeOf(form.body->object()).inverse() * place * form.parts.list[0].place;
        for (int i = 0; i < running.shape.getNumChildShapes(); ++i)
            if (running.shape.getChildShape(i) == form.parts.list[0].shape.get()) {
                btTransform known = running.shape.getChildTransform(i);
                known.getOrigin() += toBullet(running.center);
                if (!isSame(known, inBody))
                    changed(*form.body);
                return;
            }
        return;
    }
    if (!form.object)
        return;
    // The first move turns Scenery into Movable, which needs another group and thus another
    // object; build also takes over the new place. A trigger has only one group and just moves.
    if (!form.wasMoved) {
        form.wasMoved = true;
        if (!collider.trigger)
            return build(collider);
    }
    form.movedAt = steps;
    form.object->setWorldTransform(form.whole ? place : place * form.parts.list[0].place);
    world->updateSingleAabb(form.object.get());
    if (!collider.trigger)
        wakeNear(*form.object, *broadphase);
}

// --------------------------------------------------------------------------------------------------------------- bodies

void Physics::add(RigidBody& body)
{
    body.running = std::make_unique<RigidBody::Running>();
    body.running->place = bodies.size();
    bodies.push_back(&body);
    changed(body);
    // Colliders enabled earlier stand by themselves or belong to a body further up, and now have
    // to join this one. Those with a nearer body are left alone.
    for (Collider* collider : body.object().allBelow<Collider>())
        if (collider->form && collider->body() == &body)
            changed(*collider, true);
}

void Physics::remove(RigidBody& body)
{
    finishRays();
    RigidBody::Running& running = *body.running;
    // takeOut erases the collider from this list, which is what ends the loop. The next update
    // finds out where each one belongs.
    while (!running.colliders.empty()) {
        Collider& collider = *running.colliders.back();
        takeOut(collider);
        changed(collider, true);
    }
    running.vehicle.reset();
    if (running.body)
        world->removeRigidBody(running.body.get());
    // After the loop above, since takeOut may have queued the body again.
    std::erase(changedBodies, &body);
    bodies[running.place] = bodies.back();
    bodies[running.place]->running->place = running.place;
    bodies.pop_back();
    body.running.reset();
}

// A body is queued once, by whichever of changed and moved comes first. If both flags are set,
// update builds it, and isMoved makes build start from the object's place rather than Bullet's.
void Physics::changed(RigidBody& body)
{
    if (!body.running->isStale && !body.running->isMoved)
        changedBodies.push_back(&body);
    body.running->isStale = true;
}

void Physics::moved(RigidBody& body)
{
    if (!body.running->isStale && !body.running->isMoved)
        changedBodies.push_back(&body);
    body.running->isMoved = true;
}

/// Puts the shape together, around the middle of the parts' volumes.
void Physics::joinParts(RigidBody& body)
{
    RigidBody::Running& running = *body.running;
    while (running.shape.getNumChildShapes())
        running.shape.removeChildShapeByIndex(running.shape.getNumChildShapes() - 1);
    const btTransform toObject = placeOf(body.object()).inverse();
    btVector3 center(0, 0, 0);
    float volume = 0;
    for (Collider* collider : running.colliders)
        for (const auto& part : collider->form->parts.list) {
            const btTransform inObject = toObject * placeOf(collider->object()) * part.place;
            btVector3 low, high;
            part.shape->getAabb(inObject, low, high);
            const btVector3 size = high - low;
            // Each part weighs as much as the box around it. With volume 1 at x = 0 and volume 3
            // at x = 4, the center is at (0 * 1 + 4 * 3) / 4 = 3.
            const float share = size.x() * size.y() * size.z();
            center += (low + high) * (share / 2);
            volume += share;
            running.shape.addChildShape(inObject, part.shape.get());
        }
    running.center = fromBullet(volume > 0 ? center / volume : center) + body.centerShift;
    // The children went in relative to the object. Bullet takes the origin of a shape as its
    // center of mass, so they are shifted by the center.
    for (int i = 0; i < running.shape.getNumChildShapes(); ++i) {
        btTransform inBody = running.shape.getChildTransform(i);
        inBody.getOrigin() -= toBullet(running.center);
        running.shape.updateChildTransform(i, inBody, false);
    }
    running.shape.recalculateLocalAabb();
}

void Physics::build(RigidBody& body)
{
    RigidBody::Running& running = *body.running;
    btTransform place = placeOf(body.object());
    btVector3 linear(0, 0, 0), angular(0, 0, 0);
    if (running.body) {
        if (!running.isMoved) // its object may be shown a little behind it
            place = running.body->getWorldTransform() * centerOf(running).inverse();
        linear = running.body->getLinearVelocity();
        angular = running.body->getAngularVelocity();
        world->removeRigidBody(running.body.get());
    }
    // Replaces running.center. The pose above had to be worked out before, since Bullet's
    // transform refers to the old center.
    joinParts(body);
    place *= centerOf(running);

    btVector3 inertia(0, 0, 0);
    const float mass = body.kinematic ? 0 : body.weight;
    // Without a shape the body still needs an inertia to turn: that of a ball with radius 1, so a
    // mass of 5 gives 2 about each axis.
    if (mass > 0 && running.shape.getNumChildShapes())
        running.shape.calculateLocalInertia(mass, inertia);
    else if (mass > 0)
        inertia = btVector3(1, 1, 1) * (mass * 0.4f); // of a ball
    if (!running.body) {
        running.body = std::make_unique<btRigidBody>(mass, nullptr, &running.shape, inertia);
        running.body->setUserPointer(&body);
        running.body->setSleepingThresholds(0.05f, 0.1f);
        running.before = place;
    }
    btRigidBody& bulletBody = *running.body;
    bulletBody.setMassProps(mass, inertia);
    bulletBody.setDamping(body.drag, body.angularDrag);
    bulletBody.setWorldTransform(place);
    // Both transforms are the same, so a kinematic body gets no speed from being rebuilt.
    bulletBody.setInterpolationWorldTransform(place);
    bulletBody.updateInertiaTensor();
    bulletBody.setCollisionFlags(body.kinematic ? btCollisionObject::CF_KINEMATIC_OBJECT : 0);
    // A kinematic body is kept awake, so its box is updated in each step and Contacts counts it as
    // moved.
    bulletBody.forceActivationState(body.kinematic ? DISABLE_DEACTIVATION : ACTIVE_TAG);

    // Small things that fly fast would be on the other side of a floor before they touch it. Bullet looks ahead for
    // simple shapes only.
    const bool isSimple = running.shape.getNumChildShapes() == 1 &&
                          isSame(running.shape.getChildTransform(0), btTransform::getIdentity());
    // A single part that sits in the center of mass can stand for the whole; takeOut undoes this
    // before the part goes.
    bulletBody.setCollisionShape(isSimple ? running.shape.getChildShape(0) : &running.shape);
    btVector3 low, high;
    running.shape.getAabb(btTransform::getIdentity(), low, high);
    const btVector3 size = high - low;
    const float thinnest = size[size.minAxis()];
    // For bounds of 1 by 0.2 by 1, the look ahead begins when a step covers more than 0.1, with a
    // ball of radius 0.08.
    bulletBody.setCcdMotionThreshold(thinnest / 2);
    bulletBody.setCcdSweptSphereRadius(thinnest * 0.4f);

    const Group group = body.kinematic ? Kinematic : Dynamic;
    world->addRigidBody(&bulletBody, group, partners(group));
    // After addRigidBody, which gives a dynamic body the gravity of the world.
    bulletBody.setGravity(toBullet(body.gravity && !body.kinematic ? gravity : Vec3()));
    bulletBody.setLinearVelocity(linear);
    bulletBody.setAngularVelocity(angular);

    running.vehicle.reset();
    std::vector<WheelCollider*> wheels = body.object().allBelow<WheelCollider>();
    std::erase_if(wheels, [](const WheelCollider* wheel) { return !wheel->isActiveAndEnabled(); });
    if (!wheels.empty())
        running.vehicle = std::make_unique<Vehicle>(body, bulletBody, std::move(wheels));
}

void Physics::follow(RigidBody& body)
{
    RigidBody::Running& running = *body.running;
    const btTransform place = placeOf(body.object()) * centerOf(running);
    running.body->setWorldTransform(place);
    if (!body.kinematic) // for a kinematic one, the way from the old place gives its speed
        running.body->setInterpolationWorldTransform(place);
    // Without this, show would let the object glide here from its old place.
    running.before = place;
    running.isShown = true;
    running.body->activate();
    world->updateSingleAabb(running.body.get());
}

// ------------------------------------------------------------------------------------------------------------ the steps

void Physics::update()
{
    if (changes.empty() && changedBodies.empty())
        return;
    finishRays();
    // By index and with the size read again each time, should the list grow meanwhile. The flags
    // fall before the work, so a change made during it queues the collider again.
    for (std::size_t i = 0; i < changes.size(); ++i)
        if (Collider* const collider = changes[i]) {
            Collider::Form& form = *collider->form;
            const bool isStale = std::exchange(form.isStale, false);
            form.isChanged = false;
            isStale ? build(*collider) : follow(*collider);
        }
    changes.clear();
    for (std::size_t i = 0; i < changedBodies.size(); ++i) {
        RigidBody& body = *changedBodies[i];
        if (body.running->isStale)
            build(body);
        else
            follow(body);
        body.running->isStale = body.running->isMoved = false;
    }
    changedBodies.clear();
}

void Physics::step()
{
    finishRays();
    update();
    const float seconds = the<Frame>().seconds();
    for (RigidBody* body : bodies) {
        RigidBody::Running& running = *body->running;
        running.before = running.body->getWorldTransform();
        if (running.vehicle)
            running.vehicle->step(seconds);
    }
    // With 0 substeps, Bullet advances by exactly this time in one step, without dividing or
    // interpolating by itself.
    world->stepSimulation(seconds, 0);

    for (RigidBody* body : bodies) {
        RigidBody::Running& running = *body->running;
        if (body->kinematic)
            continue;
        if (running.body->isActive())
            running.isShown = false;
        // A body that has fallen asleep is shown once more in its final place; after that, isShown
        // keeps it from being placed for nothing.
        if (!body->interpolates && !running.isShown) {
            running.isShown = !running.body->isActive();
            show(*body, running.body->getWorldTransform());
        }
    }
    contacts->find(*world, steps);
    // Counted between the two calls: colliders moved before this step have movedAt == steps in
    // find, while those moved by hooks in tell are stamped for the next step.
    ++steps;
    contacts->tell();
}

void Physics::show()
{
    const Frame& frame = the<Frame>();
    // 0.005 s after a step of 0.02 s gives 0.25, a quarter of the way from the pose before the
    // step to the one after it.
    const float share = clamp(frame.secondsSinceStep() / frame.fixedStep, 0.f, 1.f);
    for (RigidBody* body : bodies) {
        RigidBody::Running& running = *body->running;
        if (running.vehicle)
            running.vehicle->show();
        // Where code has changed or moved the body and update has not run yet, Bullet's pose is
        // out of date and must not overwrite the object's.
        if (running.isShown || !running.body || running.isStale || running.isMoved || !body->interpolates)
            continue;
        const btTransform& now = running.body->getWorldTransform();
        running.isShown = !running.body->isActive();
        if (running.isShown) {
            show(*body, now);
            continue;
        }
        show(*body, btTransform(running.before.getRotation().slerp(now.getRotation(), share),
                                running.before.getOrigin().lerp(now.getOrigin(), share)));
    }
}

void Physics::show(RigidBody& body, const btTransform& place)
{
    // Makes Collider::onMoved ignore the parts of bodies, which would otherwise be queued whenever
    // their body is shown.
    movesObjects = true;
    // Bullet's place is that of the center of mass. With the center at (0, 1, 0) and the body
    // upright at height 5, the object is at height 4.
    const Vec3 position = fromBullet(place * toBullet(-body.running->center));
    Object& object = body.object();
    const Object* const parent = object.parent();
    const Quat rotation = fromBullet(place.getRotation());
    if (parent) {
        object.setPosition(position);
        object.setRotation(rotation);
    } else {
        object.setLocalPose({position, rotation, object.localScale()});
    }
    // Its parts tell of their next moves only once their places have been read again.
    for (const Collider* collider : body.running->colliders)
        collider->object().matrix();
    object.matrix();
    movesObjects = false;
}

// --------------------------------------------------------------------------------------------------------- looking into it

Collider* Physics::colliderOf(const btCollisionObject& object, int part)
{
    const btCollisionShape* shape = object.getCollisionShape();
    if (shape->isCompound()) {
        const auto& parts = static_cast<const btCompoundShape&>(*shape);
        // The part counts only in a compound. An index that names no child gives null, which
        // callers must expect.
        if (part < 0 || part >= parts.getNumChildShapes())
            return nullptr;
        shape = parts.getChildShape(part);
    }
    return static_cast<Collider*>(shape->getUserPointer());
}

// Only build(RigidBody&) sets this pointer on an object. For a collider's own object it is null,
// and that is how the two kinds are told apart.
const RigidBody* Physics::bodyOf(const btCollisionObject& object)
{
    return static_cast<const RigidBody*>(object.getUserPointer());
}

} // namespace engine
