/*
 * Gives a door a second place to tap, from which its lock opens without a skill, and otherwise
 * passes prompt, model and tap on to the door above.
 */
#include "Game/Controllers/Interactions/LatchInteractable.h"

#include "Data/Interactions/InteractionName.h"
#include "Data/World/Openable.h"
#include "Game/Controllers/Interactions/OpenableInteractableController.h"
#include "engine/scene/object.h"

namespace nightlatch {

void LatchInteractable::onStarted()
{
    InteractableController::onStarted();
    _door = object().findAbove<OpenableInteractableController>();
}

ModelPtr<Model> LatchInteractable::GetDataModel() const
{
    return _door ? _door->GetDataModel() : nullptr;
}

bool LatchInteractable::IsLatched() const
{
    const ModelPtr<Openable> model = _door ? _door->Model() : nullptr;
    // With a crowbar in hand that may break the door, the tap goes to the door as it is.
    return model && model->isLocked.get() && !_door->IsOpen() && !_door->IsDuringAnimation() && !_door->CanBreak();
}

InteractionInfo LatchInteractable::GetInteractionInfo()
{
    if (IsLatched())
        return InteractionInfo::Enabled(InteractionIcon::Open, InteractionName::TapToOpen, _door->Model()->displayName);
    return _door ? _door->GetInteractionInfo() : InteractionInfo();
}

void LatchInteractable::OnInteract()
{
    if (!_door)
        return;
    // Must come first, or the door would go to Unlock() and ask for a skill.
    if (IsLatched())
        _door->Model()->isLocked.set(false);
    _door->OnInteract();
}

} // namespace nightlatch
