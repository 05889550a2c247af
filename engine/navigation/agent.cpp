/*
 * Holds what one agent wants and how far it has got, while Navigation does the walking. Setting a
 * destination only marks the path as Wanted; Navigation takes it through Searched to Found or
 * Missing in its updates. The flag isElsewhere asks it to put the agent into the crowd afresh. The
 * questions about arrival read this state, so they stay false until a search has ended.
 */
#include "engine/navigation/agent.h"

#include "engine/core/runtime.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/hooks.h"

namespace engine {

namespace {

Vec3 flat(Vec3 v)
{
    return {v.x, 0, v.z};
}

} // namespace

NavigationAgent::NavigationAgent() = default;
NavigationAgent::~NavigationAgent() = default;

void NavigationAgent::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(radius, height, maxSpeed, acceleration, turnSpeed, arrivalDistance, canMove));
}

void NavigationAgent::onEnabled()
{
    SceneHooks::watchPlace(object());
    isElsewhere = true;
    the<Navigation>().add(*this);
}

void NavigationAgent::onDisabled()
{
    speed = {};
    if (world)
        world->remove(*this);
}

// Navigation moves the object too, and that must not count as being put elsewhere. Once set, the
// flag stays until the crowd has placed the agent.
void NavigationAgent::onMoved()
{
    isElsewhere = isElsewhere || !(world && world->isMovingObjects());
}

void NavigationAgent::setDestination(Vec3 destination)
{
    wanted = destination;
    hasDestination = true;
    path = Path::Wanted;
}

void NavigationAgent::teleport(Vec3 position)
{
    object().setPosition(position);
    isElsewhere = true;
    speed = {};
    if (hasDestination)
        path = Path::Wanted;
}

bool NavigationAgent::isNear(Vec3 position) const
{
    const Vec3 way = position - object().position();
    return length(flat(way)) <= arrivalDistance && std::abs(way.y) < height;
}

bool NavigationAgent::isPathPending() const
{
    return path == Path::Wanted || path == Path::Searched;
}

bool NavigationAgent::hasReachedDestination() const
{
    return (path == Path::Found || path == Path::Missing) && (isNear(wanted) || isBesideWhoStandsThere());
}

// With two radii of 0.3 m, standing within 0.75 m of somebody who rests on the destination is
// enough.
bool NavigationAgent::isBesideWhoStandsThere() const
{
    constexpr float elbowRoom = 0.15f;
    const Vec3 here = object().position();
    if (!world || distance(here, wanted) > 3)
        return false;
    return std::ranges::any_of(world->allAgents(), [&](const NavigationAgent* other) {
        const Vec3 there = other->object().position();
        return other != this && length(other->velocity()) < 0.1f && length(flat(there - wanted)) < radius &&
               distance(here, there) < radius + other->radius + elbowRoom;
    });
}

/// Two who meet in a doorway would wait for each other for ever: who gets no farther among others for a moment goes
/// through them, unless he is nearly there.
bool NavigationAgent::squeezesThrough(Vec3 end, bool isAmongOthers, float seconds)
{
    constexpr float patience = 1, step = 0.3f, past = 1;
    const Vec3 here = object().position();
    // The clock starts anew whenever it gets 0.3 m away from heldAt. Once it has run for more than
    // a second, that takes 1 m, so the agent stays in this mode until it is past the others, even
    // if none is counted as near any more.
    if (distance(here, heldAt) > (heldFor > patience ? past : step) || distance(here, end) < past) {
        heldAt = here;
        heldFor = 0;
    } else if (isAmongOthers)
        heldFor += seconds;
    return heldFor > patience;
}

bool NavigationAgent::hasReachedEndOfPath() const
{
    if (path == Path::Missing)
        return true;
    if (path != Path::Found)
        return false;
    const dtCrowdAgent* const member = world ? world->find(*this) : nullptr;
    if (!member)
        return false;
    const float* const end = member->corridor.getTarget();
    return isNear({end[0], end[1], end[2]});
}

void NavigationAgent::turn(float seconds)
{
    const Vec3 direction = flat(speed);
    if (length(direction) < 0.1f)
        return;
    const Vec3 ahead = flat(object().forward());
    const float angle = angleBetween(ahead, direction);
    // At 360 degrees a second, 0.05 s allows 18 degrees; with 90 to go, the share is 0.2. The
    // limit of 1 keeps it from turning too far.
    const float share = angle > 0 ? std::min(turnSpeed * seconds / angle, 1.f) : 1;
    object().setRotation(slerp(object().rotation(), Quat::look(direction), share));
}

} // namespace engine
