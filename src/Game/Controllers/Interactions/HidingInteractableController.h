#pragma once

#include "Database/ModelReference.h"
#include "Game/Controllers/Interactions/InteractableController.h"
#include "engine/scene/authored_event.h"

namespace engine {
class VirtualCamera;
}

namespace nightlatch {

class AudioModel;
class HidingSpotCameraController;
class IFirstPersonHandsController;
class IInput;
class IPlayerController;
struct PlayerInteractorStateChange;

/// A wardrobe or a chest that the player can hide in: the part of it that moves. The next tap, wherever he looks, gets
/// him out again, and so does a key. What he sees from inside is switched on by onOpen.
class HidingInteractableController final : public InteractableController
{
public:
    InteractionType GetInteractionType() const override { return InteractionType::HidingSpot; }
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;

    // At once, and without anybody in it.
    void SetOpen() { PutPose(true); }
    void SetClose() { PutPose(false); }

    bool IsOpened() const { return opened; }

    void describe(Description& d);

protected:
    void onStarted() override;
    void onDestroyed() override;

private:
    void Enter();
    void Exit();
    void Animate();
    void OnAnimated();
    void Settle();
    void OnInteractorStateChange(const PlayerInteractorStateChange& change);
    void Release();
    void SetInTheWay(bool isInTheWay) const;
    void PutPose(bool open);

    InjectOptional<IInput> _input;
    InjectOptional<IPlayerController> _firstPersonController;
    InjectOptional<IFirstPersonHandsController> _firstPersonHandsController;

    Vec3 openPosition, openRotation; // while he is inside; within the parent
    Vec3 closedPosition, closedRotation;
    float transitionTime = 0.45f, timeToOpen = 1; // seconds
    bool translate = true;
    Ref<VirtualCamera> hidingCamera;
    Ref<HidingSpotCameraController> hidingCameraController;
    Ref<Object> playerExitPosition;
    AuthoredEvent onOpen, onClose, onBreak;
    ModelReference<AudioModel> openSound, closeSound; // of the part that moves

    bool opened = false; // he is inside
    bool isDuringAnimation = false;
    bool _isTransitionOver = true;
    bool _holdsPlayer = false;
};

} // namespace nightlatch
