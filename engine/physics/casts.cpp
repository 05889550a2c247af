/*
 * Answers rays, sweeps and overlap tests against the colliders in Bullet's broadphase. The queries
 * go through visitAlong, which walks the trees of bounding boxes and hands each shape that the
 * filter accepts to a visit, with the part of the way on which it may be met. Rays solve boxes,
 * spheres and capsules directly and leave other shapes to Bullet; sweeps and overlaps use Bullet's
 * own tests. Places on the way are shares, 0 at its start and 1 at its end. The nearest hit so far
 * serves as the limit of the walk, so each nearer one shortens the rest.
 */
#include "engine/physics/physics.h"

namespace engine {

namespace {

Vec3 between(Vec3 from, Vec3 to, float share)
{
    return from + (to - from) * share;
}

// Rays against the simple shapes that most things are made of, from `start` along `way`, all in the space of the shape.
// They give the share of the way and the normal; a start inside is no hit.

std::optional<float> hitBox(Vec3 half, Vec3 start, Vec3 way, Vec3& normal)
{
    const float from[3] = {start.x, start.y, start.z}, by[3] = {way.x, way.y, way.z},
                size[3] = {half.x, half.y, half.z};
    // The ray is inside the box where it is between the faces of all three axes: from the last
    // entry to the first exit. With half size 1, start -3 and way 4 on one axis, it enters at (-1
    // + 3) / 4 = 0.5 and leaves at 1. From a start inside, all entries are negative, so enter
    // stays below 0 and there is no hit.
    float enter = -1, leave = 1;
    int side = 0;
    for (int axis = 0; axis < 3; ++axis) {
        // Along this axis the ray never crosses a face, and dividing by 0 would spoil the shares.
        // It either lies between the faces all the way or misses.
        if (by[axis] == 0) {
            if (std::abs(from[axis]) > size[axis])
                return {};
            continue;
        }
        const float near = (std::copysign(size[axis], -by[axis]) - from[axis]) / by[axis];
        const float far = (std::copysign(size[axis], by[axis]) - from[axis]) / by[axis];
        if (near > enter) {
            enter = near;
            side = axis;
        }
        leave = std::min(leave, far);
    }
    if (enter < 0 || enter > leave)
        return {};
    float out[3] = {0, 0, 0};
    // The face entered last is the one that is hit, and its normal points against the way.
    out[side] = by[side] > 0 ? -1 : 1;
    normal = {out[0], out[1], out[2]};
    return enter;
}

// Where a ray enters a circle or sphere, from the three dot products that tell all about it.
std::optional<float> enterRound(float wayWay, float startWay, float startStart, float radius)
{
    // The share t solves wayWay * t² + 2 * startWay * t + startStart - radius² = 0, and the
    // smaller root is the entry. From 3 away with a way of 4 straight at a radius of 1: 144 - 16 *
    // 8 = 16, so t = (12 - 4) / 16 = 0.5. The root may lie outside 0 to 1, which the callers
    // check.
    const float inside = startWay * startWay - wayWay * (startStart - radius * radius);
    if (inside < 0 || wayWay == 0)
        return {};
    return (-startWay - std::sqrt(inside)) / wayWay;
}

std::optional<float> hitSphere(float radius, Vec3 center, Vec3 start, Vec3 way, Vec3& normal)
{
    const Vec3 from = start - center;
    const auto share = enterRound(dot(way, way), dot(from, way), dot(from, from), radius);
    // A start inside has its entry behind it, at a negative share.
    if (!share || *share < 0 || *share > 1)
        return {};
    normal = (from + way * *share) / radius;
    return share;
}

// The capsule stands along y: a cylinder with a sphere at each end of its axis. The side is tried
// first, as a circle seen from above, and counts only between the two ends; beyond them the
// spheres decide.
std::optional<float> hitCapsule(float radius, float halfHeight, Vec3 start, Vec3 way, Vec3& normal)
{
    const Vec3 nearest{0, clamp(start.y, -halfHeight, halfHeight), 0};
    // Checked for the whole capsule, because a start inside the cylinder can still be outside an
    // end sphere and would hit that from within.
    if (distance(start, nearest) < radius)
        return {};
    const Vec3 flat{start.x, 0, start.z}, flatWay{way.x, 0, way.z};
    // A ray straight up or down has no flat way, so this gives nothing and the spheres decide.
    if (const auto share = enterRound(dot(flatWay, flatWay), dot(flat, flatWay), dot(flat, flat), radius)) {
        const Vec3 point = start + way * *share;
        if (*share >= 0 && *share <= 1 && std::abs(point.y) <= halfHeight) {
            normal = Vec3{point.x, 0, point.z} / radius;
            return share;
        }
    }
    Vec3 otherNormal;
    const auto top = hitSphere(radius, {0, halfHeight, 0}, start, way, normal);
    const auto bottom = hitSphere(radius, {0, -halfHeight, 0}, start, way, otherNormal);
    // The normal of the top sphere is already in place, so it needs replacing only when the bottom
    // one is nearer.
    if (!bottom || (top && *top < *bottom))
        return top;
    normal = otherNormal;
    return bottom;
}

struct RayCallback : btCollisionWorld::RayResultCallback
{
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool isNormalInWorld) override
    {
        m_closestHitFraction = result.m_hitFraction;
        // hasHit looks at this pointer, so without it no hit would show.
        m_collisionObject = result.m_collisionObject;
        normal = result.m_hitNormalLocal;
        isInWorld = isNormalInWorld;
        return result.m_hitFraction;
    }
    btVector3 normal;
    bool isInWorld = true;
};

// Has a flag of its own because Bullet's hasHit takes a fraction of exactly 1 for no hit.
struct SweepCallback : btCollisionWorld::ConvexResultCallback
{
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool isNormalInWorld) override
    {
        m_closestHitFraction = result.m_hitFraction;
        hasFound = true;
        normal = result.m_hitNormalLocal;
        point = result.m_hitPointLocal;
        isInWorld = isNormalInWorld;
        return result.m_hitFraction;
    }
    btVector3 normal, point;
    bool isInWorld = true, hasFound = false;
};

} // namespace

