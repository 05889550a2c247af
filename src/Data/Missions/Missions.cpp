/*
 * Works out what a mission asks for, which places and doors that concerns, and whether a group of
 * objectives is done or has failed. A mission collects objectives from its groups, and each group
 * exchanges the authored ones for the player's copies, so the states read and reset here are the
 * player's. Places and doors come from overrides first and authored lists second. Apart from
 * Reset, nothing here changes an objective: groups merely judge the states they find.
 */
#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/GameOverride.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Missions/MissionObjectiveEntry.h"
#include "Data/Missions/MissionTag.h"
#include "Data/World/Openable.h"
#include "Database/DB.h"
#include "Database/Found.h"
#include "engine/core/log.h"

namespace nightlatch {

void MissionNew::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(displayName, description, house, author, mainObjectives, secondaryObjectiveGroups, tags));
    d.authored(NAMED(requiredLevel, requiredMissions, script, intels, globalOverrides, spawnTraps));
    d.saved(NAMED(state, completionCount, lockedSpawnpoints));
    d.runtime(NAMED(needToNotifyState));
    d.operation<&MissionNew::GetFlatObjectives, &MissionNew::Reset, &MissionNew::HasInRequired, &MissionNew::HasTag>();
}

std::vector<ModelPtr<MissionObjective>> MissionNew::GetFlatObjectives() const
{
    const ModelPtr<MissionObjectiveGroup> main = mainObjectives.Model();
    // The secondary groups are passed over too. SpawnPoints is then empty, and Reset touches no
    // objective, though it still clears the locked places.
    if (!main) {
        logError("The mission \"" + name.get() + "\" has no main objectives", Id());
        return {};
    }
    auto objectives = main->Objectives();
    for (const ModelPtr<MissionObjectiveGroup>& group : Found(secondaryObjectiveGroups))
        for (const ModelPtr<MissionObjective>& objective : group->Objectives())
            objectives.push_back(objective);
    return objectives;
}

std::vector<ModelPtr<ItemSpawnInfo>> MissionNew::SpawnPoints() const
{
    // Nothing removes duplicates: a place that two objectives name is listed twice.
    std::vector<ModelPtr<ItemSpawnInfo>> all;
    for (const ModelPtr<MissionObjective>& objective : GetFlatObjectives())
        for (const ModelPtr<ItemSpawnInfo>& info : objective->SpawnPoints())
            all.push_back(info);
    return all;
}

void MissionNew::Reset()
{
    for (const ModelPtr<MissionObjective>& objective : GetFlatObjectives())
        objective->Reset();
    // The places used up on the last attempt become available again along with the objectives.
    lockedSpawnpoints.clear();
}

namespace {

template <class References>
bool contains(const References& references, const Model& model)
{
    // There may be no list at all, which counts as not containing the model.
    const auto* const list = references.List();
    return list && std::find(list->begin(), list->end(), model) != list->end();
}

} // namespace

bool MissionNew::HasInRequired(const MissionNew& mission) const
{
    const Model& itself = mission;
    // The requirements name authored missions, so a player's copy is looked up by the one it was
    // made from; compared as itself it would not be found.
    return contains(requiredMissions, mission.IsRuntime() ? *mission.baseModel : itself);
}

bool MissionNew::HasTag(const MissionTag& tag) const
{
    return contains(tags, tag);
}

void MissionTag::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(displayName, displayIndex, color, iconName, relatedSkill));
}

// ---------------------------------------------------------------------------------------------------- objectives

void MissionObjective::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(type, count, spawnpoints, openables, overrides, customItemName, customObjectiveDescription,
                     displayOrder));
    d.saved(NAMED(state, items, accumulator));
    d.saved(NAMED(initialState, initialAccumulator, lockedHere, itemsHere));
    d.runtime(NAMED(internalOrder, internalOptional));
    d.computed<&MissionObjective::Openables, &MissionObjective::SpawnPoints>();
    d.operation<&MissionObjective::Reset>();
}

void MissionObjective::Reset()
{
    // The initial values and the lists for the current scene are left alone; they belong to
    // MissionObjectiveController.
    state.set(ObjectiveState::InProgress);
    items.clear();
    accumulator.set(0);
}

