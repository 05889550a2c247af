#include "engine/physics/character_controller.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/physics/physics.h"

namespace engine {

namespace {

constexpr float skin = 0.02f; // the distance that it keeps from everything
constexpr float shortest = 1e-4f;

} // namespace

/// One move, step by step. It sends what looks like a capsule through the world.
struct CharacterController::Walk
{
    explicit Walk(CharacterController& character)
        : character(character), physics(the<Physics>()), filter{.without = &character.object()}
    {
        physics.update();
        const Vec3 scale = character.object().scale();
        shape = capsuleOf(character.ownRadius, character.ownHeight, scale);
        center = character.object().rotation() * (character.center() * scale);
        place = character.object().position() + center;
        steepest = std::cos(toRadians(character.slopeLimit));
    }

    const btConvexShape& capsule() const { return static_cast<const btConvexShape&>(*shape); }

    /// Out of what has come too near: a door, or a ceiling over one who stands up.
    void getFree()
    {
        for (int i = 0; i < 3; ++i) {
            Vec3 out;
            float deepest = shortest;
            physics.overlap(capsule(), place, filter, [&](Collider&, Vec3 direction, float depth) {
                if (depth > deepest) {
                    deepest = depth;
                    out = direction;
                }
            });
            if (deepest == shortest)
                return;
            place += out * (deepest + skin / 2);
        }
    }

    /// Straight on until something is in the way. Gives what that is.
    Physics::RawHit go(Vec3 way)
    {
        const float size = length(way);
        if (size < shortest)
            return {};
        const Vec3 direction = way / size;
        const Physics::RawHit found = physics.sweep(capsule(), place, place + direction * (size + 2 * skin), filter);
        // Along something that it only touches it may go on.
        if (!found.collider || dot(found.normal, direction) > -1e-3f) {
            place += way;
            return {};
        }
        const float room = found.share * (size + 2 * skin) - skin / std::max(-dot(found.normal, direction), 0.1f);
        if (room >= size) {
            place += way;
            return {};
        }
        place += direction * std::max(room, 0.f);
        character.hits.push_back({found.collider, direction});
        return found;
    }

    /// On, and along what is in the way.
    void slide(Vec3 way)
    {
        const Vec3 wanted = way;
        for (int i = 0; i < 4 && length(way) > shortest; ++i) {
            const Vec3 start = place;
            const Physics::RawHit found = go(way);
            if (!found.collider)
                return;
            Vec3 normal = found.normal;
            if (normal.y < steepest) // a wall, however it leans, lifts nobody
                normal = normalized(Vec3{normal.x, 0, normal.z});
            way = way - (place - start);
            way = way - normal * dot(way, normal);
            if (dot(way, wanted) <= 0) // in a corner
                return;
        }
    }

    /// The edge of a step looks steep to the round end of the capsule: what counts is the ground behind it.
    bool canStandOn(const Physics::RawHit& found) const
    {
        if (found.point.y > highestStep)
            return false;
        if (found.normal.y >= steepest)
            return true;
        const Vec3 inwards = normalized(Vec3{-found.normal.x, 0, -found.normal.z}) * 0.03f;
        const Vec3 point = found.point + inwards;
        const Physics::RawHit ground = physics.cast(point + Vec3::up * 0.1f, point - Vec3::up * 0.1f, filter);
        return ground.collider && ground.normal.y >= steepest;
    }

    /// Down; gives whether it stands then. On ground that is too steep it slides on.
    bool land(float way)
    {
        for (int i = 0; i < 3 && way > shortest; ++i) {
            const float height = place.y;
            const Physics::RawHit found = go({0, -way, 0});
            if (!found.collider)
                return false;
            if (canStandOn(found))
                return true;
            way -= height - place.y;
            const Vec3 down = Vec3{0, -way, 0} - found.normal * (-way * found.normal.y);
            go(down);
            way = way + down.y;
        }
        return false;
    }

    void run(Vec3 way)
    {
        getFree();
        const Vec3 side{way.x, 0, way.z};
        if (way.y > 0)
            go({0, way.y, 0});
        const float down = std::max(-way.y, 0.f);
        const Vec3 start = place;
        const auto& form = static_cast<const btCapsuleShape&>(capsule());
        highestStep = start.y - form.getHalfHeight() - form.getRadius() + character.stepHeight + skin;

        slide(side);
        const auto progress = [&] { return dot(place - start, side); };
        const float level = progress();
        if (character.grounded && way.y <= 0 && level < dot(side, side) * 0.99f) {
            // Maybe it is a step. Only then it lifts its feet: its head could meet the frame of a door.
            const Vec3 below = place;
            const std::size_t hitsBelow = character.hits.size();
            place = start;
            go({0, character.stepHeight, 0});
            const float raised = place.y - start.y;
            slide(side);
            if (land(raised + down) && progress() > level) {
                character.hits.erase(character.hits.begin(), character.hits.begin() + std::ptrdiff_t(hitsBelow));
                return;
            }
            character.hits.resize(hitsBelow);
            place = below;
        }
        character.grounded = land(down) && way.y <= 0;
    }

    CharacterController& character;
    Physics& physics;
    Physics::Filter filter;
    std::unique_ptr<btCollisionShape> shape;
    Vec3 place, center; // of the capsule; and of that in the object
    float steepest;     // the least height of a normal that it can stand on
    float highestStep = 0;
};

void CharacterController::describe(Description& d)
{
    Collider::describe(d);
    d.authored("radius, height, stepHeight, slopeLimit", {ownRadius, ownHeight, stepHeight, slopeLimit});
}

void CharacterController::setHeight(float height)
{
    if (std::exchange(ownHeight, height) != height)
        formChanged();
}

void CharacterController::setRadius(float radius)
{
    if (std::exchange(ownRadius, radius) != radius)
        formChanged();
}

void CharacterController::makeParts(Vec3 scale, Parts& parts) const
{
    parts.add(capsuleOf(ownRadius, ownHeight, scale), center() * scale);
}

void CharacterController::move(Vec3 displacement)
{
    if (!isActiveAndEnabled())
        return;
    const Vec3 start = object().position();
    hits.clear();
    Walk walk(*this);
    walk.run(displacement);
    object().setPosition(walk.place - walk.center);

    const float seconds = the<Frame>().seconds();
    lastVelocity = seconds > 0 ? (object().position() - start) / seconds : Vec3();
    for (std::size_t i = 0; i < hits.size(); ++i)
        if (const Touch touch = hits[i]; touch.collider)
            hit.raise(*touch.collider, touch.direction);
}

void CharacterController::simpleMove(Vec3 velocity)
{
    const float seconds = the<Frame>().seconds();
    fallSpeed = grounded ? 0 : fallSpeed;
    fallSpeed += gravity.y * seconds;
    move(Vec3{velocity.x, fallSpeed, velocity.z} * seconds);
}

} // namespace engine
