#pragma once

#include "Data/Shops/RewardEnums.h"
#include "Utils/Engine.h"
#include "engine/core/property.h"

#include <limits>
#include <string>

namespace nightlatch {

class Resource;

/// What the player earns and pays with. `origin` and `source` tell analytics from where it came, as "Game" and
/// "StolenMoney"; they may be empty.
class IPlayerResourcesManager
{
public:
    virtual ~IPlayerResourcesManager() = default;

    // Having. None counts as 0.
    virtual int GetAmount(ResourceType type) const = 0;
    virtual bool HasResource(const Resource& resource) const = 0;
    bool HasResource(ResourceType type, int amount) const { return GetAmount(type) >= amount; }
    int GetPlayerMoney() const { return GetAmount(ResourceType::SoftCurrency); }
    int GetPlayerDiamonds() const { return GetAmount(ResourceType::HardCurrency); }
    int GetPlayerExperience() const { return GetAmount(ResourceType::Experience); } // within the present level
    int GetSkillTokens() const { return GetAmount(ResourceType::SkillTokens); }
    int GetOutOfJailCards() const { return GetAmount(ResourceType::OutOfJailCards); }

    /// What it takes from the beginning of the present level to the next one; `endless` on the last level.
    virtual int GetNextExperience() const = 0;
    static constexpr int endless = std::numeric_limits<int>::max();
    /// "40/60", or what he has on the last level: "40"
    static std::string ProgressText(int experience, int needed, const char* of = "/")
    {
        return std::to_string(experience) + (needed == endless ? "" : of + std::to_string(needed));
    }
    /// How much of the present level is done, from 0 to 1.
    virtual ReadOnlyProperty<float> GetPlayerExpPercentage() const = 0;

    // Changing. A negative amount is spent; whoever spends asks HasResource() first, for nothing stops at 0. Experience
    // may bring new levels.
    virtual void ChangeResource(ResourceType type, int amount, const std::string& origin,
                                const std::string& source) = 0;
    virtual void ChangeResource(const Resource& resource, const std::string& origin, const std::string& source) = 0;
    void AddPlayerMoney(int amount, const std::string& origin, const std::string& source)
    {
        ChangeResource(ResourceType::SoftCurrency, amount, origin, source);
    }
    void AddPlayerDiamonds(int amount, const std::string& origin, const std::string& source)
    {
        ChangeResource(ResourceType::HardCurrency, amount, origin, source);
    }
    void AddPlayerExperience(int amount, const std::string& origin, const std::string& source)
    {
        ChangeResource(ResourceType::Experience, amount, origin, source);
    }
    void AddSkillTokens(int amount, const std::string& origin, const std::string& source)
    {
        ChangeResource(ResourceType::SkillTokens, amount, origin, source);
    }
    void AddOutOfJailCards(int amount, const std::string& origin, const std::string& source)
    {
        ChangeResource(ResourceType::OutOfJailCards, amount, origin, source);
    }
};

} // namespace nightlatch
