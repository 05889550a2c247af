#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Shops/RewardEnums.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"
#include "engine/tween/tween.h"

namespace engine {
class Image;
class Text;
} // namespace engine

/// What the player owns, in numbers.
namespace nightlatch {

class IPlayerResourcesManager;
class ISavegameManager;
class IStolenMoneyManager;

/// Writes whichever of these numbers the template has a place for.
class MoneyUIHandler final : public ArchitectureBehaviour
{
public:
    void OnStolenMoneyUpdate(int amount);
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<ISavegameManager> _saveGameManager;
    Inject<IPlayerResourcesManager> _resourcesManager;
    InjectOptional<IStolenMoneyManager> _stolenMoneyManager; // only in the city

    Ref<Text> totalMoneyText, diamondsText, playerLevelText;
    Ref<Image> playerExperienceAmount;
    Ref<Text> stolenMoneyText;          // what the night has brought so far
    Ref<Text> stolenMoneyAnimationText; // what has just come, until its own animation hides it
    ReadOnlyProperty<float> _experience = Property<float>();
    int _lastStolenMoneyAmount = 0;
};

/// Counts from the last value to the new one.
class CountingText : public ArchitectureBehaviour
{
public:
    void OnValueChanged(std::int64_t value);
    void describe(Description& d);

protected:
    void Begin(std::int64_t value);

    Inject<ISavegameManager> _savegameManager;

private:
    void Show(double value);

    Ref<Text> resourceText;
    std::string prefix;
    std::int64_t previousValue = 0;
    Tween _counting;
};

/// For money, diamonds and skill points; others have no such number.
class PlayerResourceAnimator final : public CountingText
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    ResourceType resourceType = ResourceType::SoftCurrency;
};

/// For the power score.
class PrestigeValueAnimator final : public CountingText
{
public:
    void describe(Description& d) { CountingText::describe(d); }

protected:
    void onStarted() override;
};

class SkillPointsUpdater final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<ISavegameManager> _savegameManager;
    Ref<Text> skillPointsText;
};

} // namespace nightlatch
