/*
 * Adds the controllers and helpers of this folder to the type registry that the caller passes in.
 * The list is kept by hand: including a header registers nothing, so a new class must also be
 * named in one of the add calls.
 */
#include "Game/Controllers/Interactions/RegisterTypes.h"

#include "Game/Controllers/Interactions/AutoCloseOpenableController.h"
#include "Game/Controllers/Interactions/ColorFill.h"
#include "Game/Controllers/Interactions/EnterableInteractableController.h"
#include "Game/Controllers/Interactions/FrameInteractables.h"
#include "Game/Controllers/Interactions/GateInteractableController.h"
#include "Game/Controllers/Interactions/HidingInteractableController.h"
#include "Game/Controllers/Interactions/HidingSpotCameraController.h"
#include "Game/Controllers/Interactions/InteractableSensorable.h"
#include "Game/Controllers/Interactions/LatchInteractable.h"
#include "Game/Controllers/Interactions/OpenableInteractableController.h"
#include "Game/Controllers/Interactions/OpenableVisualElementController.h"
#include "Game/Controllers/Interactions/OutlineSelectionProvider.h"
#include "Game/Controllers/Interactions/TrainingStationInteractableController.h"
#include "Game/Controllers/Interactions/UsableInteractable.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterInteractionControllers(Types& types)
{
    types.add<InteractableSensorable, OutlineSelectionProvider, ColorFill>();
    // The door controller keeps a Ref to an OpenableVisualElementController, its view.
    types.add<OpenableInteractableController, OpenableVisualElementController, AutoCloseOpenableController>();
    types.add<EnterableInteractableController, HidingInteractableController, HidingSpotCameraController>();
    types.add<LatchInteractable, UsableInteractable>();
    // No include above bears the name of NPCInteractableController or
    // ComputerInteractableController: their declarations come in through another of those headers,
    // so check for them before removing one.
    types.add<NPCInteractableController, ComputerInteractableController, GateInteractableController,
              TrainingStationInteractableController>();
}

} // namespace nightlatch
