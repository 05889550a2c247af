#pragma once

#include "Binder/ViewPool.h"
#include "Game/Interfaces/Interactions/IMinigameManager.h"
#include "engine/tween/tween.h"

namespace engine {
class Image;
class RectTransform;
} // namespace engine

namespace nightlatch {

/// One number of a safe's combination. Binders show its state.
class SafeNotchView final : public View<Model>
{
public:
    Property<bool> Unlocked, Discovered, IsCurrent; // once discovered, the player knows it
    Property<int> UnlockNumber;                     // where the dial has to stand

    using View::Bind;
    void Bind(int unlockNumber);
    void Unlock();
    void Lock();
    void Highlight();
    void Failed(std::function<void()> callback = {});

    void describe(Description& d);

private:
    /// Changes the colour and then changes it again.
    void Flash(const Ref<Image>& image, Color first, Color second, std::function<void()> between = {});

    Ref<Image> bottomIndicator, bottomIndicatorPending, bottomIndicatorFailed;
    Ref<Image> topIndicator, failedIndicator; // the first is only shown by the template
    std::vector<Tween> _tweens;
};

class SafeNotchViewPool final : public ViewPool<SafeNotchView, Model>
{
};

/// The combination, in groups of three numbers.
class SafeCrackingCodeNumbers final : public Component
{
public:
    std::vector<Ref<SafeNotchView>> codeToUnlock;

    /// There has to be a view for each. The first is current.
    void SetNumbers(const std::vector<int>& numbers);
    /// Uncovers the group that this number belongs to; -1 changes nothing.
    void UpdateNotches(int current);
    /// The first that is still locked, or none.
    SafeNotchView* CurrentNotch() const;
    int IndexOf(const SafeNotchView* notch) const; // -1 if it is not there

    void describe(Description& d);

private:
    std::vector<Ref<SafeNotchView>> safeNotchViews;
    std::vector<Ref<Object>> safeNotchesContainers, safeNotchesBlockers;
};

/// Jumps the higher the nearer its place on the dial is to the number.
class SafeTopBarLine final : public Component
{
public:
    Property<int> DistanceToUnlock;

    void SetDistance(int distance);
    void describe(Description& d);

private:
    void Animate();
    Tween _tweener;
};

/// Lines that stand for the places of the dial around the present one.
class SafeTopBarNotches final : public Component
{
public:
    /// `notches` is how many places the dial has.
    void Create(int notches, int size);
    void SetCurrent(int notch, int unlockNumber);

    void describe(Description& d);

private:
    Ref<Object> itemLine; // the inactive one that they are copied from
    std::vector<Ref<SafeTopBarLine>> _items;
    int _notchCount = 0;
};

/// Which way to turn next. Binders show it.
class SafeCrackingRotationArrowsView final : public View<Model>
{
public:
    Property<bool> Rotation;
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Ref<ISafeCrackingController> safeCrackingController;
};

/// A try that is left.
class SafeTryLeftView final : public View<Model>
{
public:
    Property<bool> TryLeft{true};

    void Bind(bool isLeft) { TryLeft.set(isLeft); }
    /// Its image pulses from now on.
    void AnimateLastTry();
    void describe(Description& d);

private:
    Tween _pulse;
};

/// A finger that shows how a dial is turned. It comes when its object is activated, and goes by itself.
class MinigameHintAnimation final : public Component
{
public:
    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;

private:
    void PlayPath();

    Ref<RectTransform> rotationCenter;
    Ref<RectTransform> fingersContainer; // around both fingers
    Ref<RectTransform> pointFinger, tapFinger;
    Ref<Image> pointFingerImage, tapFingerImage;
    float rotationRadius = 60;
    float animationDuration = 2; // seconds
    float pointFingerOpacity = 0.3f, tapFingerEndingOpacity = 0.3f;
    float stageOneDurationModifier = 4, stageTwoDurationModifier = 3; // what the duration is divided by
    int numPoints = 20;                                               // of its way

    Vec2 initialFingerSize, initialPosition;
    Tween sequence, fadeSequence;
};

} // namespace nightlatch
