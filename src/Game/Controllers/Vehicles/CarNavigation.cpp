#include "Game/Controllers/Vehicles/CarNavigation.h"

#include "Data/Utility/LayerHelper.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/road_driver.h"
#include "engine/physics/queries.h"

#include <algorithm>

namespace nightlatch {

namespace {

constexpr float Nose = 2.2f;    // metres
constexpr float Width = 1.4f;   // of the road that it looks at: parked cars are close
constexpr float Part = 0.25f;   // of its body: each is round
constexpr float Beside = 0.15f; // of a part: what is so near is left behind
constexpr Vec3 Parts[] = {{-0.55f, 0, 1.8f}, {0, 0, 1.8f},       {0.55f, 0, 1.8f}, {-0.55f, 0, 0.9f},
                          {0.55f, 0, 0.9f},  {-0.55f, 0, 0},     {0.55f, 0, 0},    {-0.55f, 0, -0.9f},
                          {0.55f, 0, -0.9f}, {-0.55f, 0, -1.8f}, {0, 0, -1.8f},    {0.55f, 0, -1.8f}};
constexpr float Slow = 3;                                        // metres a second
constexpr float Braking = 6;                                     // metres a second squared
constexpr float Patience = 4, Pushing = 4;                       // seconds for people, who may lie on the road
constexpr float Swinging = 1.2f, Backing = 8, Turning = 20;      // seconds at most
constexpr float Swing = 1.8f, Bend = 2;                          // metres of them that must be free
constexpr float Tight = 0.26f, Tightest = 0.5f;                  // bends, as 1 by their radius
constexpr LayerMask OnFoot = maskOf(LayerHelper::IgnoreRaycast); // the player
constexpr LayerMask InTheWay = LayerHelper::PoliceCarLinecastMask | OnFoot;

} // namespace

void CarNavigation::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(_collider, cutter, DestinationReached));
    d.runtime(NAMED(_isMoving, _stuckTime, _blockedTime));
    d.operation<&CarNavigation::MoveTo>();
    d.operation<&CarNavigation::Warp>();
}

void CarNavigation::onCreated()
{
    if (!_navigationAI)
        _navigationAI = find<RoadDriver>();
}

void CarNavigation::SetParked(bool isParked)
{
    if (_collider)
        _collider->setEnabled(isParked);
    if (cutter)
        cutter->setEnabled(isParked);
    _navigationAI->isStopped = isParked;
    _isMoving = !isParked;
    _isStopping = false;
    _navigationAI->backsUp.reset();
    _stuckTime = _blockedTime = 0;
}

void CarNavigation::Warp(Vec3 position)
{
    _navigationAI->teleport(position);
}

void CarNavigation::MoveTo(Vec3 destination)
{
    SetParked(false);
    _navigationAI->setDestination(destination);
    _navigationAI->canMove = true;
}

void CarNavigation::ForceReachHere()
{
    _isMoving = false;
    _isStopping = _navigationAI->isStopped = true;
    Settle();
}

/// Nobody gets out before it stands.
void CarNavigation::Settle()
{
    if (!_isStopping || length(_navigationAI->velocity()) > 0.3f)
        return;
    SetParked(true);
    DestinationReached.invoke();
}

void CarNavigation::ForceStop()
{
    _navigationAI->isStopped = true;
    _navigationAI->canMove = false;
    _isMoving = _isStopping = false;
}

void CarNavigation::TurnRound(Vec3 destination)
{
    const double now = the<Frame>().time();
    const float bend = _navigationAI->bend();
    const bool isInBend = std::abs(bend) > 0.1f;
    const bool isRound = !isInBend && dot(_turn.wayBack, object().forward()) > 0.5f;
    if (now > _turn.began + Turning || isRound) // else it is still about it
        _turn.wayBack = isInBend ? Vec3() : -object().forward();
    const float swing = isInBend ? std::copysign(Tightest, bend) : -Tightest;
    _turn.swings = HasRoom(-Swing, swing);
    _turn.began = now;
    MoveTo(destination);
    _navigationAI->setDestination(destination, _turn.wayBack);
    _navigationAI->backsUp = _turn.swings ? swing : 0;
    _passesPeopleUntil = 0; // it was not for them
}

