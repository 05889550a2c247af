/*
 * Fills the job board, its notes and the details window from mission models, and hands the
 * player's clicks to the mission manager. VivovUdirFrame picks missions by tag, orders them by
 * state and has a note bound to each; when a listed mission changes state, the list is built
 * again. A note opens the details window, whose buttons follow the state found at binding, so its
 * handlers bind it again after a change that leaves it open. Collecting, dismissing and retrying
 * go to the manager's active mission, whichever model is bound.
 */
#include "Game/UI/Views/Computer/MissionBoard.h"

#include "Configurations/MissionConfiguration.h"
#include "Data/Intel/ForumUser.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/World/House.h"
#include "Database/Found.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/UI/Views/Computer/Forum.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/log.h"

namespace nightlatch {

// --------------------------------------------------------------------------------------------------------------- notes

void VivovUdirMissionView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(tagsPool));
    d.runtime(
        NAMED(HasMissionAlready, ShortenDescription, AuthorName, HouseNumberString, RewardsText, RequirementText));
    d.runtime(NAMED(AuthorAvatar, HouseIcon));
    d.operation<&VivovUdirMissionView::OnClickDetails>();
    d.operation<&VivovUdirMissionView::OnClickAccept>();
    d.operation<&VivovUdirMissionView::OnClickCollect>();
    d.operation<&VivovUdirMissionView::OnClickDismiss>();
}

void VivovUdirMissionView::onStarted()
{
    View::onStarted();
    // HasMissionAlready hangs on the player's current mission, not on the one this note shows, so
    // it is followed here and not set in ModelBound.
    savegameManager->Player()->currentMissionNew.observe(
        *this, [this](const ModelPtr<MissionNew>& mission) { HasMissionAlready.set(bool(mission)); });
}

void VivovUdirMissionView::ModelBound(const ModelPtr<MissionNew>& mission)
{
    if (!mission)
        return;
    ShortenDescription.set(MissionTexts::Shorten(MissionTexts::Description(*mission, *missionManager)));
    AuthorName.set(MissionTexts::Author(*mission));
    HouseNumberString.set(MissionTexts::House(*mission));
    const ModelPtr<ForumUser> author = mission->author.Model();
    AuthorAvatar.set(author ? author->avatar : SpriteRef());
    const ModelPtr<House> house = mission->house.Model();
    HouseIcon.set(house ? house->houseIcon : SpriteRef());
    RewardsText.set(BuildFullRewardText());
    // Other states leave RequirementText as it was, so it counts only while the mission is
    // Unavailable.
    if (mission->state.get() == MissionStateNew::Unavailable)
        RequirementText.set(GetRequirementText());
    if (tagsPool)
        tagsPool->ShowTagsOf(*mission);
}

std::string VivovUdirMissionView::BuildFullRewardText() const
{
    // Needs a bound model. With a gap of one space, main rewards "100" and one extra "50" come out
    // as 100, space, asterisk sprite, space, 50.
    const MissionNew& mission = *Model();
    const std::string& gap = missionConfiguration->RewardValuesSeparator;
    std::string text;
    if (const ModelPtr<MissionObjectiveGroup> main = mission.mainObjectives.Model())
        text = missionConfiguration->BuildRewardText(main->rewards);
    for (const ModelPtr<MissionObjectiveGroup>& extra : Found(mission.secondaryObjectiveGroups)) {
        const std::string reward = missionConfiguration->BuildRewardText(extra->rewards);
        // Relies on the order of MissionStateNew: an extra can count as done only in a state after
        // Available. The others are still shown, but greyed.
        const bool isDone = mission.state.get() > MissionStateNew::Available && extra->IsReadyToCollect();
        text += gap + "<sprite name=extraRewardsAsterisk>" + gap;
        text += isDone ? reward : "<color=#88888888>" + reward + "</color>";
    }
    return text;
}

std::string VivovUdirMissionView::GetRequirementText() const
{
    // The level goes first: at level 3 for a required 5 the text names level 5, even if an earlier
    // job is missing too.
    if (savegameManager->Player()->level.get() < Model()->requiredLevel.get())
        return LocalizedThing("UI.required_level").SetParam("level", Model()->requiredLevel.get());
    for (const ModelPtr<MissionNew>& required : Found(Model()->requiredMissions))
        if (ModelExtensions::Runtime(*required)->state.get() != MissionStateNew::Completed)
            return required->displayName;
    return LocalizedThing("Computer.next_time"); // he has what it takes since he came in
}

