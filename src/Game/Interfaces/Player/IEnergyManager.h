#pragma once

#include "Data/Items/ItemEnums.h"
#include "Data/Skills/SkillEnums.h"
#include "Utils/Engine.h"
#include "engine/core/dates.h"
#include "engine/core/property.h"

#include <functional>

namespace nightlatch {

class SkillTemplate;

/// The strength to climb and the patience to crack safes: used up by doing so, and back with time or a drink. Only
/// SkillCategory::Agility and SafeCracking have an energy; others cost nothing, hold nothing, and throw where a drink
/// or an unknown cost is asked for.
class IEnergyManager
{
public:
    virtual ~IEnergyManager() = default;

    virtual ReadOnlyProperty<int> GetEnergyLeft(SkillCategory category) = 0;
    virtual int GetEnergyCap(SkillCategory category) const = 0;
    /// `level` is that of the skill used, from 1 to 4.
    virtual int GetEnergyCost(SkillCategory category, int level) const = 0;
    virtual bool HasEnoughEnergy(SkillCategory category, int level) = 0;
    virtual bool HasEnoughEnergy(const SkillTemplate& skill) = 0;

    // Back with time.
    virtual int GetEnergyRecovery(SkillCategory category) const = 0; // at a time
    virtual TimeSpan GetTimeToRefresh(SkillCategory category) const = 0;

    // Drinks.
    virtual int GetEnergyFromDrink(SkillCategory category) const = 0;
    virtual int GetDrinksNeededToMax(SkillCategory category) = 0;
    /// One of the player's, if he has any.
    virtual void Drink(ToolType toolType, SkillCategory category) = 0;
    /// As many as it takes: nothing happens when the player has fewer. Those just bought for real money are not taken
    /// from him.
    virtual void DrinkToMax(ToolType toolType, SkillCategory category, bool isIAP) = 0;
    /// The effect alone.
    virtual void AddEnergyFromDrink(SkillCategory category) = 0;
};

/// What IOutOfEnergyManager asks of its popup: a component beside the XPopup.
class IOutOfEnergyPopup
{
public:
    virtual ~IOutOfEnergyPopup() = default;
    virtual void SetHeaderVisible(bool visible) = 0;
    /// These fill the popup and show it.
    virtual void Show(SkillCategory category, int level) = 0;
    virtual void Show(SkillCategory category, int level, int forceCount, std::function<void(ToolType)> onUse) = 0;
    virtual void HighlightDrinkButton() = 0;
};

/// The popup that comes when the energy is not enough, with drinks and offers.
class IOutOfEnergyManager
{
public:
    virtual ~IOutOfEnergyManager() = default;

    /// `level` is that of the skill that the player wanted to use.
    virtual void ShowPopup(SkillCategory category, int level) = 0;
    /// To use up `forceCount` of the better tool instead: `onUse` is called with that tool when the player agrees.
    virtual void ShowPopup(SkillCategory category, int level, int forceCount, const Owner& owner,
                           std::function<void(ToolType)> onUse) = 0;
    virtual void Hide() = 0;
    /// Calls back when it is closed; at once when it is not open.
    virtual void Hide(const Owner& owner, std::function<void()> onHidden) = 0;
    virtual void HighlightDrinkButton() = 0;
};

} // namespace nightlatch
