#pragma once

#include "Binder/View.h"
#include "engine/core/inject.h"

namespace engine {
class Image;
class RectTransform;
class ScrollView;
class Slider;
class Text;
} // namespace engine

namespace nightlatch {

class HackingLevel;
class IConfigProvider;
class IPrefabSpawner;
struct GateDefinition;
struct RangeDef;

/// One gate: a bar with the places where the pointer has to be stopped.
class GateView final : public ArchitectureBehaviour
{
public:
    void SetupView(const GateDefinition& definition);
    /// Also moves the gate to the top of the list.
    void EnableBreachPointer();
    void DisableBreachPointer();
    void UpdateBreachPointer(float value);
    /// Blinks.
    void Indicate();

    void describe(Description& d);

private:
    void SetupRange(const std::string& prefab, const Ref<Object>& parent, const RangeDef& range);

    Inject<IPrefabSpawner> _prefabSpawner;
    InjectOptional<IConfigProvider> _configProvider;

    std::string acceptableRange, perfectRange; // templates
    Ref<Object> acceptableParent, perfectParent;
    Ref<Slider> breachPointer;
    std::vector<Ref<Object>> indicateTransforms; // whose images blink
};

/// Tells of one gate whether it is passed. Binders show it.
class GateIndicatorView final : public View<Model>
{
public:
    Property<bool> IsCurrent, IsCompleted;

    void SetLocked();
    void SetCurrent() { IsCurrent.set(true); }
    void SetCompleted() { IsCompleted.set(true); }
    void describe(Description& d);
};

/// How much the cable can still take.
class HackingCableHealthView final : public ArchitectureBehaviour
{
public:
    Property<int> MaxHealth, HealthLeft;
    Property<float> FillAmount;

    void Bind(int healthLeft, int maxHealth);
    void describe(Description& d);

private:
    void ShowDamage();

    Inject<IPrefabSpawner> _prefabSpawner;
    Ref<Image> damagedHealthBar, normalHealthBar; // the first stands still behind the second
    Ref<Text> healthText;
    std::string numberPrefab; // rises where it was damaged
    Ref<Object> numberSpawnPosition;
};

/// The screen of a computer that is hacked.
class HackingView final : public ArchitectureBehaviour
{
public:
    /// Builds all gates of a level; those of an earlier one go. None is active yet.
    void InitializeView(const HackingLevel& level);
    /// Beyond the last gate there is only none with a pointer.
    void SetActiveGateAndUpdateView(int index);
    void UpdateActiveGateViewBreachPointer(float value);
    void UpdateCableHealthDisplay(int healthLeft, int maxHealth);
    void ResetIndicators();
    void MarkCurrentGateCompleted();

    // These flash, and then call back.
    void IndicateLayerSolved(std::function<void()> callback);
    void IndicateFail(std::function<void()> callback);

    /// 1 is the top of the list of gates.
    void SnapScrollToPosition(float position);
    /// Where the active gate ends in that list.
    float CalculateVerticalNormalizedPositionOfGateScrollRect() const;

    void describe(Description& d);

private:
    void Flash(const std::vector<Ref<Image>>& images, std::function<void()> callback);

    Inject<IPrefabSpawner> _prefabSpawner;
    Ref<HackingCableHealthView> cableHealth;
    Ref<ScrollView> logicGatesScrollRect;
    Ref<Object> logicGatesIndicatorsContainer;
    std::string gatePrefab, gateIndicatorPrefab;
    Ref<Image> failedBorder, failedBg, failedIc, solvedBg, solvedIc;

    std::vector<Ref<GateView>> gateViews;
    std::vector<Ref<GateIndicatorView>> gateIndicatorViews;
    Ref<GateView> activeGateView;
    Ref<GateIndicatorView> activeGateIndicatorView;
};

} // namespace nightlatch
