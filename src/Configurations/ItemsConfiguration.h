#pragma once

#include "Data/Items/ItemEnums.h"
#include "Data/Shops/RewardEnums.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/ModelReference.h"
#include "Game.Common/AbstractGameConfiguration.h"
#include "engine/core/values.h"

namespace nightlatch {

class Item;
class Resource;

/// How items and prices are shown, and what kinds of tools there are.
class ItemsConfiguration : public AbstractGameConfiguration
{
public:
    std::map<ResourceType, SpriteRef> ResourceIcons;
    std::map<ItemWeightType, LocalizedThing> WeightLocalizations;
    std::map<ResourceType, Color> TitleBarColorsByResources;
    std::map<ToolType, ModelReference<Item>> UsableBaseItems; // the item that is used up
    std::vector<ToolType> UsableTools;                        // are used up
    std::vector<ToolType> PremiumTools;
    std::vector<ToolType> BackpackVisibleTools; // in this order

    /// "<sprite name=cash> 1,200"
    std::string ResourceText(const Resource& resource) const;
    /// Throws std::out_of_range for None.
    std::string SpriteTagForResource(ResourceType type) const;
    /// None for a tool that has no item. Throws std::invalid_argument for one that is not used up.
    ModelPtr<Item> GetUsableBaseItem(ToolType tool) const;

    void describe(Description& d);
};

} // namespace nightlatch
