/*
 * Gives each tag of a scene object one constant.
 */
#pragma once

/// What scene objects are tagged with.
namespace nightlatch::TagHelper {

// The text is spelled differently from the constant's name, so use the constant instead of
// retyping it.
inline constexpr char Interactable[] = "Interactible";
inline constexpr char Pickable[] = "Pickable";
inline constexpr char Player[] = "Player";
inline constexpr char Car[] = "Car";
inline constexpr char PoliceCar[] = "PoliceCar";
inline constexpr char NPC[] = "NPC";
inline constexpr char NPCOpenable[] = "NPCOpenable";
inline constexpr char InteractableSensor[] = "InteractableSensor";
inline constexpr char NPCSensor[] = "NPCSensor";

} // namespace nightlatch::TagHelper
