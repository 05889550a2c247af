#pragma once

#include "Data/Player/PlayerEnums.h"
#include "Data/Shops/RewardEnums.h"
#include "Data/Skills/SkillEnums.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Game.Common/AbstractGameConfiguration.h"
#include "engine/core/values.h"

namespace nightlatch {

/// Pictures and names that many windows share.
class SpritesConfiguration : public AbstractGameConfiguration
{
public:
    std::map<ResourceType, SpriteRef> ResourceSprites;
    std::map<ResourceType, LocalizedThing> ResourcesName;
    std::map<SkillCategory, SpriteRef> SkillSprites;
    std::map<ToastType, Color> ToastBackgroundColors;

    // Over the heads of people who notice something.
    SpriteRef alertSprite, alertSpriteCircleYellow, alertSpriteCircleOrange, questionMarkSprite;
    // On things that the player can use.
    SpriteRef interactionSprite, interactionHoverSprite; // nothing shows the second

    // These throw std::out_of_range when the content has none.
    const SpriteRef& GetSpriteForResourceType(ResourceType type) const { return ResourceSprites.at(type); }
    const LocalizedThing& GetDisplayNameForResourceType(ResourceType type) const { return ResourcesName.at(type); }
    const SpriteRef& GetSpriteForSkillCategory(SkillCategory category) const { return SkillSprites.at(category); }

    void describe(Description& d)
    {
        d.authored(NAMED(ResourceSprites, ResourcesName, SkillSprites, ToastBackgroundColors));
        d.authored(NAMED(alertSprite, alertSpriteCircleYellow, alertSpriteCircleOrange, questionMarkSprite));
        d.authored(NAMED(interactionSprite, interactionHoverSprite));
        d.operation<&SpritesConfiguration::GetSpriteForResourceType,
                    &SpritesConfiguration::GetDisplayNameForResourceType,
                    &SpritesConfiguration::GetSpriteForSkillCategory>();
    }
};

} // namespace nightlatch
