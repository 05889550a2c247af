/*
 * Describes the fields of intel and forum users and answers two lookups: which intel requires this
 * one, and which spawn info it is about. Both lookups first climb to the authored intel and keep
 * their result there, so copies made from the same authored intel share it.
 */
#include "Data/Intel/Intel.h"

#include "Data/Intel/ForumUser.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/GameOverride.h"
#include "Database/DB.h"

namespace nightlatch {

namespace {

/// A reference to the first authored T whose field points at the intel, or to nothing.
template <class T>
ModelReference<T> findPointingAt(const Intel& intel, ModelReference<Intel> T::*field)
{
    // A linear search over the models of the type, so the results are cached by the callers.
    for (const ModelPtr<T>& model : DB::Static().GetModels<T>())
        if (((*model).*field).Id() == intel.Id())
            return ModelReference<T>(model);
    return {};
}

} // namespace

void Intel::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(house, author, title, lockedDescription, description, price, overrides, overrideOrder,
                     requiredIntel, isSkillSwap));
    d.saved(NAMED(state, purchased, isNew, isToggled));
    d.runtime(NAMED(_cachedPreviousIntel, _cachedItemSpawnInfo));
    d.computed<&Intel::Price, &Intel::Author>();
    d.operation<&Intel::GetUpgradeIntel, &Intel::GetRelatedItemSpawnInfo>();
}

Intel& Intel::Authored()
{
    Intel* intel = this;
    // A copy may be based on another copy, so this climbs until it reaches a model that is not
    // runtime.
    while (intel->IsRuntime())
        intel = &dynamic_cast<Intel&>(*intel->baseModel);
    return *intel;
}

ModelPtr<Intel> Intel::GetUpgradeIntel()
{
    Intel& authored = Authored();
    if (authored._cachedPreviousIntel.isNone())
        authored._cachedPreviousIntel = findPointingAt(authored, &Intel::requiredIntel);
    return authored._cachedPreviousIntel.Model();
}

ModelPtr<ItemSpawnInfo> Intel::GetRelatedItemSpawnInfo()
{
    Intel& authored = Authored();
    ModelReference<ItemSpawnInfo>& found = authored._cachedItemSpawnInfo;
    // There is no early exit: if two overrides name spawn infos A and then B, B is kept.
    if (found.isNone() && authored.overrides)
        for (const ModelPtr<GameOverrideTemplate>& change : authored.overrides.ModelsList())
            if (change && change->OverrideSpawnInfo)
                found = change->OverrideSpawnInfo;
    // Only when no override names a place is the spawn info looked up by its own intel field.
    if (found.isNone())
        found = findPointingAt(authored, &ItemSpawnInfo::intel);
    return found.Model();
}

void ForumUser::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(displayName, avatar));
}

} // namespace nightlatch