void VivovUdirMissionView::OnClickDetails()
{
    // The frame is there only once the popup is created, so binding waits for OnCreated and takes
    // the model that the note holds by then.
    XPopup::Create(*this, XPopupNames::VivoVUdir_DetailsMissionPopup)
        .OnCreated<VivovUdirDetailsFrame>([this](VivovUdirDetailsFrame& details) { details.Bind(Model()); })
        .AddToQueue();
}

void VivovUdirMissionView::OnClickAccept()
{
    if (Model())
        missionManager->StartMission(*Model());
}

void VivovUdirMissionView::OnClickCollect()
{
    missionManager->CollectActiveMission();
}

void VivovUdirMissionView::OnClickDismiss()
{
    MissionTexts::AskToDismiss(*this, *Model(), [this] { missionManager->DismissActiveMission(); }).AddToQueue();
}

// --------------------------------------------------------------------------------------------------------------- board

void VivovUdirFrame::describe(Description& d)
{
    XFrameBehaviour::describe(d);
    d.authored(NAMED(missionPool, tagViewPool));
    d.runtime(NAMED(MissionCount));
}

void VivovUdirFrame::onStarted()
{
    XFrameBehaviour::onStarted();
    // Subscribed before FillTags, so that the first tag selected there reaches this handler too.
    // An empty selection is passed over and the board stays as it is.
    tagViewPool->SelectedTag.onChange(*this, [this](const ModelPtr<MissionTag>& tag) {
        if (tag)
            Refresh();
    });
    FillTags();
}

void VivovUdirFrame::FillTags()
{
    auto tags = DB::Static().GetModels<MissionTag>();
    std::ranges::stable_sort(tags, {}, [](const auto& tag) { return tag->displayIndex; });
    for (const ModelPtr<MissionTag>& tag : tags)
        tagViewPool->AddTag(tag);
}

/// What he does comes first, then what he could do, and a little of what will come.
void VivovUdirFrame::Refresh()
{
    constexpr int mostUnavailable = 3;
    // The subscriptions of the former list must go first, or each Refresh would add another set
    // and one change of state would ask for several refreshes.
    _completedDisposables.clear();
    const ModelPtr<MissionTag> tag = tagViewPool->SelectedTag.get();
    const bool isForAll = !tag || tag == missionConfiguration->TagAll.Model();
    std::map<MissionStateNew, std::vector<ModelPtr<MissionNew>>> byState;
    for (const ModelPtr<MissionNew>& authored : DB::Static().GetModels<MissionNew>())
        if (isForAll || authored->HasTag(*tag)) {
            // Tags are read from the authored mission, but the state from its Runtime counterpart,
            // which is also what the notes get.
            const ModelPtr<MissionNew> mission = ModelExtensions::Runtime(*authored);
            byState[mission->state.get()].push_back(mission);
        }
    auto& later = byState[MissionStateNew::Unavailable];
    // Of seven missions the first three stay, of two both. Without the min, resize would pad a
    // short list with empty pointers, which are dereferenced below.
    later.resize(std::min<std::size_t>(later.size(), mostUnavailable));

    std::vector<ModelPtr<MissionNew>> listed;
    // Missions in other states, such as Completed or Failed, were sorted into byState too but are
    // left off the board.
    for (const MissionStateNew state : {MissionStateNew::Active, MissionStateNew::ReadyToCollect,
                                        MissionStateNew::Available, MissionStateNew::Unavailable})
        listed.insert(listed.end(), byState[state].begin(), byState[state].end());
    for (const ModelPtr<MissionNew>& mission : listed)
        mission->state.onChange(_completedDisposables, [this](MissionStateNew) {
            // Refresh clears the very subscriptions this callback belongs to, so it is handed to
            // the frame and not called from here.
            the<engine::Frame>().after(0, *this, [this] { Refresh(); });
        });
    missionPool->Show(*this, listed, [](VivovUdirMissionView& note) { note.Bind(note.Model(), true); });
    MissionCount.set(int(listed.size()));
}

// ------------------------------------------------------------------------------------------------------------- details

