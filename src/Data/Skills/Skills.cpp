/*
 * Tells the description which fields of skills, their templates and number requirements are
 * authored and which are saved. The getters of a template read through to its base skill, so they
 * need one to be set.
 */
#include "Data/Items/Item.h"
#include "Data/Skills/NumberRequirement.h"
#include "Data/Skills/Skill.h"
#include "Database/Attributes.h"

namespace nightlatch {

void Skill::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(displayName, description, icon, category, requiredItem, usableItem));
    // Of a skill's own fields only the level is saved; the others are authored.
    d.saved(NAMED(level));
}

void SkillTemplate::describe(Description& d)
{
    Template::describe(d);
    d.authored(NAMED(startLevel)).mark(Transfer{"level"});
    d.authored(NAMED(baseRequiredSkillTokens, baseRequiredPlayerLevel, requiredSkill));
    d.computed<&SkillTemplate::BaseSkill, &SkillTemplate::Category, &SkillTemplate::UsableItem,
               &SkillTemplate::RequiredItem, &SkillTemplate::SkillName>();
}

ModelPtr<Item> SkillTemplate::UsableItem() const
{
    return BaseSkill()->usableItem.Model();
}

ModelPtr<Item> SkillTemplate::RequiredItem() const
{
    return BaseSkill()->requiredItem.Model();
}

std::string SkillTemplate::SkillName() const
{
    // The level shown is the template's startLevel, not the current level of a learned skill.
    return LocalizedThing("Skill.with_level").SetParam("name", BaseSkill()->displayName).SetParam("level", startLevel);
}

void NumberRequirement::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(Source, Amount, Type));
}

} // namespace nightlatch
