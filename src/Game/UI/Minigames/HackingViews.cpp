/*
 * Draws the hacking screen: a list of gates with their target ranges and a moving pointer, an
 * indicator for each gate, the health of the cable, and flashes for success and failure.
 * InitializeView() comes first and builds gates and indicators in pairs.
 * SetActiveGateAndUpdateView() then picks a pair by index, and pointer updates and completion
 * marks go to that pair until another is picked.
 */
#include "Game/UI/Minigames/HackingViews.h"

#include "Architecture/States/IPrefabSpawner.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/World/HackingLevel.h"
#include "Game/UI/HUD/EnergyInfoHandler.h"
#include "engine/ui/controls.h"
#include "engine/ui/layout.h"
#include "engine/ui/motions.h"
#include "engine/ui/scroll_view.h"

namespace nightlatch {

namespace {

constexpr float FlashTime = 0.2f;
constexpr float DamageTime = 1;

/// Changes how much can be seen of it, and back again.
void Blink(const Owner& owner, Image& image, float to, float back, float time, std::function<void()> completed = {})
{
    // The halves run one after the other, so a blink lasts twice the given time, 0.4 with
    // FlashTime, and the callback comes after the second.
    Sequence()
        .append(toAlpha(image, to), time, Ease::Linear)
        .append(toAlpha(image, back), time, Ease::Linear)
        .play(owner, {.pace = Pace::Real, .completed = std::move(completed)});
}

} // namespace

// ------------------------------------------------------------------------------------------------------------- gates

void GateView::SetupView(const GateDefinition& definition)
{
    for (const RangeDef& range : definition.AcceptedRanges)
        SetupRange(acceptableRange, acceptableParent, range);
    for (const RangeDef& range : definition.PerfectRanges)
        SetupRange(perfectRange, perfectParent, range);
}

void GateView::SetupRange(const std::string& prefab, const Ref<Object>& parent, const RangeDef& range)
{
    const float multiplier = _configProvider ? _configProvider->Get<float>(ConfigKeys::HackingGateWidthMultiplier) : 1;
    // The factor turns percent into a fraction and halves it: a width of 20 reaches 0.1 to each
    // side of the offset.
    const float half = range.WidthPercentage * multiplier * 0.005f;
    auto& place = *_prefabSpawner->SpawnInstant(prefab, parent.get()).find<RectTransform>();
    // A range that sticks out is cut at the edge, not moved: offset 0.95 with half 0.1 covers 0.85
    // to 1.
    const float left = std::max(range.PositionOffset - half, 0.f), right = std::min(range.PositionOffset + half, 1.f);
    place.setAnchors({left, 0}, {right, 1});
    // With no size and no offset of its own, the range lies exactly between its anchors and
    // follows the width of the bar, whatever the template had set.
    place.setSizeDelta({});
    place.setAnchoredPosition({});
}

void GateView::EnableBreachPointer()
{
    breachPointer->object().setActive(true);
    // This reorders the objects on the screen, but not HackingView's gateViews, which keeps the
    // order of the level.
    object().setSiblingIndex(0);
}

void GateView::DisableBreachPointer()
{
    breachPointer->object().setActive(false);
}

void GateView::UpdateBreachPointer(float value)
{
    breachPointer->setValue(value);
}

void GateView::Indicate()
{
    for (const Ref<Object>& blinking : indicateTransforms)
        for (Image* const image : blinking->allBelow<Image>(true))
            Blink(*this, *image, 0.5f, 1, FlashTime);
}

void GateView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(
        NAMED(acceptableRange, perfectRange, acceptableParent, perfectParent, breachPointer, indicateTransforms));
}

void GateIndicatorView::SetLocked()
{
    // The setters for current and completed only raise their own flag, so a passed gate has both
    // until this clears them.
    IsCurrent.set(false);
    IsCompleted.set(false);
}

void GateIndicatorView::describe(Description& d)
{
    View::describe(d);
    d.runtime(NAMED(IsCurrent, IsCompleted));
}

// ------------------------------------------------------------------------------------------------------------- cable

void HackingCableHealthView::Bind(int healthLeft, int maxHealth)
{
    // The comparison needs the old value, so it comes before the property is set. Equal or rising
    // health shows no damage.
    if (healthLeft < HealthLeft.get())
        ShowDamage();
    HealthLeft.set(healthLeft);
    MaxHealth.set(maxHealth);
    // A maximum of zero gives an empty bar instead of a division by zero; 3 of 4 gives 0.75.
    FillAmount.set(maxHealth > 0 ? float(healthLeft) / float(maxHealth) : 0);
    healthText->text = std::to_string(healthLeft) + "/" + std::to_string(maxHealth);
}

void HackingCableHealthView::ShowDamage()
{
    // Fading the front bar uncovers the one behind it for a moment.
    Blink(*this, *normalHealthBar, 0, 1, DamageTime);
    if (auto* const number =
            _prefabSpawner->SpawnInstant(numberPrefab, numberSpawnPosition.get()).find<FloatingNumber>())
        number->Show("-1");
}

