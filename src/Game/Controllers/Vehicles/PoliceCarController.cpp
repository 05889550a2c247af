/*
 * Runs a police car through three kinds of journey: to a crime, on patrol, and out of the city.
 * _leaving and _patrolArea tell which one it is, and DestinationReached decides by them what an
 * arrival means, so they have to be right before the navigation is told to move or to stop. Each
 * frame moves the patrol on, deals with a blocked road, looks for the player and checks whether
 * his car has been caught. Policemen who go back to the car are given places in it, and it
 * retreats when they are all accounted for.
 */
#include "Game/Controllers/Vehicles/PoliceCarController.h"

#include "Architecture/Signal/SignalBus.h"
#include "Configurations/PoliceConfiguration.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Utility/LayerHelper.h"
#include "Data/Variables/Global.h"
#include "Data/World/NPC.h"
#include "Game/Controllers/Vehicles/CarNavigation.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "Game/Interfaces/World/INPCController.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "Game/Interfaces/World/IPoliceManager.h"
#include "Game/Map/NPCPath.h"
#include "Game/Map/NPCWaypoint.h"
#include "Game/Map/ParkingSpot.h"
#include "Game/Map/PoliceCarSpawnpoint.h"
#include "Game/Map/PolicePatrolArea.h"
#include "engine/audio/audio_source.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/physics/contact.h"
#include "engine/physics/queries.h"

#include <algorithm>
#include <stdexcept>

namespace nightlatch {

namespace {

constexpr float AtWaypoint = 5;  // metres
constexpr Vec3 Eyes{0, 0.7f, 0}; // above the road
constexpr float Unnoticed = 2;   // metres that the player's car may move before it is followed by another way
constexpr float Patience = 5;    // seconds that it waits for a free road
constexpr float FlashesPerSecond = 5;
constexpr float Apart = 6; // metres between the middles of two cars that don't touch any more

/// How far a car reaches towards a point: less to its sides.
float GetCarRadiusTo(const Object& car, Vec3 point, float radius)
{
    // Heights are left out, so a slope between the cars does not count as an angle.
    const Vec3 ahead = car.forward(), way = point - car.position();
    const float angle = angleBetween({ahead.x, 0, ahead.z}, {way.x, 0, way.z});
    // With a radius of 3 this gives 3 straight ahead or behind, 2.25 at 30 degrees and 1.5 at a
    // right angle.
    return lerp(radius, radius / 2, clamp(std::sin(toRadians(angle)), 0.f, 1.f));
}

} // namespace

void PoliceCarController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(policemanSpawnpoints, sirensSource, blueLights));
    d.runtime(NAMED(_leaving, _isCatchingPlayer));
    d.operation<&PoliceCarController::StartPatrol>();
    d.operation<&PoliceCarController::StopPatrol>();
}

void PoliceCarController::onCreated()
{
    _navigationController = find<CarNavigation>();
    // Fails here at once, because nearly everything below uses the navigation without asking
    // whether it is there.
    if (!_navigationController)
        throw std::logic_error(object().name + " has no CarNavigation");
    _navigationController->DestinationReached.connect(*this, [this] { DestinationReached(); });
}

void PoliceCarController::onStarted()
{
    if (minimapManager) {
        _blip = &minimapManager->CreateIconBlip();
        _blip->icon = policeConfiguration->PoliceCarBlipIcon;
        _blip->attachedTo = &object();
        _blip->keepFaced = true;
        _blip->scale = policeConfiguration->PoliceCarBlipScale;
        _blip->tint = policeConfiguration->PoliceCarBlipColor;
    }
    if (sirensSource)
        audioManager->SetAudio(*sirensSource, policeConfiguration->PoliceSirens.Model(), *this, [this] {
            // The state is observed only from within this callback, so nothing here plays the
            // source before its audio has been set.
            Global().PoliceState.observe(*this, [this](PoliceState state) {
                state == PoliceState::Driving ? sirensSource->play() : sirensSource->stop();
            });
        });
}

void PoliceCarController::onDestroyed()
{
    if (_blip && minimapManager)
        minimapManager->DestroyBlip(*_blip);
}

// ----------------------------------------------------------------------------------------------------------- its ways

void PoliceCarController::WarpTo(Vec3 position)
{
    _navigationController->Warp(position);
}

bool PoliceCarController::DriveTo(const House& house)
{
    const IHouseController* const controller = houseManager->GetController(house);
    // Without a controller or a place to arrive at, the answer is false and the car keeps its
    // present journey, even a patrol.
    const Object* const place = controller ? controller->PoliceArrivalPosition() : nullptr;
    if (place)
        DriveTo(place->position());
    return place;
}

void PoliceCarController::DriveTo(const NPC& npc)
{
    const INPCController* const controller = npcManager->GetController(npc);
    const Vec3 caller =
        controller ? controller->object().position() : policeManager->LastSeenPlayerPosition().get(); // he has gone
    // Makes for the parking spot closest to the caller, or for the caller himself where there is
    // none.
    const ParkingSpot* const spot = houseManager->GetClosestParkingSpot(caller);
    DriveTo(spot ? spot->WorldPosition() : caller);
}

