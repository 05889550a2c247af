/*
 * Passes the scene controllers of this folder to the type registry that the caller supplies, and
 * keeps no state of its own.
 */
#include "Game/Controllers/Scene/RegisterTypes.h"

#include "Game/Controllers/Scene/Activators.h"
#include "Game/Controllers/Scene/AnimatedSpring.h"
#include "Game/Controllers/Scene/CameraSettings.h"
#include "Game/Controllers/Scene/CompositeCollider.h"
#include "Game/Controllers/Scene/DestructableRigidbody.h"
#include "Game/Controllers/Scene/HomeLights.h"
#include "Game/Controllers/Scene/InteriorAsyncLoader.h"
#include "Game/Controllers/Scene/LookAtMainCamera.h"
#include "Game/Controllers/Scene/SceneInitializers.h"
#include "Game/Controllers/Scene/SimplePrefabSpawner.h"
#include "Game/Controllers/Scene/SkyClock.h"
#include "Game/Controllers/Scene/VolumeEventTrigger.h"
#include "Game/Controllers/Scene/WallClock.h"

namespace nightlatch {

void RegisterSceneControllers(Types& types)
{
    // A new controller needs both its header above and its name in one of these lists, as an
    // include alone registers nothing.
    types.add<AnimatedSpring, CameraFromSettingsApplier, CameraLayerMaskCulling, CompositeCollider,
              DelayedArchitectureActivator>();
    types.add<DestructableRigidbody, InteriorAsyncLoader, SimpleObjectActivator, SimplePrefabSpawner, SkyClock>();
    // One header can bring several types: the first three here come from SceneInitializers.h.
    types.add<MapSceneInitializer, HideoutSceneInitializer, HideoutOptimizationFlags, HomeLights, WallClock>();
    types.add<LookAtMainCamera, VolumeEventTrigger>();
}

} // namespace nightlatch
