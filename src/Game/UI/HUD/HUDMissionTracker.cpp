/*
 * Keeps one line on the screen with the next objective of the current job, and a sheet that slides
 * open with rows for all main and optional ones. Changes to the job, its state, the lists or an
 * entry lead back to Refresh(), which works out the line from scratch. The rows are spawned and
 * destroyed along with the entries in the manager's lists. Opening the sheet takes the selection,
 * pointer, default actions and back button, and closing it gives back what was held in its name,
 * so every way in or out must go through Slide().
 */
#include "Game/UI/HUD/HUDMissionTracker.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/PlayerSignals.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "XGUI/Windows/BackButtonBridge.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/ui/motions.h"
#include "engine/ui/pointers.h"

namespace nightlatch {

namespace {

constexpr float ANIM_TIME = 0.5f;

} // namespace

void HUDMissionTracker::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this, AutoBindingMode::SelfOnly));
    d.authored(NAMED(overlay, slidingContainer, entryPrefab, entryContainerMain, entryContainerOptional));
    d.runtime(NAMED(Missiontitle, ObjectiveTitle, ObjectiveProgress, ObjectiveCount, ObjectiveProgressLevel, State));
    d.computed<&HUDMissionTracker::IsWindowOpened>();
    d.operation<&HUDMissionTracker::Refresh>();
    d.operation<&HUDMissionTracker::ToggleWindow>();
    d.operation<&HUDMissionTracker::ToggleOn>();
    d.operation<&HUDMissionTracker::ToggleOff>();
    d.operation<&HUDMissionTracker::CustomObjectiveTitle>();
}

void HUDMissionTracker::onStarted()
{
    // Brings the sheet into its closed state without a visible movement, whatever the scene was
    // saved with.
    Slide(false, 0);
    ObserveEntryCollection(missionManager->ObjectiveEntriesMain(), *entryContainerMain);
    ObserveEntryCollection(missionManager->ObjectiveEntriesOptional(), *entryContainerOptional);
    savegameManager->Player()->currentMissionNew.observe(*this, [this](const ModelPtr<MissionNew>& mission) {
        // Lets go of the previous job's state first, so that only the current one can cause a
        // refresh.
        _mission.clear();
        if (mission)
            mission->state.onChange(_mission, [this](MissionStateNew) { Refresh(); });
        Refresh();
    });
}

// ---------------------------------------------------------------------------------------------------------------- rows

void HUDMissionTracker::ObserveEntryCollection(const PropertyList<Entry>& entries, Object& container)
{
    // Entries that are there already are appended in list order; later ones bring their own index.
    for (const Entry& entry : entries.items())
        AddRow(entry, container, container.children().size());
    entries.onAdd(*this, [this, &container](std::size_t index, const Entry& entry) {
        AddRow(entry, container, index);
        // The refresh is put off with a delay of 0 rather than run in the midst of the list's
        // change.
        the<Frame>().after(0, *this, [this] { Refresh(); });
    });
    entries.onRemove(*this, [this, &container](std::size_t, const Entry& entry) {
        // The row is found by its model, not by its index, and children that are no rows are
        // passed over.
        for (const auto& child : container.children())
            if (const auto* const row = child->find<HUDMissionTrackerEntry>(); row && row->Model() == entry) {
                child->destroy();
                return Refresh();
            }
    });
    entries.onReset(*this, [&container] {
        for (const auto& child : container.children())
            if (child->find<HUDMissionTrackerEntry>())
                child->destroy();
    });
    // Hides the parent rather than the container, so that whatever surrounds the rows goes with
    // them.
    const auto showIfAny = [&container](std::size_t count) { container.parent()->setActive(count > 0); };
    showIfAny(entries.size());
    entries.onCountChange(*this, showIfAny);
}

void HUDMissionTracker::AddRow(const Entry& entry, Object& container, std::size_t index)
{
    Object& row = prefabSpawner->SpawnInstant(entryPrefab, &container);
    // Puts the row where its entry stands in the list, also when that is not at the end.
    row.setSiblingIndex(index);
    row.find<HUDMissionTrackerEntry>()->Bind(entry);
    ObserveEntry(*entry);
}

void HUDMissionTracker::ObserveEntry(const MissionObjectiveEntry& entry)
{
    entry.progress.onChange(*this, [this](int) { Refresh(); });
    entry.isCompleted.onChange(*this, [this](bool) { Refresh(); });
    entry.isFailed.onChange(*this, [this](bool) { Refresh(); });
}

