#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Player/MinigameEnums.h"
#include "Database/ModelReference.h"
#include "engine/core/inject.h"

namespace nightlatch {

class AudioModel;
class HUDMinigameCanvas;
class IAudioManager;
class IConfigProvider;
class IMinigameManager;
class IOpenableManager;
class IShopOfferManager;
class IToastsManager;
class MinigameConfiguration;
class SignalBus;

/// Something that is played over the scene, with buttons of its own. One object is one run of it.
class MinigameController : public ArchitectureBehaviour
{
public:
    virtual Minigame MinigameType() const = 0;
    /// Ends it. The object is still there until the end of the frame, but no longer plays.
    void ExitMinigame();

    void describe(Description& d);

protected:
    // Overrides call these.
    void onStarted() override;
    void onDestroyed() override;

    /// In each frame.
    virtual void MicroUpdate() {}
    void PlaySFX(const ModelPtr<AudioModel>& sound);

    Inject<SignalBus> signalBus;
    Inject<IAudioManager> audioManager;
    Inject<IMinigameManager> minigameManager;
    Inject<IOpenableManager> openableManager;
    Inject<IConfigProvider> config;
    Inject<MinigameConfiguration> minigameConfiguration;
    InjectOptional<HUDMinigameCanvas> hudMinigameCanvas;
    InjectOptional<IShopOfferManager> shopOfferManager;
    Inject<IToastsManager> toastsManager;

private:
    void onUpdate() final { MicroUpdate(); }

    Ref<Object> subHUDCanvas; // its buttons are below it
};

} // namespace nightlatch
