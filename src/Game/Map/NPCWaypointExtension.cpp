/*
 * Runs what an NPC does at a waypoint, from taking the place to giving it back. Execute stores the
 * occupier and starts the activity, onUpdate advances it while there is an occupier, and DoFinish
 * or Abort ends it through Finish. Both activities here disable the occupier's agent controller at
 * the start and enable it at the end, so each OnExecute needs its OnFinish.
 */
#include "Game/Map/NPCWaypointExtension.h"

#include "Game/Interfaces/World/INavigationController.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

#include <stdexcept>

namespace nightlatch {

namespace {

constexpr float AnchorTweenTime = 0.5f, turnTime = 0.2f; // seconds

} // namespace

void NPCWaypointExtension::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.computed<&NPCWaypointExtension::IsOccupied>();
}

void NPCWaypointExtension::Execute(INPCController& occupier)
{
    // The same occupier is refused too; he has to finish or abort first.
    if (_occupier)
        throw std::logic_error("Thix extension is already occupied");
    // Stored before OnExecute, which reaches the NPC through Occupier().
    _occupier = &occupier;
    OnExecute();
}

void NPCWaypointExtension::onUpdate()
{
    if (_occupier)
        ExecutionUpdate();
}

void NPCWaypointExtension::Finish(bool isAborted)
{
    if (!_occupier)
        return;
    // OnFinish undoes changes on the occupier, so the reference may be cleared only afterwards.
    OnFinish(isAborted);
    _occupier = nullptr;
}

// ------------------------------------------------------------------------------------------------------ a pastime

void WaypointAnimationExtension::describe(Description& d)
{
    NPCWaypointExtension::describe(d);
    d.authored(NAMED(anchor, state, animationTime, sensorDisableSeeing));
}

void WaypointAnimationExtension::OnExecute()
{
    _elapsed = 0;
    Occupier()->AgentController().Disable();
    Occupier()->AnimatorController().AnchorTo(anchor ? *anchor : object(), AnchorTweenTime);
    Occupier()->AnimatorController().SetAnimationState(state);
    if (sensorDisableSeeing)
        Occupier()->Sensor().EnableSeeCone = false;
}

void WaypointAnimationExtension::ExecutionUpdate()
{
    _elapsed += the<Frame>().seconds();
    if (_elapsed < animationTime)
        return;
    // DoFinish clears the occupier, after which Occupier() is null, so this call has to come
    // first.
    Occupier()->AnimatorController().FinishAnimationState();
    DoFinish();
}

void WaypointAnimationExtension::OnFinish(bool isAborted)
{
    Occupier()->AgentController().Enable();
    // Without an anchor, OnExecute has already anchored him to this object, so there is nothing to
    // take back.
    if (anchor)
        Occupier()->AnimatorController().AnchorTo(object(), AnchorTweenTime);
    // When the time ran out, ExecutionUpdate has already called FinishAnimationState; an abort
    // comes without that call.
    if (isAborted)
        Occupier()->AnimatorController().ClearAnimationState();
    if (sensorDisableSeeing)
        Occupier()->Sensor().EnableSeeCone = true;
}

// ---------------------------------------------------------------------------------------------------- looks around

void WaypointLookAroundExtension::describe(Description& d)
{
    NPCWaypointExtension::describe(d);
    d.authored(NAMED(lookingTime, setSeeConeAngle, setSeeConeDistance, seeConeAngle, seeConeDistance));
}

void WaypointLookAroundExtension::OnExecute()
{
    _elapsed = 0;
    Occupier()->AgentController().Disable();
    Occupier()->AnimatorController().SetAnimationState(NPCAnimationState::LookAround);
    Occupier()->AnimatorController().AnchorTo(object(), turnTime);
    INPCSensor& sensor = Occupier()->Sensor();
    // Kept before anything is overwritten, since OnFinish puts these values back.
    _originalAngle = sensor.viewAngle;
    _originalDistance = sensor.viewDistance;
    if (setSeeConeAngle)
        sensor.viewAngle = seeConeAngle;
    if (setSeeConeDistance)
        sensor.viewDistance = seeConeDistance;
}

void WaypointLookAroundExtension::ExecutionUpdate()
{
    _elapsed += the<Frame>().seconds();
    if (_elapsed < lookingTime)
        return;
    Occupier()->AnimatorController().FinishAnimationState();
    DoFinish();
}

void WaypointLookAroundExtension::OnFinish(bool isAborted)
{
    Occupier()->AgentController().Enable();
    if (isAborted)
        Occupier()->AnimatorController().ClearAnimationState();
    // Only what OnExecute replaced is put back; with the flag unset the sensor's value is left
    // alone.
    if (setSeeConeAngle)
        Occupier()->Sensor().viewAngle = _originalAngle;
    if (setSeeConeDistance)
        Occupier()->Sensor().viewDistance = _originalDistance;
}

} // namespace nightlatch
