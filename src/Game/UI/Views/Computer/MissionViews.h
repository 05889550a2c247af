#pragma once

#include "Binder/ViewPool.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Missions/MissionTag.h"
#include "engine/core/inject.h"

namespace nightlatch {

class HUDMissionTrackerEntryPool;
class IMissionNewManager;
class ISavegameManager;
class MissionConfiguration;
class XToggle;
class XToggleGroup;

/// What kind of job it is: a mark on a note, or a choice above the board.
class MissionTagView final : public View<MissionTag>
{
public:
    void Select();
    void describe(Description& d);

    Property<bool> HasRelatedSkill; // the player has learned what such jobs take

protected:
    void ModelBound(const ModelPtr<MissionTag>& tag) override;

private:
    Inject<ISavegameManager> savegameManager;
    Ref<XToggle> toggle;
};

class MissionTagViewPool final : public ViewPool<MissionTagView, MissionTag>
{
public:
    /// The first tag is chosen.
    void AddTag(const ModelPtr<MissionTag>& tag);
    /// In their order.
    void ShowTagsOf(const MissionNew& mission);
    Property<ModelPtr<MissionTag>> SelectedTag;

    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Ref<XToggleGroup> toggleGroup; // none for marks
};

/// Objectives that belong together, and what they pay.
class MissionObjectiveGroupView final : public View<MissionObjectiveGroup>
{
public:
    Property<std::string> RewardsText;
    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<MissionObjectiveGroup>& group) override;

private:
    Inject<MissionConfiguration> missionConfiguration;
    Inject<IMissionNewManager> missionManager;
    Ref<HUDMissionTrackerEntryPool> trackerEntryPool;
};

class MissionObjectiveGroupViewPool final : public ViewPool<MissionObjectiveGroupView, MissionObjectiveGroup>
{
public:
    /// A temporal one shows what there would be to do, without progress.
    void Add(const ModelPtr<MissionObjectiveGroup>& group, bool temporal, bool optional);
};

/// What all places say of a job.
struct MissionTexts
{
    static std::string Author(const MissionNew& mission);
    static std::string House(const MissionNew& mission);
    static std::string Description(const MissionNew& mission, IMissionNewManager& manager);
    /// As it hangs on the board: a long one ends with dots.
    static std::string Shorten(const std::string& text);
    /// Asks whether he really wants to give it up.
    static class XPopupCreator AskToDismiss(const Owner& owner, const MissionNew& mission, std::function<void()> onYes);
};

} // namespace nightlatch
