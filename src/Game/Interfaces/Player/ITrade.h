#pragma once

#include "Data/Shops/RewardEnums.h"
#include "Database/ModelPtr.h"
#include "Utils/Engine.h"
#include "engine/core/owner.h"

#include <functional>
#include <string>

namespace nightlatch {

class Generic;
class Item;
class LiveOpsCounter;
class RuzuvOdaOffer;
class ShopItemTemplate;
class SkillTemplate;

/// What the player has to get before a shop sells him something.
enum class ShopItemNeed { Nothing, Skill, Item, Level };

/// Where all trades are decided: what the player sells, buys, pays for, learns and claims. Each answers whether it has
/// happened. It happens whole, and is saved when it has; or not at all, and he is told why.
class ITrade
{
public:
    virtual ~ITrade() = default;

    // Out of his possession. False when that very thing, not only one like it, is not there.
    virtual bool Take(Item& item) = 0;    // one of them, from backpack, trunk or locker
    virtual bool TakeOut(Item& item) = 0; // as it is, from trunk or locker

    // He sells.
    /// What he would give: the very thing that is offered if he has it, for each has its own price, or else one like
    /// it.
    virtual ModelPtr<Item> ItemToSell(const ShopItemTemplate& goods) const = 0;
    /// In the shop that shows these goods. Nobody buys none.
    virtual bool Sell(const ShopItemTemplate& goods, const ModelPtr<Item>& item) = 0;
    virtual bool Sell(RuzuvOdaOffer& request) = 0;

    // He buys.
    virtual ShopItemNeed NeedOf(const ShopItemTemplate& goods) const = 0;
    virtual bool IsBought(const ShopItemTemplate& goods) const = 0; // and sold to nobody twice
    /// One pack, in the shop that shows these goods. What costs real money has not happened yet when this returns.
    virtual bool Buy(ShopItemTemplate& goods) = 0;
    virtual bool CanPay(const ShopItemTemplate& goods, int packs) = 0;
    virtual bool BuyPacks(ShopItemTemplate& goods, int packs) = 0;
    /// Anything else: `deed` gives him what he pays for. `origin` and `source` are as those of IPlayerResourcesManager.
    virtual bool Pay(ResourceType type, int price, const std::string& origin, const std::string& source,
                     const std::function<void()>& deed) = 0;
    /// He watches an advertisement instead. Nothing happens when there is none, when he closes it too early, or when
    /// `owner` has ended.
    virtual void WatchAd(const Owner& owner, std::function<void()> deed) = 0;

    // He learns.
    virtual bool KnowsWhatItTakes(const SkillTemplate& skill) const = 0; // the lesson before it
    /// Asks for nothing but the price.
    virtual bool Learn(SkillTemplate& skill, bool isFree = false) = 0;

    // He claims the points for what he has done.
    virtual bool Claim(Generic& mission) = 0;
    virtual bool Claim(LiveOpsCounter& goal) = 0;
};

} // namespace nightlatch
