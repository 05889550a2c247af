#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/World/IGameOverrideManager.h"
#include "Utils/Engine.h"
#include "engine/core/inject.h"
#include "engine/core/owner.h"

#include <map>
#include <string>

namespace engine {
class Description;
}

namespace nightlatch {

class GameOverrideController;
class ICityManager;
class ISavegameManager;

/// Keeps what wants to be in each override slot of the city, and puts in what has the highest order.
class GameOverrideManager final : public Owner, public IGameOverrideManager, public ILifetime
{
public:
    /// Begins with the overrides for the player's level and for his fame in this city.
    Task<> Initialize() override;
    void Dispose() override {}

    std::vector<ModelPtr<GameOverrideTemplate>> ActiveOverrides() const override;
    void Add(const std::vector<ModelPtr<GameOverrideTemplate>>& overrides, int order = 0) override;
    void Remove(const std::vector<ModelPtr<GameOverrideTemplate>>& overrides) override;
    // A single one.
    void Add(GameOverrideTemplate& model) { Add(std::vector{ModelPtr<GameOverrideTemplate>(&model)}); }
    void Remove(GameOverrideTemplate& model) { Remove(std::vector{ModelPtr<GameOverrideTemplate>(&model)}); }

    void describe(Description& d);

private:
    void AddGlobalOverrides();
    int OrderOf(const GameOverrideTemplate& model) const;
    void Refresh();
    void Apply(GameOverrideController& controller) const;

    Inject<ISavegameManager> _savegameManager;
    Inject<ICityManager> _cityManager;

    std::map<std::string, std::vector<ModelPtr<GameOverrideTemplate>>>
        _currentOverrides;                     // by slot, the first is in effect
    std::map<std::string, int> _overrideOrder; // that some were added with
};

} // namespace nightlatch
