#pragma once

#include "Game/Interfaces/World/INavigationController.h"
#include "engine/physics/collider.h"
#include "engine/scene/layers.h"

#include <vector>

namespace engine {
class RoadDriver;
}

namespace nightlatch {

/// Tells a RoadDriver where to go, and to stop for what stands in its way; turns it round, and says when it is there.
class CarNavigation final : public Component, public INavigationController
{
public:
    void Warp(Vec3 position) override;
    void MoveTo(Vec3 destination) override;
    void ForceReachHere() override;
    void ForceStop();
    /// Where it gets no farther: backs up, and takes the way back if that leads there too.
    void TurnRound(Vec3 destination);

    /// Seconds since something has been in its way; 0 on a free road.
    float BlockedTime() const { return _blockedTime; }
    /// The car does not stop for this thing.
    Ref<Object> Rammed;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onUpdate() override;

private:
    bool HasArrived();
    void Settle();
    bool IsFree(Vec3 place, float radius, LayerMask layers) const;
    bool HasRoom(float way, float bend) const;
    bool IsBlocked() const;
    void BackUp();
    void SetParked(bool isParked);

    // Only while it is parked; there may be none of these.
    Ref<Collider> _collider;
    Ref<Component> cutter;

    Ref<RoadDriver> _navigationAI;

    bool _isMoving = false, _isStopping = false;
    float _stuckTime = 0, _blockedTime = 0;
    double _passesPeopleUntil = 0;
    struct
    {
        double began = -100;
        Vec3 wayBack;        // or none while it is in a bend anyway
        bool swings = false; // first turns its nose while it backs up
    } _turn;
    mutable std::vector<Ref<Collider>> _ahead;
};

} // namespace nightlatch
