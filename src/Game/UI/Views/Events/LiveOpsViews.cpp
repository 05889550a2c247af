/*
 * Presents the running events, from the small reminders to the frame with the days, goals, rewards
 * and offers of one of them. Views with a clock fill their texts on binding and again with each
 * tick, and hold those subscriptions in Disposables. A click on an event opens the details frame
 * and binds the event to it once the frame is there. Within that frame the day cards are toggles:
 * LiveOpsDayController picks the day that is active now if nothing is selected, and each change of
 * selection refills the pool of goals.
 */
#include "Game/UI/Views/Events/LiveOpsViews.h"

#include "Data/LiveOps/LiveOpsCounter.h"
#include "Data/Shops/ShopOffer.h"
#include "Database/Found.h"
#include "Database/ITimeProvider.h"
#include "Game/Interfaces/Monetisation/ILiveOpsManager.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "Game/UI/Utility/TimeLeftText.h"
#include "Game/UI/Views/Events/Goals.h"
#include "Game/UI/Views/Shop/OfferViews.h"
#include "XGUI/Names/XFrameNames.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/XToggle.h"
#include "XGUI/XToggleGroup.h"

namespace nightlatch {

namespace {

/// Nothing for what stays for years.
std::string TimeLeft(const std::string& sign, TimeSpan time)
{
    // Exactly 365 days still get a text. The empty one also switches HasTimer off in
    // LiveOpsViewBase.
    return time > TimeSpan::days(365) ? "" : TimeLeftText(time, sign);
}

/// Now, and with each second.
void EachSecond(ITimeProvider& clock, const Owner& owner, const std::function<void(DateTime)>& callback)
{
    // The first call fills the fields at once; without it they would stay blank until the next
    // tick. The owner decides how long the callback stays connected.
    callback(clock.Now());
    clock.onTick().connect(owner, callback);
}

// The event is taken by value because the caller has returned by the time the frame is ready. The
// container is only referred to and must outlive the wait.
Task<> OpenDetails(XFrameContainer& frames, ModelPtr<LiveOps> liveOps)
{
    const auto frame = co_await frames.ShowFrame<LiveOpsDetailsFrame>(XFrameNames::LiveOpsDetailsFrame);
    if (frame)
        frame->Bind(liveOps);
}

} // namespace

// ------------------------------------------------------------------------------------------------------------ events

void LiveOpsViewBase::describe(Description& d)
{
    View::describe(d);
    d.runtime(NAMED(TimerText, ProgressText, Progress, HasTimer, HasStarted, HasEnded));
    d.operation<&LiveOpsViewBase::OnClick>();
}

void LiveOpsViewBase::OnClick()
{
    if (Model())
        OpenDetails(*XFrameContainer::Default(), Model()).detach();
}

void LiveOpsViewBase::ModelBound(const ModelPtr<LiveOps>& liveOps)
{
    if (!liveOps)
        return;
    // The event is caught by reference, as it would otherwise be held by its own subscriber. The
    // clock's callback below may hold it by pointer, since there the clock is the source.
    liveOps->CurrentPoints.observe(Disposables, [this, &event = *liveOps](int points) {
        const int all = event.TotalPoints();
        Progress.set(all > 0 ? float(points) / float(all) : 0);
        ProgressText.set(std::to_string(points) + "/" + std::to_string(all));
    });
    EachSecond(*_timeProvider, Disposables, [this, liveOps](DateTime now) {
        TimerText.set(TimeLeft("timer", liveOps->EndDate - now));
        // Reads the text set just above, so these two lines must keep their order.
        HasTimer.set(now < liveOps->EndDate && !TimerText.get().empty());
        HasStarted.set(now >= liveOps->StartDate);
        HasEnded.set(now < liveOps->EndDate);
    });
}

void SmallLiveOpsView::describe(Description& d)
{
    View::describe(d);
    d.runtime(NAMED(TimeString, Interactable));
    d.operation<&SmallLiveOpsView::OnClick>();
}

void SmallLiveOpsView::ModelBound(const ModelPtr<LiveOps>& liveOps)
{
    if (liveOps)
        EachSecond(*_timeProvider, Disposables, [this, liveOps](DateTime now) {
            TimeString.set(TimeLeft("time", liveOps->EndDate - now));
            // Switches off at the very moment of the end, not a tick later.
            Interactable.set(liveOps->EndDate > now);
        });
}

void SmallLiveOpsView::OnClick()
{
    if (Model())
        OpenDetails(*XFrameContainer::Default(), Model()).detach();
}

void HUDLiveOpsPool::onStarted()
{
    ViewPool::onStarted();
    // The manager is optional; without one the pool stays as it is.
    if (_liveOpsManager)
        Show(*this, _liveOpsManager->CurrentOps());
}

void LiveOpsEventsComputer::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.runtime(NAMED(ActiveEvents));
    d.operation<&LiveOpsEventsComputer::OnClick>();
}

void LiveOpsEventsComputer::onStarted()
{
    // Counted once at the start; later changes to the events don't reach this number.
    if (_liveOpsManager)
        ActiveEvents.set(int(_liveOpsManager->CurrentOps().size()));
}

void LiveOpsEventsComputer::OnClick()
{
    XFrameContainer::Default()->ShowFrame(XFrameNames::LiveOpsEventsMain).detach();
}

