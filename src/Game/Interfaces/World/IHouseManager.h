#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/property.h"
#include "engine/core/property_list.h"
#include "engine/core/values.h"

#include <vector>

namespace nightlatch {

class House;
class IHouseController;
class NPC;
class ParkingSpot;

/// The houses of the city, the people who live there, and the one that the player is in.
class IHouseManager
{
public:
    virtual ~IHouseManager() = default;

    /// None outside.
    virtual const ReadOnlyProperty<ModelPtr<House>>& EnteredHouse() const = 0;

    virtual const PropertyList<Ref<IHouseController>>& Controllers() const = 0;
    virtual void RegisterController(IHouseController& controller) = 0;
    virtual void UnregisterController(IHouseController& controller) = 0;
    virtual IHouseController* GetController(const House& house) const = 0; // or none

    /// Those who live there. They are thought up when the player first comes near; before that there are none.
    virtual std::vector<ModelPtr<NPC>> GetNPCs(const House& house) const = 0;
    virtual bool IsInitialized(const House& house) const = 0;

    /// None in a city without parking spots.
    virtual ParkingSpot* GetClosestParkingSpot(Vec3 position) const = 0;
};

} // namespace nightlatch
