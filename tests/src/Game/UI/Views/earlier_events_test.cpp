/*
 * Checks the page of an earlier event: its points, a button for each of its stages, and the
 * counters shown when a stage is clicked. The event comes from a fake manager, while stages and
 * counters are put into the dynamic database, where the page has to find them by their ids. The
 * page is injected while inactive, then activated, and bound a frame later.
 */
#include "Data/LiveOps/OldLiveOps.h"
#include "Game/Interfaces/Monetisation/ILiveOpsManager.h"
#include "Game/UI/Views/Events/OldLiveOpsViews.h"
#include "Game/UI/Views/Events/RegisterTypes.h"
#include "tests/src/Database/TestClock.h"
#include "tests/src/Game/Managers/Player/EconomyTest.h"

using namespace nightlatch;

namespace {

struct OneEvent final : Owner, IOldLiveOpsManager
{
    ModelPtr<OldLiveOps> event;
    std::vector<ModelPtr<OldLiveOps>> GetCurrentLiveOps() const override { return {event}; }
    void ClaimRewards(OldLiveOps&) override {}
    // Gives the same event for whatever id is asked, so the stages are told apart only by the
    // liveOpsID they carry themselves.
    ModelPtr<OldLiveOps> GetLiveOpsByID(const std::string&) const override { return event; }
    void describe(Description&) {}
};

TEST_F(Economy, AnEarlierEventShowsItsStagesAndTheirCounters)
{
    RegisterEventViews(types);
    const auto& clock = offer<TestClock>();
    auto& manager = offer<OneEvent>();
    manager.event = make<OldLiveOps>();
    manager.event->liveOpsID.set("spring");
    manager.event->pointsCollected.set(40);
    // Each stage starts in 26 hours and ends in 90 minutes whatever its state, so the text shows
    // which date the state picked. They share the stage id "first", which is also the counter's
    // Identifier.
    const auto addStage = [&](const char* event, LiveOpsStageState state) {
        const auto stage = Model::Create<OldLiveOpsStage>();
        stage->liveOpsID.set(event);
        stage->liveOpsStageID.set("first");
        stage->State.set(state);
        stage->startDate.set(clock.now + TimeSpan::hours(26));
        stage->endDate.set(clock.now + TimeSpan::minutes(90));
        DB::Dynamic().AddModel(stage);
    };
    addStage("spring", LiveOpsStageState::InFuture);
    // Belongs to another event, so it must not get a button although there is a third one to
    // spare.
    addStage("autumn", LiveOpsStageState::Started);
    addStage("spring", LiveOpsStageState::Started);
    const auto counter = Model::Create<OldLiveOpsCounter>();
    counter->Identifier = "first";
    counter->Count.set(3);
    counter->CountRequirement.set(10);
    counter->State.set(CounterState::InProgress);
    DB::Dynamic().AddModel(counter);

    the<Scenes>().loadNow("test", parseJson(R"([{ "name": "Page", "active": false, "components": { "LiveOpsDebugView": {
        "rewardsContainer": "Rewards", "stagesContainer": "Stages", "countersContainer": "Counters" } }, "children": [
        { "name": "Rewards", "components": { "LiveOpsDesktopRewardViewPool": {} } },
        { "name": "Stages", "components": { "LiveOpsStageButtonViewPool": { "startElements": ["Stages/1", "Stages/2", "Stages/3"] } }, "children": [
            { "name": "1", "active": false, "components": { "LiveOpsStageButtonView": {} } },
            { "name": "2", "active": false, "components": { "LiveOpsStageButtonView": {} } },
            { "name": "3", "active": false, "components": { "LiveOpsStageButtonView": {} } }] },
        { "name": "Counters", "components": { "Computer::LiveOpsCounterViewPool": { "startElements": ["Counters/1"] } }, "children": [
            { "name": "1", "active": false, "components": { "Computer::LiveOpsCounterView": {} } }] }] }])"));
    Object& object = *the<Scenes>().findPath("Page");
    // The page starts inactive so that each component has its services before setActive brings it
    // to life.
    for (Component* const component : object.allBelow<Component>())
        scope.inject(component);
    object.setActive(true);
    wait(0.1f);
    auto& page = *object.find<LiveOpsDebugView>();
    page.Bind(manager.event, true); // now that the lists have their rows
    EXPECT_EQ(page.pointsCollected.get(), "Points: 40");

    const auto stages = object.allBelow<LiveOpsStageButtonView>(true); // of the two that belong to it
    ASSERT_EQ(stages.size(), 2u);
    // 26 hours less one whole day leave 02:00:00, counted to the start because this stage is in
    // the future.
    EXPECT_EQ(stages.at(0)->timeToEnd.get(), "Time to start: 02:00:00") << "whole days are left out";
    EXPECT_EQ(stages.at(1)->timeToEnd.get(), "Time to end: 01:30:00");

    const auto& line = *object.findBelow<Computer::LiveOpsCounterView>();
    // Both stages match the counter by id, so only their state can explain why the future one
    // shows no line and the started one does.
    stages.at(0)->OnClick();
    EXPECT_FALSE(line.object().isActive());
    stages.at(1)->OnClick();
    EXPECT_EQ(line.progress.get(), "3/10");
    EXPECT_EQ(line.state.get(), "InProgress");
}

} // namespace
