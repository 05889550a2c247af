/*
 * Names the game's layers and lends drawn parts another layer for a while. Setting and clearing an
 * override share one list, which remembers for each part its first layer and the object it was
 * overridden through.
 */
#include "Data/Utility/LayerHelper.h"

#include "engine/core/runtime.h"
#include "engine/render/drawn.h"

namespace nightlatch {

namespace {

struct Overrides
{
    struct Entry
    {
        Ref<const Object> held;
        Ref<Object> drawn;
        int originalLayer;
    };
    std::vector<Entry> entries;
};

} // namespace

void LayerHelper::NameLayers()
{
    auto& names = the<LayerNames>();
    names[InteractablesLayer] = "Interactables";
    names[CarTriggerLayer] = "Car Trigger";
    names[UILayer] = "UI";
    names[SmallItemsLayer] = "SmallItems";
    names[PlayerOnlyLayer] = "PlayerOnly";
    names[InteractableSensorLayer] = "InteractableSensor";
    names[InteractablesNPCOnlyLayer] = "InteractablesNPCOnly";
    names[NPColliderLayer] = "NPC Collider";
    names[NPCOpenableLayer] = "NPC Openable";
    names[NPCLayer] = "NPC";
    names[TrapsLayer] = "Traps";
    names[GivesWayLayer] = "Gives Way";
}

void LayerHelper::SetRenderLayerOverride(const Object& object, int layer)
{
    auto& entries = the<Overrides>().entries;
    std::erase_if(entries, [](const auto& entry) { return !entry.drawn; });
    for (const Drawn* const part : object.allBelow<Drawn>(true)) {
        Object& drawn = part->object();
        // A part already listed keeps its entry: one that goes from layer 3 to 1 and then to 5
        // still gets 3 back.
        if (std::ranges::none_of(entries, [&](const auto& entry) { return entry.drawn == &drawn; }))
            entries.push_back({&object, &drawn, drawn.layer});
        drawn.layer = layer;
    }
}

void LayerHelper::ClearRenderLayerOverride(const Object& object)
{
    std::erase_if(the<Overrides>().entries, [&](const Overrides::Entry& entry) {
        if (!entry.drawn)
            return true;
        // An entry stays only while its holder exists, is another object, and the part is not
        // below the one being cleared. Parts whose holder is gone are therefore restored by
        // whichever clearing comes next.
        if (entry.held && entry.held != &object && !entry.drawn->isBelow(object))
            return false;
        entry.drawn->layer = entry.originalLayer;
        return true;
    });
}

} // namespace nightlatch
