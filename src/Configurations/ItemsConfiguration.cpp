/*
 * Turns prices into text with sprite tags and finds the item that a usable tool uses up.
 * ResourceText() builds on SpriteTagForResource(), so an amount other than 0 of a type without a
 * tag throws there too.
 */
#include "Configurations/ItemsConfiguration.h"

#include "Data/Items/Item.h"
#include "Data/Shops/Resource.h"
#include "engine/core/formats.h"

#include <stdexcept>

namespace nightlatch {

void ItemsConfiguration::describe(Description& d)
{
    d.authored(NAMED(ResourceIcons, WeightLocalizations, TitleBarColorsByResources));
    d.authored(NAMED(UsableBaseItems, UsableTools, PremiumTools, BackpackVisibleTools));
}

std::string ItemsConfiguration::ResourceText(const Resource& resource) const
{
    // Tested before the type is looked at, so even None with amount 0 gives the text for free.
    if (resource.amount == 0)
        return LocalizedThing("UI.item_free");
    return SpriteTagForResource(resource.type) + ' ' + numberText(resource.amount);
}

std::string ItemsConfiguration::SpriteTagForResource(ResourceType type) const
{
    switch (type) {
    case ResourceType::SoftCurrency:
        return "<sprite name=cash>";
    case ResourceType::HardCurrency:
        return "<sprite name=diamonds>";
    case ResourceType::Experience:
        return "<sprite name=xp>";
    case ResourceType::SkillTokens:
        return "<sprite name=skills>";
    case ResourceType::OutOfJailCards:
        return "";
    case ResourceType::None:
        // Leaves the switch for the throw below, as a value outside the enum does.
        break;
    }
    throw std::out_of_range("There is no picture for the resource " + textOf(type));
}

ModelPtr<Item> ItemsConfiguration::GetUsableBaseItem(ToolType tool) const
{
    // The list decides what is usable, not the map: a tool that has an item but isn't listed still
    // throws.
    if (std::ranges::find(UsableTools, tool) == UsableTools.end())
        throw std::invalid_argument("Not a usable!");
    const auto found = UsableBaseItems.find(tool);
    return found == UsableBaseItems.end() ? nullptr : found->second.Model();
}

} // namespace nightlatch