void PoliceCarController::DriveTo(Vec3 position)
{
    // Has to come before the move: with a patrol area still set, the arrival would send the car to
    // a waypoint instead of letting the policemen out.
    StopPatrol();
    _leaving = _looksAway = false;
    _navigationController->MoveTo(position);
}

void PoliceCarController::DriveOut(const PoliceCarSpawnpoint& spawnpoint)
{
    DriveTo(spawnpoint.object().position());
    // Set after DriveTo, which clears it.
    _leaving = true;
}

void PoliceCarController::DestinationReached()
{
    // Leaving is asked first, then patrol; what remains is an arrival at a crime.
    if (_leaving) {
        policeManager->PoliceDrivenOut();
        object().destroy();
    } else if (_patrolArea) {
        // It has followed the player and lost him.
        if (const NPCWaypoint* const waypoint = _patrolArea->CurrentWaypoint.get())
            _navigationController->MoveTo(waypoint->object().position());
    } else {
        // Places from an earlier visit are void; GetPolicemanAnchor gives them out anew.
        _policemanAnchors.clear();
        std::vector<Vec3> positions;
        for (const Ref<Object>& place : policemanSpawnpoints)
            positions.push_back(place->position());
        policeManager->PoliceDrivenIn(positions);
        audioManager->PlayOneShot(AudioChannel::SFX, policeConfiguration->PoliceExitCar.Model(), object().position());
    }
}

// ---------------------------------------------------------------------------------------------------------- policemen

void PoliceCarController::ForgetAbsentPolicemans()
{
    // Drops those who are no longer active, matched by id, so that the number of places can be
    // compared with the number of active policemen.
    std::erase_if(_policemanAnchors, [this](const auto& anchor) {
        const auto& present = policeManager->ActivePolicemans();
        return std::none_of(present.begin(), present.end(), [&](const auto& npc) { return npc->Id() == anchor.first; });
    });
}

Object& PoliceCarController::GetPolicemanAnchor(const NPC& policeman)
{
    // The car itself serves as the place then. This also keeps the remainder below from dividing
    // by zero.
    if (policemanSpawnpoints.empty()) {
        logError("No policeman can get into this car", object().name);
        return object();
    }
    ForgetAbsentPolicemans();
    auto anchor = std::ranges::find(_policemanAnchors, policeman.Id(),
                                    [](const auto& each) -> const std::string& { return each.first; });
    // A policeman who has a place keeps it. A new one gets the next in turn: with two places, the
    // first three get 0, 1 and 0.
    if (anchor == _policemanAnchors.end())
        anchor =
            _policemanAnchors.insert(anchor, {policeman.Id(), _policemanAnchors.size() % policemanSpawnpoints.size()});
    return *policemanSpawnpoints[anchor->second];
}

void PoliceCarController::MarkReadyToLeave(const NPC&, bool isReady)
{
    if (_leaving || !isReady)
        return;
    ForgetAbsentPolicemans();
    // The car waits until as many policemen have a place as are active. With three active and two
    // places given out, this report changes nothing.
    if (_policemanAnchors.size() != policeManager->ActivePolicemans().size())
        return;
    // With no places left, a further report does not match the count while policemen are still
    // active, so the retreat is not ordered twice.
    _policemanAnchors.clear();
    policeManager->RetreatPoliceCar();
    audioManager->PlayOneShot(AudioChannel::SFX, policeConfiguration->PoliceEnterCar.Model(), object().position());
}

// ------------------------------------------------------------------------------------------------------------- patrol

void PoliceCarController::StartPatrol()
{
    _patrolArea = policeManager->GetPatrolArea(object().position());
    const NPCPath* const path = _patrolArea ? _patrolArea->Path() : nullptr;
    const NPCWaypoint* const nearest = path ? path->GetNearestWaypoint(object().position()) : nullptr;
    // Covers a missing area, a missing path and a path without a waypoint; StopPatrol then clears
    // an area that may have been found.
    if (!nearest) {
        logWarning("There is nowhere to patrol", object().name);
        return StopPatrol();
    }
    // Begins with the waypoint after the nearest one. Each waypoint on the path needs a next one,
    // as it is used at once.
    _patrolArea->CurrentWaypoint = nearest->Next();
    _navigationController->MoveTo(_patrolArea->CurrentWaypoint->object().position());
}

void PoliceCarController::StopPatrol()
{
    _patrolArea = nullptr;
}

void PoliceCarController::onUpdate()
{
    ShowLights(Global().PoliceState.get() == PoliceState::Driving);
    const bool isStuck = _navigationController->BlockedTime() > Patience;
    if (_patrolArea) {
        // A blocked car counts as there within 10 metres instead of 5, and may so move on to the
        // next waypoint.
        FollowWaypoints(isStuck ? 2 * AtWaypoint : AtWaypoint); // somebody may stand there
        // Read after FollowWaypoints, so the car turns round towards the new waypoint if that has
        // just changed.
        if (isStuck)                                            // even if that is the car that it follows
            _navigationController->TurnRound(_patrolArea->CurrentWaypoint->object().position());
        // Looking away lasts until the next DriveTo. On the easiest level a patrol does not notice
        // the player at all.
        if (Global().AIDifficulty.get() > AIDifficulty::Easy && !_looksAway)
            CheckPatrolVisibilityTrigger();
    } else if (!_leaving && isStuck)
        _navigationController->ForceReachHere(); // the last metres on foot
    CheckCarColliding();
}

