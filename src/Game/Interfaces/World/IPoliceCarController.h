#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"

namespace engine {
class Object;
}

namespace nightlatch {

class House;
class NPC;

/// The car in which the police come. It tells IPoliceManager when it has arrived, and when its policemen are back.
class IPoliceCarController
{
public:
    virtual ~IPoliceCarController() = default;

    virtual Object& object() const = 0;
    virtual void WarpTo(Vec3 position) = 0;
    virtual bool DriveTo(const House& house) = 0; // false when there is no place to stop
    virtual void DriveTo(const NPC& npc) = 0;     // to the nearest parking spot
    virtual void DriveTo(Vec3 position) = 0;
    virtual void StartPatrol() = 0;
    /// From the player, until somebody calls again.
    virtual void LookAway() = 0;

    // For the policemen who go back to it.
    /// Where this policeman gets in.
    virtual Object& GetPolicemanAnchor(const NPC& policeman) = 0;
    /// When all are ready, it goes.
    virtual void MarkReadyToLeave(const NPC& policeman, bool isReady) = 0;
};

} // namespace nightlatch
