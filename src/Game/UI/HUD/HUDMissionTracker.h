#pragma once

#include "Binder/ViewPool.h"
#include "Data/Missions/MissionEnums.h"
#include "Data/Missions/MissionObjectiveEntry.h"
#include "engine/core/inject.h"
#include "engine/core/property_list.h"
#include "engine/ui/pointer.h"

namespace engine {
class CanvasGroup;
class RectTransform;
} // namespace engine

namespace nightlatch {

class IMissionNewManager;
class IPrefabSpawner;
class ISavegameManager;
class SignalBus;

/// One line of what a job asks for. Binders fill it.
class HUDMissionTrackerEntry final : public View<MissionObjectiveEntry>
{
public:
    void describe(Description& d) { View::describe(d); }

protected:
    void ModelBound(const ModelPtr<MissionObjectiveEntry>&) override {}
};

class HUDMissionTrackerEntryPool final : public ViewPool<HUDMissionTrackerEntry, MissionObjectiveEntry>
{
public:
    void describe(Description& d) { ViewPool::describe(d); }
};

/// What to do next for the job at hand, and a sheet with all that it asks for. As below any window, he stands still
/// while he reads it.
class HUDMissionTracker final : public ArchitectureBehaviour, public SelectHandler, public DeselectHandler
{
public:
    Property<LocalizedThing> Missiontitle, ObjectiveTitle;
    Property<int> ObjectiveProgress, ObjectiveCount;
    Property<float> ObjectiveProgressLevel;
    Property<MissionStateNew> State; // Unavailable without a job

    void Refresh();
    /// Opens only while there is a job.
    void ToggleWindow();
    void ToggleOn();
    void ToggleOff();
    bool IsWindowOpened() const { return _isWindowOpened; }
    void onSelect() override {}
    void onDeselect() override { ToggleOff(); }
    /// Until something changes.
    void CustomObjectiveTitle(std::string title) { ObjectiveTitle.set(LocalizedThing::MakeCustom(std::move(title))); }

    void describe(Description& d);

protected:
    void onStarted() override;

private:
    using Entry = ModelPtr<MissionObjectiveEntry>;
    void ObserveEntryCollection(const PropertyList<Entry>& entries, Object& container);
    void AddRow(const Entry& entry, Object& container, std::size_t index);
    void ObserveEntry(const MissionObjectiveEntry& entry);
    void ShowObjective(LocalizedThing title, int progress, int count);
    void Slide(bool isOpen, float seconds);

    Inject<ISavegameManager> savegameManager;
    Inject<IMissionNewManager> missionManager;
    Inject<IPrefabSpawner> prefabSpawner;
    Inject<SignalBus> signalBus;

    Ref<CanvasGroup> overlay;
    Ref<RectTransform> slidingContainer; // out of sight with its pivot at the top
    std::string entryPrefab;
    Ref<Object> entryContainerMain, entryContainerOptional; // what is around each is hidden while it is empty
    Subscriptions _mission{*this};
    bool _isWindowOpened = false;
};

} // namespace nightlatch
