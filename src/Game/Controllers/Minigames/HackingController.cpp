/*
 * Runs the hacking game: MicroUpdate swings a pointer between 0 and 1, and a press tests its last
 * step against the ranges of the current gate. A hit leads to the next gate once its animation has
 * ended; a miss costs cable health and leads back to gate 0. While duringAnimation is set,
 * AcceptsInput holds back pointer and presses, until the view's callback clears it. Cable health
 * and level copies live outside the controller and pass from one lock to the next.
 */
#include "Game/Controllers/Minigames/HackingController.h"

#include "Architecture/Signal/SignalBus.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Configurations/MinigameConfiguration.h"
#include "Data/World/HackingLevel.h"
#include "Database/DB.h"
#include "Database/LocalizedThing.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/UI/Minigames/HackingViews.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/XButton.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

/// How much the cable at hand can still take: he goes on with it at the next lock. And each level as he left it, beside
/// what its designer wrote: the pointer goes on from where it was.
struct CableInHand
{
    // Zero means that no started cable is at hand; ModelBound then begins a full one.
    int health = 0;
    std::map<std::string, ModelPtr<HackingLevel>> levels;
};

} // namespace

void HackingController::onStarted()
{
    OpenableMinigameController::onStarted();
    baseArrowSpeed = config->Get<float>(ConfigKeys::HackingBaseArrowSpeed);
    breachButton->onPointerDown.command.connect(*this, [this] { OnTryBreachGate(); });
    // The override software goes in as the premium tool, whose icon FollowTools also puts on
    // display.
    FollowTools(ToolType::HackingCable, CableCount, ToolType::OverrideSoftware, OverrideCount);
}

void HackingController::ModelBound()
{
    // Stays null if no level fits, which keeps AcceptsInput false until the failure has been
    // carried out.
    CurrentLevel = nullptr;
    const auto levels = DB::Static().GetModels<HackingLevel>();
    const auto level = std::ranges::find(levels, Level(), [](const auto& each) { return each->Level; });
    if (level == levels.end() || (*level)->Gates.empty())
        return CannotPlay("There is no computer of level " + std::to_string(Level()));
    // A reference into the map: the first visit creates an empty entry and fills it with a
    // detached copy, so play does not write to the static level. Later visits find that copy with
    // its BreachPointerValue as it was.
    ModelPtr<HackingLevel>& run = the<CableInHand>().levels[(*level)->Id()];
    if (!run)
        run = ModelExtensions::Detached(**level);
    CurrentLevel = run;
    // A cable that has any health left is not refilled: 1 left over from the last lock is still 1
    // here.
    if (the<CableInHand>().health <= 0)
        the<CableInHand>().health = CurrentLevel->CableMaxHealth;
    // Unlike the pointer, progress through the gates starts anew in each run.
    CurrentLevel->CurrentGateIndex = CurrentLevel->PerfectBreachCount = 0;
    view->InitializeView(*CurrentLevel);
    view->SetActiveGateAndUpdateView(0);
    ShowCable();
    FireHackingSignal(HackingSignalType::Start);
}

const GateDefinition* HackingController::CurrentGate() const
{
    // The index may stand one past the last gate, and the null returned then is how NextGate knows
    // that the lock is done.
    const auto index = std::size_t(CurrentLevel->CurrentGateIndex);
    return index < CurrentLevel->Gates.size() ? &CurrentLevel->Gates[index] : nullptr;
}

void HackingController::ShowCable()
{
    view->UpdateCableHealthDisplay(the<CableInHand>().health, CurrentLevel->CableMaxHealth);
}

void HackingController::FireHackingSignal(HackingSignalType type)
{
    signalBus->Fire(HackingMinigameSignal(type, CurrentLevel));
}

// ------------------------------------------------------------------------------------------------------- the pointer

void HackingController::MicroUpdate()
{
    if (!AcceptsInput())
        return;
    MoveBreachPointer(*CurrentGate());
    view->UpdateActiveGateViewBreachPointer(CurrentLevel->BreachPointerValue);
}

void HackingController::MoveBreachPointer(const GateDefinition& gate)
{
    const float before = CurrentLevel->BreachPointerValue;
    // Capped at the full width of the track, so that one reflection below is enough to bring the
    // pointer back between 0 and 1.
    const float step = clamp(baseArrowSpeed * gate.ArrowSpeed * the<Frame>().realSeconds(), 0.f, 1.f);
    float value = before + step * float(rightLeftFlip);
    if (value < 0 || value > 1) {
        rightLeftFlip = -rightLeftFlip;
        PlaySFX(minigameConfiguration->HackingPointerSFX.Model());
        // Folds the overshoot back: from 0.9 a step of 0.3 gives 1.2, which becomes 0.8, and -0.1
        // at the lower end becomes 0.1.
        value = value < 0 ? -value : 2 - value;
    }
    CurrentLevel->BreachPointerValue = value;
    lastMove = value - before;
}

/// When his finger came down, he still saw the pointer where it was before its last step. A slow phone takes steps as
/// wide as a range, so all of the step counts.
bool HackingController::IsValueWithinRange(const std::vector<RangeDef>& ranges) const
{
    const float multiplier = config->Get<float>(ConfigKeys::HackingGateWidthMultiplier);
    const float value = CurrentLevel->BreachPointerValue;
    const float before = value - lastMove;
    return std::any_of(ranges.begin(), ranges.end(), [&](const RangeDef& range) {
        // 0.005 turns a full width in percent into half a width on the track. A width of 10 with
        // multiplier 1 gives 0.05, and the default margin makes it 0.1, so a range at 0.5 reaches
        // from 0.4 to 0.6.
        const float half = range.WidthPercentage * multiplier * 0.005f + breachErrorMargin;
        // The point of the last step that lies closest to the middle of the range. A step from 0.3
        // to 0.7 across a middle at 0.5 yields 0.5 and hits, though both of its ends lie outside a
        // half width of 0.1.
        const float nearest = clamp(range.PositionOffset, std::min(before, value), std::max(before, value));
        return std::abs(nearest - range.PositionOffset) <= half;
    });
}

