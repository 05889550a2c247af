/*
 * Runs a trap from the moment the player enters its area until he leaves. Detectors below the
 * object feed one shared counter, and its first entry and last exit start and stop the reaction. A
 * crackable trap rolls for a noise on entry and on each step; any other type warns in stages and
 * then calls the police, unless it is disarmed or he leaves in time. Bind supplies the trap data
 * that these reactions read, and ties the minimap blip to its discovery state.
 */
#include "Game/Controllers/Traps/TrapController.h"

#include "Architecture/Signal/SignalBus.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Configurations/TrapsConfiguration.h"
#include "Data/Intel/Intel.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/World/House.h"
#include "Data/World/Noise.h"
#include "Data/World/Trap.h"
#include "Game/Controllers/Traps/TrapPlayerDetector.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Interfaces/World/IIntelManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "Game/Interfaces/World/INoiseManager.h"
#include "Game/Interfaces/World/IPoliceManager.h"
#include "Game/Interfaces/World/ITrapManager.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

namespace nightlatch {

void TrapController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(blipAnchor));
    d.computed<&TrapController::Model>();
    d.runtime(NAMED(_detectorCounter));
}

void TrapController::onStarted()
{
    if (!trapManager) {
        logError("Null trap manager in object??", object().name);
        // The return also skips the detectors, so a trap without a manager never reacts.
        return object().setActive(false);
    }
    trapManager->RegisterController(*this);
    for (TrapPlayerDetector* const detector : object().allBelow<TrapPlayerDetector>()) {
        detector->onEnter.connect(*this, [this] {
            // Overlapping detectors count as one area: entering A and then B goes 0, 1, 2 and
            // reacts once, and leaving both goes back to 0 and exits once.
            if (_detectorCounter++ == 0)
                OnPlayerEnter();
        });
        detector->onStep.connect(*this, [this] { OnPlayerStep(); });
        detector->onExit.connect(*this, [this] {
            if (--_detectorCounter == 0)
                OnPlayerExit();
        });
    }
}

void TrapController::onDestroyed()
{
    if (trapManager)
        trapManager->UnregisterController(*this);
    // The blip was created through the minimap manager and has to be given back to it, as it isn't
    // part of this object.
    if (minimapManager && _blip)
        minimapManager->DestroyBlip(*_blip);
}

// ------------------------------------------------------------------------------------------------------ on the minimap

void TrapController::Bind(Trap& trap)
{
    // Observers of the previous trap go first, or its discovery changes would still switch the new
    // blip.
    _modelChanges.clear();
    if (const ModelPtr<TrapTemplate> from = trap.Template())
        if (const ModelPtr<Intel> intel = from->intel.Model();
            intel && intelManager && intelManager->IsActive(*intel)) {
            // Active intel about this kind of trap reveals it before the player has ever set it
            // off.
            trap.IsDiscoveredMinimap.set(true);
            trap.IsDiscoveredHighlight.set(true);
        }
    // ShowBlip reads the trap through Model(), so the model must be set before it is called.
    _model.set(&trap);
    ShowBlip();
}

void TrapController::ShowBlip()
{
    if (!minimapManager)
        return;
    // Binding again replaces the old blip, since the new trap may need the other kind.
    if (_blip)
        minimapManager->DestroyBlip(*_blip);
    if (Model()->type.get() == TrapType::SecurityCamera) {
        IConeBlip& cone = minimapManager->CreateConeBlip();
        cone.type = BlipConeType::Camera;
        _blip = &cone;
    } else {
        IIconBlip& icon = minimapManager->CreateIconBlip();
        icon.icon = trapsConfiguration->BlipIcon;
        icon.tint = trapsConfiguration->BlipIconColor;
        icon.scale = trapsConfiguration->BlipIconSize;
        icon.keepFaced = true;
        _blip = &icon;
    }
    _blip->attachedTo = blipAnchor ? blipAnchor : Ref<Object>(&object());
    Model()->IsDiscoveredMinimap.observe(_modelChanges, [this](bool isDiscovered) {
        if (_blip)
            _blip->enabled = isDiscovered;
    });
}

void TrapController::SetConeColor(BlipConeColor color)
{
    // Icon blips and a missing blip fail this cast, so callers can set a colour without asking
    // what kind of trap it is.
    if (auto* const cone = dynamic_cast<IConeBlip*>(_blip.get()))
        cone->color = color;
}

// ---------------------------------------------------------------------------------------------------- the player comes

