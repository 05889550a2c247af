#pragma once

#include "Data/Items/ItemEnums.h"
#include "Database/ModelReference.h"
#include "Game/Controllers/Interactions/InteractableController.h"
#include "Game/Interfaces/Interactions/IOpenableController.h"
#include "engine/core/property.h"
#include "engine/scene/authored_event.h"
#include "engine/tween/tween.h"

#include <optional>

namespace nightlatch {

class CompositeCollider;
class IConfigProvider;
class IEnergyManager;
class IIntelManager;
class IInventoryManager;
class IItemManager;
class IOpenableManager;
class IOutOfEnergyManager;
class IShopOfferManager;
class IToastsManager;
class Intel;
class NoiseTemplate;
class Openable;
class OpenableVisualElementController;
class SimplePrefabSpawner;
class SkillTemplate;

/// A door, a window, the door of a safe: the part that moves. What it looks like, and how it is locked, says its
/// Openable. A tap opens and closes it; a locked one asks for the player's skill and tools, and a crowbar needs
/// neither.
class OpenableInteractableController final : public InteractableController, public IOpenableController
{
public:
    Object& object() const override { return Component::object(); }

    ModelPtr<Openable> Model() const { return _propertyModel.get(); }
    const ReadOnlyProperty<ModelPtr<Openable>>& PropertyModel() const override { return _propertyModel; }
    void Rebind(Openable& openable, bool instantiate) override;
    /// The authored openable, or another while the tip that changes it is active; or none.
    ModelPtr<Openable> ModelPrototype() const;
    ModelPtr<SkillTemplate> OpeningSkill() const; // or none

    bool IsOpen() const override;
    bool IsDuringAnimation() const { return _isDuringAnimation; }
    bool IsDuringInteraction() const { return _isDuringInteraction; } // moved by the player
    bool CanBreak() const;                                            // with what the player has in his hands
    void OpenDoors(bool withInteraction) override { Move(true, withInteraction); }
    void CloseDoors(bool withInteraction) override { Move(false, withInteraction); }
    /// With the sensor, residents notice it while it is open.
    void SwitchDoorStateOpenClosed(bool withInteraction, bool toggleNPCSensor);

    InteractionType GetInteractionType() const override { return InteractionType::Openable; }
    ModelPtr<nightlatch::Model> GetDataModel() const override;
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;
    /// Opens the lock at once, for so many of a better tool.
    void OnInteractionQuickOpen(ToolType usable, int count);
    Vec3 GetRaycastCenter() const override;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onStarted() override;
    void onDestroyed() override;

private:
    InteractionInfo Prompt();
    InteractionInfo PromptOfLock();
    void OfferQuickOpen(InteractionInfo& info);
    void Break();
    void Unlock();
    void RefuseWithoutSkill();

    ModelPtr<Openable> ModelOf(Openable& kind);
    void Refresh();
    void ShowVisualElement();
    void SetLayer(int layer);
    void PutPose(bool open);
    void Move(bool open, bool withInteraction);
    void PlaySoundOf(const ModelPtr<NoiseTemplate>& noise) const;
    void OnActionComplete(bool open, bool withInteraction);

    InjectOptional<IItemManager> itemManager;
    InjectOptional<IInventoryManager> inventoryManager;
    Inject<IToastsManager> toastsManager;
    InjectOptional<IEnergyManager> energyManager;
    InjectOptional<IIntelManager> intelManager;
    InjectOptional<IConfigProvider> config;
    InjectOptional<IShopOfferManager> offerManager;
    InjectOptional<IOutOfEnergyManager> outOfEnergyManager;
    InjectOptional<IOpenableManager> openableManager;

    Ref<CompositeCollider> compositeCollider;      // or the one on the object
    Ref<SimplePrefabSpawner> visualElementSpawner; // or the first one below
    ModelReference<Openable> openableReference;
    bool modiffableByIntel = false;
    ModelReference<Intel> intelReference;
    ModelReference<Openable> openableIntelReference; // while that intel is active
    Ref<Object> playerBlocker;                       // is gone once the player has opened it
    Vec3 openPosition, closedPosition;               // within the parent
    Vec3 openRotation, closedRotation;
    float timeToOpen = 1; // seconds
    bool translate = true;
    AuthoredEvent onBeginOpen, onOpen, onBeginClose, onClose, onBreak;

    Property<ModelPtr<Openable>> _propertyModel;
    std::optional<Vec3i> _place; // before it first moved
    Ref<OpenableVisualElementController> _visualElementController;
    bool _isDuringAnimation = false, _isDuringInteraction = false, _isOpening = false;
    bool _isLeftOpen = false; // residents shut what they open, even if nobody is there to see it
    Tween _positionTween, _rotationTween;
    Subscriptions _disposable{*this}; // to the model
};

} // namespace nightlatch
