#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "engine/core/inject.h"

#include <vector>

namespace engine {
class Collider;
class MeshRenderer;
} // namespace engine

namespace nightlatch {

class AudioModel;
class IAudioManager;
class IInteractable;
class IItemManager;
class IMissionNewManager;
class IPickupController;
class WorldConfiguration;

/// An item that can be seen: in a house, in the player's hands, or on its way between them and the backpack. What a tap
/// on it does is up to its ItemInteractableController.
class ItemController final : public ArchitectureBehaviour, public IItemController
{
public:
    Object& object() const override { return Component::object(); }
    ModelPtr<Item> Model() const override { return model; }
    ModelPtr<ItemSpawnInfo> SpawnInfo() const override { return spawnInfo; }
    StringName SpawnpointId() const override;
    StringName InteractableId() const override;
    void Bind(Item& model, const ModelPtr<ItemSpawnInfo>& spawnInfo = {}) override;

    bool PickUp() override;
    bool Drop() override;
    bool CanPickupTiny() const override { return !_isPickingUpTiny; }
    void PickUpTiny() override;
    void AnimateDrop() override;

    void SetHighlight(bool highlighted);
    void SetMinimapBlip(bool isShown);
    void DestroyBlip() override { SetMinimapBlip(false); }

    void describe(Description& d);

protected:
    void onCreated() override;
    void onStarted() override;
    void onDestroyed() override;

private:
    void SetMissing(bool isMissing);
    void EnableCollider(bool isEnabled);
    void PlayPickup();
    void Play(const ModelPtr<AudioModel>& sound);

    Inject<WorldConfiguration> worldConfiguration;
    Inject<IItemManager> itemManager;
    Inject<IPickupController> pickupController;
    InjectOptional<IAudioManager> audioManager;
    InjectOptional<IMissionNewManager> missionManager;

    Ref<Object> holdingAnchor; // where the hands take it, if not at its place

    ModelPtr<Item> model;
    ModelPtr<ItemSpawnInfo> spawnInfo;
    Subscriptions _disposables{*this}; // to the model
    Ref<Collider> itemCollider;
    bool _isPickingUpTiny = false;

    std::vector<Ref<MeshRenderer>> _renderers; // found when it is missing for the first time
};

} // namespace nightlatch
