#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Minimap/IBlip.h"
#include "Data/Player/PlayerEnums.h"
#include "Game/Interfaces/World/ITrapController.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IAnalytics;
class IConfigProvider;
class IHouseManager;
class IIntelManager;
class IMinimapManager;
class INoiseManager;
class IPlayerController;
class IPoliceManager;
class ISavegameManager;
class IToastsManager;
class ITrapManager;
class SignalBus;
class TrapsConfiguration;

/// What gives a burglar away: a floor that creaks under his steps, or a camera that calls the police when it has seen
/// him for long enough. The TrapPlayerDetectors below it are its area.
class TrapController final : public ArchitectureBehaviour, public ITrapController
{
public:
    Object& object() const override { return Component::object(); }
    const ReadOnlyProperty<ModelPtr<Trap>>& ModelProperty() const override { return _model; }
    ModelPtr<Trap> Model() const { return _model.get(); }
    void Bind(Trap& trap) override;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onDestroyed() override;

private:
    void OnPlayerEnter();
    void OnPlayerStep();
    void OnPlayerExit();
    bool TryCrack();
    void MakeNoise(Vec3 position) const;
    float GetSkillChanceMultiplier() const;
    void WatchPlayer(BlipConeColor color, ToastType toast);
    void CallPolice();
    void ShowBlip();
    void SetConeColor(BlipConeColor color);

    Inject<TrapsConfiguration> trapsConfiguration;
    Inject<SignalBus> signalBus;
    Inject<IConfigProvider> configProvider;
    Inject<ISavegameManager> savegameManager;
    InjectOptional<ITrapManager> trapManager;
    InjectOptional<IIntelManager> intelManager;
    InjectOptional<IPlayerController> playerController;
    InjectOptional<INoiseManager> noiseManager;
    Inject<IToastsManager> toastsManager;
    InjectOptional<IHouseManager> houseManager;
    InjectOptional<IPoliceManager> policeManager;
    InjectOptional<IAnalytics> analytics;
    InjectOptional<IMinimapManager> minimapManager;

    Ref<Object> blipAnchor; // or the trap itself

    Property<ModelPtr<Trap>> _model;
    Subscriptions _modelChanges{*this};
    Ref<IBlip> _blip;
    int _detectorCounter = 0;     // in how many of them the player is
    Subscriptions _cameraTimeout{*this}; // its next stages
};

} // namespace nightlatch
