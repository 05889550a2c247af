#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/World/NPCEnums.h"
#include "Game/Interfaces/World/INPCController.h"

namespace nightlatch {

/// What somebody does when he stops at the waypoint on the same object. One at a time.
class NPCWaypointExtension : public ArchitectureBehaviour
{
public:
    INPCController* Occupier() const { return _occupier.get(); } // or none
    bool IsOccupied() const { return bool(_occupier); }

    /// Throws std::logic_error while somebody else is at it.
    void Execute(INPCController& occupier);
    // Nothing happens when nobody is at it.
    void DoFinish() { Finish(false); }
    void Abort() { Finish(true); }

    void describe(Description& d);

protected:
    void onUpdate() override;
    void onDestroyed() override { Abort(); }

    virtual void OnExecute() = 0;
    virtual void ExecutionUpdate() = 0;
    /// The occupier is still there.
    virtual void OnFinish(bool isAborted) = 0;

private:
    void Finish(bool isAborted);
    Ref<INPCController> _occupier;
};

/// Does something for a while: sits, lies, talks on the phone.
class WaypointAnimationExtension final : public NPCWaypointExtension
{
public:
    void describe(Description& d);

protected:
    void OnExecute() override;
    void ExecutionUpdate() override;
    void OnFinish(bool isAborted) override;

private:
    Ref<Object> anchor; // where the occupier is meanwhile, such as a chair; none: where the waypoint is
    NPCAnimationState state = NPCAnimationState::None;
    float animationTime = 10; // seconds
    bool sensorDisableSeeing = false;
    float _elapsed = 0;
};

/// Looks around, and sees farther and wider.
class WaypointLookAroundExtension final : public NPCWaypointExtension
{
public:
    void describe(Description& d);

protected:
    void OnExecute() override;
    void ExecutionUpdate() override;
    void OnFinish(bool isAborted) override;

private:
    float lookingTime = 3; // seconds
    bool setSeeConeAngle = false, setSeeConeDistance = false;
    float seeConeAngle = 300, seeConeDistance = 12; // degrees, metres
    float _elapsed = 0, _originalAngle = 0, _originalDistance = 0;
};

} // namespace nightlatch
