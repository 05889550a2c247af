#include "Game/Controllers/Vehicles/CarNavigation.h"

#include "Data/Utility/LayerHelper.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/agent.h"
#include "engine/physics/queries.h"

#include <algorithm>

namespace nightlatch {

namespace {

constexpr float Nose = 2.2f, WheelBase = 2.64f; // metres
constexpr float Width = 1.4f;                   // of the road that it looks at: parked cars are close
constexpr float Corner = 0.35f;                 // it is round
constexpr Vec3 Corners[] = {{-0.6f, 0, 1.9f}, {0, 0, 1.9f}, {0.6f, 0, 1.9f}, {-0.6f, 0, -1.9f}, {0.6f, 0, -1.9f}};
constexpr float Braking = 6;                           // metres a second squared
constexpr float SteeringSpeed = 90, MostSteering = 35; // degrees, the first in a second
constexpr float Patience = 4, Pushing = 4;             // seconds for people, who may lie on the road
constexpr float Backing = 1.2f, Turning = 12;          // seconds
constexpr LayerMask InTheWay =
    LayerHelper::PoliceCarLinecastMask | maskOf(LayerHelper::IgnoreRaycast); // the player on foot

} // namespace

void CarNavigation::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(_collider, cutter, wheels, wheelRadius, DestinationReached));
    d.runtime(NAMED(_isMoving, _stuckTime, _blockedTime));
    d.operation<&CarNavigation::MoveTo>();
    d.operation<&CarNavigation::Warp>();
}

void CarNavigation::onCreated()
{
    if (!_navigationAI)
        _navigationAI = find<NavigationAgent>();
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
    _navigationAI->backsUp = 0;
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
    const Vec3 here = object().position(), ahead = object().forward(), right{ahead.z, 0, -ahead.x};
    const double now = the<Frame>().time();
    if (now > _turnsUntil) { // else it is still about it
        _wayBack = IsTurning() ? Vec3() : -ahead;
        const bool hasRoom = IsFree(here - ahead * (Nose + Width) + right * Width, Width / 2, InTheWay) &&
                             IsFree(here + ahead * (Nose - Width / 2) - right * Width, Width / 2, InTheWay);
        _turnsTo = hasRoom ? -1 : 1;
    }
    if (IsTurning())
        _turnsTo = _turning;
    _turnsUntil = now + Turning;
    MoveTo(destination);
    _navigationAI->setDestination(destination, _wayBack);
    _navigationAI->backsUp = _turnsTo;
    _backsUpUntil = now + Backing;
    _passesPeopleUntil = 0; // it was not for them
}

bool CarNavigation::HasArrived()
{
    const NavigationAgent& agent = *_navigationAI;
    const bool isAtEnd = !agent.isPathPending() && agent.hasReachedEndOfPath();
    if (agent.hasReachedDestination() || !isAtEnd) {
        _stuckTime = 0;
        return agent.hasReachedDestination();
    }
    _stuckTime += the<Frame>().seconds();
    return _stuckTime > 1;
}

bool CarNavigation::IsFree(Vec3 place, float radius, LayerMask layers)
{
    overlapSphere(place + Vec3::up * 0.95f, radius, _ahead, layers, Triggers::Ignore);
    return std::ranges::all_of(_ahead, [this](const Ref<Collider>& collider) {
        const Object& thing = collider->object();
        return thing.isBelow(object()) || (Rammed && thing.isBelow(*Rammed)) ||
               (thing.layer == LayerHelper::NPColliderLayer && the<Frame>().time() < _passesPeopleUntil);
    });
}

/// As far as it needs to stop.
bool CarNavigation::IsBlocked()
{
    if (_blockedTime > Patience)
        _passesPeopleUntil = the<Frame>().time() + Pushing;
    const float speed = length(_navigationAI->velocity()), far = 0.5f + speed * speed / (2 * Braking);
    const Vec3 way = _navigationAI->backsUp != 0 ? -object().forward() : object().forward();
    const bool isTight = IsTurning() && _navigationAI->backsUp == 0; // then its corners tell
    const float stepsIn = std::min(Width / 2 + speed / 4, 3.f); // who is so near may be in its way before it stands
    for (float ahead = 0; ahead < far; ahead += Width) {
        const Vec3 place = object().position() + way * (Nose + Width / 2 + ahead);
        if ((!isTight && !IsFree(place, Width / 2, InTheWay)) ||
            !IsFree(place, stepsIn, maskOf(LayerHelper::NPColliderLayer)))
            return true;
    }
    if (!isTight)
        return false;
    // They swing round.
    const Quat half = Quat::euler({0, _turning * far / 2, 0}), turned = half * half * object().rotation();
    const Vec3 there = object().position() + half * way * far;
    return std::ranges::any_of(Corners,
                               [&](Vec3 corner) { return !IsFree(there + turned * corner, Corner, InTheWay); });
}

void CarNavigation::onUpdate()
{
    const float seconds = the<Frame>().seconds();
    TurnWheels(seconds);
    Settle();
    if (!_isMoving)
        return;
    _navigationAI->isStopped = IsBlocked();
    if (_navigationAI->isStopped || the<Frame>().time() > _backsUpUntil)
        _navigationAI->backsUp = 0;
    _blockedTime = _navigationAI->isStopped ? _blockedTime + seconds : 0;
    if (HasArrived())
        ForceReachHere();
}

void CarNavigation::TurnWheels(float seconds)
{
    const float way = dot(_navigationAI->velocity(), object().forward()) * seconds;
    const float heading = eulerOf(object().rotation()).y;
    const float turned = std::remainder(heading - std::exchange(_heading, heading), 360.f);
    if (std::abs(way) < 1e-4f)
        return;
    _turning = clamp(turned / std::abs(way), -40.f, 40.f);
    _rolled = std::fmod(_rolled + toDegrees(way / wheelRadius), 360.f);
    const float wanted = toDegrees(std::atan(toRadians(turned) * WheelBase / way));
    const float change = SteeringSpeed * seconds;
    _steered = clamp(_steered + clamp(wanted - _steered, -change, change), -MostSteering, MostSteering);
    for (std::size_t i = 0; i < wheels.size(); ++i)
        if (wheels[i])
            wheels[i]->setLocalRotation(Quat::euler({0, i < 2 ? _steered : 0, 0}) * Quat::euler({_rolled, 0, 0}));
}

} // namespace nightlatch
