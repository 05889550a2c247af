#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Interactions/InteractionContexts.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IAnalytics;
class IAudioManager;
class IIconBlip;
class IInteractionManager;
class IMinimapManager;
class ISavegameManager;
class InteractableSensorable;
class SignalBus;
class WorldConfiguration;

/// Whatever the player can use is one of these. It is known to the IInteractionManager while it exists, and tells on
/// the signal bus what was done with it. The player's aim needs a collider on the layer "Interactables".
///
/// A class of its own answers GetInteractionType(), GetInteractionInfo() and OnInteract(). One that overrides a hook
/// calls the one here first.
class InteractableController : public ArchitectureBehaviour, public IInteractable
{
public:
    Object& object() const override { return Component::object(); }
    bool IsEnabled() const override { return isEnabled(); }
    const StringName& Id() const override { return id; }
    ISelectionProvider* SelectionProvider() const override { return _selectionProvider.get(); }
    ModelPtr<Model> GetDataModel() const override { return nullptr; }

    bool IsSensorable() const override;
    void MakeSensorable() override;
    void ClearSensorable() override;
    Vec3 GetRaycastCenter() const override;

    /// Leads the player to it on the minimap, where there is one.
    void CreateMinimapBlip();
    void DestroyBlip();

    void describe(Description& d);

protected:
    void onCreated() override;
    void onStarted() override;
    void onDestroyed() override;

    /// Everybody has heard it when this returns. Without a model, it is GetDataModel().
    void SendInteractionSignal(InteractionContextPtr context);
    void SendInteractionSignal(ModelPtr<Model> model, InteractionContextPtr context);
    /// While something moves, the player uses nothing else. It ends with this object at the latest.
    void LockInteractor();
    void UnlockInteractor();
    /// The player no longer aims at it.
    void StopFromCurrentInteraction();
    /// What can be done with it has changed, and maybe the player aims at it or at a part of it.
    void RefreshPrompt();
    void SendAnalytics(EnviroInteractionEvent event);
    void SendAnalytics(EnviroInteractionEvent event, const std::string& modelName);

    Inject<SignalBus> signalBus;
    Inject<WorldConfiguration> worldConfiguration;
    InjectOptional<IAudioManager> audioManager;
    InjectOptional<IInteractionManager> interactionManager;
    Inject<ISavegameManager> savegameManager;
    InjectOptional<IAnalytics> analytics;
    InjectOptional<IMinimapManager> minimapManager;

private:
    StringName id;
    Ref<ISelectionProvider> _selectionProvider; // the first one here or below
    Ref<InteractableSensorable> _sensorable;
    Ref<IIconBlip> _blip;
    bool _hasLockedInteractor = false;
};

} // namespace nightlatch
