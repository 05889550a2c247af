#pragma once

#include "Data/Intel/IntelState.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"

namespace nightlatch {

class ForumUser;
class GameOverrideTemplate;
class House;
class ItemSpawnInfo;
class Resource;

/// A piece of information about a house, sold on the forum. It is active, and has its effect, while the player's copy
/// is purchased, toggled on and in the state Normal.
class Intel : public Model
{
public:
    ModelReference<House> house;
    ModelReference<ForumUser> author;
    LocalizedThing title;
    LocalizedThing lockedDescription; // before it is bought
    LocalizedThing description;
    ModelReference<Resource> price;
    ListTemplateReference<GameOverrideTemplate> overrides; // what it changes while it is active
    Property<int> overrideOrder;
    ModelReference<Intel> requiredIntel; // to be bought first: this one is its upgrade
    Property<bool> isSkillSwap;          // read by no rule

    Property<IntelState> state;
    Property<bool> purchased;
    Property<bool> isNew = true;
    Property<bool> isToggled = true;

    void describe(Description& d);

    ModelPtr<Resource> Price() const { return price.Model(); }
    ModelPtr<ForumUser> Author() const { return author.Model(); }

    /// The intel that requires this one, or none.
    ModelPtr<Intel> GetUpgradeIntel();
    /// The place for an item that it is about, or none.
    ModelPtr<ItemSpawnInfo> GetRelatedItemSpawnInfo();

private:
    Intel& Authored();

    // Of the authored intel only; found once.
    ModelReference<Intel> _cachedPreviousIntel = nullptr;
    ModelReference<ItemSpawnInfo> _cachedItemSpawnInfo = nullptr;
};

} // namespace nightlatch
