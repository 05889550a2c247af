/*
 * Compares who touches whom in this step with what is known from the steps before, and tells the
 * components' hooks of the difference. Physics::step calls find, which marks the pairs it sees in
 * touches, ends those that are over and collects news, and then tell, which works through the
 * news. Calling is kept apart from finding because hooks may change the world, and touches with
 * it. leave serves a collider that is taken out of the world, and calls its hooks at once.
 */
#include "engine/physics/contacts.h"

#include "engine/physics/contact.h"
#include "engine/scene/hooks.h"

namespace engine {

namespace {

struct Overlaps : btCollisionWorld::ContactResultCallback
{
    explicit Overlaps(Callback<Collider&, Collider&> found) : found(found) {}

    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int partA,
                             const btCollisionObjectWrapper* b, int, int partB) override
    {
        // Bullet also reports points that are merely close, with a distance above 0.
        if (point.getDistance() <= 0)
            found(*Physics::colliderOf(*a->getCollisionObject(), partA),
                  *Physics::colliderOf(*b->getCollisionObject(), partB));
        return 0;
    }
    Callback<Collider&, Collider&> found;
};

} // namespace

// A body counts as moved while Bullet keeps it awake. Any other object holds a single collider, so
// part 0 stands for all its parts.
bool Physics::Contacts::hasMoved(const btCollisionObject& object, std::uint32_t step)
{
    return Physics::bodyOf(object) ? object.isActive() : colliderOf(object, 0)->form->movedAt == step;
}

Object* Physics::Contacts::bodyOf(const Collider& collider)
{
    const RigidBody* const body = collider.body();
    return body ? &body->object() : nullptr;
}

// The smaller id goes into the low half, so the order of the two does not matter: ids 7 and 3 give
// 7 << 32 | 3 either way.
std::uint64_t Physics::Contacts::keyOf(const Collider& a, const Collider& b)
{
    const auto [low, high] = std::minmax(a.form->id, b.form->id);
    return std::uint64_t(high) << 32 | low;
}

Physics::Contacts::Touch& Physics::Contacts::see(Collider& a, Collider& b, bool isSolid, std::uint32_t step)
{
    const auto [place, isNew] = touches.try_emplace(keyOf(a, b), Touch{&a, &b, step, isSolid, false});
    Touch& touch = place->second;
    touch.seen = step;
    if (isNew) {
        // With these counts, Physics::remove knows without a search whether the collider touches
        // anything.
        ++a.form->touches;
        ++b.form->touches;
    } else if (touch.isSolid != isSolid) {
        // Hooks that were told of a trigger must hear that it was left when the pair turns solid.
        // Clearing isTold lets the pair be told anew as what it is now.
        if (touch.isTold && isSolid)
            news.push_back({&a, &b, Kind::Left, place->first, {}, 0, 0});
        touch.isSolid = isSolid;
        touch.isTold = false;
    }
    return touch;
}

// Pairs in which both lie still are skipped, so a touch can go unseen without being over; find
// allows for that. Bullet starts a new pair with 0 in m_internalTmpValue, which gets it past that
// check once even if nothing moved.
void Physics::Contacts::findInTriggers(btDiscreteDynamicsWorld& world, std::uint32_t step)
{
    const auto found = [&](Collider& first, Collider& second) {
        const RigidBody* const body = first.body();
        if (&first.object() != &second.object() && (!body || body != second.body()))
            see(first, second, false, step);
    };
    btBroadphasePairArray& pairs = world.getPairCache()->getOverlappingPairArray();
    for (int i = 0; i < pairs.size(); ++i) {
        btBroadphasePair& pair = pairs[i];
        auto& a = *static_cast<btCollisionObject*>(pair.m_pProxy0->m_clientObject);
        auto& b = *static_cast<btCollisionObject*>(pair.m_pProxy1->m_clientObject);
        if (a.hasContactResponse() && b.hasContactResponse())
            continue;
        // A pair is tested again only when one of the two has moved.
        if (std::exchange(pair.m_internalTmpValue, 1) && !hasMoved(a, step) && !hasMoved(b, step))
            continue;
        // The pair cache can hold pairs whose boxes do not quite meet, and this is much cheaper
        // than the exact test.
        if (!TestAabbAgainstAabb2(pair.m_pProxy0->m_aabbMin, pair.m_pProxy0->m_aabbMax, pair.m_pProxy1->m_aabbMin,
                                  pair.m_pProxy1->m_aabbMax))
            continue;
        Overlaps overlaps(found);
        world.contactPairTest(&a, &b, overlaps);
    }
}

