#pragma once

#include "Data/World/DayHours.h"
#include "Data/World/NPCEnums.h"
#include "Database/AssetReferences.h"
#include "Database/Model.h"

namespace nightlatch {

class AudioModel;
class House;

/// A resident, somebody who passes by, or a policeman. Each one who walks about is made from an authored one.
class NPC : public Model
{
public:
    Property<NPCType> type;
    Property<TenantType> tenantType;
    Property<PedestrianType> pedestrianType; // read by no rule: each one looks different by chance
    std::vector<AssetReference> looks;       // that he may have; none: any that suits his age
    Property<std::string> housePaths;        // names of the paths a tenant walks at home, with commas between
    DayHours availabilityHours;              // when a tenant is at home
    DayHours bedHours;                       // when he sleeps, if he is
    Property<float> walkSpeed, runSpeed;
    Property<float> seeDistance, seeAngle;
    Property<float> touchDistance;
    ModelReference<AudioModel> footstepWalk, footstepRun;

    ModelReference<House> house;
    Property<NPCAlertnessLevel> alertnessLevel;
    Property<NPCIconOverride> iconOverride;
    Property<bool> showOutline = true;
    Property<bool> isSeeingPlayer;
    Property<bool> isSeeingPlayerThrough; // through a window, for instance
    Property<bool> isCollidingPlayer, isCollidingPlayerCar;
    Property<bool> isRunning;
    Property<bool> shouldLeaveHouse;
    Property<bool> isHouseTransitioning; // on the way into or out of it

    void describe(Description& d);

    /// Any one of its paths. Empty when it has none there.
    std::string GetRandomHousePath() const;
};

} // namespace nightlatch
