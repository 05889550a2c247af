#pragma once

#include "Game/Controllers/Interactions/InteractableController.h"
#include "engine/scene/authored_event.h"

namespace nightlatch {

/// Lets the player use a simple thing that has no part in the burglary: a radio, the door of his own room. Its designer
/// says what happens.
class UsableInteractable final : public InteractableController
{
public:
    AuthoredEvent onUse;

    InteractionType GetInteractionType() const override { return InteractionType::None; }
    InteractionInfo GetInteractionInfo() override { return InteractionInfo::Enabled(icon, description, caption); }
    void OnInteract() override { onUse.invoke(); }
    void describe(Description& d);

private:
    InteractionIcon icon = InteractionIcon::Open;
    LocalizedThing description = "Interaction.tap_to_use";
    LocalizedThing caption; // what it is, or who
};

} // namespace nightlatch
