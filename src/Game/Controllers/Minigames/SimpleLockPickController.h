#pragma once

#include "Game/Controllers/Minigames/OpenableMinigameController.h"
#include "engine/core/property.h"
#include "engine/core/task.h"
#include "engine/tween/tween.h"

namespace engine {
class Image;
class Text;
} // namespace engine

namespace nightlatch {

class CircleTouchRotator;
class XButton;

/// A lock of one or more layers. The player turns the pick and holds the button: the nearer the pick is to the right
/// place, the further the lock turns. After half a second a layer gives way, or the pick takes harm; after the fifth
/// time it breaks, and the next one is taken from the bag.
class SimpleLockPickController final : public OpenableMinigameController
{
public:
    Minigame MinigameType() const override { return Minigame::SimpleLockPick; }
    std::string LockpickCategoryName() const;
    std::string PremiumLockpickCategoryName() const;

    // What the player does.
    void OnOpenbuttonPressed();
    void OnOpenButtonReleased();
    void OnPremiumLockpick(); // opens a layer at once
    void OnLockpickOffers() { ShowOffers(LockpickCategoryName()); }
    void OnPremiumLockpickOffers() { ShowOffers(PremiumLockpickCategoryName()); }
    void OnLeave() override; // not while a broken pick is being replaced

    void describe(Description& d);

protected:
    void onStarted() override;
    void ModelBound() override;
    void MicroUpdate() override;

private:
    int OpenLayers() const { return lockLevel - layersLeft; }
    void SetLockpickRotation(float angle);
    void RotateLockpickTowards(float angle);
    void TurnInnerLock(float angle);
    void NewLock();
    void UpdateRotationThreshold();
    void UpdateLayersHUD();
    void UpdateLocpickHelath();

    void EndPress();
    void UnlockSuccess();
    void CheckDamage();
    Task<> ChangingLockpick();

    // The lock
    Ref<Object> lockpick, innerLock;
    Ref<Object> pickPosition;                  // where the pick is
    Ref<Object> fallTransform, spawnTransform; // where a broken one falls to, and where the next comes from
    float maxAngle = 90, angleOffset = 90;     // half of the pick's way, and its middle, in degrees
    float lockRange = 10;                      // by how much the pick may be off

    // The interface
    Ref<CircleTouchRotator> rotator;
    Ref<XButton> openButton;
    Ref<Text> txtLockpickHealth;
    Ref<Image> lockpickHealth;
    Ref<Object> layersContainer; // has a LockpickLayerView for each layer of the best lock

    Property<int> LockpickCount, PremiumLockpickCount;
    int lockLevel = 1, layersLeft = 1;
    float rotationThreshold = 1; // degrees below which the lock only trembles
    bool _changingLockpick = false;
    bool _lockpickPress = false, _lockpickPressProcess = false; // the button is held; the lock is being tried
    float _lockpickPressTime = 0;
    float _unlockAngle = 0, _rotation = 0, _initialRotation = 0;
    Tween _pickReturns, _lockReturns;
};

} // namespace nightlatch
