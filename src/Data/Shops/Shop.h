#pragma once

#include "Data/Shops/RewardEnums.h"
#include "Data/Shops/ShopEnums.h"
#include "Database/Model.h"

namespace nightlatch {

class Item;
class MissionNew;
class Resource;
class ShopItemTemplate;
class SkillTemplate;

/// Where items are bought or sold, with its goods.
class Shop : public Model
{
public:
    ListTemplateReference<ShopItemTemplate> items;

    void describe(Description& d);
    std::vector<ModelPtr<ShopItemTemplate>> Items() const;

    /// Those of the shop with this name. Where there is none, it throws the error.
    static std::vector<ModelPtr<ShopItemTemplate>> ItemsOf(const char* shop, const char* error);
};

/// An item on sale, or one that a shop buys.
class ShopItemTemplate : public Template<Item>
{
public:
    ModelReference<Resource> price;
    Property<int> itemCount = 1; // that one purchase gives
    Property<int> orderInShop;   // the lowest comes first
    Property<bool> isSinglePurchase;
    std::string IAPKey; // the store's name for it when it costs real money
    // A purchase may give so much of a resource instead of the item.
    nightlatch::RewardType RewardType = nightlatch::RewardType::Item;
    nightlatch::ResourceType ResourceType = nightlatch::ResourceType::SkillTokens;

    // What the player needs to buy it.
    TemplateReference<SkillTemplate> requiredSkill;
    Property<int> requiredPlayerLevel;
    ModelReference<MissionNew> requiredMission;
    ModelReference<nightlatch::Item> requiredItem;

    Property<ShopItemSource> ShopSource; // where it is shown

    void describe(Description& d);

    ModelPtr<nightlatch::Item> Item() const { return baseModel.Model(); }
    ModelPtr<Resource> Price() const { return price.Model(); }
    bool IsIAP() const { return !IAPKey.empty(); }
};

} // namespace nightlatch
