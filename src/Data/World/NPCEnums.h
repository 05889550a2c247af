#pragma once

/// The people of the city.
namespace nightlatch {

enum class NPCType { Tenant, Pedestrian, Policeman };

enum class TenantType { Adult, Kid, Senior };

enum class PedestrianType {
    Stroller,
    Runne, // a runner
    MotherWithKid,
    Adult,
    Kid,
    AdultWithGroceries,
    Homeless,
    AdultWithDog,
    Senior,
};

enum class NPCAlertnessLevel { None, Small, Medium, High };

/// What the marker over somebody's head shows.
enum class NPCIconOverride { Default, Loudness };

enum class NPCAnimationState { None, LookAround, TalkOnPhone, SitAndLay, Sit, Terified, Die = 99 };

/// Which behaviour tree somebody runs.
enum class NPCBehaviour { Tenant = 1, Pedestrian = 50, Policeman = 100 };

/// Told to analytics, by name.
enum class NPCInteractionEvent { PoliceArrival, PoliceGotCaught, NPCCallForPolice, NPCReportPositionToPolice };

} // namespace nightlatch