void Physics::Contacts::findCollisions(btDiscreteDynamicsWorld& world, std::uint32_t step)
{
    btDispatcher& dispatcher = *world.getDispatcher();
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
        const btCollisionObject &a = *manifold.getBody0(), &b = *manifold.getBody1();
        for (int p = 0; p < manifold.getNumContacts(); ++p) {
            const btManifoldPoint& point = manifold.getContactPoint(p);
            Collider* const first = colliderOf(a, point.m_index0);
            Collider* const second = colliderOf(b, point.m_index1);
            if (!first || !second)
                continue;
            const Touch& touch = see(*first, *second, true, step);
            if (touch.isTold)
                continue;
            const std::uint64_t key = keyOf(*first, *second);
            // Points that follow each other for the same pair share an item and lie together in
            // points: 2 of one new pair and then 1 of another give items with firstPoint 0 and 2.
            if (news.empty() || news.back().key != key)
                news.push_back(
                    {first, second, Kind::Collided, key, fromBullet(point.m_normalWorldOnB), points.size(), 0});
            points.push_back(fromBullet(point.getPositionWorldOnB()));
            ++news.back().pointCount;
        }
    }
}

void Physics::Contacts::find(btDiscreteDynamicsWorld& world, std::uint32_t step)
{
    news.clear();
    points.clear();
    findCollisions(world, step);
    findInTriggers(world, step);

    const auto moved = [&](const Collider& collider) {
        const Collider::Form& form = *collider.form;
        return form.body ? form.body->running->body->isActive() : form.movedAt == step;
    };
    for (auto at = touches.begin(); at != touches.end();) {
        Touch& touch = at->second;
        // Going unseen ends a solid pair at once. A trigger pair must also have moved, because
        // otherwise it was not tested.
        const bool isOver = touch.seen != step && (touch.isSolid || moved(*touch.a) || moved(*touch.b));
        // A trigger touched in steps 5 and 6 and left in 7 gives Entered, Stayed, Left. A touch
        // that is over before anybody was told of it goes silently.
        if (!touch.isSolid && (touch.isTold || !isOver)) {
            const Kind kind = isOver ? Kind::Left : touch.isTold ? Kind::Stayed : Kind::Entered;
            news.push_back({touch.a, touch.b, kind, at->first, {}, 0, 0});
        }
        if (isOver) {
            --touch.a->form->touches;
            --touch.b->form->touches;
            at = touches.erase(at);
        } else {
            ++at;
        }
    }
}

void Physics::Contacts::tell()
{
    for (std::size_t i = 0; i < news.size(); ++i) {
        const News& item = news[i];
        const auto touch = touches.find(item.key);
        // find erases the touch of a pair that it ends, so an item of kind Left does not need one.
        if (!item.a || !item.b || (item.kind != Kind::Left && touch == touches.end()))
            continue; // a hook just called has ended it
        Collider &a = *item.a, &b = *item.b;
        switch (item.kind) {
        case Kind::Entered:
            // Set before the hooks run: they may disable a collider, and leave then erases this
            // touch and tells of the leaving only if isTold is set.
            touch->second.isTold = true;
            SceneHooks::triggerEntered(a.object(), bodyOf(a), b);
            if (item.a && item.b)
                SceneHooks::triggerEntered(b.object(), bodyOf(b), a);
            break;
        case Kind::Stayed:
            SceneHooks::triggerStayed(a.object(), bodyOf(a), b);
            if (item.a && item.b)
                SceneHooks::triggerStayed(b.object(), bodyOf(b), a);
            break;
        case Kind::Left:
            SceneHooks::triggerLeft(a.object(), bodyOf(a), b);
            if (item.a && item.b)
                SceneHooks::triggerLeft(b.object(), bodyOf(b), a);
            break;
        case Kind::Collided:
            touch->second.isTold = true;
            const std::span<const Vec3> where(points.data() + item.firstPoint, item.pointCount);
            // The normal points towards a, so b gets the opposite one.
            SceneHooks::collisionEntered(a.object(), bodyOf(a), {b, item.normal, where});
            if (item.a && item.b)
                SceneHooks::collisionEntered(b.object(), bodyOf(b), {a, -item.normal, where});
            break;
        }
    }
}

void Physics::Contacts::leave(Collider& collider)
{
    // First collected, then called: hooks may change touches, which would break the loop, or
    // destroy colliders, which Ref notices.
    std::vector<Ref<Collider>> others;
    for (auto at = touches.begin(); at != touches.end();) {
        const Touch& touch = at->second;
        if (touch.a != &collider && touch.b != &collider) {
            ++at;
            continue;
        }
        Collider& other = touch.a == &collider ? *touch.b : *touch.a;
        // Physics::remove has already detached the form of the leaving collider, so only the other
        // one has a count to lower.
        --other.form->touches;
        if (touch.isTold && !touch.isSolid)
            others.push_back(&other);
        at = touches.erase(at);
    }
    for (const Ref<Collider>& other : others) {
        if (other)
            SceneHooks::triggerLeft(other->object(), bodyOf(*other), collider);
        if (other)
            SceneHooks::triggerLeft(collider.object(), bodyOf(collider), *other);
    }
}

} // namespace engine
