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
    d.authored("graph, radius, height, maxSpeed, acceleration, turnSpeed, arrivalDistance, canMove",
               {graph, width, height, maxSpeed, acceleration, turnSpeed, arrivalDistance, canMove});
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
    return (path == Path::Found || path == Path::Missing) && isNear(wanted);
}

bool NavigationAgent::hasReachedEndOfPath() const
{
    if (path == Path::Missing)
        return true;
    if (path != Path::Found)
        return false;
    if (!graph.empty())
        return next == way.size();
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
    const float share = angle > 0 ? std::min(turnSpeed * seconds / angle, 1.f) : 1;
    object().setRotation(slerp(object().rotation(), Quat::look(direction), share));
}

/// Along the roads. It aims at a point a little ahead, which rounds the bends.
void NavigationAgent::drive(float seconds)
{
    constexpr float ahead = 3;
    if (path == Path::Wanted) {
        const RoadGraph* const roads = RoadGraph::named(graph);
        if (!roads)
            return;
        const Vec3 start = object().position();
        roads->findWay(start, wanted, way);
        next = 0;
        // Not back to a node that it has already passed.
        if (way.size() > 1 && dot(flat(way[0] - start), flat(way[1] - way[0])) < 0)
            next = 1;
        path = way.empty() ? Path::Missing : Path::Found;
    }
    const bool isMoving = canMove && path == Path::Found && next < way.size();
    const float wantedSpeed = isMoving && !isStopped ? maxSpeed : 0;
    const float now = length(speed), change = acceleration * seconds;
    const float fast = canMove ? now + clamp(wantedSpeed - now, -change, change) : 0;
    if (!isMoving || fast <= 0) {
        speed = {};
        return;
    }

    Vec3 position = object().position();
    Vec3 aim = way[next];
    if (next + 1 < way.size())
        if (const float rest = distance(position, aim); rest < ahead)
            aim = aim + normalized(way[next + 1] - aim) * std::min(ahead - rest, distance(aim, way[next + 1]));
    const float step = fast * seconds;
    const Vec3 before = position;
    position = distance(position, aim) <= step ? aim : position + normalized(aim - position) * step;
    speed = (position - before) / seconds;
    const bool isLast = next + 1 == way.size();
    if (isLast ? position == way[next] : distance(position, way[next]) < ahead / 2)
        ++next;
    object().setPosition(position);
    turn(seconds);
}

} // namespace engine
