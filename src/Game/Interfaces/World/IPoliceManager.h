#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/property.h"
#include "engine/core/property_list.h"
#include "engine/core/values.h"

#include <vector>

namespace nightlatch {

class House;
class IPoliceCarController;
class NPC;
class PolicePatrolArea;

/// The police of the city: called by a CallPoliceSignal, they come by car, search on foot, and leave. Global's
/// PoliceState tells how far they are.
class IPoliceManager
{
public:
    virtual ~IPoliceManager() = default;

    virtual const PropertyList<ModelPtr<NPC>>& ActivePolicemans() const = 0; // on foot
    virtual const ReadOnlyProperty<Ref<IPoliceCarController>>& ActiveCar() const = 0;
    /// To which they were called; none for a call from the street.
    virtual const ReadOnlyProperty<ModelPtr<House>>& TargetHouse() const = 0;

    // What they know of the player.
    virtual const ReadOnlyProperty<Vec3>& LastSeenPlayerPosition() const = 0;
    virtual const ReadOnlyProperty<float>& LastSeenPlayerTime() const = 0; // in game time, in seconds
    /// Somebody has seen him just now.
    virtual void UpdateLastSeenPlayerPosition() = 0;
    /// In hard times they always know where he is.
    virtual const ReadOnlyProperty<bool>& ConstantSeeingPlayer() const = 0;
    virtual void TriggerConstantSeeingPlayer() = 0; // counts only while they search
    virtual void ClearConstantSeeingPlayer() = 0;

    // The player's answers when he is caught. He has paid or given the card already.
    virtual const ReadOnlyProperty<bool>& IsPlayerCaught() const = 0;
    virtual void PlayerUsedOutOfJailCard() = 0; // stays in the city
    virtual void PlayerPaidBail() = 0;          // home, with his loot
    virtual void PlayerGoToJail() = 0;          // home, without it

    // For the police car.
    /// It has arrived, and lets out a policeman at each position.
    virtual void PoliceDrivenIn(const std::vector<Vec3>& policemanPositions) = 0;
    /// The policemen are back in it.
    virtual void RetreatPoliceCar() = 0;
    /// It has left the scene.
    virtual void PoliceDrivenOut() = 0;
    /// The area around the position, else the nearest; none in a city without any.
    virtual PolicePatrolArea* GetPatrolArea(Vec3 position) const = 0;
};

} // namespace nightlatch
