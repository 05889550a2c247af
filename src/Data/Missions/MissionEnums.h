/*
 * Names the states of missions and objectives, and the kinds of objectives.
 */
#pragma once

namespace nightlatch {

enum class MissionStateNew { Unavailable, Available, Active, ReadyToCollect, Completed, Failed };

// Order matters: MissionObjectiveEx tests ranges, Steal to ReplaceItem and DontGetSeen to
// DontOpenOpenable.
enum class ObjectiveType {
    Steal,
    SellOnRuzuvOda,
    Destroy,
    PutItem,
    ReplaceItem,
    DontGetSeen,
    DontCallPolice,
    DontTouchAnythingElse,
    DontBreakOpeanble,
    DontOpenOpenable,
    Custom = 99,
    INTERNAL_EnterHouse = 110, // starts with every mission
};

enum class ObjectiveState { InProgress, Completed, Failed };

} // namespace nightlatch
