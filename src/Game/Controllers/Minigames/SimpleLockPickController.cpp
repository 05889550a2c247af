/*
 * Plays a lock whose layers open when a button is held while the pick is near a hidden angle.
 * Drags set the pick's angle; a press starts a trial that the frame update times and judges.
 * UnlockSuccess narrows the tolerance and draws a new angle, or ends the run with the last layer.
 * CheckDamage wears the pick down and, once it is used up, starts the ChangingLockpick coroutine.
 * The wear is kept outside the controller and carries over between runs, while _changingLockpick
 * blocks the player's actions until a new pick is in place.
 */
#include "Game/Controllers/Minigames/SimpleLockPickController.h"

#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Configurations/Constants.h"
#include "Configurations/MinigameConfiguration.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/UI/Minigames/CircleTouchRotator.h"
#include "Game/UI/Minigames/LockpickViews.h"
#include "XGUI/XButton.h"
#include "engine/core/random.h"
#include "engine/ui/motions.h"

namespace nightlatch {

namespace {

constexpr float MinLockPressTime = 0.5f; // seconds until it shows whether the pick is right
constexpr float TweenTime = 0.25f;
constexpr int MaxPickLockHealth = 100, PickLockDamage = 20;
constexpr float steps = 15; // degrees from one click of the pick to the next

/// How much the pick at hand can still take. He goes on with it at the next lock.
struct PickInHand
{
    int health = MaxPickLockHealth;
};

} // namespace

void SimpleLockPickController::onStarted()
{
    OpenableMinigameController::onStarted();
    rotator->OnAngleUpdate.connect(*this, [this](float turned) {
        if (!_changingLockpick && isEnabled())
            SetLockpickRotation(_rotation - turned);
    });
    openButton->onPointerDown.command.connect(*this, [this] { OnOpenbuttonPressed(); });
    openButton->onPointerUp.command.connect(*this, [this] { OnOpenButtonReleased(); });
    // Puts the pick in the middle of its way. _rotation is still 0 at first, and
    // SetLockpickRotation makes no sound when it starts from exactly 0.
    SetLockpickRotation(angleOffset);
    NewLock();
    // A run that ended with a broken pick leaves no health; without this the next run would begin
    // with a useless one. A worn pick stays as it is.
    if (the<PickInHand>().health <= 0)
        the<PickInHand>().health = MaxPickLockHealth;
    UpdateLocpickHelath();
    FollowTools(ToolType::Lockpick, LockpickCount, ToolType::PremiumLockpick, PremiumLockpickCount);
}

void SimpleLockPickController::ModelBound()
{
    lockLevel = layersLeft = Level();
    layersContainer->setActive(layersLeft > 1);
    int index = 0;
    for (const auto& layer : layersContainer->children())
        layer->setActive(index++ < layersLeft);
    UpdateLayersHUD();
}

// ---------------------------------------------------------------------------------------------------------- the lock

void SimpleLockPickController::SetLockpickRotation(float angle)
{
    const float before = std::exchange(_rotation, clamp(angle, angleOffset - maxAngle, angleOffset + maxAngle));
    lockpick->setLocalRotation(Quat::euler({0, 0, _rotation}));
    // Clicks when a multiple of 15 degrees is crossed: from 29 to 31 it sounds, from 31 to 44 it
    // does not.
    if (std::floor(before / steps) != std::floor(_rotation / steps) && !_pickReturns.isRunning() && before != 0)
        PlaySFX(minigameConfiguration->LockpickingTurnSFX.Model());
}

void SimpleLockPickController::RotateLockpickTowards(float angle)
{
    // A nudge of 2 degrees that gives away on which side the right angle lies.
    SetLockpickRotation(_rotation + (angle >= _rotation ? 2.f : -2.f));
}

void SimpleLockPickController::TurnInnerLock(float angle)
{
    Vec3 angles = eulerOf(innerLock->localRotation());
    angles.z = angle;
    innerLock->setLocalRotation(Quat::euler(angles));
}

void SimpleLockPickController::NewLock()
{
    const auto& tuning = Constants::Get().Lockpicking;
    const float decreases[] = {0, tuning.Layer1TolerancyDecrease, tuning.Layer2TolerancyDecrease,
                               tuning.Layer3TolerancyDecrease};
    // The decreases build on one another: with 0.2 and then 0.25, a range of 10 becomes 8 and then
    // 6. The first layer keeps the range as it is.
    if (const int layer = OpenLayers(); layer > 0 && layer < int(std::size(decreases)))
        lockRange -= decreases[layer] * lockRange;
    // The margin of lockRange keeps the whole tolerated span within the pick's way. With the
    // defaults of the fields the angle lies between 10 and 170.
    _unlockAngle = the<Random>().between(lockRange - maxAngle, maxAngle - lockRange) + angleOffset;
}

void SimpleLockPickController::UpdateRotationThreshold()
{
    const auto& tuning = Constants::Get().Lockpicking;
    const float thresholds[] = {0, tuning.Layer1Threshold, tuning.Layer2Threshold, tuning.Layer3Threshold};
    if (const int layer = OpenLayers(); layer > 0 && layer < int(std::size(thresholds)))
        rotationThreshold = thresholds[layer];
}

void SimpleLockPickController::MicroUpdate()
{
    // The pick follows pickPosition in each frame, so ChangingLockpick only has to move that.
    lockpick->setPosition(pickPosition->position());
    ShowHintWhenIdle(_rotation, _changingLockpick || _lockpickPress);
    if (!_lockpickPressProcess)
        return;
    const float off = std::abs(_unlockAngle - _rotation);
    _lockpickPressTime += the<Frame>().realSeconds();
    const float share = clamp(2 * _lockpickPressTime, 0.f, 1.f);
    if (_lockpickPressTime >= MinLockPressTime) {
        if (off <= lockRange) {
            UnlockSuccess();
            PlaySFX(minigameConfiguration->LockpickingSuccessSFX.Model());
            return;
        }
        CheckDamage();
        PlaySFX(minigameConfiguration->MinigameFailedSFX.Model());
    }
    // With the pick 15 degrees off, turn is 60, and after a quarter of a second share is a half,
    // so the lock stands at 30. From 45 degrees on, turn is 0; below the threshold the lock moves
    // by 5 at most.
    const float turn = 90 - std::min(off / 45, 1.f) * 90;
    TurnInnerLock(share * (turn < rotationThreshold ? 5 : turn));
}

// --------------------------------------------------------------------------------------------------------- the player

void SimpleLockPickController::OnOpenbuttonPressed()
{
    if (_changingLockpick || _lockpickPress || !isEnabled())
        return;
    _lockpickPress = true;
    // A trial from a short tap is still running; its clock must not start again.
    if (_lockpickPressProcess)
        return;
    // What still goes back from the last time would turn the lock against the player.
    _pickReturns.complete();
    _lockReturns.kill();
    _lockpickPressProcess = true;
    _lockpickPressTime = 0;
    // Taken only after the pick's return is completed, or an angle from halfway back would become
    // the one that EndPress returns to.
    _initialRotation = _rotation;
}

void SimpleLockPickController::OnOpenButtonReleased()
{
    if (_changingLockpick)
        return;
    _lockpickPress = false;
    // Letting go early does not call the trial off: MicroUpdate keeps timing it and judges it at
    // half a second.
    if (_lockpickPressProcess && _lockpickPressTime >= MinLockPressTime)
        EndPress();
}

void SimpleLockPickController::EndPress()
{
    _lockpickPress = _lockpickPressProcess = false;
    _lockpickPressTime = 0;
    Vec3 angles = eulerOf(innerLock->localRotation());
    angles.z = 0;
    _lockReturns = tween(*this, toLocalRotation(*innerLock, Quat::euler(angles)), TweenTime, {.pace = Pace::Real});
    // The pick can be dragged during a trial, so it is led back to where it was at the press. The
    // callback reads _unlockAngle only when it runs, so after an opened layer it nudges towards
    // the new angle.
    _pickReturns =
        tween(*this, change(*this, _rotation, _initialRotation, [this](float angle) { SetLockpickRotation(angle); }),
              TweenTime, {.pace = Pace::Real, .completed = [this] { RotateLockpickTowards(_unlockAngle); }});
}

void SimpleLockPickController::UnlockSuccess()
{
    // Counted down first, because OpenLayers() picks the threshold and the tolerance for the next
    // layer below.
    --layersLeft;
    UpdateLayersHUD();
    if (layersLeft <= 0) {
        toastsManager->Success(LocalizedThing("Toasts.lockpick_unlocked"));
        _lockpickPressProcess = false;
        OpenSuccess(CounterType::Lockpicking);
        return;
    }
    if (_lockpickPressProcess) // a master pick needs none
        EndPress();
    UpdateRotationThreshold();
    NewLock();
    toastsManager->Success(LocalizedThing("Toasts.lockpick_layer_unlocked"));
    Report(AnalyticsEnums::MinigameStage, "SuccessPartial", layersLeft);
    FireMinigameSignal(OpenableMinigameState::SuccessPartial);
}

void SimpleLockPickController::CheckDamage()
{
    the<PickInHand>().health -= PickLockDamage;
    UpdateLocpickHelath();
    EndPress();
    if (the<PickInHand>().health > 0)
        return toastsManager->Error(LocalizedThing("Toasts.lockpick_failed"));
    toastsManager->SpecialError(LocalizedThing("Toasts.lockpick_destroyed"));
    ChangingLockpick().detach();
}

Task<> SimpleLockPickController::ChangingLockpick()
{
    _changingLockpick = true;
    if (_pickReturns.isRunning() || _lockReturns.isRunning())
        co_await seconds(0.1f, Pace::Real);
    // Remembered before the fall moves pickPosition, to bring the next pick to the same place.
    const Vec3 place = pickPosition->position();
    tween(*this, toPosition(*pickPosition, fallTransform->position()), 0.5f,
          {.ease = Ease::InQuad, .pace = Pace::Real});
    // Both this wait and the later one are a tenth of a second longer than their tweens, so the
    // next step finds the movement finished.
    co_await seconds(0.6f, Pace::Real);

    // Training does not touch the bag. Otherwise the broken pick is taken out first and only then
    // is another looked for, so that the last one does not count as its own successor.
    const bool hasNext = isInfinite || (openableManager->DestroyUsablde(ToolType::Lockpick) &&
                                        openableManager->HasUsable(ToolType::Lockpick));
    if (!hasNext) {
        // _changingLockpick stays set on this way out, so the ended run takes no more presses and
        // OnLeave does nothing.
        OnLockpickOffers();
        OpenFailed();
        co_return;
    }
    FireMinigameSignal(OpenableMinigameState::FailedPartial);
    pickPosition->setPosition(spawnTransform->position());
    tween(*this, toPosition(*pickPosition, place), 1.2f, {.pace = Pace::Real});
    co_await seconds(1.3f, Pace::Real);
    the<PickInHand>().health = MaxPickLockHealth;
    UpdateLocpickHelath();
    _changingLockpick = false;
}

void SimpleLockPickController::OnPremiumLockpick()
{
    if (_changingLockpick || !isEnabled())
        return;
    if (openableManager->HasUsable(ToolType::PremiumLockpick) &&
        openableManager->DestroyUsablde(ToolType::PremiumLockpick)) {
        UnlockSuccess();
        PlaySFX(minigameConfiguration->LockpickingSuccessSFX.Model());
    } else {
        OnPremiumLockpickOffers();
    }
}

void SimpleLockPickController::OnLeave()
{
    if (!_changingLockpick)
        OpenableMinigameController::OnLeave();
}

std::string SimpleLockPickController::LockpickCategoryName() const
{
    return config->Get<std::string>(ConfigKeys::OOULockpick);
}

std::string SimpleLockPickController::PremiumLockpickCategoryName() const
{
    return config->Get<std::string>(ConfigKeys::OOUPremiumLockpick);
}

// ------------------------------------------------------------------------------------------------------ the interface

void SimpleLockPickController::UpdateLayersHUD()
{
    const auto& layers = layersContainer->children();
    // With one layer of three open, the first is marked unlocked and the second active; the third
    // is left alone.
    for (int index = 0; index < std::min(int(layers.size()), OpenLayers() + 1); ++index)
        if (auto* const layer = layers[std::size_t(index)]->find<LockpickLayerView>())
            layer->State.set(index < OpenLayers() ? LockpickLayerState::Unlocked : LockpickLayerState::Active);
}

void SimpleLockPickController::UpdateLocpickHelath()
{
    const int health = the<PickInHand>().health;
    // A health of 60 reads 3/5, the number of failures the pick can still take.
    txtLockpickHealth->text =
        std::to_string(health / PickLockDamage) + "/" + std::to_string(MaxPickLockHealth / PickLockDamage);
    tween(*this, toFill(*lockpickHealth, float(health) / MaxPickLockHealth), TweenTime, {.pace = Pace::Real});
}

void SimpleLockPickController::describe(Description& d)
{
    OpenableMinigameController::describe(d);
    d.authored(
        NAMED(lockpick, innerLock, pickPosition, fallTransform, spawnTransform, maxAngle, angleOffset, lockRange));
    d.authored(NAMED(rotator, openButton, txtLockpickHealth, lockpickHealth, layersContainer));
    d.runtime(NAMED(LockpickCount, PremiumLockpickCount, layersLeft, _rotation, _unlockAngle));
    d.operation<&SimpleLockPickController::LockpickCategoryName>();
    d.operation<&SimpleLockPickController::PremiumLockpickCategoryName>();
    d.operation<&SimpleLockPickController::OnOpenbuttonPressed>();
    d.operation<&SimpleLockPickController::OnOpenButtonReleased>();
    d.operation<&SimpleLockPickController::OnPremiumLockpick>();
    d.operation<&SimpleLockPickController::OnLockpickOffers>();
    d.operation<&SimpleLockPickController::OnPremiumLockpickOffers>();
}

} // namespace nightlatch
