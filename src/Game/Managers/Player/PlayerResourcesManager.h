#pragma once

#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IAnalytics;
class ISavegameManager;
class SignalBus;

/// The only one who changes what the player earns and pays with. Enough experience brings the next level, and a
/// LevelUpSignal for each.
class PlayerResourcesManager final : public Owner, public IPlayerResourcesManager
{
public:
    using IPlayerResourcesManager::HasResource;

    int GetAmount(ResourceType type) const override;
    bool HasResource(const Resource& resource) const override;
    int GetNextExperience() const override;
    ReadOnlyProperty<float> GetPlayerExpPercentage() const override;

    /// Throws std::out_of_range for a type that is none.
    void ChangeResource(ResourceType type, int amount, const std::string& origin, const std::string& source) override;
    void ChangeResource(const Resource& resource, const std::string& origin, const std::string& source) override;

    // For graphs.
    using IPlayerResourcesManager::AddSkillTokens;
    void AddSkillTokens(int amount) { AddSkillTokens(amount, "Game", "Graph"); }
    int GetSkillTokens() const { return GetAmount(ResourceType::SkillTokens); }

    void describe(Description& d);

private:
    void AddExperience(int amount);
    void Report(ResourceType type, int amount, const std::string& origin, const std::string& source) const;

    Inject<ISavegameManager> _savegameManager;
    Inject<SignalBus> _signalBus;
    InjectOptional<IAnalytics> _analytics;
};

} // namespace nightlatch
