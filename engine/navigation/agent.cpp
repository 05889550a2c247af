#include "engine/navigation/agent.h"

#include "engine/core/runtime.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/hooks.h"

namespace engine {

namespace {

constexpr float sideways = 3;     // metres a second squared that cars on roads dare in a bend
constexpr float backwards = 1.5f; // metres a second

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
    d.authored(NAMED(graph, keepsRight, tightestTurn, radius, height, maxSpeed, acceleration, turnSpeed,
                     arrivalDistance, canMove));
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

void NavigationAgent::setDestination(Vec3 destination, Vec3 towards)
{
    wanted = destination;
    direction = towards;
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

bool NavigationAgent::isBesideWhoStandsThere() const
{
    constexpr float elbowRoom = 0.15f;
    const Vec3 here = object().position();
    if (!graph.empty() || !world || distance(here, wanted) > 3)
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

void NavigationAgent::findRoads()
{
    const RoadGraph* const roads = RoadGraph::named(graph);
    if (!roads)
        return;
    const Vec3 start = object().position();
    roads->findWay(start, length(direction) > 0 ? direction : object().forward(), wanted, way);
    next = 0;
    path = way.empty() ? Path::Missing : Path::Found;
    // Not back to a node that it has already passed, not even to the only one.
    const Vec3 onwards = way.size() > 1 ? way[1] - way[0] : object().forward();
    if (!way.empty() && dot(flat(way[0] - start), flat(onwards)) < 0)
        next = 1;
    if (way.size() < 2)
        return;
    const std::vector<Vec3> middle = way;
    for (std::size_t i = 0; i < way.size(); ++i) {
        const Vec3 before = normalized(flat(middle[i] - middle[i ? i - 1 : 0]));
        const Vec3 after = normalized(flat(middle[std::min(i + 1, way.size() - 1)] - middle[i]));
        const Vec3 along = normalized(before + after);
        const float inBend = std::max(dot(along, i ? before : after), 0.5f);
        way[i] += Vec3{along.z, 0, -along.x} * (keepsRight / inBend);
    }

    // Corners become curves.
    std::vector<Vec3> curved{way.front()};
    for (std::size_t i = 1; i + 1 < way.size(); ++i) {
        const Vec3 in = way[i] - way[i - 1], out = way[i + 1] - way[i];
        const float cut = std::min({6.f, length(in) / 2, length(out) / 2});
        if (angleBetween(flat(in), flat(out)) < 40) {
            curved.push_back(way[i]);
            continue;
        }
        const Vec3 start = way[i] - normalized(in) * cut, end = way[i] + normalized(out) * cut;
        curved.insert(curved.end(), {start, (start + end) * 0.25f + way[i] * 0.5f, end});
    }
    curved.push_back(way.back());
    way = std::move(curved);
}

/// The speed at which a bend presses nobody out of his seat.
static float speedInBend(Vec3 before, Vec3 at, Vec3 after, float tightest)
{
    const float turned = toRadians(angleBetween(flat(at - before), flat(after - at)));
    const float arc = std::min({distance(before, at), distance(at, after), 8.f});
    return std::sqrt(sideways * std::max(arc / std::max(turned, 0.01f), tightest));
}

/// How fast it may go here, if it shall be slow enough in the bends to come and stand at the end.
float NavigationAgent::roadSpeed() const
{
    float most = maxSpeed, far = distance(object().position(), way[next]);
    if (next > 1 && distance(object().position(), way[next - 1]) < 8)
        most = std::min(most, speedInBend(way[next - 2], way[next - 1], way[next], tightestTurn));
    for (std::size_t i = next; i < way.size() && 2 * acceleration * far < maxSpeed * maxSpeed; ++i) {
        const bool isLast = i + 1 == way.size();
        const float here =
            isLast ? 0 : speedInBend(i ? way[i - 1] : object().position(), way[i], way[i + 1], tightestTurn);
        most = std::min(most, std::sqrt(here * here + 2 * acceleration * far));
        if (!isLast)
            far += distance(way[i], way[i + 1]);
    }
    return most;
}

/// Along the roads, as a car does: it goes where it points, and steers towards a place a little ahead.
void NavigationAgent::drive(float seconds)
{
    if (path == Path::Wanted)
        findRoads();
    if (!canMove || path != Path::Found || next == way.size()) {
        speed = {};
        return;
    }

    const Vec3 position = object().position(), ahead = normalized(flat(object().forward()));
    const float now = dot(speed, ahead);
    const float look = std::max(2.5f, now * 0.6f);
    Vec3 aim = way[next];
    float rest = look - distance(flat(position), flat(aim));
    if (next) { // beside it on its lane, and from there ahead
        const Vec3 leg = way[next] - way[next - 1], along = normalized(leg);
        const float there = dot(position - way[next - 1], along) + look;
        rest = there - length(leg);
        aim = way[next - 1] + along * std::min(there, length(leg));
    }
    for (std::size_t i = next; rest > 0 && i + 1 < way.size(); ++i) {
        const float piece = std::max(distance(way[i], way[i + 1]), 0.01f);
        aim = lerp(way[i], way[i + 1], std::min(rest / piece, 1.f));
        rest -= piece;
    }
    const Vec3 to = flat(aim - position);
    const float across = dot(Vec3{ahead.z, 0, -ahead.x}, to), far = std::max(length(to), 0.1f);
    // The circle that touches the car's line and leads through the aim.
    const float tightest = 1 / tightestTurn;
    steered =
        dot(ahead, to) < 0 ? std::copysign(tightest, across) : clamp(2 * across / (far * far), -tightest, tightest);
    const float bend = backsUp ? clamp(backsUpBend, -tightest, tightest) : steered;

    const float inBend = std::sqrt(sideways / std::max(std::abs(bend), 0.01f));
    const float onwards = backsUp ? -backwards : std::max(std::min(roadSpeed(), inBend), 0.5f);
    const float wantedSpeed = isStopped ? 0 : onwards;
    const float change = acceleration * seconds;
    const float fast = now + clamp(wantedSpeed - now, -2 * change, change);
    if (fast == 0) {
        speed = {};
        return;
    }
    const float step = std::abs(fast) * seconds;
    const Quat turned = Quat::euler({0, toDegrees(bend * step), 0}) * Quat::look(ahead);
    speed = turned * Vec3::forward * fast;
    Vec3 place = position + speed * seconds;
    place.y += (aim.y - place.y) * std::min(step / far, 1.f);
    object().setPosition(place);
    object().setRotation(turned);

    // The first one may be too close to be reached at all: whoever steers for it would circle round it.
    const Vec3 leg = next ? flat(way[next] - way[next - 1]) : ahead, left = flat(way[next] - place);
    const bool isPassed = dot(left, leg) <= 0 && length(left) < 6;
    if (isPassed || length(left) < (next + 1 == way.size() ? 0.3f : 1.5f))
        ++next;
}

} // namespace engine