void LiveOpsMainFrame::describe(Description& d)
{
    XFrameBehaviour::describe(d);
    d.authored(NAMED(eventViewPool));
    d.runtime(NAMED(EventCount));
}

void LiveOpsMainFrame::onStarted()
{
    XFrameBehaviour::onStarted();
    if (!_liveOpsManager)
        return;
    EventCount.set(int(_liveOpsManager->CurrentOps().size()));
    eventViewPool->Show(*this, _liveOpsManager->CurrentOps());
}

// --------------------------------------------------------------------------------------------------------- one event

void LiveOpsDayView::describe(Description& d)
{
    View::describe(d);
    d.runtime(NAMED(CompletedMissionsText, TimerText, HasTimer, IsActive));
    d.on<&LiveOpsDayView::OnCounterComplete>();
}

void LiveOpsDayView::ModelBound(const ModelPtr<LiveOpsDay>& day)
{
    if (!day)
        return;
    RefreshCountersCount();
    EachSecond(*_timeProvider, Disposables, [this, day](DateTime now) {
        const bool hasStarted = now >= day->StartDate;
        // Two hours before the start it shows "lock" with two hours; from the start on it shows
        // "timer" with what is left until the end.
        TimerText.set(TimeLeft(hasStarted ? "timer" : "lock", (hasStarted ? day->EndDate : day->StartDate) - now));
        HasTimer.set(now < day->EndDate);
        IsActive.set(day->IsActive(now));
    });
}

void LiveOpsDayView::RefreshCountersCount()
{
    const ModelPtr<LiveOpsDay> day = Model();
    if (!day)
        return;
    // Claimed goals count as well, so collecting a reward doesn't lower the number. The total
    // comes from the day's own list of goals: three done of five reads "3/5".
    const auto done = std::ranges::count_if(day->ActiveCounters(), [](const ModelPtr<LiveOpsCounter>& counter) {
        const CounterState state = counter->State.get();
        return state == CounterState::Completed || state == CounterState::Claimed;
    });
    CompletedMissionsText.set(std::to_string(done) + "/" + std::to_string(Found(day->Goals).size()));
}

void LiveOpsDayController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(toggleGroup, viewPool));
}

void LiveOpsDayController::onStarted()
{
    // Set before the base starts, so that a selection made during that start is already heard.
    toggleGroup->onSelectionChanged.SetAction(*this, [this] { OnSelectionChanged(); });
    ArchitectureBehaviour::onStarted();
}

void LiveOpsDayController::Refresh()
{
    // This is called for each day card and each time the controller is enabled, so it must leave
    // an existing choice alone.
    if (toggleGroup->selectedToggle())
        return;
    const DateTime now = _timeProvider->Now();
    for (const Ref<XToggle>& toggle : toggleGroup->toggles()) {
        const auto* const view = toggle ? toggle->find<LiveOpsDayView>() : nullptr;
        // Toggles whose card is switched off or has no day are passed over. The first active day
        // wins; if there is none, nothing is selected.
        if (view && view->object().isActive() && view->Model() && view->Model()->IsActive(now))
            return toggle->ToggleOn(true);
    }
}

void LiveOpsDayController::Deselect()
{
    toggleGroup->ClearSelections();
    viewPool->Hide();
}

void LiveOpsDayController::OnSelectionChanged()
{
    // Hidden first, so that a cleared selection leaves no goals of the previous day behind.
    viewPool->Hide();
    const XToggle* const chosen = toggleGroup->selectedToggle();
    const auto* const view = chosen ? chosen->find<LiveOpsDayView>() : nullptr;
    if (view && view->Model())
        viewPool->Show(*this, view->Model()->ActiveCounters());
}

void LiveOpsDetailsFrame::describe(Description& d)
{
    LiveOpsViewBase::describe(d);
    d.authored(NAMED(daysViewPool, dayController, rewardsViewPool, offerHandler));
}

void LiveOpsDetailsFrame::ModelBound(const ModelPtr<LiveOps>& liveOps)
{
    LiveOpsViewBase::ModelBound(liveOps);
    if (!liveOps)
        return;
    // Read once for the whole list, so that each reward card compares against the same starting
    // points.
    const int points = liveOps->CurrentPoints.get();
    rewardsViewPool->Show(*this, Found(liveOps->PointsRewards),
                          [liveOps, points](LiveOpsRewardsView& card) { card.SetLiveOps(liveOps, points); });

    std::vector<ModelPtr<LiveOpsDay>> days;
    for (const ModelPtr<LiveOpsDay>& day : Found(liveOps->Days))
        days.push_back(ModelExtensions::Runtime(*day));
    // Must come before the new days are shown: a selection left from the previous event would make
    // Refresh return early.
    dayController->Deselect();
    // Refresh runs as each card is set up; once a day has been selected, the remaining calls do
    // nothing.
    daysViewPool->Show(*this, days, [this](LiveOpsDayView&) { dayController->Refresh(); });

    const ModelPtr<ShopOfferCategory> category = liveOps->OfferCategory.Model();
    // An event without a category still fills the handler, with an empty list, so that it isn't
    // left with the offers of another event.
    offerHandler->Fill(category ? _shopOfferManager->BuildOffersListFromCategory(*category)
                                : std::vector<ModelPtr<ShopOfferTemplate>>());
}

} // namespace nightlatch