void TrapController::OnPlayerEnter()
{
    const ModelPtr<Trap> trap = Model();
    if (!trap)
        return;
    if (trap->type.get() == TrapType::Crackable) {
        // A floor that stays silent on entry is neither revealed nor reported to analytics.
        if (!TryCrack())
            return;
    } else {
        const ModelPtr<TrapTemplate> from = trap->Template();
        const float timeout = from ? from->timeout.get() : 0;
        WatchPlayer(BlipConeColor::White, ToastType::Info);
        // Both delays count from the entry: with a timeout of 5, yellow comes at 5 and the police
        // at 10. Without a template the timeout is 0 and neither stage has a delay.
        the<Frame>().after(timeout, _cameraTimeout, [this] { WatchPlayer(BlipConeColor::Yellow, ToastType::Warning); });
        the<Frame>().after(2 * timeout, _cameraTimeout, [this] { CallPolice(); });
    }
    if (trap->minimapOnTrap.get())
        trap->IsDiscoveredMinimap.set(true);
    if (trap->highlightOnTrap.get())
        trap->IsDiscoveredHighlight.set(true);
    if (analytics)
        analytics->Custom(AnalyticsEnums::EnviroInteraction, {{ParametersName::StringValue1, object().name},
                                                              {ParametersName::StringValue2, "TriggerSecurity"},
                                                              {ParametersName::StringValue3, trap->name.get()}});
}

void TrapController::OnPlayerStep()
{
    // Each step is a new roll, so a floor that was silent on entry can still creak further on.
    if (Model() && Model()->type.get() == TrapType::Crackable)
        TryCrack();
}

void TrapController::OnPlayerExit()
{
    // Both pending stages are dropped, so leaving before the second one prevents the call, and
    // coming back starts the countdown from the beginning.
    _cameraTimeout.clear();
    SetConeColor(BlipConeColor::White);
}

// --------------------------------------------------------------------------------------------------------- floorboards

bool TrapController::TryCrack()
{
    const ModelPtr<TrapTemplate> from = Model()->Template();
    // With a chance of 0.4 and a skill multiplier of 0.5 the limit is 0.2: a draw of 0.15 creaks,
    // one of 0.3 doesn't.
    if (!from || the<Random>().between(0.f, 1.f) > from->chance.get() * GetSkillChanceMultiplier())
        return false;
    if (playerController)
        MakeNoise(playerController->object().position());
    return true;
}

/// Whoever hears it looks where the player is.
void TrapController::MakeNoise(Vec3 position) const
{
    const ModelPtr<TrapTemplate> from = Model()->Template();
    const ModelPtr<NoiseTemplate> noise = from ? from->noise.Model() : nullptr;
    // The noise and the place to look at are separate: a camera sounds where it hangs but points
    // listeners to the player. Without a player controller both are the same place.
    if (noise && noiseManager)
        noiseManager->PlayOneShot(*noise, position,
                                  playerController ? playerController->object().position() : position);
}

float TrapController::GetSkillChanceMultiplier() const
{
    // Levels 1 to 4 take their factor from the configuration; any other level leaves the trap's
    // chance unchanged.
    switch (savegameManager->Player()->GetSkillLevel(SkillCategory::Chance)) {
    case 1:
        return configProvider->Get<float>(ConfigKeys::ChanceTrap1);
    case 2:
        return configProvider->Get<float>(ConfigKeys::ChanceTrap2);
    case 3:
        return configProvider->Get<float>(ConfigKeys::ChanceTrap3);
    case 4:
        return configProvider->Get<float>(ConfigKeys::ChanceTrap4);
    default:
        return 1;
    }
}

// ------------------------------------------------------------------------------------------------------------- cameras

void TrapController::WatchPlayer(BlipConeColor color, ToastType toast)
{
    // Disarming doesn't cancel the timers, so each stage checks again when it comes due.
    if (Model()->IsDisarmed().get())
        return;
    SetConeColor(color);
    toastsManager->Custom(LocalizedThing("General.trap_sees_you"), toast);
}

void TrapController::CallPolice()
{
    if (Model()->IsDisarmed().get())
        return;
    WatchPlayer(BlipConeColor::Red, ToastType::Error);
    // The signal carries a null house when there is no house manager or no house has been entered.
    signalBus->Fire(CallPoliceSignal(houseManager ? houseManager->EnteredHouse().get() : nullptr));
    if (policeManager)
        policeManager->UpdateLastSeenPlayerPosition();
    MakeNoise(object().position());
}

} // namespace nightlatch
