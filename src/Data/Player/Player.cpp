/*
 * Answers what the player owns, has learned and still has to wait for, and lists the fields of
 * Player, Car and PlayerTemplate for the database. The item questions start from AllItems, which
 * gathers trunk, backpack and locker anew at each call; the skill questions rest on Skills in the
 * same way. Using up items only lowers their counts, so an emptied stack stays in its list and has
 * to be passed over by whoever looks for something to hand out.
 */
#include "Data/Player/Player.h"

#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Player/Car.h"
#include "Data/Skills/Skill.h"
#include "Database/Attributes.h"
#include "Database/DB.h"
#include "Database/Found.h"
#include "Database/Timer.h"
#include "engine/core/values.h"

#include <stdexcept>

namespace nightlatch {

namespace {

/// What he has stolen for it, or has to bring somewhere. Some want a thing sold online.
bool IsForJob(const ModelPtr<MissionNew>& job, const ModelPtr<Item>& item)
{
    if (!job)
        return false;
    // The loop does not stop at the first match, since a later objective may still release the
    // item. When one objective wants it and a second, of type SellOnRuzuvOda, lists its spawn
    // point, the answer is false.
    bool isForJob = false;
    for (const ModelPtr<MissionObjective>& objective : job->GetFlatObjectives()) {
        if (objective->type.get() == ObjectiveType::SellOnRuzuvOda)
            for (const ModelPtr<ItemSpawnInfo>& place : objective->SpawnPoints())
                if (place->Id() == item->SpawnpointInfo.Id())
                    return false;
        isForJob |= objective->items.contains(ModelReference<Item>(item));
    }
    return isForJob;
}

} // namespace

void Car::describe(Description& d)
{
    Model::describe(d);
    d.mark(Indispensable());
    d.authored(NAMED(displayName, prefab, icon, capacity, engineNoise, enterNoise, exitNoise, trunkNoise,
                     engineIdleAudio, engineGasAudio, engineBreakAudio));
    // Kept apart from the authored fields because it changes in play:
    // SavegameManager::ClearCarTrunk empties it.
    d.saved(NAMED(trunkItems));
}

void PlayerTemplate::describe(Description& d)
{
    Template::describe(d);
    d.authored(NAMED(initialItems, initialCar, initialPlayerCapacity, initialSkills));
}

void Player::describe(Description& d)
{
    Model::describe(d);
    d.mark(Indispensable());
    d.saved(NAMED(car, inventoryItems, safeItems, leftAtHome, stolenItems, hasGivenUp, skills));
    d.saved(NAMED(money, diamonds, level, experience, backpackCapacity, safeCapacity, skillPoints, OutOfJailCards,
                  DailyMissionPoints, rovikPower));
    d.saved(NAMED(currentMissionNew, pawnShopCashLeft, pawnShopLastReset, nextInterstitial, dailyRewardReceived,
                  dailyRewards, banTimer, rewardAdTimer, rewardAdReward, seenTutorials, deliveredPurchases));
    d.saved(NAMED(energyCounters, energyRefreshDates));
    d.saved(NAMED(musicVolume, sfxMuted, cameraSensitivity, cameraFoV, cameraVisibilityDistance));
    d.computed<&Player::Car, &Player::CurrentMission, &Player::AllItems, &Player::Skills, &Player::BackpackCapacity,
               &Player::CurrentLevel, &Player::IsBeginner, &Player::IsLetGo,
               &Player::CalcCameraGSensitivityGlobalMultiplier>();
    // GetItem, HasItem and RemoveItem are overloaded for a reference and a pointer, so the
    // signature has to be spelled out. The pointer versions are chosen because they accept null.
    d.operation<method<ModelPtr<Item>(const Item*) const>(&Player::GetItem),
                method<bool(const Item*) const>(&Player::HasItem),
                method<ModelPtr<Item>(const Item*, int) const>(&Player::RemoveItem), &Player::LearnSkill,
                &Player::GetSkill, &Player::GetSkillLevel>();
    d.operation<method<bool(const SkillTemplate&) const>(&Player::HasSkill),
                method<bool(const Skill&) const>(&Player::HasSkill)>();
}

// --------------------------------------------------------------------------------------------------------- items

std::vector<ModelPtr<Item>> Player::AllItems() const
{
    // The order decides what is used first: GetItem and RemoveItem take the first match, so the
    // trunk is drained before the backpack and the locker. Things in leftAtHome or stolenItems are
    // not looked up there.
    std::vector<ModelPtr<Item>> items;
    const auto add = [&](const PropertyList<ModelReference<Item>>& list) {
        for (const ModelPtr<Item>& item : Found(list))
            items.push_back(item);
    };
    if (const auto car = Car())
        add(car->trunkItems);
    add(inventoryItems);
    add(safeItems);
    return items;
}

bool Player::Owns(const Item& item) const
{
    // Compares addresses: another stack of the same kind does not count, but an emptied one that
    // is still in its list does.
    return std::ranges::any_of(AllItems(), [&](const ModelPtr<Item>& each) { return each == &item; });
}

ModelPtr<Item> Player::GetItem(const Item& requiredItem) const
{
    for (const ModelPtr<Item>& item : AllItems())
        if (item->count.get() > 0 && item->IsSameBaseModel(requiredItem))
            return item;
    return nullptr;
}

ModelPtr<Item> Player::GetItemToSell(const Item& wantedItem) const
{
    const ModelPtr<MissionNew> job = CurrentMission();
    auto items = AllItems();
    // The wanted item itself may drop out here, when it is used up or held back for the job.
    // Another stack of its kind is then offered below.
    std::erase_if(items, [&](const ModelPtr<Item>& item) {
        return item->count.get() <= 0 || !item->IsSameBaseModel(wantedItem) || IsForJob(job, item);
    });
    if (items.empty())
        return nullptr;
    const auto itself = std::ranges::find(items, &wantedItem, [](const auto& item) { return item.get(); });
    return itself != items.end() ? *itself : items.front();
}

bool Player::HasItem(const Item& requiredItem) const
{
    // Summed over all stacks, in 64 bits so that large counts cannot overflow an int. Stacks of 2
    // and 3 together meet a required count of 5.
    std::int64_t count = 0;
    for (const ModelPtr<Item>& item : AllItems())
        if (item->IsSameBaseModel(requiredItem))
            count += item->count.get();
    // Without the lower bound of 1, a required count of 0 would be met by a player who has none.
    return count >= std::max(1, requiredItem.count.get());
}

ModelPtr<Item> Player::RemoveItem(const Item& requiredItem, int count) const
{
    // Taking 4 from stacks of 2 and 5 empties the first, leaves 2 to take, lowers the second to 3
    // and returns it. Taking 10 empties both and returns null, so a caller who must not lose items
    // has to check the amount beforehand.
    for (const ModelPtr<Item>& item : AllItems()) {
        if (!item->IsSameBaseModel(requiredItem))
            continue;
        const int had = item->count.get();
        item->count.set(had < count ? 0 : had - count);
        if (had >= count)
            return item;
        count -= had;
    }
    return nullptr;
}

// ---------------------------------------------------------------------------------------------------------- jail

TimeSpan Player::BanTimeLeft(DateTime now) const
{
    // No timer gives a zero span, and a timer that has run out gives a negative one: an end at
    // 12:00 seen at 12:30 is minus 30 minutes. Test for more than zero, not for unequal.
    const ModelPtr<Timer> timer = banTimer.Model();
    return timer ? timer->endTime.get() - now : TimeSpan();
}

bool Player::IsLetGo() const
{
    // At level 2 he is let go even if the key is set; from level 3 on, only as long as it is not.
    return IsBeginner() || !WasTutorialSeen("let go"); // which the lesson at home remembers
}

void Player::SetTutorialSeen(const std::string& key)
{
    // The check keeps a key from being added twice to the saved list.
    if (!WasTutorialSeen(key))
        seenTutorials.add(key);
}

// -------------------------------------------------------------------------------------------------------- skills

std::vector<ModelPtr<Skill>> Player::Skills() const
{
    return Found(skills);
}

void Player::LearnSkill(const ModelPtr<Skill>& targetSkill)
{
    for (const ModelPtr<Skill>& skill : Skills())
        if (skill->IsSameBaseModel(*targetSkill)) {
            // The player keeps his own model and takes over only the level, which replaces the old
            // one and is not added to it.
            skill->level.set(targetSkill->level.get());
            // With its level copied, a temporal model has no more use and is deleted, so the
            // caller must not go on using targetSkill. One that is not temporal stays.
            if (targetSkill->isTemporal)
                DB::Dynamic().Delete(*targetSkill);
            return;
        }
    const ModelPtr<Skill> skill = DB::Dynamic().SaveTemporal(*targetSkill);
    // Thrown before the list is touched, so a refused skill leaves the player's skills as they
    // were.
    if (!skill)
        throw std::logic_error("Unable to save temporal skill model.");
    skills.add(ModelReference<Skill>(skill));
}

bool Player::HasSkill(const SkillTemplate& targetSkill) const
{
    // With a startLevel of 3, the same skill at level 2 does not count. The overload below does
    // not look at the level.
    for (const ModelPtr<Skill>& skill : Skills())
        if (skill->IsSameBaseModel(targetSkill.baseModel) && skill->level.get() >= targetSkill.startLevel)
            return true;
    return false;
}

bool Player::HasSkill(const Skill& targetSkill) const
{
    for (const ModelPtr<Skill>& skill : Skills())
        if (skill->IsSameBaseModel(targetSkill))
            return true;
    return false;
}

bool Player::HasLearnedAll() const
{
    // Asks the template overload, so each skill has to reach its startLevel. With no templates at
    // all the answer is true.
    return std::ranges::all_of(DB::Templates().GetModels<SkillTemplate>(),
                               [this](const ModelPtr<SkillTemplate>& skill) { return HasSkill(*skill); });
}

ModelPtr<Skill> Player::GetSkill(SkillCategory skillCategory) const
{
    for (const ModelPtr<Skill>& skill : Skills())
        if (skill->category.get() == skillCategory)
            return skill;
    return nullptr;
}

int Player::GetSkillLevel(SkillCategory skillCategory) const
{
    const ModelPtr<Skill> skill = GetSkill(skillCategory);
    // 0 stands for no skill of this category, so callers need no null check.
    return skill ? skill->level.get() : 0;
}

// ------------------------------------------------------------------------------------------------------ settings

float Player::CalcCameraGSensitivityGlobalMultiplier() const
{
    // Runs from 0.3 to 1.7, and the default sensitivity of 0.5 gives exactly the neutral 0.3 + 0.7
    // = 1. Clamping keeps a stored value outside 0 to 1 from stopping or reversing the camera.
    return 0.3f + 1.4f * clamp(cameraSensitivity.get(), 0.f, 1.f);
}

} // namespace nightlatch
