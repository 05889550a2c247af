#pragma once

#include "Game/Controllers/Minigames/OpenableMinigameController.h"
#include "engine/core/property.h"
#include "engine/tween/tween.h"

namespace nightlatch {

class CircleTouchRotator;
class IEnergyManager;
class IOutOfEnergyManager;
class SafeCrackingCodeNumbers;
class SafeTopBarNotches;
class SafeTryLeftView;

/// How hard a safe of one level is.
struct SafeCrackingDifficulty
{
    int level = 1;
    Ref<Object> cipherObject; // its dial
    int notchCount = 20;      // numbers on the dial
    int topbarCount = 9;      // lines above it

    void describe(Description& d);
};

/// A safe with three numbers for each level. The player turns the dial, which clicks differently at the right number,
/// and lets go there. A wrong one costs calm, and he starts again with the first number.
class SafeCrackingController final : public OpenableMinigameController, public ISafeCrackingController
{
public:
    Minigame MinigameType() const override { return Minigame::SafeCracking; }
    const ReadOnlyProperty<bool>& RotationSide() const override { return _rotationSide; }

    void describe(Description& d);

protected:
    void onStarted() override;
    void ModelBound() override;
    void MicroUpdate() override;

private:
    int PositionOfDial() const;
    int DistanceTo(int number) const;
    void SetCipherRotation(float angle);
    void RotateCipherToZero();
    void PlaySound(int distance);
    void ShowDistance(); // on the lines above the dial

    void OnCipherRelease();
    void UnlockNotch();
    void UnlockSafe();
    void DamageHealth();

    Inject<IEnergyManager> energyManager;
    InjectOptional<IOutOfEnergyManager> outOfEnergyManager;

    Ref<Object> cipherPosition; // turns around its y axis
    Ref<SafeCrackingCodeNumbers> safeCrackingCodeNumbers;
    Ref<SafeTopBarNotches> topBarNotches;
    Ref<CircleTouchRotator> rotator;
    Ref<SafeTryLeftView> lastTry; // comes with it
    std::vector<SafeCrackingDifficulty> difficulties;

    Property<int> CurrentDialPosition;
    const SafeCrackingDifficulty* CurrentDifficulty = nullptr;
    int _level = 3;
    Property<bool> _rotationSide;
    int _triesLeft = 3;
    bool _isResetting = false; // the dial turns back
    float _rotation = 0;
    Tween _dialReturns;
};

} // namespace nightlatch
