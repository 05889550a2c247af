#pragma once

#include "Data/Items/ItemEnums.h"
#include "Data/Utility/StringName.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"
#include "engine/core/values.h"

namespace nightlatch {

class AudioModel;
class ItemSpawnInfo;
class NoiseTemplate;

/// Something to carry, steal, sell or use. An authored item is a kind, such as the crowbar; each crowbar that the
/// player or a house has is an item made from it, with its own price, count and weight.
class Item : public Model
{
public:
    LocalizedThing displayName;
    LocalizedThing localizedDescription;
    AssetReference prefab; // the object in a scene
    SpriteRef icon;
    Property<std::string> emoticon; // the inline picture that stands for it in texts
    Property<ItemType> type;
    Property<ToolType> toolType;
    int defaultWeight = 0;
    TemplateReference<NoiseTemplate> breakNoise;
    ModelReference<AudioModel> sfxPickup, sfxDrop;

    Property<std::string> customData; // of the graphs
    Property<int> price, experience;
    Property<int> count = 1;                      // in its stack
    Property<int> weight;                         // of one
    ModelReference<ItemSpawnInfo> SpawnpointInfo; // where it came from
    Property<bool> isFake;
    Property<bool> isTrashAlertable; // whether residents are alarmed when they see it as trash
    Property<bool> wasSoldOnRuzuvOda;
    Property<ItemInteractionLimit> interactionLimit;
    Property<ItemReplaceState> replaceState;

    // During one visit to a house.
    Property<bool> showOutline;
    StringName SpawnpointId;          // the spawn point it stands on
    Vec3i SpawnpointSourceHash;       // the one it came from
    Property<bool> wasInteractedWith; // taken or destroyed
    Property<bool> isTrash;
    Property<bool> npcTrashAlerted; // a resident has seen this trash
    Property<ItemMissingState> missingState;
    Property<bool> genericProcessed; // dropped from the backpack as a whole; read by graphs

    void describe(Description& d);

    /// Takes over what belongs to this visit, for an item that is split off a stack.
    void CopyRuntimeFrom(const Item& from);
};

/// How items of a kind are made, for one place or purpose: the same vase is worth more in a villa.
class ItemTemplate : public Template<Item>
{
public:
    Property<Vec2i> priceRange, experienceRange; // lowest and highest
    Property<ItemInteractionLimit> interactionLimit;
    Property<bool> isFake, isTrashAlertable;

    void describe(Description& d);
};

} // namespace nightlatch
