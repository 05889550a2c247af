#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace engine {
class Text;
class TouchButton;
} // namespace engine

namespace nightlatch {

class IInteractionManager;
class ItemsConfiguration;
struct SkillRequirement;
struct ValueInfo;

/// What the player still has to learn and to get for the thing that he aims at.
class RequirementsInfoHandler final : public ArchitectureBehaviour
{
public:
    void Bind(const SkillRequirement& requirement);
    void describe(Description& d);

private:
    Ref<Object> skillRequirementObject, skillRequiredItemObject;
    Ref<Text> skillDescriptionFullText, skillRequiredItemFullText;
};

/// What the item that he aims at weighs, and what it brings.
class ValueInfoHandler final : public ArchitectureBehaviour
{
public:
    void Bind(const ValueInfo& info);
    void describe(Description& d);

private:
    Inject<ItemsConfiguration> _itemsConfiguration;
    Ref<Text> weightFullText, experienceFullText, priceFullText; // each comes and goes with the object above it
};

/// A button that is there while something is within reach, with the name of that if there is a place for it.
class PlayerInteractorUIHandler final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<IInteractionManager> _interactionManager;
    Ref<TouchButton> interactionButton;
    Ref<Text> buttonText;
};

} // namespace nightlatch