void PoliceCarController::ShowLights(bool isDriving)
{
    // Counts fifths of a second. With two lights, 1.3 seconds gives 6 and lights the first, 1.5
    // gives 7 and lights the second. Without lights the loop does not run, so nothing is divided
    // by zero.
    const auto turn = std::size_t(the<Frame>().time() * FlashesPerSecond);
    for (std::size_t i = 0; i < blueLights.size(); ++i)
        blueLights[i]->setActive(isDriving && turn % blueLights.size() == i);
}

void PoliceCarController::FollowWaypoints(float near)
{
    const NPCWaypoint* const waypoint = _patrolArea->CurrentWaypoint.get();
    if (!waypoint || length(waypoint->object().position() - object().position()) >= near)
        return;
    // The area keeps the waypoint, and DestinationReached goes back to it after the car has
    // followed the player elsewhere.
    _patrolArea->CurrentWaypoint = waypoint->Next();
    _navigationController->MoveTo(_patrolArea->CurrentWaypoint->object().position());
}

bool PoliceCarController::CanSee(const Object& target, Vec3 position)
{
    castLine(object().position() + Eyes, position + Eyes, _hits, LayerHelper::PoliceCarLinecastMask, Triggers::Ignore);
    // Only hits on this car or on the target itself are allowed; one on anything else hides the
    // target. No hit at all counts as seen.
    return std::ranges::all_of(_hits, [&](const Hit& hit) {
        return hit.collider->object().isBelow(object()) || hit.collider->object().isBelow(target);
    });
}

void PoliceCarController::CheckPatrolVisibilityTrigger()
{
    const ICarController* const car = carManager->OccupiedCar().get().get();
    if (!car && !playerController)
        return;
    const Object& target = car ? car->object() : playerController->object();
    const Vec3 destination = car ? target.position() : playerController->GetGroundPosition();
    const float range = car ? policeConfiguration->PoliceCarRangeCar : policeConfiguration->PoliceCarRangeFeet;
    // The distance is tested first, which saves casting a line to a target out of range.
    if (length(destination - object().position()) > range || !CanSee(target, destination))
        return;
    if (car) {
        // Measured from the last place it was sent to, so small movements add up: after 1.5 metres
        // nothing happens, after another metre on the same line it gets a new way. The patrol
        // stays on meanwhile, so that losing the player leads back to the round.
        if (length(destination - _followed) > Unnoticed)
            _navigationController->MoveTo(_followed = destination);
        return;
    }
    // The patrol ends before the arrival is forced, so that it counts as one at a crime and lets
    // the policemen out. The player's position is brought up to date before the state changes, for
    // whoever reacts to that.
    StopPatrol();
    policeManager->UpdateLastSeenPlayerPosition();
    Global().PoliceState.set(PoliceState::Driving);
    _navigationController->ForceReachHere();
}

void PoliceCarController::CheckCarColliding()
{
    const ICarController* const car = carManager->OccupiedCar().get().get();
    const bool isHunting = car && Global().PoliceState.get() == PoliceState::Driving;
    // Set anew each frame: the navigation does not stop for this car, and onCollisionEntered
    // accepts contacts with it alone. Outside a hunt it is cleared.
    _navigationController->Rammed = isHunting ? &car->object() : nullptr;
    if (!isHunting)
        return;
    const Object& other = car->object();
    const float radius = policeConfiguration->CarCollisionRadius;
    const float distance = length(other.position() - object().position());
    // After a real collision the cars must be more than 6 metres apart before the player can be
    // caught again. With a radius of 3, a touch at 4 metres between the middles would otherwise be
    // forgotten in the next frame.
    if (distance > (_hasRammed ? Apart : radius))
        _isCatchingPlayer = _hasRammed = false;
    else if (distance <
             GetCarRadiusTo(object(), other.position(), radius) + GetCarRadiusTo(other, object().position(), radius))
        Catch();
}

void PoliceCarController::onCollisionEntered(const Contact& contact)
{
    if (!_navigationController || !_navigationController->Rammed ||
        !contact.object().isBelow(*_navigationController->Rammed))
        return;
    // Makes the larger distance count in CheckCarColliding from now on.
    _hasRammed = true;
    Catch();
}

void PoliceCarController::Catch()
{
    // Fires once for each catch, however often contact and distance report it; the flag falls only
    // when CheckCarColliding finds the cars apart.
    if (!std::exchange(_isCatchingPlayer, true))
        signalBus->Fire(CaughtByPoliceSignal());
}

} // namespace nightlatch
