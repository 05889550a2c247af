/*
 * Carries one large object before the player, lets small ones fly into and out of the backpack,
 * and finds the spot where something can be put down. PickupObject and DropObject must alternate,
 * as _pickedObject holds a single object and a wrong call throws. For a drop,
 * FetchDropPositionAndRotation casts rays for a spot, and FindRoomFor moves a large object closer
 * to the player if its box would not fit there. Tweens of the large object belong to this
 * controller, those of small ones to the owner that is passed in.
 */
#include "Game/Controllers/Items/PickupController.h"

#include "Architecture/States/Binding.h"
#include "Data/Utility/LayerHelper.h"
#include "Game/Interfaces/Interactions/IOpenableController.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "engine/scene/motions.h"

#include <algorithm>
#include <stdexcept>

namespace nightlatch {

namespace {

constexpr float ANIMATION_DURATION = 0.2f;
// The cosine of 60 degrees: ground tilted further than that counts as a wall.
constexpr float leastSlope = 0.5f;     // upwards part of the normal, to stand on
constexpr float wallDistance = 0.3f;   // metres
constexpr Vec3 window{-1.1f, 1.4f, 0}; // of the driver, just outside

/// Through a closed door or window nothing can be put down.
bool IsWayFree(Vec3 from, Vec3 to)
{
    std::vector<Hit> hits;
    castLine(from, to, hits, LayerHelper::DropRaycastOpenableLayerMask);
    // A hit blocks the way only if its object has an IOpenableController; anything else on these
    // layers is let through.
    return std::ranges::none_of(hits,
                                [](const Hit& hit) { return hit.collider->object().find<IOpenableController>(); });
}

/// As it will stand, seen from its place.
Bounds SizeOf(Object& object)
{
    const auto* const collider = object.findBelow<Collider>();
    if (!collider)
        return {};
    // Measured at the identity pose, so that IsRoomFor can turn the box itself, and then put back.
    // The local pose equals the world pose only without a parent, so DropObject detaches the
    // object first.
    const Pose held = object.localPose();
    object.setLocalPose({});
    const Bounds size = collider->bounds();
    object.setLocalPose(held);
    return size;
}

/// Not into a chair, nor half into a wall
bool IsRoomFor(const Bounds& size, Vec3 position, Quat rotation)
{
    const Vec3 middle = position + rotation * size.center();
    for (const float x : {-1.f, 0.f, 1.f})
        for (const float y : {-1.f, 0.f, 1.f})
            for (const float z : {-1.f, 0.f, 1.f}) {
                // Lines run from the middle to the corners, edges and faces of the box, 26 in all.
                // The factor 0.45 rather than 0.5 ends them a little inside: for a box 1 m high, 5
                // cm above its bottom, so the ground it stands on does not count as an obstacle.
                const Vec3 end = Vec3{x, y, z} * size.size() * 0.45f;
                if (end != Vec3::zero &&
                    !isLineFree(middle, middle + rotation * end, LayerHelper::DropRaycastLayerMask, Triggers::Ignore))
                    return false;
            }
    return true;
}

} // namespace

void PickupController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(NAMED(holdParent, animParent, dropRaycaster, dropOffset));
    d.computed<&PickupController::PickedObject>();
    d.operation<method<void(Object&)>(&PickupController::PickupObject), &PickupController::DropObject>();
}

// -------------------------------------------------------------------------------------------------------- large things

void PickupController::PickupObject(Object& object, const Pose& offset)
{
    if (_pickedObject)
        throw std::logic_error("Some object is already picked up");
    // A tween still running from an earlier drop would otherwise pull against the new ones.
    killTweens(object);
    object.setParent(holdParent.get());
    tween(*this, toLocalPosition(object, offset.position), ANIMATION_DURATION);
    tween(*this, toLocalRotation(object, offset.rotation), ANIMATION_DURATION);
    tween(*this, toLocalScale(object, offset.scale), ANIMATION_DURATION);
    LayerHelper::SetRenderLayerOverride(object, LayerHelper::FirstPersonStackLayer);
    _pickedObject = &object;
}

void PickupController::DropObject()
{
    if (!_pickedObject)
        throw std::logic_error("No object is picked up");
    Object& object = *_pickedObject;
    killTweens(object);
    object.setParent(nullptr);
    Vec3 position;
    Quat rotation;
    // Without a spot the object appears where the player's body is, with no flight. The local pose
    // will do for that, as the parent is gone.
    if (FetchDropPositionAndRotation(position, rotation)) {
        position = FindRoomFor(object, position, rotation);
        tween(*this, toPosition(object, position), ANIMATION_DURATION);
        tween(*this, toRotation(object, rotation), ANIMATION_DURATION);
        tween(*this, toLocalScale(object, Vec3::one), ANIMATION_DURATION);
    } else {
        const Object& body = playerController->object();
        object.setLocalPose({.position = body.position(), .rotation = body.rotation()});
    }
    LayerHelper::ClearRenderLayerOverride(object);
    _pickedObject = nullptr;
}

