#pragma once

#include "Data/Interactions/InteractionInfo.h"

namespace nightlatch {

class IItemManager;
class Item;

// What the prompt for an item says in any case: its name, and what it weighs and brings to him who takes it or smashes
// it.
InteractionInfo PromptOf(const Item& item, const IItemManager& hands);
/// For what has lost its item.
InteractionInfo PromptOfNothing();

/// Money is taken all the same.
bool IsForCrowbar(const Item& item, const IItemManager& hands);
bool IsLarge(const Item& item);
/// Something large leaves no hand free.
bool AreHandsFull(const IItemManager& hands);

} // namespace nightlatch