void VivovUdirDetailsFrame::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(tagPool, mainObjectives, optionalObjectives));
    d.runtime(NAMED(AuthorName, HouseNumberString, Title, DescriptionLong, AuthorAvatar, HouseIcon));
    d.runtime(NAMED(HasSideGoals, CanAccept, CanCollect, CanDismiss, CanRetry));
    d.operation<&VivovUdirDetailsFrame::OnAccept>();
    d.operation<&VivovUdirDetailsFrame::OnCollect>();
    d.operation<&VivovUdirDetailsFrame::OnDismiss>();
    d.operation<&VivovUdirDetailsFrame::OnRetry>();
    d.operation<&VivovUdirDetailsFrame::GoToIntels>();
}

void VivovUdirDetailsFrame::ModelBound(const ModelPtr<MissionNew>& mission)
{
    if (!mission)
        return;
    AuthorName.set(MissionTexts::Author(*mission));
    HouseNumberString.set(MissionTexts::House(*mission));
    Title.set(mission->displayName);
    DescriptionLong.set(MissionTexts::Description(*mission, *missionManager));
    const ModelPtr<ForumUser> author = mission->author.Model();
    AuthorAvatar.set(author ? author->avatar : SpriteRef());
    const ModelPtr<House> house = mission->house.Model();
    HouseIcon.set(house ? house->houseIcon : SpriteRef());

    const auto extras = Found(mission->secondaryObjectiveGroups);
    const MissionStateNew state = mission->state.get();
    HasSideGoals.set(!extras.empty());
    // Being Available is not enough: while another mission is active, this one can be read but not
    // accepted.
    CanAccept.set(state == MissionStateNew::Available && !missionManager->ActiveMission());
    CanCollect.set(state == MissionStateNew::ReadyToCollect);
    CanDismiss.set(state == MissionStateNew::Active || state == MissionStateNew::ReadyToCollect ||
                   state == MissionStateNew::Failed);
    CanRetry.set(state == MissionStateNew::Failed);

    tagPool->ShowTagsOf(*mission);
    // A mission that is not the active one shows temporal entries without progress; the Rebind
    // after accepting switches to the real ones.
    const bool isPreview = missionManager->ActiveMission() != mission;
    // Add only rents further views, so those of the former binding have to be put away first. A
    // mission without main objectives is fine, since Add ignores null.
    mainObjectives->Hide();
    mainObjectives->Add(mission->mainObjectives.Model(), isPreview, false);
    optionalObjectives->Hide();
    for (const ModelPtr<MissionObjectiveGroup>& extra : extras)
        optionalObjectives->Add(extra, isPreview, true);
}

void VivovUdirDetailsFrame::onDisabled()
{
    // A failed mission can be retried only while this window is open: closing it gives the mission
    // up. The check against ActiveMission keeps it from dropping a different one.
    if (Model() && Model()->state.get() == MissionStateNew::Failed && missionManager->ActiveMission() == Model())
        missionManager->DismissActiveMission();
}

void VivovUdirDetailsFrame::Hide()
{
    if (auto* const popup = find<XPopup>())
        popup->Hide();
}

void VivovUdirDetailsFrame::OnAccept()
{
    // If the start throws, the error is logged and the window closes. Otherwise it stays open, and
    // Rebind brings the new buttons and objectives.
    try {
        missionManager->StartMission(*Model());
        Rebind();
    } catch (const std::exception& error) {
        logWarning(error.what());
        Hide();
    }
}

void VivovUdirDetailsFrame::OnCollect()
{
    try {
        missionManager->CollectActiveMission();
    } catch (const std::exception& error) {
        logWarning(error.what());
    }
    // Outside the try, so the window closes whether collecting worked or threw.
    Hide();
}

void VivovUdirDetailsFrame::OnDismiss()
{
    MissionTexts::AskToDismiss(*this, *Model(), [this] {
        missionManager->DismissActiveMission();
        Rebind();
    }).AddToSeparateQueue();
}

void VivovUdirDetailsFrame::OnRetry()
{
    missionManager->RetryActiveMission();
    Rebind();
}

void VivovUdirDetailsFrame::GoToIntels()
{
    // Without a house no forum page is opened, but the window still closes.
    if (const ModelPtr<House> house = Model()->house.Model())
        ForumHouseFrame::Open(*XFrameContainer::Default(), house).detach();
    Hide();
}

} // namespace nightlatch
