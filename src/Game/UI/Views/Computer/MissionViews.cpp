/*
 * Holds what the places that show a mission have in common: its tags, its groups of objectives and
 * its texts. A tag pool with a toggle group is a choice, whose result other views follow through
 * SelectedTag; without one it just shows marks. Objective groups carry their own flags, set by
 * Add, which tell the view where to take its entries from.
 */
#include "Game/UI/Views/Computer/MissionViews.h"

#include "Configurations/MissionConfiguration.h"
#include "Data/Intel/ForumUser.h"
#include "Data/Missions/MissionObjectiveEntry.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/World/House.h"
#include "Database/Found.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Missions/IMissionObjectiveController.h"
#include "Game/UI/HUD/HUDMissionTracker.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XToggle.h"
#include "XGUI/XToggleGroup.h"

namespace nightlatch {

// ---------------------------------------------------------------------------------------------------------------- tags

void MissionTagView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(toggle));
    d.runtime(NAMED(HasRelatedSkill));
}

void MissionTagView::ModelBound(const ModelPtr<MissionTag>& tag)
{
    // Worked out at binding only; a skill learned later shows when the tag is bound again.
    if (tag)
        HasRelatedSkill.set(savegameManager->Player()->GetSkillLevel(tag->relatedSkill) > 0);
}

void MissionTagView::Select()
{
    if (toggle)
        toggle->ToggleOn();
}

void MissionTagViewPool::describe(Description& d)
{
    ViewPool::describe(d);
    d.authored(NAMED(toggleGroup));
    d.runtime(NAMED(SelectedTag));
}

void MissionTagViewPool::onStarted()
{
    ViewPool::onStarted();
    if (toggleGroup)
        toggleGroup->onSelectionChanged.SetAction(*this, [this] {
            // The toggle sits somewhere inside its tag view, so the view is searched for upwards.
            // With no toggle chosen SelectedTag becomes null, and listeners must expect that.
            const XToggle* const chosen = toggleGroup->selectedToggle();
            const auto* const view = chosen ? chosen->object().findAbove<MissionTagView>() : nullptr;
            SelectedTag.set(view ? view->Model() : nullptr);
        });
}

void MissionTagViewPool::AddTag(const ModelPtr<MissionTag>& tag)
{
    Rent(*this, tag, [this, tag](MissionTagView& view) {
        // Of three tags added in turn the first is selected, and the other two return here.
        // SelectedTag is also set by hand, so the next AddTag sees it without relying on the
        // toggle group's callback.
        if (!toggleGroup || SelectedTag.get())
            return;
        view.Select();
        SelectedTag.set(tag);
    });
}

void MissionTagViewPool::ShowTagsOf(const MissionNew& mission)
{
    std::vector<ModelPtr<MissionTag>> tags = Found(mission.tags);
    std::ranges::stable_sort(tags, {}, [](const auto& tag) { return tag->displayIndex; });
    Show(*this, tags);
}

// ---------------------------------------------------------------------------------------------------------- objectives

void MissionObjectiveGroupView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(trackerEntryPool));
    d.runtime(NAMED(RewardsText));
}

void MissionObjectiveGroupView::ModelBound(const ModelPtr<MissionObjectiveGroup>& group)
{
    if (!group)
        return;
    std::vector<ModelPtr<MissionObjectiveEntry>> entries;
    // A temporal group gets entries made for display; any other takes the main entry of each
    // objective's controller.
    for (const ModelPtr<MissionObjective>& objective : group->objectives.ModelsList())
        entries.push_back(group->temporal ? missionManager->GetTemporalObjectiveEntry(*objective, group->optional)
                                          : missionManager->GetObjectiveController(*objective).MainEntry());
    trackerEntryPool->Show(*this, entries);
    RewardsText.set(missionConfiguration->BuildRewardText(group->rewards));
}

void MissionObjectiveGroupViewPool::Add(const ModelPtr<MissionObjectiveGroup>& group, bool temporal, bool optional)
{
    if (!group)
        return;
    // Both flags must be set before Rent, because ModelBound reads them. They are written to the
    // group itself, so a later Add with other flags changes them for everyone who holds it.
    group->temporal = temporal;
    group->optional = optional;
    Rent(*this, group, [](MissionObjectiveGroupView& view) { view.Bind(view.Model(), true); }); // maybe begun anew
}

// --------------------------------------------------------------------------------------------------------------- texts

std::string MissionTexts::Author(const MissionNew& mission)
{
    const ModelPtr<ForumUser> author = mission.author.Model();
    return author ? std::string(author->displayName) : "UNKNOWN";
}

std::string MissionTexts::House(const MissionNew& mission)
{
    // The namespace is spelled out because plain House means this method here.
    const ModelPtr<nightlatch::House> house = mission.house.Model();
    return house ? std::string(LocalizedThing("UI.intel_house_no").SetParam("number", house->displayNumber.get()))
                 : "UNKNOWN";
}

std::string MissionTexts::Description(const MissionNew& mission, IMissionNewManager& manager)
{
    // The parameter goes into a local copy, so the mission's description stays unchanged. Only the
    // first main objective is named, and without one the text is returned with no parameter set.
    LocalizedThing text = mission.description;
    if (const ModelPtr<MissionObjectiveGroup> main = mission.mainObjectives.Model())
        if (const auto objectives = main->objectives.ModelsList(); !objectives.empty())
            if (const auto entry = manager.GetTemporalObjectiveEntry(*objectives.front(), false))
                text.SetParam("MainObjectiveDescription", entry->text.get());
    return text;
}

std::string MissionTexts::Shorten(const std::string& text)
{
    constexpr int LongestDescription = 128, ShortenedDescription = 124; // 16-bit units: other characters count as two
    int units = 0;
    std::size_t end = text.size();
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto byte = static_cast<unsigned char>(text[i]);
        // Continuation bytes of UTF-8 are skipped, so the cut can't fall inside a character.
        if ((byte & 0xC0) == 0x80)
            continue;
        const int width = byte >= 0xF0 ? 2 : 1;
        // True once at most, at the character that would pass 124 units. If 123 are used and the
        // next one takes two, the cut comes before it, at 123.
        if (units <= ShortenedDescription && units + width > ShortenedDescription)
            end = i;
        units += width;
    }
    // 127 plain letters stay whole, although end was already set; 128 become 124 and three dots.
    return units < LongestDescription ? text : text.substr(0, end) + "...";
}

XPopupCreator MissionTexts::AskToDismiss(const Owner& owner, const MissionNew& mission, std::function<void()> onYes)
{
    // Only builds the popup: the caller picks the queue. The single callback belongs to yes, so a
    // no changes nothing.
    return XPopup::Create(owner, XPopupNames::GenericYesInfo)
        .SetLabelsTexts({LocalizedThing("UI.popup_mission_dismiss"),
                         LocalizedThing("UI.popup_mission_dismiss_desc")
                             .SetParam("mission", std::string(mission.displayName))
                             .SetParam("author", Author(mission)),
                         LocalizedThing("UI.yes"), LocalizedThing("UI.no")})
        .SetButtonsCallbacks({std::move(onYes)});
}

} // namespace nightlatch
