#pragma once

#include "Architecture/States/ILifetime.h"
#include "Database/ModelPtr.h"
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IConfigProvider;
class IOpenableManager;
class ISavegameManager;
class IToastsManager;
class ITimeProvider;
class Player;
struct InteractionSignal;
struct OpenableMinigameSignal;

/// Energy comes back with the device's clock, also while the game is closed. While it runs, agility comes back to the
/// half only; the rest takes a drink or a rest.
class EnergyManager final : public Owner, public IEnergyManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override { _disposable.clear(); }

    ReadOnlyProperty<int> GetEnergyLeft(SkillCategory category) override { return Counter(category); }
    int GetEnergyCap(SkillCategory category) const override;
    int GetEnergyCost(SkillCategory category, int level) const override;
    bool HasEnoughEnergy(SkillCategory category, int level) override;
    bool HasEnoughEnergy(const SkillTemplate& skill) override;

    int GetEnergyRecovery(SkillCategory category) const override;
    TimeSpan GetTimeToRefresh(SkillCategory category) const override;

    int GetEnergyFromDrink(SkillCategory category) const override;
    int GetDrinksNeededToMax(SkillCategory category) override;
    void Drink(ToolType toolType, SkillCategory category) override;
    void DrinkToMax(ToolType toolType, SkillCategory category, bool isIAP) override;
    void AddEnergyFromDrink(SkillCategory category) override;

    void EnterRequest(const InteractionSignal& signal);
    void FailedSafeCracking(const OpenableMinigameSignal& signal);
    void describe(Description& d);

private:
    ModelPtr<Player> GetPlayer() const;
    const Property<int>& Counter(SkillCategory category) const;
    TimeSpan Period(SkillCategory category) const;
    /// Up to here it comes back while the game runs.
    int LiveLimit(SkillCategory category) const;
    /// When energy last came back. It begins with the first question, and anew if the clock was turned back.
    DateTime LastRefresh(SkillCategory category, DateTime now) const;
    void CatchUp(SkillCategory category);
    void Refresh(SkillCategory category, DateTime now);
    void Charge(SkillCategory category, int level, const char* emptyText);

    Subscriptions _disposable{*this};
    Inject<IConfigProvider> _configProvider;
    Inject<IOpenableManager> _openableManager;
    Inject<ISavegameManager> _savegameManager;
    Inject<ITimeProvider> _timeProvider;
    Inject<IToastsManager> _toastsManager;
};

} // namespace nightlatch
