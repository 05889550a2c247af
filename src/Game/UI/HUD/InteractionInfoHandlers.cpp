/*
 * Fills the small panels that explain what the player aims at or stands near. The two Bind methods
 * take a ready description, write the labels and switch their objects on or off; neither keeps the
 * description, so a change needs another call. The button handler instead follows the interaction
 * manager's list by itself.
 */
#include "Game/UI/HUD/InteractionInfoHandlers.h"

#include "Configurations/ItemsConfiguration.h"
#include "Data/Interactions/InteractionInfo.h"
#include "Data/Items/Item.h"
#include "Data/Skills/Skill.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "engine/core/formats.h"
#include "engine/scene/object.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_controls.h"

namespace nightlatch {

void RequirementsInfoHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(
        NAMED(skillRequirementObject, skillRequiredItemObject, skillDescriptionFullText, skillRequiredItemFullText));
}

void RequirementsInfoHandler::Bind(const SkillRequirement& requirement)
{
    const ModelPtr<SkillTemplate> skill = requirement.skill.Model();
    skillRequirementObject->setActive(!requirement.skillRequirementMet);
    skillDescriptionFullText->text = LocalizedThing(requirement.learnText).SetParam("value", skill->SkillName());

    std::string missing; // all of it: nobody buys a cable to learn that he lacks a laptop
    const auto add = [&](const ModelPtr<Item>& item) {
        // A null item adds nothing, so a skill without one leaves the list empty and the object
        // hidden. Two names are joined with a comma, as in "laptop, cable".
        if (item)
            missing += (missing.empty() ? "" : ", ") + item->displayName.GetLocalizedString();
    };
    if (!requirement.requiredItemRequirementMet)
        add(skill->RequiredItem());
    if (!requirement.usableItemRequirementMet)
        add(skill->UsableItem());
    skillRequiredItemObject->setActive(!missing.empty());
    if (!missing.empty())
        skillRequiredItemFullText->text = LocalizedThing(requirement.getText).SetParam("value", missing);
}

void ValueInfoHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(weightFullText, experienceFullText, priceFullText));
}

void ValueInfoHandler::Bind(const ValueInfo& info)
{
    const auto show = [](const Ref<Text>& label, bool isShown, const std::string& text) {
        label->object().parent()->setActive(isShown);
        label->text = text;
    };
    const auto weight = _itemsConfiguration->WeightLocalizations.find(info.weight);
    // The iterator may be the end of the map, so it is read only where hasWeight holds. None hides
    // the label even if the map has a text for it.
    const bool hasWeight =
        info.weight != ItemWeightType::None && weight != _itemsConfiguration->WeightLocalizations.end();
    show(weightFullText, hasWeight, hasWeight ? weight->second.GetLocalizedString() : "");
    // 25 gives "+25xp"; 0 or less hides the label together with its parent.
    show(experienceFullText, info.experience > 0, "+" + std::to_string(info.experience) + "xp");
    show(priceFullText, info.price > 0, "$" + numberText(info.price));
}

void PlayerInteractorUIHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(interactionButton, buttonText));
}

void PlayerInteractorUIHandler::onStarted()
{
    const auto& near = _interactionManager->Interactables();
    const auto show = [this, &near](std::size_t count) {
        interactionButton->setVisible(count > 0);
        // front() needs an item, so an empty list leaves the old caption standing on a button that
        // is hidden by then.
        if (buttonText && count > 0)
            buttonText->text = near.items().front()->GetInteractionInfo().caption;
    };
    // Called once by hand for what is within reach already.
    show(near.size());
    near.onCountChange(*this, show);
}

} // namespace nightlatch