// ---------------------------------------------------------------------------------------------------------------- line

void HUDMissionTracker::Refresh()
{
    const ModelPtr<MissionNew> mission = missionManager->ActiveMission();
    // Set before the early returns, so that binders see the right state whichever line is shown.
    State.set(mission ? mission->state.get() : MissionStateNew::Unavailable);
    if (!mission)
        return ShowObjective("Mission.obj_no_mission", 0, 0);
    Missiontitle.set(mission->displayName);
    // One of one makes the progress level 1, a full bar; a failed job gets the same.
    if (State.get() == MissionStateNew::ReadyToCollect)
        return ShowObjective("UI.mission_tracker_completed", 1, 1);
    if (State.get() == MissionStateNew::Failed)
        return ShowObjective("UI.mission_tracker_failed", 1, 1);
    // The first unfinished main objective is shown, and optional ones never are. With the first
    // completed and the second at 2 of 5, the line shows the second with a level of 0.4. If all
    // are completed while the job is in neither state above, the line stays as it was.
    for (const Entry& entry : missionManager->ObjectiveEntriesMain())
        if (!entry->isCompleted.get())
            return ShowObjective(entry->text.get(), entry->progress.get(), entry->count.get());
}

void HUDMissionTracker::ShowObjective(LocalizedThing title, int progress, int count)
{
    ObjectiveTitle.set(std::move(title));
    ObjectiveProgress.set(progress);
    ObjectiveCount.set(count);
    // A count of 0, as when there is no job, gives an empty bar instead of a division by zero.
    ObjectiveProgressLevel.set(count > 0 ? float(progress) / float(count) : 0);
}

// --------------------------------------------------------------------------------------------------------------- sheet

void HUDMissionTracker::ToggleWindow()
{
    const bool isBehindWindow = the<Actions>().isPaused("Default");
    // An open sheet can always be closed. That has to be asked first, because the sheet itself
    // pauses "Default" and would otherwise count as being behind a window.
    if (_isWindowOpened || (missionManager->ActiveMission() && !isBehindWindow))
        Slide(!_isWindowOpened, ANIM_TIME);
}

void HUDMissionTracker::ToggleOn()
{
    // Goes through ToggleWindow(), so the same conditions apply, and nothing opens without a job.
    if (!_isWindowOpened)
        ToggleWindow();
}

void HUDMissionTracker::ToggleOff()
{
    if (_isWindowOpened)
        ToggleWindow();
}

void HUDMissionTracker::Slide(bool isOpen, float seconds)
{
    // Set before the selection changes, because onDeselect() leads to ToggleOff(), which goes by
    // this flag.
    _isWindowOpened = isOpen;
    BackButtonBridge& backButton = BackButtonBridge::Instance();
    if (isOpen) {
        the<Pointers>().select(&object()); // until he taps elsewhere, or another window comes
        the<Input>().freePointer(*this);
        // Paused under this object's name; the branch below has to resume with the same name and
        // the same owner.
        the<Actions>().pause("Default", *this);
        backButton.AddListener(*this, [this] {
            ToggleOff();
            return true;
        });
    } else {
        backButton.RemoveListener(*this);
        the<Input>().releasePointer(*this);
        the<Actions>().resume("Default", *this);
    }
    // What he aims at has nothing to say meanwhile.
    signalBus->Fire(PlayerInteractorStateChange(
        isOpen ? PlayerInteractorState::Disabled : PlayerInteractorState::Enabled, "objectives"));
    const auto run = [&](const Component& part, TweenMotion motion) {
        // Ends an earlier slide of this part, so that quick toggling does not leave two tweens
        // pulling opposite ways.
        killTweens(part);
        if (isOpen)
            part.object().setActive(true);
        // A part is made active before it comes into view, but inactive only once it has gone, or
        // the closing would not be seen. The callback outlives this call, so it copies isOpen and
        // refers to the scene object, not to locals.
        tween(*this, std::move(motion), seconds,
              {.completed = [isOpen, &object = part.object()] { object.setActive(isOpen); }});
    };
    run(*overlay, toAlpha(*overlay, isOpen ? 1 : 0));
    // Only the pivot's height moves, from 1 when closed to 0 when open; its x is kept.
    run(*slidingContainer, toPivot(*slidingContainer, {slidingContainer->pivot().x, isOpen ? 0.f : 1.f}));
}

} // namespace nightlatch
