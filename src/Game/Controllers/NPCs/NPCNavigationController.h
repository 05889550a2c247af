#pragma once

#include "Game/Interfaces/World/INavigationController.h"
#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace engine {
class NavigationAgent;
}

namespace nightlatch {

/// The legs of somebody: goes where it is told, walking or running, and gives up where nothing moves any more. Its
/// object has a NavigationAgent.
class NPCNavigationController final : public Component, public INPCNavigationController
{
public:
    // Metres a second
    float walkSpeed = 1, runSpeed = 1;
    bool isRunning = false;
    float CurrentSpeed() const;

    void MoveTo(Vec3 destination) override;
    void Warp(Vec3 position) override;
    void ForceReachHere() override;
    bool HasReachedDestination() const override { return _hasReachedDestination; }
    Vec3 Destination() const override { return _destination; }
    void Enable() override;
    void Disable() override;

    void describe(Description& d);

protected:
    void onUpdate() override;

private:
    NavigationAgent& Agent() const;
    float ModeSpeed() const { return isRunning ? runSpeed : walkSpeed; }
    void Arrive();

    Vec3 _destination;
    bool _hasReachedDestination = true;
    float _stuckTime = 0; // seconds
    Vec3 _stuckPlace;
    mutable Ref<NavigationAgent> _ai;
};

} // namespace nightlatch
