/*
 * Runs a safe puzzle in which a dial is turned to a row of random numbers, one after another.
 * Drags change the angle, the frame update turns it into a number with sound and display, and
 * letting go judges it. A release either opens the current notch or locks them all again and takes
 * a try, then sends the dial back to zero. Meanwhile _isResetting shuts out drags and releases.
 * CurrentNotch() tells which number is wanted, so it must be asked again after Unlock() or Lock().
 */
#include "Game/Controllers/Minigames/SafeCrackingController.h"

#include "Backend/Analytics/AnalyticsEnums.h"
#include "Configurations/Constants.h"
#include "Configurations/MinigameConfiguration.h"
#include "Database/LocalizedThing.h"
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/UI/Minigames/CircleTouchRotator.h"
#include "Game/UI/Minigames/HUDMinigameCanvas.h"
#include "Game/UI/Minigames/SafeCrackingViews.h"
#include "Utils/Logger.h"
#include "XGUI/Names/XPopupNames.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

constexpr float ReturnTime = 1.2f; // seconds

/// How far the dial turns for each degree of the finger.
float SpinningSpeed(int level)
{
    const Constants::SafeCrackingGroup& tuning = Constants::Get().SafeCracking;
    return level == 1   ? tuning.Level1SpinningSpeed
           : level == 2 ? tuning.Level2SpinningSpeed
                        : tuning.Level3SpinningSpeed;
}

} // namespace

void SafeCrackingController::onStarted()
{
    OpenableMinigameController::onStarted();
    rotator->OnAngleUpdate.connect(*this, [this](float turned) {
        if (!_isResetting && IsPlayed())
            SetCipherRotation(_rotation + turned * SpinningSpeed(_level));
    });
    rotator->OnRelease.connect(*this, [this] { OnCipherRelease(); });
    // The energy is read once here; _triesLeft then counts down by itself in DamageHealth.
    _triesLeft = energyManager->GetEnergyLeft(SkillCategory::SafeCracking).get();
    lastTry->object().setActive(false);
}

void SafeCrackingController::ModelBound()
{
    _level = Level();
    CurrentDifficulty = nullptr;
    for (const SafeCrackingDifficulty& difficulty : difficulties) {
        difficulty.cipherObject->setActive(false);
        // The first entry with the right level wins, but the loop runs on so that the other dials
        // are hidden too. The pointer leads into difficulties, so that vector must not be resized
        // afterwards.
        if (!CurrentDifficulty && difficulty.level == _level)
            CurrentDifficulty = &difficulty;
    }
    if (!CurrentDifficulty)
        return CannotPlay("There is no safe of level " + std::to_string(_level));
    CurrentDifficulty->cipherObject->setActive(true);

    // Level 2 gives six numbers. They are drawn independently, so the same number can come twice
    // in a row.
    std::vector<int> code(std::size_t(_level) * 3);
    for (int& number : code)
        number = the<Random>().below(CurrentDifficulty->notchCount);
    safeCrackingCodeNumbers->SetNumbers(code);
    safeCrackingCodeNumbers->CurrentNotch()->Highlight();
    topBarNotches->Create(CurrentDifficulty->notchCount, CurrentDifficulty->topbarCount);
    ShowDistance();
}

// ---------------------------------------------------------------------------------------------------------- the dial

void SafeCrackingController::SetCipherRotation(float angle)
{
    _rotation = angle;
    cipherPosition->setLocalRotation(Quat::euler({0, angle, 0}));
}

int SafeCrackingController::PositionOfDial() const
{
    // Brings the angle into one turn and reverses it, since the numbers rise as the dial turns to
    // negative angles. With 20 notches of 18 degrees, -36 gives 36 and so number 2.
    const float back = std::fmod(360 - std::fmod(std::fmod(_rotation, 360.f) + 360, 360.f), 360.f);
    const int notches = CurrentDifficulty->notchCount;
    // The remainder is needed near a full turn: at 5 degrees, back is 355, which rounds to notch
    // 20 and must count as 0.
    return int(std::lrint(back / (360 / float(notches)))) % notches;
}

/// By the shorter way round, as the bar above the dial shows it.
int SafeCrackingController::DistanceTo(int number) const
{
    // Between 19 and 1 of 20 numbers the difference is 18, but the way over zero is 2.
    const int distance = std::abs(CurrentDialPosition.get() - number);
    return std::min(distance, CurrentDifficulty->notchCount - distance);
}

void SafeCrackingController::MicroUpdate()
{
    ShowHintWhenIdle(_rotation, _isResetting);
    if (!CurrentDifficulty || !IsPlayed())
        return;
    const int position = PositionOfDial();
    // A click belongs to a change of number, not to a frame, so a still dial is silent. While it
    // turns back by itself it does click.
    if (position == CurrentDialPosition.get())
        return;
    CurrentDialPosition.set(position);
    PlaySound(DistanceTo(safeCrackingCodeNumbers->CurrentNotch()->UnlockNumber.get()));
    ShowDistance();
}

void SafeCrackingController::ShowDistance()
{
    if (const SafeNotchView* const wanted = safeCrackingCodeNumbers->CurrentNotch())
        topBarNotches->SetCurrent(CurrentDialPosition.get(), wanted->UnlockNumber.get());
}

