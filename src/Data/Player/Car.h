#pragma once

#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"

namespace nightlatch {

class AudioModel;
class Item;
class NoiseTemplate;

/// What the player drives, with the loot in its trunk.
class Car : public Model
{
public:
    LocalizedThing displayName;
    AssetReference prefab; // the object in a scene
    SpriteRef icon;
    Property<int> capacity; // items that the trunk holds
    TemplateReference<NoiseTemplate> engineNoise, enterNoise, exitNoise, trunkNoise;
    ModelReference<AudioModel> engineIdleAudio, engineGasAudio, engineBreakAudio;

    PropertyList<ModelReference<Item>> trunkItems;

    void describe(Description& d);
};

} // namespace nightlatch
