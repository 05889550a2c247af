#pragma once

#include "Game/UI/Base/XBaseViewBehaviour.h"
#include "Game/UI/Views/Computer/MissionViews.h"

namespace nightlatch {

/// A job on the board.
class VivovUdirMissionView final : public View<MissionNew>
{
public:
    void OnClickDetails();
    void OnClickAccept();
    void OnClickCollect();
    void OnClickDismiss();

    Property<bool> HasMissionAlready; // he does one at a time
    Property<std::string> ShortenDescription, AuthorName, HouseNumberString, RewardsText, RequirementText;
    Property<SpriteRef> AuthorAvatar, HouseIcon;
    std::string BuildFullRewardText() const;
    /// What the player lacks for it: a level, an earlier job, or only time.
    std::string GetRequirementText() const;

    void describe(Description& d);

protected:
    void onStarted() override;
    void ModelBound(const ModelPtr<MissionNew>& mission) override;

private:
    Inject<MissionConfiguration> missionConfiguration;
    Inject<ISavegameManager> savegameManager;
    Inject<IMissionNewManager> missionManager;
    Ref<MissionTagViewPool> tagsPool;
};

class VivovUdirMissionViewPool final : public ViewPool<VivovUdirMissionView, MissionNew>
{
};

/// The site "Small Favours": jobs that the player can take, and what is next.
class VivovUdirFrame final : public XFrameBehaviour
{
public:
    void Refresh();
    void describe(Description& d);

    Property<int> MissionCount = -1; // that hang there

protected:
    void onStarted() override;
    void OnEnableStarted() override { Refresh(); }

private:
    void FillTags();

    Inject<MissionConfiguration> missionConfiguration;
    Ref<VivovUdirMissionViewPool> missionPool;
    Ref<MissionTagViewPool> tagViewPool;
    Subscriptions _completedDisposables{*this}; // to the states of those on the board
};

/// One job with all that it asks for and pays, and what the player can do about it.
class VivovUdirDetailsFrame final : public View<MissionNew>
{
public:
    void OnAccept();
    void OnCollect();
    void OnDismiss();
    void OnRetry();
    void GoToIntels(); // what people say about the house

    Property<std::string> AuthorName, HouseNumberString, Title, DescriptionLong;
    Property<SpriteRef> AuthorAvatar, HouseIcon;
    Property<bool> HasSideGoals, CanAccept, CanCollect, CanDismiss, CanRetry;

    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<MissionNew>& mission) override;
    void onDisabled() override;

private:
    void Rebind() { Bind(Model(), true); }
    void Hide();

    Inject<IMissionNewManager> missionManager;
    Ref<MissionTagViewPool> tagPool;
    Ref<MissionObjectiveGroupViewPool> mainObjectives, optionalObjectives;
};

} // namespace nightlatch