void HackingCableHealthView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(damagedHealthBar, normalHealthBar, healthText, numberPrefab, numberSpawnPosition));
    d.runtime(NAMED(MaxHealth, HealthLeft, FillAmount));
}

// ------------------------------------------------------------------------------------------------------------ screen

void HackingView::InitializeView(const HackingLevel& level)
{
    // The member list is emptied before its objects go, and they go at once, so that old gates do
    // not stand among the new ones in the list. Those already gone are skipped.
    for (const Ref<GateView>& gate : std::exchange(gateViews, {}))
        if (gate)
            gate->object().destroyNow();
    for (const Ref<GateIndicatorView>& indicator : std::exchange(gateIndicatorViews, {}))
        if (indicator)
            indicator->object().destroyNow();
    if (cableHealth)
        cableHealth->Bind(level.CableMaxHealth, level.CableMaxHealth);
    for (const GateDefinition& definition : level.Gates) {
        auto* const gate =
            _prefabSpawner->SpawnInstant(gatePrefab, &logicGatesScrollRect->content->object()).find<GateView>();
        gate->SetupView(definition);
        gate->DisableBreachPointer();
        // Gate and indicator are added in the same pass, so one index finds both.
        gateViews.emplace_back(gate);
        gateIndicatorViews.emplace_back(
            _prefabSpawner->SpawnInstant(gateIndicatorPrefab, logicGatesIndicatorsContainer.get())
                .find<GateIndicatorView>());
    }
}

void HackingView::SetActiveGateAndUpdateView(int index)
{
    // The old pointer is hidden before the index is checked, so passing the last gate leaves no
    // pointer visible. The active gate and indicator are then still the last ones.
    // MarkCurrentGateCompleted() has to be called before moving on, or it marks the next gate. The
    // index must not be negative.
    if (activeGateView)
        activeGateView->DisableBreachPointer();
    if (index >= int(gateViews.size()))
        return;
    activeGateView = gateViews[std::size_t(index)];
    activeGateView->EnableBreachPointer();
    activeGateIndicatorView = gateIndicatorViews[std::size_t(index)];
    activeGateIndicatorView->SetCurrent();
    SnapScrollToPosition(1); // the gate has come to the top
}

void HackingView::SnapScrollToPosition(float position)
{
    logicGatesScrollRect->setPosition({0, position});
}

float HackingView::CalculateVerticalNormalizedPositionOfGateScrollRect() const
{
    if (!activeGateView)
        return 1;
    const RectTransform& list = *logicGatesScrollRect->content;
    const auto& layout = *list.find<VerticalLayout>();
    const float gate = activeGateView->find<RectTransform>()->size().y;
    // The place on the screen counts here, not the index in the level, since activating a gate
    // moves it to the front.
    const auto before = float(activeGateView->object().siblingIndex());
    // Measures from the top of the list to the lower edge of the gate and turns that into a share
    // of its height, counted from the bottom. With padding 10, gates of 100, spacing 20, one gate
    // before and a height of 500, this is 1 - 230 / 500 = 0.54. It takes all gates to be as high
    // as the active one.
    return 1 - (layout.padding.top + before * (gate + layout.spacing) + gate) / list.size().y;
}

void HackingView::UpdateActiveGateViewBreachPointer(float value)
{
    if (activeGateView)
        activeGateView->UpdateBreachPointer(value);
}

void HackingView::UpdateCableHealthDisplay(int healthLeft, int maxHealth)
{
    if (cableHealth)
        cableHealth->Bind(healthLeft, maxHealth);
}

void HackingView::ResetIndicators()
{
    for (const Ref<GateIndicatorView>& indicator : gateIndicatorViews)
        indicator->SetLocked();
}

void HackingView::MarkCurrentGateCompleted()
{
    if (activeGateIndicatorView)
        activeGateIndicatorView->SetCompleted();
}

void HackingView::IndicateLayerSolved(std::function<void()> callback)
{
    Flash({solvedBg, solvedIc}, std::move(callback));
}

void HackingView::IndicateFail(std::function<void()> callback)
{
    Flash({failedBg, failedBorder, failedIc}, std::move(callback));
}

void HackingView::Flash(const std::vector<Ref<Image>>& images, std::function<void()> callback)
{
    // All gates of the level blink along, not just the active one.
    for (const Ref<GateView>& gate : gateViews)
        gate->Indicate();
    // The blinks are equally long, so hanging the callback on the last image calls it once, when
    // the flash is over. That image must not appear twice in the list. The images end invisible.
    for (const Ref<Image>& image : images)
        Blink(*this, *image, 1, 0, FlashTime, image == images.back() ? std::move(callback) : nullptr);
}

void HackingView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(
        NAMED(cableHealth, logicGatesScrollRect, logicGatesIndicatorsContainer, gatePrefab, gateIndicatorPrefab));
    d.authored(NAMED(failedBorder, failedBg, failedIc, solvedBg, solvedIc));
    d.operation<&HackingView::SnapScrollToPosition>();
    d.operation<&HackingView::CalculateVerticalNormalizedPositionOfGateScrollRect>();
}

} // namespace nightlatch
