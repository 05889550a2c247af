/*
 * Turns the settings of colliders into Bullet shapes and tells Physics when they change. Setters
 * of single values compare old and new and call formChanged, which does nothing unless the
 * collider has a form, that is, while it is enabled. Physics calls makeParts later, when it works
 * off the changes; bounds and appendSurfaces call it themselves and so answer for a disabled
 * collider too. The scale goes into the shapes and the offsets of the parts, not into a transform.
 */
#include "engine/physics/collider.h"

#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/physics/physics.h"
#include "engine/scene/hooks.h"

#include <BulletCollision/CollisionShapes/btShapeHull.h>

namespace engine {

namespace {

constexpr float smallest = 1e-3f; // a shape without thickness would not collide

Vec3 absolute(Vec3 v)
{
    return {std::abs(v.x), std::abs(v.y), std::abs(v.z)};
}

// Takes sizes of either sign, since a mirrored object has a negative scale: a size of (2, 0, -4)
// gives half extents of (1, 0.001, 2).
std::unique_ptr<btCollisionShape> boxOf(Vec3 size)
{
    const Vec3 half = absolute(size) * 0.5f;
    return std::make_unique<btBoxShape>(
        btVector3(std::max(half.x, smallest), std::max(half.y, smallest), std::max(half.z, smallest)));
}

std::unique_ptr<btCollisionShape> hullOf(const std::vector<Vec3>& points, Vec3 scale)
{
    auto hull = std::make_unique<btConvexHullShape>();
    for (const Vec3 point : points)
        hull->addPoint(toBullet(point * scale), false);
    hull->recalcLocalAabb();
    hull->setMargin(0.005f);
    return hull;
}

} // namespace

// Bullet wants the length between the centers of the round ends, so both radii are taken off the
// height. With radius 0.5, height 2 and scale (1, 2, 3), the radius becomes 0.5 * 3 = 1.5 and the
// length 2 * 2 - 3 = 1. If nothing is left, the length is 0 and the capsule is a ball.
std::unique_ptr<btCollisionShape> capsuleOf(float radius, float height, Vec3 scale)
{
    scale = absolute(scale);
    radius = std::max(radius * std::max(scale.x, scale.z), smallest);
    return std::make_unique<btCapsuleShape>(radius, std::max(height * scale.y - 2 * radius, 0.f));
}

// -------------------------------------------------------------------------------------------------------------- collider

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::describe(Description& d)
{
    Component::describe(d);
    d.authored("isTrigger, center", {trigger, middle});
}

void Collider::onEnabled()
{
    SceneHooks::watchPlace(object());
    the<Physics>().add(*this);
}

void Collider::onDisabled()
{
    // The destructor of Physics takes the form away from colliders that outlive it; nothing is
    // left to remove then.
    if (form)
        the<Physics>().remove(*this);
}

void Collider::formChanged()
{
    if (form)
        the<Physics>().changed(*this, true);
}

// Another parent can mean another RigidBody above, or none, so the collider must be assigned anew,
// not just moved.
void Collider::onParentChanged()
{
    formChanged();
}

void Collider::onMoved()
{
    // While Physics puts the objects of a body in their places, the body's parts come along and
    // that is no news. A trigger on the same object has no form->body and is reported.
    if (form && !(form->body && the<Physics>().isMovingObjects()))
        the<Physics>().changed(*this, false);
}

void Collider::setTrigger(bool isTrigger)
{
    if (std::exchange(trigger, isTrigger) != isTrigger)
        formChanged();
}

void Collider::setCenter(Vec3 center)
{
    if (std::exchange(middle, center) != center)
        formChanged();
}

RigidBody* Collider::body() const
{
    return object().findAbove<RigidBody>();
}

Bounds Collider::bounds() const
{
    Parts parts;
    makeParts(object().scale(), parts);
    const btTransform place = toBullet(object().position(), object().rotation());
    // Without parts, the bounds shrink to the object's position. The first part replaces that
    // point instead of extending it, as the object's origin need not lie in the shape.
    btVector3 low = place.getOrigin(), high = low;
    for (std::size_t i = 0; i < parts.list.size(); ++i) {
        btVector3 partLow, partHigh;
        parts.list[i].shape->getAabb(place * parts.list[i].place, partLow, partHigh);
        if (i == 0) {
            low = partLow;
            high = partHigh;
        } else {
            low.setMin(partLow);
            high.setMax(partHigh);
        }
    }
    return {fromBullet(low), fromBullet(high)};
}

void Collider::appendSurfaces(std::vector<Surface>& surfaces) const
{
    Parts parts;
    makeParts(object().scale(), parts);
    for (const Parts::Part& part : parts.list) {
        const btTransform place = toBullet(object().position(), object().rotation()) * part.place;
        Surface surface;
        surface.isClosed = part.shape->isConvex();
        if (part.shape->getShapeType() == BOX_SHAPE_PROXYTYPE) {
            const btVector3 half = static_cast<const btBoxShape&>(*part.shape).getHalfExtentsWithMargin();
            // The bits of i choose the sides: corner 5 = 1 + 4 is at +x, -y, +z. So the triangle
            // 0, 2, 1 lies on the -z side, and with half extents of 1 its cross product is (0, 0,
            // -4), which points out.
            for (int i = 0; i < 8; ++i)
                surface.vertices.push_back(
                    fromBullet(place * (half * btVector3(i & 1 ? 1.f : -1.f, i & 2 ? 1.f : -1.f, i & 4 ? 1.f : -1.f))));
            surface.triangles = {0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 1, 4, 1, 5, 4,
                                 2, 6, 3, 3, 6, 7, 0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5};
        } else if (surface.isClosed) {
            // Samples the shape in a fixed set of directions, so balls and capsules come out with
            // flat faces.
            btShapeHull hull(static_cast<const btConvexShape*>(part.shape.get()));
            hull.buildHull(0);
            btVector3 middle(0, 0, 0);
            for (int i = 0; i < hull.numVertices(); ++i) {
                surface.vertices.push_back(fromBullet(place * hull.getVertexPointer()[i]));
                middle += hull.getVertexPointer()[i] / float(hull.numVertices());
            }
            surface.triangles.assign(hull.getIndexPointer(), hull.getIndexPointer() + hull.numIndices());
            // The mean of the corners lies inside a convex hull. A triangle whose cross product
            // looks towards it gets two corners swapped, which turns it outward as Surface
            // promises.
            const Vec3 inside = fromBullet(place * middle);
            for (std::size_t i = 0; i < surface.triangles.size(); i += 3) {
                int* const corners = &surface.triangles[i];
                const Vec3 a = surface.vertices[corners[0]], b = surface.vertices[corners[1]],
                           c = surface.vertices[corners[2]];
                if (dot(cross(b - a, c - a), a - inside) < 0)
                    std::swap(corners[1], corners[2]);
            }
        } else {
            const unsigned char *vertices, *indices;
            int vertexCount, vertexStride, indexStride, triangleCount;
            PHY_ScalarType vertexType, indexType;
            // The casts below rely on how makeParts creates the mesh: with 32-bit indices and
            // vertices of btScalar. The scale is in the vertices already, so only place is
            // applied.
            part.triangles->getLockedReadOnlyVertexIndexBase(&vertices, vertexCount, vertexType, vertexStride, &indices,
                                                             indexStride, triangleCount, indexType, 0);
            for (int i = 0; i < vertexCount; ++i) {
                const auto* const at = reinterpret_cast<const btScalar*>(vertices + i * vertexStride);
                surface.vertices.push_back(fromBullet(place * btVector3(at[0], at[1], at[2])));
            }
            for (int i = 0; i < triangleCount; ++i) {
                const auto* const corners = reinterpret_cast<const int*>(indices + i * indexStride);
                surface.triangles.insert(surface.triangles.end(), corners, corners + 3);
            }
        }
        surfaces.push_back(std::move(surface));
    }
}

// ---------------------------------------------------------------------------------------------------------------- shapes

void BoxCollider::describe(Description& d)
{
    Collider::describe(d);
    d.authored("size", {extent});
}

void BoxCollider::setSize(Vec3 size)
{
    if (std::exchange(extent, size) != size)
        formChanged();
}

void BoxCollider::makeParts(Vec3 scale, Parts& parts) const
{
    // The center keeps the sign of the scale although the box does not: under (-1, 1, 1), a center
    // at x = 2 ends up at x = -2.
    parts.add(boxOf(extent * scale), center() * scale);
}

void SphereCollider::describe(Description& d)
{
    Collider::describe(d);
    d.authored("radius", {extent});
}

void SphereCollider::setRadius(float radius)
{
    if (std::exchange(extent, radius) != radius)
        formChanged();
}

void SphereCollider::makeParts(Vec3 scale, Parts& parts) const
{
    const Vec3 size = absolute(scale);
    parts.add(std::make_unique<btSphereShape>(std::max(extent * std::max({size.x, size.y, size.z}), smallest)),
              center() * scale);
}

void CapsuleCollider::describe(Description& d)
{
    Collider::describe(d);
    d.authored("radius, height", {ownRadius, ownHeight});
}

void CapsuleCollider::setRadius(float radius)
{
    if (std::exchange(ownRadius, radius) != radius)
        formChanged();
}

void CapsuleCollider::setHeight(float height)
{
    if (std::exchange(ownHeight, height) != height)
        formChanged();
}

void CapsuleCollider::makeParts(Vec3 scale, Parts& parts) const
{
    parts.add(capsuleOf(ownRadius, ownHeight, scale), center() * scale);
}

void MeshCollider::Box::describe(Description& d)
{
    d.authored(NAMED(center, rotation, size));
}

void MeshCollider::describe(Description& d)
{
    Collider::describe(d);
    d.authored(NAMED(boxes, vertices, triangles));
}

// Boxes and triangles displace each other in the two setters. Nothing is compared, so each call on
// an enabled collider leads to a rebuild.
void MeshCollider::setBoxes(std::vector<Box> newBoxes)
{
    boxes = std::move(newBoxes);
    vertices.clear();
    triangles.clear();
    formChanged();
}

void MeshCollider::setTriangles(std::vector<Vec3> newVertices, std::vector<int> newTriangles)
{
    boxes.clear();
    vertices = std::move(newVertices);
    triangles = std::move(newTriangles);
    formChanged();
}

void MeshCollider::makeParts(Vec3 scale, Parts& parts) const
{
    for (const Box& box : boxes)
        parts.add(boxOf(box.size * scale), (center() + box.center) * scale, Quat::euler(box.rotation));
    if (vertices.empty())
        return;
    // Bullet's triangle mesh shape is for things that stand still, and loose triangles have no
    // inside. Triggers and parts of a body therefore get the hull around the vertices, as do
    // points without triangles.
    if (triangles.empty() || isTrigger() || body()) {
        parts.add(hullOf(vertices, scale), center() * scale);
        return;
    }

    // One bad index would make Bullet read outside the vertices. The whole mesh is given up then;
    // boxes added above remain.
    for (const int corner : triangles)
        if (corner < 0 || std::size_t(corner) >= vertices.size()) {
            logError("a triangle of the MeshCollider has a vertex that does not exist: " + std::to_string(corner),
                     object().name);
            return;
        }
    auto mesh = std::make_unique<btTriangleMesh>(true, false);
    mesh->preallocateVertices(int(vertices.size()));
    // Equal vertices are not merged (false), otherwise the indices would no longer fit.
    for (const Vec3 vertex : vertices)
        mesh->findOrAddVertex(toBullet(vertex * scale), false);
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
        mesh->addTriangleIndices(triangles[i], triangles[i + 1], triangles[i + 2]);
    auto shape = std::make_unique<btBvhTriangleMeshShape>(mesh.get(), true);
    shape->setMargin(0.005f);
    // The shape only points to the mesh, so the part has to own both.
    parts.list.push_back({std::move(mesh), std::move(shape), toBullet(center() * scale, {})});
}

} // namespace engine