bool Physics::Filter::accepts(const Collider& collider) const
{
    // The & 31 keeps the shift within the 32 bits, so layer 33 shares bit 1 with layer 1.
    return (mask >> (collider.object().layer & 31) & 1) && (triggers == Triggers::Hit || !collider.isTrigger()) &&
           !(without && collider.object().isBelow(*without));
}

// The limit is a reference on purpose: a visit may lower it, and boxes that begin beyond it are
// then skipped. Boxes are grown by halfSize, which lets a moving box be treated as a point. With
// from equal to to, this finds the boxes that overlap that place.
void Physics::visitAlong(Vec3 from, Vec3 to, Vec3 halfSize, const float& limit, const Filter& filter, Visit visit) const
{
    const float start[3] = {from.x, from.y, from.z}, half[3] = {halfSize.x, halfSize.y, halfSize.z};
    const float way[3] = {to.x - from.x, to.y - from.y, to.z - from.z};

    const auto visitObject = [&](const btCollisionObject& object, float enter, float leave) {
        if (&object == filter.apart)
            return;
        const btTransform& place = object.getWorldTransform();
        const btCollisionShape* const shape = object.getCollisionShape();
        if (!shape->isCompound()) {
            Collider& collider = *colliderOf(object, 0);
            if (filter.accepts(collider))
                visit(collider, *shape, place, enter, leave);
            return;
        }
        const auto& parts = static_cast<const btCompoundShape&>(*shape);
        // The parts share the range of the whole object. An earlier part may have lowered the
        // limit, so leave is cut again for each, but never to less than enter.
        for (int i = 0; i < parts.getNumChildShapes(); ++i) {
            Collider& collider = *static_cast<Collider*>(parts.getChildShape(i)->getUserPointer());
            if (filter.accepts(collider))
                visit(collider, *parts.getChildShape(i), place * parts.getChildTransform(i), enter,
                      std::min(leave, std::max(limit, enter)));
        }
    };

    // Bullet's own walk through its trees works on one thread only. What is still to be looked at lies above `base`, so
    // that a visit may look around too.
    const float before = 0.05f / std::max(distance(from, to), 0.05f);
    // Keeps its memory from call to call, and each thread has its own.
    thread_local std::vector<const btDbvtNode*> open;
    const std::size_t base = open.size();
    for (const btDbvt& tree : broadphase->m_sets) {
        if (tree.m_root)
            open.push_back(tree.m_root);
        while (open.size() > base) {
            // Copied and taken off before any visit, since a query inside a visit may make the
            // vector grow and move.
            const btDbvtNode* const node = open.back();
            open.pop_back();
            const btVector3 &low = node->volume.Mins(), &high = node->volume.Maxs();
            // Read anew for each node, to use what the visits have found since.
            float enter = 0, leave = limit;
            for (int axis = 0; axis < 3; ++axis) {
                const float a = low[axis] - half[axis] - start[axis], b = high[axis] + half[axis] - start[axis];
                // Without movement on this axis the boxes must already overlap on it. Otherwise
                // leave falls below enter for good, and the node is dropped.
                if (std::abs(way[axis]) < 1e-12f) {
                    if (a > 0 || b < 0)
                        leave = -1;
                } else {
                    // Which face comes first depends on the direction of the way, hence the min
                    // and max.
                    const float first = a / way[axis], second = b / way[axis];
                    enter = std::max(enter, std::min(first, second));
                    leave = std::min(leave, std::max(first, second));
                }
            }
            if (enter > leave)
                continue;
            if (node->isinternal()) {
                open.push_back(node->childs[0]);
                open.push_back(node->childs[1]);
            } else {
                // Starting right at the surface would count as being inside.
                const auto& proxy = *static_cast<const btDbvtProxy*>(node->data);
                // Goes back by the share that 5 cm have of the way: 0.005 on 10 m. Ways of 5 cm or
                // less begin at 0.
                visitObject(*static_cast<btCollisionObject*>(proxy.m_clientObject), std::max(enter - before, 0.f),
                            leave);
            }
        }
    }
}

