/*
 * Shows what the player can interact with: a dot while there is nothing, otherwise a caption and a
 * hint. The view is redrawn as a whole from the interaction info that it observes.
 */
#include "Game/Controllers/UI/TouchInputUIController.h"

#include "Data/Interactions/InteractionInfo.h"
#include "Data/Skills/Skill.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "engine/scene/object.h"
#include "engine/ui/text.h"

namespace nightlatch {

void TouchInputUIController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(interactionRaycastDot, interactionRaycastText, interactionTapInfo, interactionTapInfoText));
}

void RegisterUIControllers(Types& types)
{
    types.add<TouchInputUIController>();
}

void TouchInputUIController::onStarted()
{
    // Without a manager there is nothing to observe, so the view is drawn once from a default
    // info.
    if (interactionManager)
        interactionManager->CurrentInfo().observe(*this, [this](const InteractionInfo& info) { UpdateInteractionView(info); });
    else
        UpdateInteractionView({});
}

void TouchInputUIController::UpdateInteractionView(const InteractionInfo& info)
{
    const bool isAny = info.state != InteractionState::None;
    interactionRaycastDot->setActive(!isAny);
    const std::string name = isAny ? info.caption.GetLocalizedString() : "";
    interactionRaycastText->text = name;
    interactionRaycastText->object().setActive(!name.empty());

    std::string hint = isAny ? info.description.GetLocalizedString() : "";
    // A skill that is still lacking replaces the description with how to learn it. If the
    // requirement is met, or its skill can't be resolved, the description stays.
    if (const auto& needs = info.skillRequirement; isAny && needs) {
        const ModelPtr<SkillTemplate> skill = needs->skill.Model();
        if (skill && !needs->skillRequirementMet)
            hint = LocalizedThing(needs->learnText).SetParam("value", skill->SkillName()).GetLocalizedString();
    }
    interactionTapInfoText->text = hint;
    interactionTapInfo->setActive(!name.empty() || !hint.empty());
}

} // namespace nightlatch
