#pragma once

#include "Data/Skills/SkillEnums.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"

namespace nightlatch {

class Item;

/// Something that the player can learn, level by level. A skill that he has learned is made from an authored one.
class Skill : public Model
{
public:
    LocalizedThing displayName, description;
    SpriteRef icon;
    Property<SkillCategory> category;
    ModelReference<Item> requiredItem; // without which the skill is no use
    ModelReference<Item> usableItem;   // which it uses up

    Property<int> level;

    void describe(Description& d);
};

/// A level of a skill, and what it takes to learn it.
class SkillTemplate : public Template<Skill>
{
public:
    int startLevel = 0;
    int baseRequiredSkillTokens = 0;
    int baseRequiredPlayerLevel = 0;
    TemplateReference<SkillTemplate> requiredSkill; // to be learned first

    void describe(Description& d);

    // Of the skill itself.
    ModelPtr<Skill> BaseSkill() const { return baseModel.Model(); }
    SkillCategory Category() const { return BaseSkill()->category.get(); }
    ModelPtr<Item> UsableItem() const;
    ModelPtr<Item> RequiredItem() const;
    /// "Lockpicking lvl 2"
    std::string SkillName() const;
};

} // namespace nightlatch
