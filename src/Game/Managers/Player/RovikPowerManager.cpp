/*
 * Adds a configured number to the player's rovikPower for a new level, a learned skill of start
 * level 1 to 4 or an emptied pawn shop: the signal picks the config key, and Add looks up its
 * number and writes the sum to the savegame's player.
 */
#include "Game/Managers/Player/RovikPowerManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Skills/Skill.h"

namespace nightlatch {

void RovikPowerManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{2});
    // The signal is named here because the handler takes no argument to tell it by.
    d.on<LevelUpSignal, &RovikPowerManager::OnLevelUp>();
    d.on<&RovikPowerManager::OnSkillLearned>();
    d.on<PawnShopEmptySignal, &RovikPowerManager::OnPawnShopEmpty>();
}

void RovikPowerManager::OnLevelUp()
{
    Add(ConfigKeys::RovikPowerLevelUpFactor);
}

void RovikPowerManager::OnSkillLearned(const LearnedSkillSignal& signal)
{
    // A signal without a skill counts as level 0 and, like any level outside 1 to 4, adds nothing.
    switch (signal.Skill ? signal.Skill->startLevel : 0) {
    case 1:
        return Add(ConfigKeys::RovikPowerSkillTreeLv1Factor);
    case 2:
        return Add(ConfigKeys::RovikPowerSkillTreeLv2Factor);
    case 3:
        return Add(ConfigKeys::RovikPowerSkillTreeLv3Factor);
    case 4:
        return Add(ConfigKeys::RovikPowerSkillTreeLv4Factor);
    default:
        return;
    }
}

void RovikPowerManager::OnPawnShopEmpty()
{
    Add(ConfigKeys::RovikPowerFullPSSellFactor);
}

// The factor is a summand, not a multiplier: a power of 100 and a factor of 15 make 115.
void RovikPowerManager::Add(const char* factorKey)
{
    const Property<std::int64_t>& power = _savegameManager->Player()->rovikPower;
    power.set(power.get() + _configProvider->Get<int>(factorKey));
}

} // namespace nightlatch
