/*
 * Names the localisation keys used by prompts, so that code refers to a constant and a mistyped
 * name fails to compile. Each value is a table key, not the text shown, and each starts with the
 * same "Interaction." prefix. Being inline, each constant is one object across all the files that
 * include it.
 */
#pragma once

/// What the prompt says, as entries of the localisation tables. Each serves wherever a LocalizedThing is taken.
namespace nightlatch::InteractionName {

inline constexpr char TapToOpen[] = "Interaction.tap_to_open";
inline constexpr char TapToClose[] = "Interaction.tap_to_close";
// The key, not the constant's spelling, decides which entry is found, so the two can be changed
// independently.
inline constexpr char ItLockedd[] = "Interaction.its_locked";
inline constexpr char TapToBreak[] = "Interaction.tap_to_break";
inline constexpr char TapToLockpick[] = "Interaction.tap_to_lockpick";
inline constexpr char TapToSafecrack[] = "Interaction.tap_to_safecrack";
inline constexpr char TapToHack[] = "Interaction.tap_to_hack";
inline constexpr char TapToBuyEnergy[] = "Interaction.tap_to_buy_energy";
inline constexpr char NoLockpicks[] = "Interaction.no_lockpicks";
// Not to be mixed up with TapToHideItem below, whose key differs only by its "_item" ending.
inline constexpr char TapToHide[] = "Interaction.tap_to_hide";
inline constexpr char TapToGetOut[] = "Interaction.tap_to_get_out";
inline constexpr char TapToGoThrough[] = "Interaction.tap_to_go_through";
inline constexpr char TapToClimb[] = "Interaction.tap_to_climb";
inline constexpr char TapToEnter[] = "Interaction.tap_to_enter";
inline constexpr char TapToExit[] = "Interaction.tap_to_exit";
inline constexpr char TapToGoToCity[] = "Interaction.tap_to_go_to_city";
// States a condition rather than a tap, as do NoLockpicks and Disarmed.
inline constexpr char DropItemFirst[] = "Interaction.drop_item_first";
inline constexpr char TapToPickUp[] = "Interaction.tap_to_pick_up";
inline constexpr char TapToThrow[] = "Interaction.tap_to_throw";
inline constexpr char TapToHideItem[] = "Interaction.tap_to_hide_item";
inline constexpr char TapToOpenTrunk[] = "Interaction.tap_to_open_trunk";
inline constexpr char TapToUse[] = "Interaction.tap_to_use";
inline constexpr char TapToDestroyItem[] = "Interaction.tap_to_destroy_item";
inline constexpr char TapToEnterPremiumEstate[] = "Interaction.tap_to_enter_premium_estate";
inline constexpr char Disarmed[] = "Interaction.disarmed";
// A real key like the others, not an empty text.
inline constexpr char None[] = "Interaction.none";

} // namespace nightlatch::InteractionName