namespace {

/// What the overrides of one kind put in, then what was authored.
template <class T>
std::vector<ModelPtr<T>> withOverrides(const ListTemplateReference<GameOverrideTemplate>& overrides,
                                       const ListModelReference<T>& authored, bool GameOverride::*isOfKind,
                                       ModelReference<T> GameOverrideTemplate::*replacement)
{
    auto changes = Found(overrides);
    // Drops changes without a base and those of another kind. A template's reference is thus
    // ignored unless its base has the matching flag, even if it is filled in.
    std::erase_if(changes, [&](const ModelPtr<GameOverrideTemplate>& change) {
        const ModelPtr<GameOverride> kind = change->BaseOverride();
        return !kind || !((*kind).*isOfKind);
    });
    // The sort has to be stable, so that the first of equals stays first: orders 1, 3, 3 become 3,
    // 3, 1 with both threes as they were listed.
    std::stable_sort(changes.begin(), changes.end(),
                     [](const auto& a, const auto& b) { return a->OverrideOrder > b->OverrideOrder; });

    std::vector<ModelPtr<T>> models;
    // A change of the right kind may still have no replacement to offer; it adds nothing, so the
    // result holds no null from here.
    for (const ModelPtr<GameOverrideTemplate>& change : changes)
        if (const ModelPtr<T> model = ((*change).*replacement).Model())
            models.push_back(model);
    // The authored ones are added even when overrides were found. A caller that wants just one
    // should take the first.
    for (const ModelPtr<T>& model : Found(authored))
        models.push_back(model);
    return models;
}

} // namespace

std::vector<ModelPtr<Openable>> MissionObjective::Openables() const
{
    return withOverrides(overrides, openables, &GameOverride::OverrideOpenable,
                         &GameOverrideTemplate::OverrideOpenable);
}

std::vector<ModelPtr<ItemSpawnInfo>> MissionObjective::SpawnPoints() const
{
    return withOverrides(overrides, spawnpoints, &GameOverride::OverrideSpawnPoint,
                         &GameOverrideTemplate::OverrideSpawnInfo);
}

void MissionObjectiveGroup::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(objectives, rewards));
    d.runtime(NAMED(temporal, optional));
    d.operation<&MissionObjectiveGroup::IsReadyToCollect, &MissionObjectiveGroup::IsFailed>();
}

std::vector<ModelPtr<MissionObjective>> MissionObjectiveGroup::Objectives() const
{
    auto models = Found(objectives);
    // Progress is kept in the player's copies. Without this exchange the groups would judge, and a
    // mission would reset, the authored objectives.
    for (ModelPtr<MissionObjective>& objective : models)
        objective = ModelExtensions::Runtime(*objective);
    return models;
}

// Something to avoid may still be in progress, as it has no other way to succeed: a completed
// Steal beside a DontGetSeen in progress is ready. An empty group is ready too.
bool MissionObjectiveGroup::IsReadyToCollect() const
{
    for (const ModelPtr<MissionObjective>& objective : Objectives()) {
        const ObjectiveState state = objective->state.get();
        const ObjectiveType type = objective->type.get();
        if (state == ObjectiveState::Failed)
            return false;
        // Custom lies outside the range of IsCompletable and so is named here. INTERNAL_EnterHouse
        // is in neither, and holds nothing back while in progress.
        if (state == ObjectiveState::InProgress &&
            (MissionObjectiveEx::IsCompletable(type) || type == ObjectiveType::Custom))
            return false;
    }
    return true;
}

// Not the opposite of IsReadyToCollect: with a Steal in progress and nothing failed, both are
// false.
bool MissionObjectiveGroup::IsFailed() const
{
    for (const ModelPtr<MissionObjective>& objective : Objectives())
        if (objective->state.get() == ObjectiveState::Failed)
            return true;
    return false;
}

bool MissionObjectiveEx::IsCompletable(ObjectiveType type)
{
    // Compares positions in the enum, here 0 to 4. A new kind of thing to do must be placed
    // between these two to be included.
    return type >= ObjectiveType::Steal && type <= ObjectiveType::ReplaceItem;
}

bool MissionObjectiveEx::IsFailable(ObjectiveType type)
{
    // Positions 5 to 9. Custom and INTERNAL_EnterHouse, at 99 and 110, are neither completable nor
    // failable by these tests.
    return type >= ObjectiveType::DontGetSeen && type <= ObjectiveType::DontOpenOpenable;
}

void MissionObjectiveEntry::describe(Description& d)
{
    Model::describe(d);
    // All of a line is runtime data, with nothing authored or saved.
    d.runtime(NAMED(order, isOptional, text, progress, count, isCompleted, isFailed));
}

} // namespace nightlatch