// -------------------------------------------------------------------------------------------------------- the player

void HackingController::OnTryBreachGate()
{
    if (!AcceptsInput())
        return;
    // The perfect ranges are asked only after an accepted one was hit, so a perfect range has to
    // lie within reach of an accepted one to count.
    if (IsValueWithinRange(CurrentGate()->AcceptedRanges))
        HandleGatePassed(IsValueWithinRange(CurrentGate()->PerfectRanges));
    else
        HandleGateFailed();
}

void HackingController::OnGateOverride()
{
    if (!AcceptsInput())
        return;
    // The software is used up before the gate opens, and the gate then counts as perfect. If there
    // is none, or it cannot be used up, the offers open instead.
    if (openableManager->HasUsable(ToolType::OverrideSoftware) &&
        openableManager->DestroyUsablde(ToolType::OverrideSoftware)) {
        ShowCable();
        HandleGatePassed(true);
    } else {
        OpenOverrideOffers();
    }
}

void HackingController::HandleGatePassed(bool isPerfect)
{
    if (isPerfect)
        ++CurrentLevel->PerfectBreachCount;
    toastsManager->Success(LocalizedThing(isPerfect ? "Toasts.hacking_perfect" : "Toasts.hacking_ok"));
    // Sent while CurrentGateIndex still names the gate just passed; NextGate raises it later.
    FireHackingSignal(HackingSignalType::GateBreached);
    view->MarkCurrentGateCompleted();
    duringAnimation = true;
    // The controller may be gone when the animation ends, so the callback looks at life before it
    // touches any member.
    view->IndicateLayerSolved([this, isPerfect, life = life()] {
        if (life)
            NextGate(isPerfect);
    });
}

void HackingController::NextGate(bool wasPerfect)
{
    duringAnimation = false;
    ++CurrentLevel->CurrentGateIndex;
    if (wasPerfect)
        PlaySFX(minigameConfiguration->HackingPerfectSFX.Model());
    // With three gates, indexes 1 and 2 go on playing, and 3 finds no gate and ends the game.
    if (CurrentGate()) {
        view->SetActiveGateAndUpdateView(CurrentLevel->CurrentGateIndex);
        FireMinigameSignal(OpenableMinigameState::SuccessPartial);
        if (!wasPerfect)
            PlaySFX(minigameConfiguration->HackingSuccessSFX.Model());
        Report(AnalyticsEnums::MinigameStage, "SuccessPartial", CurrentLevel->Level);
        return;
    }
    FireHackingSignal(HackingSignalType::Finished);
    // The lock opens in the callback, after the result popup has been shown, and not at this
    // point.
    Decide(XPopupNames::SafeCrackingSuccessPopup, [this] {
        PlaySFX(minigameConfiguration->HackingSuccessSFX.Model());
        OpenSuccess(CounterType::Hacking);
    });
}

void HackingController::HandleGateFailed()
{
    toastsManager->SpecialError(LocalizedThing("Toasts.hacking_bad"));
    FireHackingSignal(HackingSignalType::BreachFailed);
    PlaySFX(minigameConfiguration->MinigameFailedSFX.Model());
    Report(AnalyticsEnums::MinigameStage, "BreachFailed", CurrentLevel->Level);
    --the<CableInHand>().health;
    ShowCable();
    view->ResetIndicators();
    if (the<CableInHand>().health <= 0) {
        PlaySFX(minigameConfiguration->HackingCableBreaksSFX.Model());
        // An infinite game goes straight to the refill and uses up no tool.
        if (!isInfinite) {
            openableManager->DestroyUsablde(ToolType::HackingCable);
            if (!openableManager->HasUsable(ToolType::HackingCable)) {
                toastsManager->SpecialError(LocalizedThing("Toasts.hacking_no_more_cables"));
                // Returns with health still at 0, so the next lock that is bound starts with a
                // full cable.
                return Decide(XPopupNames::SafeCrackingFailedPopup, [this] { OpenFailed(); });
            }
        }
        the<CableInHand>().health = CurrentLevel->CableMaxHealth;
        ShowCable();
    }
    FireMinigameSignal(OpenableMinigameState::FailedPartial);
    duringAnimation = true;
    // The view goes back to the first gate only when the failure has been shown; until then the
    // missed gate stays the current one.
    view->IndicateFail([this, life = life()] {
        if (!life)
            return;
        duringAnimation = false;
        CurrentLevel->CurrentGateIndex = 0;
        view->SetActiveGateAndUpdateView(0);
    });
}

// ------------------------------------------------------------------------------------------------------------ offers

std::string HackingController::NormalCategoryName() const
{
    return config->Get<std::string>(ConfigKeys::OOUHacking);
}

std::string HackingController::PremiumCategoryName() const
{
    return config->Get<std::string>(ConfigKeys::OOUPremiumHacking);
}

void HackingController::describe(Description& d)
{
    OpenableMinigameController::describe(d);
    d.authored(NAMED(breachButton, view, breachErrorMargin));
    d.runtime(NAMED(CableCount, OverrideCount, duringAnimation));
    d.operation<&HackingController::NormalCategoryName>();
    d.operation<&HackingController::PremiumCategoryName>();
    d.operation<&HackingController::OnTryBreachGate>();
    d.operation<&HackingController::OnGateOverride>();
    d.operation<&HackingController::OpenCablesOffers>();
    d.operation<&HackingController::OpenOverrideOffers>();
}

} // namespace nightlatch
