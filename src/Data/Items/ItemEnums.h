#pragma once

/// What an item is, and what becomes of it. Saves and content hold the numbers of all these enumerations, and analytics
/// the names of some: neither may change.
namespace nightlatch {

enum class ItemType { Tool, PickableTiny, PickableLarge, Money, PremiumEstatePass };
constexpr bool IsLoot(ItemType type)
{
    return type == ItemType::PickableTiny || type == ItemType::PickableLarge;
}

enum class ToolType {
    None,
    CowBar,
    Laptop,
    Lockpick,
    PremiumLockpick,
    HackingCable,
    OverrideSoftware,
    AgilityEnergyDrink,
    SafecrackingEnergyDrink,
    PremiumEstatePass,
    Stethoscope,
    ClimbingGloves,
    HackingLaptop,
};
constexpr bool Is(ToolType toolType)
{
    return toolType != ToolType::None;
}

/// How the weight of an item is called.
enum class ItemWeightType { None, LightWeight, AverageWeight, HeavyWeight };

/// What the player may do with an item that stands in a house.
enum class ItemInteractionLimit { NoLimit, OnlyPickUp, OnlyBreak };

/// For missions that ask to put an item somewhere.
enum class ItemMissingState { Unset, Missing, Placed };

/// For missions that ask to replace an item by a fake.
enum class ItemReplaceState { Default, NeedReplace, PlacedAsFake };

/// Rows of the summary after a burglary.
enum class SummaryEntryType { StolenItem, StolenMoney, DestroyedItem };

} // namespace nightlatch
