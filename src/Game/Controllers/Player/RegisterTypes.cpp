/*
 * Adds the player's controllers to the type registry that the caller passes in, in a few batches.
 * It keeps nothing itself, so a controller added to this folder needs its header included above
 * and its name in one of the batches.
 */
#include "Game/Controllers/Player/RegisterTypes.h"

#include "Game/Controllers/Player/ConstantNoiseEmitter.h"
#include "Game/Controllers/Player/ControllerInputProvider.h"
#include "Game/Controllers/Player/FirstPersonAudioController.h"
#include "Game/Controllers/Player/FirstPersonController.h"
#include "Game/Controllers/Player/FirstPersonHandsController.h"
#include "Game/Controllers/Player/FlashlightController.h"
#include "Game/Controllers/Player/MappedInputController.h"
#include "Game/Controllers/Player/PlayerConeMinimapBlipController.h"
#include "Game/Controllers/Player/PlayerInteractorController.h"
#include "Game/Controllers/Player/PlayerLightsToggler.h"
#include "Game/Controllers/Player/PlayerNoiseEmitter.h"

namespace nightlatch {

void RegisterPlayerControllers(Types& types)
{
    // BasicRigidBodyPush here and IdleMotion below have no include of their own name; they come in
    // with the other headers.
    types.add<BasicRigidBodyPush, ConstantNoiseEmitter, ControllerInputProvider, FirstPersonAudioController>();
    types.add<FirstPersonController, FirstPersonHandsController, FlashlightController, IdleMotion>();
    types.add<MappedInputController, PlayerConeMinimapBlipController, PlayerInteractorController>();
    types.add<PlayerLightsToggler, PlayerNoiseEmitter>();
}

} // namespace nightlatch
