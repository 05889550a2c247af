/*
 * Builds the part of an item's prompt that does not depend on the action offered, and answers the
 * questions about hands and crowbar that the prompt and the tap must agree on. It keeps no state
 * and reads the item and the hands anew at each call.
 */
#include "Game/Controllers/Items/ItemPrompt.h"

#include "Configurations/ModelEx.h"
#include "Data/Items/Item.h"
#include "Data/Variables/Global.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"

namespace nightlatch {

InteractionInfo PromptOf(const Item& item, const IItemManager& hands)
{
    InteractionInfo info;
    info.WithCaption(item.displayName);
    if (item.isFake.get())
        info.WithCaption(LocalizedThing::MakeCustom(item.displayName.GetLocalizedString() + " (" +
                                                    LocalizedThing("Item.fake").GetLocalizedString() + ")"));
    const bool staysHere =
        item.missingState.get() != ItemMissingState::Unset || item.replaceState.get() == ItemReplaceState::PlacedAsFake;
    if (item.isTrash.get() || staysHere)
        return info; // it brings nothing
    // Experience counts once, and not at all in the hideout. An item with experience 10 and price
    // 50 shows both when taken, but only the 10 under the crowbar. Once interacted with, it shows
    // 0 and 50, or under the crowbar no values.
    const bool isHis = item.wasInteractedWith.get() || Global().CurrentGameState.get() == GameState::Hideout;
    const int experience = isHis ? 0 : item.experience.get();
    if (!IsForCrowbar(item, hands))
        info.WithValueInfo({ModelEx::GetWeightType(item), experience, item.price.get()});
    else if (experience > 0)
        info.WithValueInfo({.experience = experience});
    return info;
}

InteractionInfo PromptOfNothing()
{
    return InteractionInfo::Disabled(InteractionIcon::None, LocalizedThing::MakeCustom("EXCEPTION"),
                                     LocalizedThing::MakeCustom("UNKNOWN MODEL"));
}

bool IsForCrowbar(const Item& item, const IItemManager& hands)
{
    return hands.CurrentlyInUseTool().get() == ToolType::CowBar && item.type.get() != ItemType::Money;
}

bool IsLarge(const Item& item)
{
    return item.type.get() == ItemType::PickableLarge;
}

bool AreHandsFull(const IItemManager& hands)
{
    // Nothing may be held, or a controller without a model; both count as free hands.
    const Ref<IItemController> held = hands.CurrentlyInUse().get();
    return held && held->Model() && IsLarge(*held->Model());
}

} // namespace nightlatch
