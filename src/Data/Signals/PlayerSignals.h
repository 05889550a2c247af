#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Data/Player/PlayerEnums.h"
#include "Database/ModelPtr.h"

#include <string>
#include <vector>

/// The player's progress, and what he is able to do.
namespace nightlatch {

class Reward;
class SkillTemplate;

/// Allows or forbids the player to use things. Whoever asks has a key: the states of different keys hold side by side.
struct PlayerInteractorStateChange : ISignal
{
    explicit PlayerInteractorStateChange(PlayerInteractorState state = {}, std::string key = "default")
        : State(state), Key(std::move(key))
    {
    }
    void describe(Description& d);

    PlayerInteractorState State;
    std::string Key;
};

struct LevelUpSignal : ISignal
{
    explicit LevelUpSignal(int newLevel = 0) : NewLevel(newLevel) {}
    void describe(Description& d);

    int NewLevel;
};

struct LearnedSkillSignal : ISignal
{
    explicit LearnedSkillSignal(ModelPtr<SkillTemplate> skill = {}) : Skill(std::move(skill)) {}
    void describe(Description& d);

    ModelPtr<SkillTemplate> Skill;
};

/// Asks to give the player rewards.
struct GiveRewardsSignal : ISignal
{
    explicit GiveRewardsSignal(std::vector<ModelPtr<Reward>> rewards = {},
                               std::vector<ModelPtr<Reward>> extraRewards = {}, std::string origin = "",
                               std::string source = "", bool withoutPopup = false)
        : rewards(std::move(rewards)), extraRewards(std::move(extraRewards)), origin(std::move(origin)),
          source(std::move(source)), withoutPopup(withoutPopup)
    {
    }
    void describe(Description& d);

    std::vector<ModelPtr<Reward>> rewards, extraRewards;
    std::string origin, source; // for analytics
    bool withoutPopup;
};

struct ToggleLightSignal : ISignal
{
    void describe(Description&) {}
};

} // namespace nightlatch
