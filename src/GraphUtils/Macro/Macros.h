#pragma once

#include "GraphUtils/Macro/MacroRunner.h"

/// Rules of the game that designers write as graphs: content/macros/CLASS/NAME.json. Code calls them like functions.
namespace nightlatch {

class ItemSpawnInfo;
class ShopItemTemplate;
class SkillTemplate;
class StringName;
struct ChangeSceneSignal;
struct InteractionSignal;
struct LearnedSkillSignal;
struct SoldItemSignal;

struct ItemMacro
{
    /// Whether a place may have an item now, by what is said of it and by its name.
    static bool CanSpawn(const ItemSpawnInfo& info);
    static bool CanSpawnId(const StringName& id);
};

struct MinigamesMacro
{
    /// What a lock can take.
    static int GetLockpickHP();
};

struct ShopsMacro
{
    /// What the player gets for an item.
    static int GetItemSellPrice(const ShopItemTemplate& item);
};

struct SkillsMacro
{
    static int RequiredSkillLevel(const SkillTemplate& skill);
    static int RequiredSkillTokens(const SkillTemplate& skill);
};

/// What follows from things that happen. Where no graph is written, nothing does.
struct SignalMacro
{
    static constexpr const char* _BreakItemInteraction = "macros/SignalMacro/BreakItemInteraction";
    static constexpr const char* _BreakOpenableInteraction = "macros/SignalMacro/BreakOpenableInteraction";
    static constexpr const char* _CollectItemInteraction = "macros/SignalMacro/CollectItemInteraction";
    static constexpr const char* _EnterCarInHideout = "macros/SignalMacro/EnterCarInHideout";
    static constexpr const char* _LearnedSkill = "macros/SignalMacro/LearnedSkill";
    static constexpr const char* _OpenOpenableInteraction = "macros/SignalMacro/OpenOpenableInteraction";
    static constexpr const char* _SoldItem = "macros/SignalMacro/SoldItem";
    static constexpr const char* _StolenItems = "macros/SignalMacro/StolenItems";

    static void BreakItemInteraction(const InteractionSignal& signal);
    static void BreakOpenableInteraction(const InteractionSignal& signal);
    static void CollectItemInteraction(const InteractionSignal& signal);
    static void EnterCarInHideout(const InteractionSignal& signal);
    static void LearnedSkill(const LearnedSkillSignal& signal);
    static void OpenOpenableInteraction(const InteractionSignal& signal);
    static void SoldItem(const SoldItemSignal& signal);
    static void StolenItems(const ChangeSceneSignal& signal);
};

/// Runs these whenever their signals are fired. Each decides by itself whether it has to do with the signal.
class SignalMacroRunner final : public Owner
{
public:
    void OnInteraction(const InteractionSignal& signal);
    void OnLearnedSkill(const LearnedSkillSignal& signal) { SignalMacro::LearnedSkill(signal); }
    void OnSoldItem(const SoldItemSignal& signal) { SignalMacro::SoldItem(signal); }
    void OnChangeScene(const ChangeSceneSignal& signal) { SignalMacro::StolenItems(signal); }
    void describe(Description& d);
};

} // namespace nightlatch