/// Until it can go on in a bend.
void CarNavigation::BackUp()
{
    if (!_navigationAI->backsUp || (_turn.swings && the<Frame>().time() <= _turn.began + Swinging))
        return;
    _navigationAI->backsUp = 0;
    const float bend = _navigationAI->bend();
    if (std::abs(bend) > Tight && HasRoom(Bend, bend))
        _navigationAI->backsUp.reset();
}

bool CarNavigation::HasArrived()
{
    const bool hasArrived = _navigationAI->hasReachedDestination();
    if (hasArrived || !_navigationAI->hasReachedEndOfPath()) {
        _stuckTime = 0;
        return hasArrived;
    }
    _stuckTime += the<Frame>().seconds();
    return _stuckTime > 1;
}

bool CarNavigation::IsFree(Vec3 place, float radius, LayerMask layers) const
{
    overlapSphere(place + Vec3::up * 0.95f, radius, _ahead, layers, Triggers::Ignore);
    return std::ranges::all_of(_ahead, [this](const Ref<Collider>& collider) {
        const Object& thing = collider->object();
        return thing.isBelow(object()) || (Rammed && thing.isBelow(*Rammed)) ||
               (thing.layer == LayerHelper::NPColliderLayer && the<Frame>().time() < _passesPeopleUntil);
    });
}

/// Whether its body gets so many metres on, or back below 0. What it leaves behind does not hold it, unless that is the
/// player.
bool CarNavigation::HasRoom(float way, float bend) const
{
    const Vec3 here = object().position(), ahead = object().forward();
    const Quat heading = object().rotation();
    const float steps = std::ceil(std::abs(way) * 2);
    return std::ranges::all_of(Parts, [&](Vec3 part) {
        for (float step = 1; step <= steps; ++step) {
            const float far = way * step / steps;
            const Quat half = Quat::euler({0, toDegrees(bend * std::abs(far)) / 2, 0});
            const Vec3 there = here + half * ahead * far + half * half * heading * part;
            if (!IsFree(there, Part, InTheWay) && (part.z * way > 0 || !IsFree(there, Part, OnFoot) ||
                                                   IsFree(here + heading * part, Part + Beside, InTheWay)))
                return false;
        }
        return true;
    });
}

/// As far as it needs to stop.
bool CarNavigation::IsBlocked() const
{
    const bool backsUp = _navigationAI->backsUp.has_value();
    const float bend = _navigationAI->backsUp.value_or(_navigationAI->bend());
    const bool isStraight = !backsUp && std::abs(bend) < Tight; // else only its body tells
    const float speed = length(_navigationAI->velocity()), stops = speed * speed / (2 * Braking);
    const Vec3 way = backsUp ? -object().forward() : object().forward();
    const float stepsIn = std::min(Width / 2 + speed / 4, 3.f); // who is so near may be in its way before it stands
    for (float ahead = 0; ahead < 0.5f + stops; ahead += Width) {
        const Vec3 place = object().position() + way * (Nose + Width / 2 + ahead);
        if ((isStraight && !IsFree(place, Width / 2, InTheWay)) ||
            !IsFree(place, stepsIn, maskOf(LayerHelper::NPColliderLayer)))
            return true;
    }
    if (isStraight && speed > Slow)
        return false;
    return !HasRoom(backsUp ? -0.15f - 2 * stops : 0.15f + stops, bend);
}

void CarNavigation::onUpdate()
{
    Settle();
    if (!_isMoving)
        return;
    const double now = the<Frame>().time();
    BackUp();
    if (_blockedTime > Patience)
        _passesPeopleUntil = now + Pushing;
    _navigationAI->isStopped = IsBlocked();
    if (_navigationAI->isStopped || now > _turn.began + Backing)
        _navigationAI->backsUp.reset();
    _blockedTime = _navigationAI->isStopped ? _blockedTime + the<Frame>().seconds() : 0;
    if (HasArrived())
        ForceReachHere();
}

} // namespace nightlatch
