/*
 * Describes items, their templates, spawn places, groups and summary entries, sorting fields into
 * authored, saved and runtime ones. It also holds the few rules that go with them: what a
 * split-off item takes over, which templates a spawn place offers, and which groups an item
 * belongs to. Group membership goes through the authored kind that an item was made from.
 */
#include "Data/Items/Item.h"
#include "Data/Items/ItemGroup.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Items/SummaryEntry.h"
#include "Database/DB.h"
#include "Database/Found.h"

namespace nightlatch {

void Item::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(displayName, localizedDescription, prefab, icon, emoticon, type, toolType, defaultWeight,
                     breakNoise, sfxPickup, sfxDrop));
    d.saved(NAMED(customData, price, experience, count, weight, SpawnpointInfo, isFake, isTrashAlertable,
                  wasSoldOnRuzuvOda, interactionLimit, replaceState));
    d.runtime(NAMED(showOutline, SpawnpointId, SpawnpointSourceHash, wasInteractedWith, isTrash, npcTrashAlerted,
                    missingState, genericProcessed));
}

// Copies the same fields that describe lists as runtime, so a new runtime field belongs in both
// places. Saved values such as price and count are not taken over.
void Item::CopyRuntimeFrom(const Item& from)
{
    showOutline.set(from.showOutline.get());
    SpawnpointId = from.SpawnpointId;
    SpawnpointSourceHash = from.SpawnpointSourceHash;
    wasInteractedWith.set(from.wasInteractedWith.get());
    isTrash.set(from.isTrash.get());
    npcTrashAlerted.set(from.npcTrashAlerted.get());
    missingState.set(from.missingState.get());
    genericProcessed.set(from.genericProcessed.get());
}

void ItemTemplate::describe(Description& d)
{
    Template::describe(d);
    d.authored(NAMED(priceRange, experienceRange, interactionLimit, isFake, isTrashAlertable));
}

void ItemChance::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(itemTemplate, chance, affectedByChanceSkill));
}

void ItemSpawnInfo::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(possibilities, mainChance, intel, requireIntel, outlineIntel, missionActivable, forceDestroy,
                     forcePickUp, setMissing, needReplace));
    d.runtime(NAMED(_possibleItemsCache));
}

void ItemSpawnInfo::CheckContent() const
{
    // An empty list is refused with an exception.
    if (Found(possibilities).empty())
        throw std::invalid_argument("it has no possibilities, so nothing can stand there");
}

const std::vector<TemplateReference<ItemTemplate>>& ItemSpawnInfo::GetPossibleItems()
{
    // Built on the first call and then reused. The returned reference points into this cache, so
    // it must not outlive the spawn info.
    if (!_possibleItemsCache) {
        std::vector<TemplateReference<ItemTemplate>> templates;
        // A missing choice still takes a slot, so indexes match the possibilities: A, missing, C
        // gives A, none, C. Without a list the result is empty.
        if (possibilities)
            for (const ModelPtr<ItemChance>& choice : possibilities.ModelsList())
                templates.push_back(choice ? choice->itemTemplate : nullptr);
        _possibleItemsCache = templates;
    }
    return _possibleItemsCache.items();
}

void ItemGroup::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(DisplayName, Items));
}

bool ItemGroup::Contains(const Item& item) const
{
    const auto* const kinds = Items.List();
    // Only the direct base model is compared. An item made from a listed kind is contained, but
    // the authored kind itself is not, because it is not runtime; a group without a list contains
    // nothing.
    return kinds && item.IsRuntime() && std::find(kinds->begin(), kinds->end(), *item.baseModel) != kinds->end();
}

std::vector<ModelPtr<ItemGroup>> ItemExtensions::GetGroups(const Item& item)
{
    auto groups = DB::Static().GetModels<ItemGroup>();
    // Erases from a local copy of the list and keeps the order of the remaining groups.
    std::erase_if(groups, [&](const ModelPtr<ItemGroup>& group) { return !group->Contains(item); });
    return groups;
}

void SummaryEntry::describe(Description& d)
{
    Model::describe(d);
    d.runtime(NAMED(displayName, icon, type, xp, value));
}

} // namespace nightlatch