/// There, or else on the way from there to the player's feet.
Vec3 PickupController::FindRoomFor(Object& object, Vec3 position, Quat rotation) const
{
    const Bounds size = SizeOf(object);
    if (IsRoomFor(size, position, rotation))
        return position;
    const Vec3 head = dropRaycaster->position();
    // Shares of the way from the raycaster to the wanted spot. With the raycaster at x = 0 and the
    // spot at x = 2, it tries 1.5, 1, 0.5 and 0, each time looking for the ground straight below
    // the raycaster's height.
    for (const float share : {0.75f, 0.5f, 0.25f, 0.f}) {
        const Vec3 above{lerp(head.x, position.x, share), head.y, lerp(head.z, position.z, share)};
        const Hit ground =
            castRay({above, -Vec3::up}, anyDistance, LayerHelper::DropRaycastLayerMask, Triggers::Ignore);
        if (const Vec3 there = ground.point + Vec3::up * dropOffset; ground && IsRoomFor(size, there, rotation))
            return there;
    }
    // Nowhere is room, so the wanted spot is used in spite of the obstacle: a drop always ends
    // somewhere.
    return position;
}

// -------------------------------------------------------------------------------------------------------- small things

void PickupController::AnimatePickupTiny(Object& object, const Owner& owner, std::function<void()> onDone)
{
    killTweens(object);
    object.setParent(animParent.get());
    tween(owner, toLocalPosition(object, Vec3::zero), ANIMATION_DURATION);
    tween(owner, toLocalRotation(object, {}), ANIMATION_DURATION);
    // All three tweens take equally long, so onDone can hang on this one. InExpo keeps the object
    // near its full size for most of the flight and shrinks it at the end.
    tween(owner, toLocalScale(object, Vec3::zero), ANIMATION_DURATION,
          {.ease = Ease::InExpo, .completed = std::move(onDone)});
}

void PickupController::AnimateDropTiny(Object& object, Vec3 position, Quat rotation, const Owner& owner,
                                       std::function<void()> onDone)
{
    killTweens(object);
    // It starts at animParent without becoming its child, so it does not follow the player's
    // movements on the way to the ground.
    object.setPosition(animParent->position());
    object.setRotation(animParent->rotation());
    object.setLocalScale(Vec3::zero);
    tween(owner, toPosition(object, position), ANIMATION_DURATION);
    tween(owner, toRotation(object, rotation), ANIMATION_DURATION);
    tween(owner, toLocalScale(object, Vec3::one), ANIMATION_DURATION,
          {.ease = Ease::OutExpo, .completed = std::move(onDone)});
}

// ------------------------------------------------------------------------------------------------ a place to put them

bool PickupController::FetchDropPositionAndRotation(Vec3& position, Quat& rotation, const Object* raySource) const
{
    const Object& source = raySource ? *raySource : *dropRaycaster;
    Vec3 from = source.position(), forward = source.forward();
    // Out of his car: what stands on it would stay in the air when it drives off.
    if (const Ref<ICarController> car = carManager ? carManager->OccupiedCar().get() : Ref<ICarController>();
        car && !raySource) {
        from = transformPoint(car->object().matrix(), window);
        forward = -Vec3::up; // not over a fence
    }
    // A tilt of 0 looks straight down and 1 straight ahead. With a level forward, 0.9 points about
    // 6 degrees below the horizon and 0.6 about 34. From the car forward is down already, so the
    // looks differ only in their reach.
    const auto look = [&](float tilt, float distance) {
        const Vec3 direction = normalized(lerp(-Vec3::up, forward, tilt));
        return castRay({from, direction}, distance, LayerHelper::DropRaycastLayerMask);
    };
    Hit hit = look(0.9f, 3);
    if (!hit || !IsWayFree(from, hit.point))
        hit = look(0.6f, 4);
    if (!hit || !IsWayFree(from, hit.point))
        hit = look(0, anyDistance);
    if (!hit) {
        // Both are reset on failure, so callers must check the result before they use them.
        position = {};
        rotation = {};
        return false;
    }
    // Steps 0.3 m out from the wall and looks down from there. If there is no ground below, the
    // point on the wall is kept.
    if (hit.normal.y < leastSlope) // a wall: it stands before it
        if (const Hit ground = castRay({hit.point + hit.normal * wallDistance, -Vec3::up}, anyDistance,
                                       LayerHelper::DropRaycastLayerMask))
            hit = ground;
    position = hit.point + hit.normal * dropOffset;
    // Only the horizontal part of the direction is used, so the object stands upright even if the
    // player looks up or down.
    const Vec3 ahead = holdParent->forward();
    rotation = Quat::look(normalized(Vec3{ahead.x, 0, ahead.z}));
    return true;
}

} // namespace nightlatch
