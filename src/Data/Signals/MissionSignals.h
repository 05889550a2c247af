/*
 * Carries news of missions that start, end or are claimed, each with the model concerned. Start
 * and end share the fields of MissionSignal and differ by type alone.
 */
#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Database/ModelPtr.h"

/// Missions of all kinds.
namespace nightlatch {

class Generic;
class LiveOpsCounter;
class MissionNew;

struct MissionSignal : ISignal
{
    explicit MissionSignal(ModelPtr<MissionNew> mission = {}) : mission(std::move(mission)) {}
    void describe(Description& d);

    ModelPtr<MissionNew> mission;
};

struct MissionStartSignal : MissionSignal
{
    using MissionSignal::MissionSignal;
};
struct MissionEndSignal : MissionSignal
{
    using MissionSignal::MissionSignal;
}; // collected or dismissed

// Not derived from MissionSignal, as its mission is a Generic and not a MissionNew. Code that
// takes a MissionSignal does not accept it.
struct DailyMissionClaimSignal : ISignal
{
    explicit DailyMissionClaimSignal(ModelPtr<Generic> mission = {}) : Mission(std::move(mission)) {}
    void describe(Description& d);

    ModelPtr<Generic> Mission;
};

/// The reward for a goal of an event was claimed.
struct LiveOpsCounterClaimed : ISignal
{
    explicit LiveOpsCounterClaimed(ModelPtr<LiveOpsCounter> model = {}) : Model(std::move(model)) {}
    void describe(Description& d);

    // Inside this struct the name means the field and hides the class Model.
    ModelPtr<LiveOpsCounter> Model;
};

} // namespace nightlatch