void SafeCrackingController::PlaySound(int distance)
{
    // One number off sounds plain on levels 1 and 2, but has its own sound on level 3, where the
    // player thus hears that he is close.
    if (distance == 0)
        PlaySFX(minigameConfiguration->SafeCrackingCorrectSFX.Model());
    else if (distance > 1 || _level < 3)
        PlaySFX(minigameConfiguration->SafeCrackingGenericSFX.Model());
    else if (_level == 3)
        PlaySFX(minigameConfiguration->SafeCrackingSemiGenericSFX.Model());
}

void SafeCrackingController::RotateCipherToZero()
{
    _isResetting = true;
    // The remainder lies between -180 and 180, so 350 becomes -10 and the dial takes the short way
    // home.
    _dialReturns = tween(
        *this, change(*this, std::remainder(_rotation, 360.f), 0.f, [this](float angle) { SetCipherRotation(angle); }),
        ReturnTime, {.ease = Ease::Linear, .pace = Pace::Real, .completed = [this] { _isResetting = false; }});
}

// -------------------------------------------------------------------------------------------------------- the numbers

void SafeCrackingController::OnCipherRelease()
{
    if (_isResetting || !CurrentDifficulty || !IsPlayed())
        return;
    const int wanted = safeCrackingCodeNumbers->CurrentNotch()->UnlockNumber.get();
    Logger::Log(Channel::UI, "{0} - {1}", {std::to_string(CurrentDialPosition.get()), std::to_string(wanted)});
    if (DistanceTo(wanted) > Constants::Get().SafeCracking.DownTolerance)
        DamageHealth();
    else
        UnlockNotch();
    ShowDistance(); // another number is wanted now
    // Changes after right and wrong releases alike; the judgement above takes no account of it.
    _rotationSide.set(!_rotationSide.get());
    RotateCipherToZero();
}

void SafeCrackingController::UnlockNotch()
{
    safeCrackingCodeNumbers->CurrentNotch()->Unlock();
    SafeNotchView* const next = safeCrackingCodeNumbers->CurrentNotch();
    if (!next)
        return UnlockSafe();
    toastsManager->Success(LocalizedThing("Toasts.safe_cracking_notch_opened"));
    FireMinigameSignal(OpenableMinigameState::SuccessPartial);
    const int index = safeCrackingCodeNumbers->IndexOf(next);
    Report(AnalyticsEnums::MinigameStage, "SuccessPartial", index);
    next->Highlight();
    safeCrackingCodeNumbers->UpdateNotches(index);
}

void SafeCrackingController::UnlockSafe()
{
    Decide(XPopupNames::SafeCrackingSuccessPopup, [this] {
        PlaySFX(minigameConfiguration->SafeCrackingSuccessSFX.Model());
        OpenSuccess(CounterType::SafeCracking);
    });
}

void SafeCrackingController::DamageHealth()
{
    // Kept before the loop locks everything, because the current notch is a different one
    // afterwards unless the first had failed.
    SafeNotchView* const failed = safeCrackingCodeNumbers->CurrentNotch();
    toastsManager->SpecialError(LocalizedThing("Toasts.safe_cracking_failed"));
    Report(AnalyticsEnums::MinigameStage, "BreachFailed", safeCrackingCodeNumbers->IndexOf(failed));
    for (const Ref<SafeNotchView>& notch : safeCrackingCodeNumbers->codeToUnlock)
        notch->Lock();
    SafeNotchView* const first = safeCrackingCodeNumbers->CurrentNotch();
    // If the first notch failed, it is also the next to be highlighted, so the highlight is left
    // to the callback of Failed(). Otherwise two different views are involved, and both are
    // started at once.
    if (failed == first)
        failed->Failed([this] {
            if (SafeNotchView* const current = safeCrackingCodeNumbers->CurrentNotch())
                current->Highlight();
        });
    else {
        failed->Failed();
        first->Highlight();
    }
    safeCrackingCodeNumbers->UpdateNotches(0);

    --_triesLeft;
    // Training loses tries as well, but sends no signal and plays no failure sound here.
    if (!isInfinite) {
        FireMinigameSignal(OpenableMinigameState::FailedPartial);
        PlaySFX(minigameConfiguration->MinigameFailedSFX.Model());
    }
    if (_triesLeft == 1) {
        lastTry->object().setActive(true);
        lastTry->AnimateLastTry();
    }
    if (_triesLeft != 0)
        return;
    lastTry->Bind(false);
    // The popup about missing energy is part of the ending, so it comes after OpenFailed() and not
    // at the moment of the last mistake.
    Decide(XPopupNames::SafeCrackingFailedPopup, [this] {
        OpenFailed();
        if (hudMinigameCanvas)
            hudMinigameCanvas->DisableEnergyHandler();
        if (outOfEnergyManager)
            outOfEnergyManager->ShowPopup(SkillCategory::SafeCracking, 0);
    });
}

// ------------------------------------------------------------------------------------------------------------- fields

void SafeCrackingDifficulty::describe(Description& d)
{
    d.authored(NAMED(level, cipherObject, notchCount, topbarCount));
}

void SafeCrackingController::describe(Description& d)
{
    OpenableMinigameController::describe(d);
    d.authored(NAMED(cipherPosition, safeCrackingCodeNumbers, topBarNotches, rotator, lastTry, difficulties));
    d.runtime(NAMED(CurrentDialPosition, _triesLeft, _rotation, _isResetting));
}

} // namespace nightlatch
