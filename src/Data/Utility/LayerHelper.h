#pragma once

#include "Utils/Engine.h"
#include "engine/scene/layers.h"

namespace engine {
class Object;
}

namespace nightlatch {

/// The layers that the game asks for by name, and what its rays hit.
struct LayerHelper
{
    static constexpr int IgnoreRaycast = layerNamed("No Raycast");
    static constexpr int FirstPersonStackLayer = layerNamed("First Person Stack"); // what the hands hold
    static constexpr int InteractablesLayer = layerNamed("Interactables");
    static constexpr int CarTriggerLayer = layerNamed("Car Trigger");
    static constexpr int SmallItemsLayer = layerNamed("SmallItems");
    static constexpr int PlayerOnlyLayer = layerNamed("PlayerOnly");
    static constexpr int InteractableSensorLayer = layerNamed("InteractableSensor");
    static constexpr int InteractablesNPCOnlyLayer = layerNamed("InteractablesNPCOnly");
    static constexpr int NPColliderLayer = layerNamed("NPC Collider");

    // Things under the pointer, things to use, and places to put something down
    static constexpr LayerMask Clickable3DRaycastLayerMask = ~layers({"No Raycast"});
    static constexpr LayerMask InteractablesLayerMask =
        Clickable3DRaycastLayerMask & ~layers({"First Person Stack", "Car Trigger", "InteractableSensor",
                                               "NPC Openable", "InteractablesNPCOnly", "Traps"});
    static constexpr LayerMask DropRaycastLayerMask =
        Clickable3DRaycastLayerMask &
        ~layers({"First Person Stack", "Car Trigger", "InteractableSensor", "NPC Openable", "Traps"});
    static constexpr LayerMask DropRaycastOpenableLayerMask = layers({"Interactables"});

    // What is in the way of somebody who looks at the player, at his car, or at things
    static constexpr LayerMask NPCPlayerLinecasttMask =
        Clickable3DRaycastLayerMask & ~layers({"First Person Stack", "Car Trigger", "NPC Openable", "NPC", "PlayerOnly",
                                               "InteractableSensor", "NPC Collider", "Traps"});
    static constexpr LayerMask NPCPlayerCarLinecastMask =
        Clickable3DRaycastLayerMask & ~layers({"First Person Stack", "Interactables", "NPC Openable", "NPC",
                                               "PlayerOnly", "InteractableSensor", "NPC Collider", "Traps"});
    static constexpr LayerMask NPCInteractablesLinecasttMask = NPCPlayerLinecasttMask;
    static constexpr LayerMask PoliceCarLinecastMask =
        Clickable3DRaycastLayerMask & ~layers({"First Person Stack", "Car Trigger", "Interactables", "NPC Openable",
                                               "NPC", "PlayerOnly", "InteractableSensor", "Traps"});

    // Shows an object, with all that is drawn below it, on another layer for a while. Clearing gives back the layers
    // from before the first override, also to parts that have been moved elsewhere since.
    static void SetRenderLayerOverride(const Object& object, int layer);
    static void ClearRenderLayerOverride(const Object& object);
};

} // namespace nightlatch
