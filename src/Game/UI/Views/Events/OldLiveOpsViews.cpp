/*
 * Shows events of the OldLiveOps kind: a view with the time left and the rewards, and a debug view
 * with stages and counters. Both bind the first event the manager lists. In the debug view a stage
 * button raises stageChanged, which fills the container with that stage's counters. Texts are
 * written at binding and follow neither the clock nor the models afterwards.
 */
#include "Game/UI/Views/Events/OldLiveOpsViews.h"

#include "Database/ITimeProvider.h"
#include "Game/Interfaces/Monetisation/ILiveOpsManager.h"
#include "engine/core/enums.h"

namespace nightlatch {

namespace {

// 26 hours thus read as 02:00:00.
constexpr const char* clockFace = "hh\\:mm\\:ss"; // whole days are left out

ModelPtr<OldLiveOps> Current(const IOldLiveOpsManager& manager)
{
    const auto all = manager.GetCurrentLiveOps();
    // With no event the result is null, which the ModelBound methods of both views pass over.
    return all.empty() ? nullptr : all.front();
}

} // namespace

void LiveOpsView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(rewardsContainer, smallRewardsContainer));
    d.runtime(NAMED(timeToEnd));
}

void LiveOpsView::onStarted()
{
    View::onStarted();
    Bind(Current(*_oldLiveOpsManager));
}

void LiveOpsView::ModelBound(const ModelPtr<OldLiveOps>& liveOps)
{
    if (!liveOps)
        return;
    timeToEnd.set("Time to end: " + format(liveOps->endDate.get() - _timeProvider->Now(), clockFace));
    // Both containers get the same rewards.
    rewardsContainer->Show(*this, liveOps->rewards);
    smallRewardsContainer->Show(*this, liveOps->rewards);
}

namespace Computer {

void LiveOpsCounterView::describe(Description& d)
{
    View::describe(d);
    // Goals.h has a LiveOpsCounterView as well, so this one goes by its name with the namespace.
    d.called<Computer::LiveOpsCounterView>("Computer::LiveOpsCounterView");
    d.runtime(NAMED(progress, state));
}

void LiveOpsCounterView::ModelBound(const ModelPtr<AbstractCounter>& counter)
{
    if (!counter)
        return;
    // A count of 3 with 10 required reads "3/10".
    progress.set(std::to_string(counter->Count.get()) + "/" + std::to_string(counter->CountRequirement.get()));
    state.set(textOf(counter->State.get()));
}

void LiveOpsCounterViewPool::describe(Description& d)
{
    ViewPool::describe(d);
    d.called<Computer::LiveOpsCounterViewPool>("Computer::LiveOpsCounterViewPool");
}

} // namespace Computer

void LiveOpsStageButtonView::describe(Description& d)
{
    View::describe(d);
    d.runtime(NAMED(timeToEnd, Interactable));
    d.operation<&LiveOpsStageButtonView::OnClick>();
}

void LiveOpsStageButtonView::ModelBound(const ModelPtr<OldLiveOpsStage>& stage)
{
    if (!stage)
        return;
    const LiveOpsStageState state = stage->State.get();
    const DateTime now = _timeProvider->Now();
    // Stages that have ended can still be chosen; only those to come are closed.
    Interactable.set(state != LiveOpsStageState::InFuture);
    // The state picks the wording and the dates only supply the time. Whatever is neither to come
    // nor started reads "Ended".
    timeToEnd.set(
        state == LiveOpsStageState::InFuture  ? "Time to start: " + format(stage->startDate.get() - now, clockFace)
        : state == LiveOpsStageState::Started ? "Time to end: " + format(stage->endDate.get() - now, clockFace)
                                              : "Ended");
}

void LiveOpsStageButtonView::OnClick()
{
    // The flag is tested here too, so a click that arrives in spite of it raises nothing.
    if (Interactable.get())
        stageChanged.raise(Model());
}

void LiveOpsDebugView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(rewardsContainer, stagesContainer, countersContainer));
    d.runtime(NAMED(pointsCollected));
}

void LiveOpsDebugView::onEnabled()
{
    // Binding at each enabling brings the points and the stages up to date, as nothing here
    // subscribes to them.
    Bind(Current(*_oldLiveOpsManager), true);
}

void LiveOpsDebugView::ModelBound(const ModelPtr<OldLiveOps>& liveOps)
{
    if (!liveOps)
        return;
    pointsCollected.set("Points: " + std::to_string(liveOps->pointsCollected.get()));
    auto stages = DB::Dynamic().GetModels<OldLiveOpsStage>();
    // The database returns the stages of other events too; only those with this event's ID stay.
    std::erase_if(stages, [&](const auto& stage) { return stage->liveOpsID.get() != liveOps->liveOpsID.get(); });
    stagesContainer->Show(*this, stages, [this](LiveOpsStageButtonView& button) {
        // A button that is shown again may still have its earlier listener, and a second one would
        // fill the counters twice for one click.
        button.stageChanged.clear();
        button.stageChanged.connect(*this, [this](const ModelPtr<OldLiveOpsStage>& stage) { FillCounters(stage); });
    });
    rewardsContainer->Show(*this, liveOps->rewards);
}

// Needs a stage that isn't null. Counters belong to it when their Identifier equals its
// liveOpsStageID; if none does, the container is shown an empty list.
void LiveOpsDebugView::FillCounters(const ModelPtr<OldLiveOpsStage>& stage)
{
    std::vector<ModelPtr<AbstractCounter>> counters;
    for (const ModelPtr<OldLiveOpsCounter>& counter : DB::Dynamic().GetModels<OldLiveOpsCounter>())
        if (counter->Identifier == stage->liveOpsStageID.get())
            counters.emplace_back(counter);
    countersContainer->Show(*this, counters);
}

} // namespace nightlatch
