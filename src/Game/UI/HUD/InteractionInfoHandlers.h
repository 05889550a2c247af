#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace engine {
class Text;
}

namespace nightlatch {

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

} // namespace nightlatch