// The limit stays at 1, so hits behind others are found too. They come in the order of the trees,
// not of distance.
void Physics::castThrough(Vec3 from, Vec3 to, const Filter& filter, Callback<const RawHit&> found) const
{
    const float limit = 1;
    visitAlong(
        from, to, {}, limit, filter,
        [&](Collider& collider, const btCollisionShape& shape, const btTransform& place, float enter, float leave) {
            RawHit hit;
            if (castAt(collider, shape, place, from, to, enter, leave, hit))
                found(hit);
        });
}

// Assigning a nearer hit also lowers the limit that visitAlong watches, since that is
// nearest.share itself. Without a hit the result is a RawHit as first made.
Physics::RawHit Physics::cast(Vec3 from, Vec3 to, const Filter& filter) const
{
    RawHit nearest;
    visitAlong(
        from, to, {}, nearest.share, filter,
        [&](Collider& collider, const btCollisionShape& shape, const btTransform& place, float enter, float leave) {
            RawHit hit;
            if (castAt(collider, shape, place, from, to, enter, leave, hit) && hit.share < nearest.share)
                nearest = hit;
        });
    return nearest;
}

bool Physics::castAt(Collider& collider, const btCollisionShape& shape, const btTransform& place, Vec3 from, Vec3 to,
                     float enter, float leave, RawHit& hit)
{
    const auto found = [&](float share, Vec3 normal) {
        hit = {&collider, normal, between(from, to, share), share};
        return true;
    };
    // The transpose undoes a rotation only, so place must not carry a scale. Turning and moving do
    // not change shares, so those found in the space of the shape hold in the world.
    const btMatrix3x3 back = place.getBasis().transpose();
    const Vec3 localStart = fromBullet(back * (toBullet(from) - place.getOrigin())),
               localWay = fromBullet(back * toBullet(to - from));
    Vec3 normal;
    std::optional<float> share;
    // These three use the whole way and need neither enter nor leave.
    switch (shape.getShapeType()) {
    case BOX_SHAPE_PROXYTYPE:
        share = hitBox(fromBullet(static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin()), localStart,
                       localWay, normal);
        return share && found(*share, fromBullet(place.getBasis() * toBullet(normal)));
    case SPHERE_SHAPE_PROXYTYPE:
        share = hitSphere(static_cast<const btSphereShape&>(shape).getRadius(), {}, localStart, localWay, normal);
        return share && found(*share, fromBullet(place.getBasis() * toBullet(normal)));
    case CAPSULE_SHAPE_PROXYTYPE: {
        const auto& capsule = static_cast<const btCapsuleShape&>(shape);
        share = hitCapsule(capsule.getRadius(), capsule.getHalfHeight(), localStart, localWay, normal);
        return share && found(*share, fromBullet(place.getBasis() * toBullet(normal)));
    }
    default:
        break;
    }

    // The short way through the surrounding box is exact where a long one would not be.
    const btTransform start = toBullet(between(from, to, enter), {}), end = toBullet(between(from, to, leave), {});
    // Only stands in for an object that Bullet asks for. Shape and place come from the wrapper,
    // which lets one part of a compound be tested alone.
    btCollisionObject stand;
    btCollisionObjectWrapper wrapper(nullptr, &shape, &stand, place, -1, -1);
    RayCallback callback;
    btCollisionWorld::rayTestSingleInternal(start, end, &wrapper, callback);
    if (!callback.hasHit())
        return false;
    // Bullet's fraction is of the short way, so it is mapped back: 0.25 between 0.2 and 0.6 is 0.3
    // of the whole.
    return found(lerp(enter, leave, callback.m_closestHitFraction),
                 normalized(fromBullet(callback.isInWorld ? callback.normal : place.getBasis() * callback.normal)));
}

