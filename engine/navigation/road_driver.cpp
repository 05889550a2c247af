/*
 * Steers an object along a way of points, frame by frame. setDestination() and teleport() only
 * mark the way as unknown; the next drive() has findWay() fetch it from the RoadGraph, shift it to
 * the right and round its corners. From then on `next` is the index of the point driven to:
 * placeAhead() picks the aim, bendTo() the steering, speedHere() the speed, and isPast() moves
 * `next` on. Whoever reads way[next] relies on drive() having stopped before `next` reaches the
 * end of the way.
 */
#include "engine/navigation/road_driver.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/road_graph.h"
#include "engine/scene/object.h"

namespace engine {

namespace {

constexpr float sideways = 3;     // metres a second squared that it dares in a bend
constexpr float backwards = 1.5f; // metres a second

Vec3 flat(Vec3 v)
{
    return {v.x, 0, v.z};
}

/// From the middle of the roads to their right side.
void moveRight(std::vector<Vec3>& way, float metres)
{
    // The neighbours must be read unshifted while `way` is being changed.
    const std::vector<Vec3> middle = way;
    for (std::size_t i = 0; i < way.size(); ++i) {
        const Vec3 before = normalized(flat(middle[i] - middle[i ? i - 1 : 0]));
        const Vec3 after = normalized(flat(middle[std::min(i + 1, way.size() - 1)] - middle[i]));
        const Vec3 along = normalized(before + after);
        // The cosine of half the turn. Dividing by it keeps both legs at the full distance: 3
        // metres in a right-angled corner become 3 / 0.707 = 4.24. The floor of 0.5 lets a hairpin
        // at most double it.
        const float inBend = std::max(dot(along, i ? before : after), 0.5f);
        way[i] += Vec3{along.z, 0, -along.x} * (metres / inBend);
    }
}

/// Corners become curves.
void curve(std::vector<Vec3>& way)
{
    std::vector<Vec3> curved{way.front()};
    for (std::size_t i = 1; i + 1 < way.size(); ++i) {
        const Vec3 in = way[i] - way[i - 1], out = way[i + 1] - way[i];
        // Half a leg at most, so that the curves of two neighbouring corners cannot overlap: legs
        // of 20 and 8 metres give 4.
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
float speedInBend(Vec3 before, Vec3 at, Vec3 after, float tightest)
{
    // Radius is arc by angle, and speed the root of sideways times radius: 8 metres through 90
    // degrees make a radius of 5.1 and 3.9 metres a second. `tightest` is a radius here, but its
    // inverse in drive().
    const float turned = toRadians(angleBetween(flat(at - before), flat(after - at)));
    const float arc = std::min({distance(before, at), distance(at, after), 8.f});
    return std::sqrt(sideways * std::max(arc / std::max(turned, 0.01f), tightest));
}

} // namespace

void RoadDriver::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(graph, keepsRight, tightestTurn, maxSpeed, acceleration, arrivalDistance, canMove));
}

void RoadDriver::onEnabled()
{
    // After everybody who tells it where to go
    the<Frame>().on(Phase::Update, driving, [this] { drive(the<Frame>().seconds()); });
}

void RoadDriver::onDisabled()
{
    driving.clear();
    speed = {};
}

void RoadDriver::setDestination(Vec3 destination, Vec3 towards)
{
    wanted = destination;
    direction = towards;
    hasDestination = true;
    knowsWay = false;
}

void RoadDriver::teleport(Vec3 position)
{
    object().setPosition(position);
    speed = {};
    knowsWay = false;
}

bool RoadDriver::hasReachedDestination() const
{
    // Height counts separately, so that a place on a road above or below is not taken for the
    // destination.
    constexpr float height = 1.8f;
    const Vec3 left = wanted - object().position();
    return knowsWay && length(flat(left)) <= arrivalDistance && std::abs(left.y) < height;
}

bool RoadDriver::hasReachedEndOfPath() const
{
    return knowsWay && next == way.size();
}

void RoadDriver::findWay()
{
    const RoadGraph* const roads = RoadGraph::named(graph);
    // The way stays unknown, so drive() asks again each frame until such a graph is enabled.
    if (!roads)
        return;
    const Vec3 start = object().position();
    roads->findWay(start, length(direction) > 0 ? direction : object().forward(), wanted, way);
    knowsWay = true;
    // Not back to a node that it has already passed, not even to the only one.
    const Vec3 onwards = way.size() > 1 ? way[1] - way[0] : object().forward();
    // Chosen before the way is shifted and curved; that keeps the first point first, so 0 and 1
    // still fit. A single node already passed gives 1, the end of the way.
    next = !way.empty() && dot(flat(way[0] - start), flat(onwards)) < 0 ? 1 : 0;
    if (way.size() > 1) {
        moveRight(way, keepsRight);
        curve(way);
    }
}

/// On its lane, beside it and so far on.
Vec3 RoadDriver::placeAhead(float metres) const
{
    const Vec3 position = object().position();
    Vec3 place = way[next];
    float rest = metres - distance(flat(position), flat(place));
    if (next) {
        const Vec3 leg = way[next] - way[next - 1], along = normalized(leg);
        // Measured along the leg, so that a car beside its lane is led back to it. At 17 of 20
        // metres and looking 5 ahead, this is 22: the place is 2 metres into the next leg.
        const float there = dot(position - way[next - 1], along) + metres;
        rest = there - length(leg);
        place = way[next - 1] + along * std::min(there, length(leg));
    }
    for (std::size_t i = next; rest > 0 && i + 1 < way.size(); ++i) {
        const float piece = std::max(distance(way[i], way[i + 1]), 0.01f);
        place = lerp(way[i], way[i + 1], std::min(rest / piece, 1.f));
        rest -= piece;
    }
    return place;
}

/// How fast it may go here, if it shall be slow enough in the bends to come and stand at the end.
float RoadDriver::speedHere() const
{
    const Vec3 position = object().position();
    float most = maxSpeed, far = distance(position, way[next]);
    // The bend just passed still holds the speed down for 8 metres, until the car is out of it.
    if (next > 1 && distance(position, way[next - 1]) < 8)
        most = std::min(most, speedInBend(way[next - 2], way[next - 1], way[next], tightestTurn));
    // Braking from v to u takes (v² - u²) / 2a metres, so points farther off than a full stop from
    // maxSpeed cannot matter: 6.25 metres at 10 and 8. Four metres before the end, 8 metres a
    // second are allowed.
    for (std::size_t i = next; i < way.size() && 2 * acceleration * far < maxSpeed * maxSpeed; ++i) {
        const bool isLast = i + 1 == way.size();
        const float here = isLast ? 0 : speedInBend(i ? way[i - 1] : position, way[i], way[i + 1], tightestTurn);
        most = std::min(most, std::sqrt(here * here + 2 * acceleration * far));
        if (!isLast)
            far += distance(way[i], way[i + 1]);
    }
    return most;
}

void RoadDriver::drive(float seconds)
{
    if (seconds <= 0)
        return;
    if (hasDestination && !knowsWay)
        findWay();
    if (!canMove || !knowsWay || next == way.size()) {
        speed = {};
        return;
    }

    const Vec3 position = object().position(), ahead = normalized(flat(object().forward()));
    const float now = dot(speed, ahead);
    // Looks 0.6 seconds ahead, but never less than 2.5 metres: 6 metres at a speed of 10.
    const Vec3 aim = placeAhead(std::max(2.5f, now * 0.6f)), to = flat(aim - position);
    const float far = std::max(length(to), 0.1f), tightest = 1 / tightestTurn;
    steered = bendTo(to, ahead);
    const float bend = backsUp ? clamp(*backsUp, -tightest, tightest) : steered;

    const float inBend = std::sqrt(sideways / std::max(std::abs(bend), 0.01f));
    // speedHere() falls towards 0 at the last point; the floor keeps the car creeping until
    // isPast() accepts it.
    const float onwards = backsUp ? -backwards : std::max(std::min(speedHere(), inBend), 0.5f);
    const float wantedSpeed = isStopped ? 0 : onwards;
    const float change = acceleration * seconds;
    // Brakes twice as hard as it speeds up. The clamp lands on the wanted speed itself, so the
    // comparison with 0 below can be exact.
    const float fast = now + clamp(wantedSpeed - now, -2 * change, change);
    if (fast == 0) {
        speed = {};
        return;
    }
    const float step = std::abs(fast) * seconds;
    // Turns by distance, not by time, so a standing car cannot turn: 0.16 metres at a bend of 0.2
    // give 1.8 degrees.
    const Quat turned = Quat::euler({0, toDegrees(bend * step), 0}) * Quat::look(ahead);
    speed = turned * Vec3::forward * fast;
    Vec3 place = position + speed * seconds;
    // Climbs by the share of the distance to the aim covered in this step, and so follows slopes.
    place.y += (aim.y - place.y) * std::min(step / far, 1.f);
    object().setPosition(place);
    object().setRotation(turned);

    if (isPast(place, ahead))
        ++next;
}

/// The circle that touches the car's line and leads through the aim.
float RoadDriver::bendTo(Vec3 aim, Vec3 ahead) const
{
    // The bend is twice the sideways offset by the distance squared: an aim 1 metre right and 4
    // ahead gives 2 / 17, a radius of 8.5 metres. An aim behind asks for the tightest turn to its
    // side.
    const float across = dot(Vec3{ahead.z, 0, -ahead.x}, aim), far = std::max(length(aim), 0.1f);
    const float tightest = 1 / tightestTurn;
    return dot(ahead, aim) < 0 ? std::copysign(tightest, across) : clamp(2 * across / (far * far), -tightest, tightest);
}

/// The first place of the way may be too close to be reached at all: whoever steers for it would circle round it.
bool RoadDriver::isPast(Vec3 place, Vec3 ahead) const
{
    const Vec3 leg = next ? flat(way[next] - way[next - 1]) : ahead, left = flat(way[next] - place);
    // Level with the point or beyond it, though wide of it. Past 6 metres this does not count, so
    // a point far behind is still driven to.
    const bool isPassed = dot(left, leg) <= 0 && length(left) < 6;
    return isPassed || length(left) < (next + 1 == way.size() ? 0.3f : 1.5f);
}

} // namespace engine
