#include "Game/UI/HUD/TouchInputUIController.h"

#include "Data/Interactions/InteractionInfo.h"
#include "Data/Interactions/InteractionName.h"
#include "Data/Items/Item.h"
#include "Data/Skills/Skill.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "engine/scene/object.h"
#include "engine/ui/text.h"

namespace nightlatch {

namespace {

/// What can be done, or what is missing to do it. It takes no skill to move a door that is not locked.
std::string HintOf(const InteractionInfo& info)
{
    const auto& needs = info.skillRequirement;
    const ModelPtr<SkillTemplate> skill = needs ? needs->skill.Model() : nullptr;
    const bool isUnlocked =
        info.description == InteractionName::TapToOpen || info.description == InteractionName::TapToClose;
    if (skill && !isUnlocked) {
        if (!needs->skillRequirementMet)
            return LocalizedThing(needs->learnText).SetParam("value", skill->SkillName());
        const ModelPtr<Item> missing = !needs->usableItemRequirementMet     ? skill->UsableItem()
                                       : !needs->requiredItemRequirementMet ? skill->RequiredItem()
                                                                            : nullptr;
        if (missing)
            return LocalizedThing(needs->getText).SetParam("value", missing->displayName);
    }
    return info.description;
}

} // namespace

void TouchInputUIController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(interactionRaycastDot, interactionRaycastText, interactionTapInfo, interactionTapInfoText));
}

void TouchInputUIController::onStarted()
{
    if (interactionManager)
        interactionManager->CurrentInfo().observe(*this,
                                                  [this](const InteractionInfo& info) { UpdateInteractionView(info); });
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

    const std::string hint = isAny ? HintOf(info) : "";
    interactionTapInfoText->text = hint;
    interactionTapInfo->setActive(!name.empty() || !hint.empty());
}

} // namespace nightlatch