// The shape is moved without turning, and from and to are places of its origin. Its box should be
// centred there, as only half the size of the box is passed on.
Physics::RawHit Physics::sweep(const btConvexShape& shape, Vec3 from, Vec3 to, const Filter& filter) const
{
    btVector3 low, high;
    shape.getAabb(btTransform::getIdentity(), low, high);
    RawHit nearest;
    visitAlong(
        from, to, fromBullet(high - low) * 0.5f, nearest.share, filter,
        [&](Collider& collider, const btCollisionShape& other, const btTransform& place, float enter, float leave) {
            const btTransform start = toBullet(between(from, to, enter), {}),
                              end = toBullet(between(from, to, leave), {});
            btCollisionObject stand;
            btCollisionObjectWrapper wrapper(nullptr, &other, &stand, place, -1, -1);
            SweepCallback callback;
            btCollisionWorld::objectQuerySingleInternal(&shape, start, end, &wrapper, callback, 0);
            const float share = lerp(enter, leave, callback.m_closestHitFraction);
            // The first hit counts whatever its share; later ones must be nearer.
            if (callback.hasFound && (!nearest.collider || share < nearest.share)) {
                const btVector3& normal = callback.normal;
                nearest = {&collider, normalized(fromBullet(callback.isInWorld ? normal : place.getBasis() * normal)),
                           fromBullet(callback.point), share};
            }
        });
    return nearest;
}

void Physics::overlap(const btConvexShape& shape, Vec3 place, const Filter& filter,
                      Callback<Collider&, Vec3, float> found) const
{
    struct Contact : btCollisionWorld::ContactResultCallback
    {
        btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper*, int, int,
                                 const btCollisionObjectWrapper*, int, int) override
        {
            // Distances are negative inside, so this keeps the deepest point: after -0.02 a point
            // at -0.01 is passed over and one at -0.05 replaces it. Mere touching, at 0, counts as
            // found.
            if (point.getDistance() <= -depth) {
                depth = -point.getDistance();
                normal = point.m_normalWorldOnB;
                hasFound = true;
            }
            return 0;
        }
        float depth = 0;
        btVector3 normal;
        bool hasFound = false;
    };
    btCollisionObject self;
    self.setCollisionShape(const_cast<btConvexShape*>(&shape));
    self.setWorldTransform(toBullet(place, {}));
    btVector3 low, high;
    shape.getAabb(btTransform::getIdentity(), low, high);
    const float limit = 1;
    // There is no way to go, so only the boxes are compared. Each part of a compound gets its own
    // contact test and is reported with its own collider, the direction and the depth, which
    // CharacterController uses to get free.
    visitAlong(place, place, fromBullet(high - low) * 0.5f, limit, filter,
               [&](Collider& collider, const btCollisionShape& other, const btTransform& otherPlace, float, float) {
                   btCollisionObject stand;
                   stand.setCollisionShape(const_cast<btCollisionShape*>(&other));
                   stand.setWorldTransform(otherPlace);
                   Contact contact;
                   world->contactPairTest(&self, &stand, contact);
                   if (contact.hasFound)
                       found(collider, fromBullet(contact.normal), contact.depth);
               });
}

} // namespace engine
