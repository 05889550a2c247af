/*
 * Holds the fixed texts that name events, resources, scenes, parameters and leaderboards. The text
 * is what counts outside, not the constant's name: Analytics passes an event name on unchanged, so
 * editing a text here starts a new event at the services, while renaming a constant changes
 * nothing there.
 */
#pragma once

/// The names that analytics events and their parameters have outside of the game.
namespace nightlatch {

namespace AnalyticsEnums {

inline constexpr char MissionStarted[] = "MissionStarted";
inline constexpr char MissionCanceled[] = "MissionCanceled";
inline constexpr char MissionCompleted[] = "MissionCompleted";
// The text is shorter than the constant's name: this event arrives as "MissionStage".
inline constexpr char MissionStageCompleted[] = "MissionStage";
inline constexpr char DailyMissionCompleted[] = "DailyMissionCompleted";
inline constexpr char DailyMissionClaimed[] = "DailyMissionClaimed";
inline constexpr char LiveOpsCompleted[] = "LiveOpsCompleted";
inline constexpr char LiveOpsMissionClaimed[] = "LiveOpsMissionClaimed";

inline constexpr char SceneChanged[] = "SceneChanged";
inline constexpr char HouseEntered[] = "HouseEntered";
inline constexpr char HouseExited[] = "HouseExited";
inline constexpr char ItemInteraction[] = "ItemInteraction";
inline constexpr char EnviroInteraction[] = "EnviroInteraction";
inline constexpr char OpenableInteraction[] = "OpenableInteraction";
inline constexpr char NPCInteraction[] = "NPCInteraction";
inline constexpr char MinigameStart[] = "MinigameStart";
inline constexpr char MinigameStage[] = "MinigameStage";
inline constexpr char MinigameExit[] = "MinigameExit";

inline constexpr char PoliceArrival[] = "PoliceArrival";
inline constexpr char PoliceCaught[] = "PoliceCaught";
inline constexpr char PoliceBail[] = "PoliceBail";
inline constexpr char LiftBan[] = "LiftBan";
inline constexpr char NPCTriggerToPolice[] = "NPCTriggerToPolice";

// The same text serves as an event here, as an origin in ResourceOriginShopPS and as a scene in
// PawnShopScene. They are separate constants, so a change to one leaves the others as they are.
// RuzuvOda and ResourceOriginShopMarket are such a pair too.
inline constexpr char PawnShop[] = "PawnShop";
inline constexpr char RuzuvOda[] = "RuzuvOda";
inline constexpr char SkillUnlocked[] = "SkillUnlocked";
inline constexpr char LevelUpEvent[] = "LevelUp";
// AppAnalyticsTarget sends this same text from its own literal when a Progress report has the type
// "levelup", so the two have to be changed together to stay one event.
inline constexpr char DefaultLevelUpEvent[] = "level_up";
inline constexpr char TutorialBegin[] = "tutorial_begin";
inline constexpr char TutorialEnd[] = "tutorial_end";
inline constexpr char TutorialStage[] = "TutorialStage";

// What is gained and spent, and where.
inline constexpr char HardCurrency[] = "HardCurrency";
inline constexpr char SoftCurrency[] = "SoftCurrency";
inline constexpr char SkillTokens[] = "SkillTokens";
inline constexpr char Usables[] = "Usables";
inline constexpr char Experience[] = "Experience";
// Singular in the text, plural in the constant.
inline constexpr char OutOfJailCards[] = "OutOfJailCard";
// Not what a missing source becomes: for that the targets write "default".
inline constexpr char ResourceOriginDefault[] = "Game";
inline constexpr char ResourceOriginIAP[] = "IAP";
inline constexpr char ResourceOriginShopTools[] = "Tools4Roviks";
inline constexpr char ResourceOriginShopOOF[] = "OutOfUsables";
inline constexpr char ResourceOriginShopMarket[] = "RuzuvOda";
inline constexpr char ResourceOriginShopPS[] = "PawnShop";
inline constexpr char ResourceOriginMissions[] = "Missions";

inline constexpr char PawnShopScene[] = "PawnShop";
inline constexpr char HideoutScene[] = "Hideout";
inline constexpr char FirstTutorialScene[] = "Tutorial";
inline constexpr char FirstCityScene[] = "City";

} // namespace AnalyticsEnums

namespace ParametersName {

// Lookups by name compare the exact text, case included. The type in the name is a convention
// only, as a Parameter takes any type of its variant under any name.
inline constexpr char StringValue1[] = "stringValue1";
inline constexpr char StringValue2[] = "stringValue2";
inline constexpr char StringValue3[] = "stringValue3";
inline constexpr char IntValue1[] = "intValue1";
inline constexpr char IntValue2[] = "intValue2";
inline constexpr char IntValue3[] = "intValue3";

} // namespace ParametersName

/// What the platform's games service calls the leaderboards.
namespace LeaderboardIds {

// After the prefix "leaderboard_", constant and text agree letter for letter in this group.
inline constexpr char leaderboard_global_rovik_power_ranking[] = "global_rovik_power_ranking";
inline constexpr char leaderboard_global_rovik_level_ranking[] = "global_rovik_level_ranking";
inline constexpr char leaderboard_steal_performance_global_ranking[] = "steal_performance_global_ranking"; // stealth

} // namespace LeaderboardIds

} // namespace nightlatch
