#pragma once

#include "Utils/Engine.h"
#include "engine/core/event.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

namespace engine {
class Collider;
class NavigationAgent;
} // namespace engine

namespace nightlatch {

/// Drives a car along the road graph and tells when it is there. While it drives, it is not solid.
class CarNavigation final : public Component
{
public:
    Event<> DestinationReached;

    void Warp(Vec3 position);
    void MoveTo(Vec3 destination);
    void ForceReachHere();
    void ForceStop();

    void describe(Description& d);

protected:
    void onCreated() override;
    void onUpdate() override;

private:
    bool HasArrived();
    void SetSolid(bool isSolid);

    Ref<Collider> _collider;
    Ref<Component> cutter;
    Ref<NavigationAgent> _navigationAI;
    bool _isMoving = false;
    float _stuckTime = 0;
    int _arrivals = 0;
};

} // namespace nightlatch
