#pragma once

#include "Utils/Engine.h"
#include "engine/scene/layers.h"

namespace engine {
class Object;
}

namespace nightlatch {

/// The layers that the game tells apart, and what its rays hit.
struct LayerHelper
{
    static constexpr int IgnoreRaycast = unseenLayer;
    static constexpr int FirstPersonStackLayer = handLayer;
    static constexpr int InteractablesLayer = 3;
    static constexpr int CarTriggerLayer = 4;
    static constexpr int UILayer = 5;
    static constexpr int SmallItemsLayer = 6;
    static constexpr int PlayerOnlyLayer = 7;
    static constexpr int InteractableSensorLayer = 8;
    static constexpr int InteractablesNPCOnlyLayer = 9;
    static constexpr int NPColliderLayer = 10;
    static constexpr int NPCOpenableLayer = 11;
    static constexpr int NPCLayer = 12;
    static constexpr int TrapsLayer = 13;
    static constexpr int GivesWayLayer = 14; // what a car knocks over
    /// So that content can name them.
    static void NameLayers();

    // Things under the pointer, things to use, and places to put something down
    static constexpr LayerMask Clickable3DRaycastLayerMask = ~maskOf(IgnoreRaycast);
    static constexpr LayerMask InteractablesLayerMask =
        Clickable3DRaycastLayerMask & ~maskOf(FirstPersonStackLayer, CarTriggerLayer, InteractableSensorLayer,
                                              NPCOpenableLayer, InteractablesNPCOnlyLayer, TrapsLayer);
    static constexpr LayerMask DropRaycastLayerMask =
        Clickable3DRaycastLayerMask &
        ~maskOf(FirstPersonStackLayer, CarTriggerLayer, InteractableSensorLayer, NPCOpenableLayer, TrapsLayer);
    static constexpr LayerMask DropRaycastOpenableLayerMask = maskOf(InteractablesLayer);

    // What is in the way of somebody who looks at the player, at his car, or at things
    static constexpr LayerMask NPCPlayerLinecasttMask =
        Clickable3DRaycastLayerMask & ~maskOf(FirstPersonStackLayer, CarTriggerLayer, NPCOpenableLayer, NPCLayer,
                                              PlayerOnlyLayer, InteractableSensorLayer, NPColliderLayer, TrapsLayer);
    static constexpr LayerMask NPCPlayerCarLinecastMask =
        Clickable3DRaycastLayerMask & ~maskOf(FirstPersonStackLayer, InteractablesLayer, NPCOpenableLayer, NPCLayer,
                                              PlayerOnlyLayer, InteractableSensorLayer, NPColliderLayer, TrapsLayer);
    static constexpr LayerMask NPCInteractablesLinecasttMask = NPCPlayerLinecasttMask;
    static constexpr LayerMask PoliceCarLinecastMask =
        Clickable3DRaycastLayerMask & ~maskOf(FirstPersonStackLayer, CarTriggerLayer, InteractablesLayer,
                                              NPCOpenableLayer, NPCLayer, PlayerOnlyLayer, InteractableSensorLayer,
                                              TrapsLayer);

    // Shows an object, with all that is drawn below it, on another layer for a while. Clearing gives back the layers
    // from before the first override, also to parts that have been moved elsewhere since.
    static void SetRenderLayerOverride(const Object& object, int layer);
    static void ClearRenderLayerOverride(const Object& object);
};

} // namespace nightlatch
