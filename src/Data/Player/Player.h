#pragma once

#include "Data/Skills/SkillEnums.h"
#include "Database/Model.h"
#include "engine/core/dates.h"

namespace nightlatch {

class Car;
class Item;
class ItemTemplate;
class MissionNew;
class Reward;
class RewardTemplate;
class Skill;
class SkillTemplate;
class Timer;

/// The player's progress and settings: what he owns, knows and has been through. A save holds one. What he owns are
/// models of their own.
///
/// Two items or skills match when they are of the same kind, whichever of them is the authored one.
class Player : public Model
{
public:
    ModelReference<nightlatch::Car> car;
    PropertyList<ModelReference<Item>> inventoryItems; // in the backpack
    PropertyList<ModelReference<Item>> safeItems;      // in the locker at the hideout
    PropertyList<ModelReference<Item>> leftAtHome;     // put down there, or in his hands: IPlayerSafeManager keeps it
    PropertyList<ModelReference<Item>> stolenItems;    // this night: those of IStolenItemsManager
    PropertyList<ModelReference<Skill>> skills;

    Property<int> money, diamonds;
    Property<int> level = 1;
    Property<int> experience;
    Property<int> backpackCapacity = 50; // the weight that it holds
    Property<int> safeCapacity = 4;      // items that the locker holds
    Property<int> skillPoints;
    Property<int> OutOfJailCards;
    Property<int> DailyMissionPoints;
    Property<std::int64_t> rovikPower; // for the ranking

    /// He has left a city without getting home, by the menu or by closing the game: what is saved in a city says so.
    /// Where he is next, the backpack loses stolenItems, and his job what he did for it that night.
    Property<bool> hasGivenUp;

    ModelReference<MissionNew> currentMissionNew;
    Property<int> pawnShopCashLeft = 4500; // that the pawn shop has for the player today
    Property<DateTime> pawnShopLastReset;
    Property<DateTime> nextInterstitial; // no advertisement between scenes before
    Property<DateTime> dailyRewardReceived;
    PropertyList<ModelReference<Reward>> dailyRewards;
    ModelReference<Timer> banTimer;
    ModelReference<Timer> rewardAdTimer; // until the next advertisement that pays a reward
    TemplateReference<RewardTemplate> rewardAdReward;
    PropertyList<std::string> seenTutorials;
    PropertyList<std::string> deliveredPurchases; // receipts, and pages that pay for a visit: nothing comes twice

    // What is left of each energy that was ever used.
    std::map<SkillCategory, Property<int>> energyCounters;
    std::map<SkillCategory, Property<DateTime>> energyRefreshDates;

    // Settings, from 0 to 1.
    Property<float> musicVolume = 1;
    Property<bool> sfxMuted;
    Property<float> cameraSensitivity = 0.5;
    Property<float> cameraFoV;
    Property<float> cameraVisibilityDistance = 0.5;

    void describe(Description& d);

    ModelPtr<nightlatch::Car> Car() const { return car.Model(); }
    ModelPtr<MissionNew> CurrentMission() const { return currentMissionNew.Model(); }
    int BackpackCapacity() const { return backpackCapacity.get(); }
    const ReadOnlyProperty<int>& CurrentLevel() const { return level; }
    bool IsBeginner() const { return level.get() < 3; }

    // Items. None of these takes one out of its list.
    /// In the trunk of the car, then in the backpack, then in the locker.
    std::vector<ModelPtr<Item>> AllItems() const;
    /// That very thing.
    bool Owns(const Item& item) const;
    /// The first one that matches and of which something is left.
    ModelPtr<Item> GetItem(const Item& requiredItem) const;
    /// The same among what he may sell, and that very thing if he has it. What his job wants is not his.
    ModelPtr<Item> GetItemToSell(const Item& wantedItem) const;
    /// Whether there are as many as `requiredItem` counts, and at least one.
    bool HasItem(const Item& requiredItem) const;
    /// Uses up so many, stack after stack. Gives the stack that had the last of them, or none when there were too few;
    /// they are used up all the same.
    ModelPtr<Item> RemoveItem(const Item& requiredItem, int count) const;
    // Graphs may ask for nothing, and get it.
    ModelPtr<Item> GetItem(const Item* item) const { return item ? GetItem(*item) : nullptr; }
    bool HasItem(const Item* item) const { return item && HasItem(*item); }
    ModelPtr<Item> RemoveItem(const Item* item, int count) const { return item ? RemoveItem(*item, count) : nullptr; }

    /// That he still has to stay out of the city: zero or less for a free man.
    TimeSpan BanTimeLeft(DateTime now) const;
    /// Jail costs a beginner no time, nor anybody the first time.
    bool IsLetGo() const;

    /// What is explained once in his life.
    bool WasTutorialSeen(const std::string& key) const { return seenTutorials.contains(key); }
    void SetTutorialSeen(const std::string& key);
    void ClearTutorialSeen(const std::string& key) { seenTutorials.remove(key); }

    // Skills.
    std::vector<ModelPtr<Skill>> Skills() const;
    /// Raises the level of the matching skill, or takes over a new one, which has to be a temporal model of the
    /// player's table. Throws std::logic_error for another one.
    void LearnSkill(const ModelPtr<Skill>& targetSkill);
    bool HasSkill(const SkillTemplate& targetSkill) const; // at its level or above
    bool HasSkill(const Skill& targetSkill) const;         // at any level
    bool HasLearnedAll() const;
    /// The first one, or none.
    ModelPtr<Skill> GetSkill(SkillCategory skillCategory) const;
    int GetSkillLevel(SkillCategory skillCategory) const;

    /// What a movement of the finger is multiplied with to look around.
    float CalcCameraGSensitivityGlobalMultiplier() const;
};

/// What a new game starts with.
class PlayerTemplate : public Template<Player>
{
public:
    ListTemplateReference<ItemTemplate> initialItems;
    ModelReference<Car> initialCar;
    Property<int> initialPlayerCapacity;                // of the backpack
    ListTemplateReference<SkillTemplate> initialSkills; // read by no rule

    void describe(Description& d);
};

} // namespace nightlatch
