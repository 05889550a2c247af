#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Skills/SkillEnums.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"
#include "engine/tween/tween.h"

namespace engine {
class Image;
class Text;
} // namespace engine

namespace nightlatch {

class IEnergyManager;
class IOutOfEnergyManager;
class IPrefabSpawner;

/// How much energy is left, and whether it is enough: for what the player aims at, and in minigames.
class EnergyInfoHandler final : public ArchitectureBehaviour
{
public:
    /// Follows the energy until the panel is hidden. `skillLevel` is that of the skill to be used.
    void Bind(nightlatch::SkillCategory category, bool isMinigame, int skillLevel);
    void ResetTweens();

    Property<nightlatch::SkillCategory> SkillCategory;
    Property<float> FillAmount;
    Property<int> EnergyRecovery, EnergyCost;
    Property<bool> EnergyCostMet;
    Property<std::string> EnergyText; // "3/5"

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onUpdate() override;
    void onDisabled() override;

private:
    void Show(int left);
    void HighlightNotEnoughEnergy();
    void EnergyLossToast();
    void UpdateRefreshTime();
    void FinishRefreshTimer();

    Inject<IEnergyManager> _energyManager;
    Inject<IOutOfEnergyManager> _outOfEnergyManager;
    Inject<IPrefabSpawner> _prefabSpawner;

    Ref<Image> exhaustedEnergyBar;
    std::vector<Ref<Image>> energyBarsToTween; // these blink while there is too little
    Ref<Text> refreshText;                     // the time until there is some again
    Ref<Object> refreshGO;                     // around it
    std::string numberPrefab;                  // rises where some is lost
    Ref<Object> numberSpawnPosition;

    std::vector<Tween> _sequences;
    Subscriptions _energy{*this};
    bool _isMinigame = false;
    int _skillLevel = 0, _lastLeft = 0;
    std::int64_t _shownSecond = -1; // of the countdown; -1 while there is none
};

/// A number that rises from its place on the screen, fades and is gone.
class FloatingNumber final : public Component
{
public:
    float height = 60;
    float duration = 1.2f;

    void Show(const std::string& number);
    void describe(Description& d);
};

} // namespace nightlatch
