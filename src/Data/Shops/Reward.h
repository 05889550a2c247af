#pragma once

#include "Data/Shops/RewardEnums.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"

namespace nightlatch {

class ItemTemplate;
class RewardTemplate;

/// Something that the player is given, or may be.
class Reward : public Model
{
public:
    Property<RewardType> Type;

    Property<RewardState> state = RewardState::Locked;

    void describe(Description& d);

    /// What it is; none for an authored reward.
    ModelPtr<RewardTemplate> Template() const;
};

class RewardTemplate : public Template<Reward>
{
public:
    TemplateReference<ItemTemplate> item; // of an item reward
    Property<ResourceType> resource;      // of a resource reward
    Property<int> amount;                 // of the resource
    Property<std::int64_t> pointsNeeded;  // read by no rule: a PointsReward has its own
    SpriteRef rewardImage;                // no card shows it: they take the icon of the resource or item
    LocalizedThing localizedDescription;  // an item shows its own instead

    void describe(Description& d);

    ModelPtr<nightlatch::Reward> Reward() const { return baseModel.Model(); }
    /// Of the resource or the item. "NULL" for an item that is not found.
    LocalizedThing Name() const;
};

} // namespace nightlatch
