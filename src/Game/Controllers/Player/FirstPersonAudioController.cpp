/*
 * Decides which footsteps the player makes, and when. What he holds selects a set of three sounds,
 * whenever the item in use changes; his state and speed select the gait in every update. Both are
 * handed to the FootstepAudioController, which must be on the object before the start.
 */
#include "Game/Controllers/Player/FirstPersonAudioController.h"

#include "Configurations/WorldConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Variables/Global.h"
#include "Game/Controllers/Audio/FootstepAudioController.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "engine/scene/object.h"

namespace nightlatch {

void FirstPersonAudioController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
}

void FirstPersonAudioController::onStarted()
{
    // Found before the subscription, because ChooseSounds uses it without a check.
    _controller = find<FootstepAudioController>();
    _itemManager->CurrentlyInUse().observe(
        *this, [this](const Ref<IItemController>& inHands) { ChooseSounds(inHands.get()); });
}

void FirstPersonAudioController::ChooseSounds(const IItemController* inHands)
{
    // Empty hands give no item, and so the ordinary steps.
    const ModelPtr<Item> item = inHands ? inHands->Model() : nullptr;
    const WorldConfiguration& sounds = *_worldConfiguration;
    // Among the tools just the CowBar counts as heavy; the others sound like empty hands.
    if (item && (item->type.get() == ItemType::PickableLarge ||
                 (item->type.get() == ItemType::Tool && item->toolType.get() == ToolType::CowBar)))
        _controller->SetAudio(sounds.PlayerFootstepCrouchItem.Model(), sounds.PlayerFootstepNormalItem.Model(),
                              sounds.PlayerFootstepSprintItem.Model());
    else
        _controller->SetAudio(sounds.PlayerFootstepCrouch.Model(), sounds.PlayerFootstepNormal.Model(),
                              sounds.PlayerFootstepSprint.Model());
}

void FirstPersonAudioController::onUpdate()
{
    using State = FootstepAudioController::State;
    // The ratio is measured against his fastest speed: with 4 for walking and 6 for sprinting, a
    // stick pushed by 0.1 gives 0.07, which is still silent.
    if (Global().PlayerState.get() != PlayerState::Normal || _playerController->GetCurrentMoveSpeedRatio() < 0.1f) {
        _controller->AudioState = State::None;
        return;
    }
    switch (Global().PlayerMovementState.get()) {
    case PlayerMovementState::Sprinting:
        _controller->AudioState = State::Run;
        break;
    case PlayerMovementState::Crouching:
        _controller->AudioState = State::Crouch;
        break;
    case PlayerMovementState::Normal:
        _controller->AudioState = State::Walk;
        break;
    // Leaves the gait as the last update set it.
    case PlayerMovementState::Freeze:
        break;
    }
}

} // namespace nightlatch
