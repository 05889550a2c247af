/*
 * Shows the energy left for one skill category and warns when it runs low. Bind() chooses the
 * category and subscribes to its energy; each value then passes through Show(), which fills the
 * properties, picks blinking or rest, and outside a minigame runs the refresh countdown and the
 * out-of-energy popup. Between values only the countdown needs onUpdate(). Disabling drops the
 * subscription, so Bind() has to be called again after the view comes back.
 */
#include "Game/UI/HUD/EnergyInfoHandler.h"

#include "Architecture/States/IPrefabSpawner.h"
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "engine/ui/motions.h"

namespace nightlatch {

namespace {

constexpr float blinkTime = 0.5f;

void SetAlpha(const Ref<Image>& image, float alpha)
{
    if (image)
        image->color.a = alpha;
}

} // namespace

void EnergyInfoHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(exhaustedEnergyBar, energyBarsToTween, refreshText, refreshGO, numberPrefab, numberSpawnPosition));
    d.runtime(NAMED(SkillCategory, FillAmount, EnergyRecovery, EnergyCost, EnergyCostMet, EnergyText));
}

void EnergyInfoHandler::Bind(nightlatch::SkillCategory category, bool isMinigame, int skillLevel)
{
    _energy.clear();
    _isMinigame = isMinigame;
    _skillLevel = skillLevel;
    SkillCategory.set(category);
    const ReadOnlyProperty<int> left = _energyManager->GetEnergyLeft(category);
    // Set before observing, so the first value Show() gets does not count as a loss.
    _lastLeft = left.get();
    left.observe(_energy, [this](int left) { Show(left); });
}

void EnergyInfoHandler::Show(int left)
{
    // The property SkillCategory hides the type of the same name, hence the namespace.
    const nightlatch::SkillCategory category = SkillCategory.get();
    const int cap = _energyManager->GetEnergyCap(category);
    EnergyRecovery.set(_energyManager->GetEnergyRecovery(category));
    EnergyCost.set(_energyManager->GetEnergyCost(category, _skillLevel));
    // Reads the cost set on the line before, so the order matters.
    EnergyCostMet.set(left >= EnergyCost.get());
    // 4 of 10 gives 0.4; a cap of 0 gives an empty bar instead of a division by zero.
    FillAmount.set(cap > 0 ? float(left) / float(cap) : 0);
    EnergyText.set(std::to_string(left) + "/" + std::to_string(cap));
    // Stores the new value and compares it with the old: from 3 to 2 is a loss, from 2 to 3 is
    // not.
    const bool isLost = left < std::exchange(_lastLeft, left);

    // A minigame warns at exactly one left, whatever the cost.
    if (_isMinigame ? left == 1 : !EnergyCostMet.get())
        HighlightNotEnoughEnergy();
    else
        ResetTweens();
    if (_isMinigame) {
        if (isLost)
            EnergyLossToast();
        return;
    }
    if (left == 0 && refreshText) {
        refreshGO->setActive(true);
        UpdateRefreshTime();
    } else
        FinishRefreshTimer();
    if (left < cap)
        _outOfEnergyManager->ShowPopup(category, _skillLevel);
    else
        _outOfEnergyManager->Hide();
}

// ------------------------------------------------------------------------------------------------------------- refresh

void EnergyInfoHandler::UpdateRefreshTime()
{
    const TimeSpan time = _energyManager->GetTimeToRefresh(SkillCategory.get());
    const std::int64_t second = time.ticks / TimeSpan::perSecond;
    // The label is written once per whole second, not each frame; 5.9 and 5.2 seconds both count
    // as 5.
    if (std::exchange(_shownSecond, second) == second)
        return;
    refreshText->text = format(time, "hh\\:mm\\:ss's'");
}

void EnergyInfoHandler::FinishRefreshTimer()
{
    // At -1 onUpdate() leaves the countdown alone, and the next countdown writes its text at once.
    _shownSecond = -1;
    if (refreshGO)
        refreshGO->setActive(false);
}

void EnergyInfoHandler::onEnabled()
{
    FinishRefreshTimer();
    ResetTweens();
}

void EnergyInfoHandler::onUpdate()
{
    if (_shownSecond >= 0)
        UpdateRefreshTime();
}

void EnergyInfoHandler::onDisabled()
{
    _energy.clear();
    if (!_isMinigame)
        _outOfEnergyManager->Hide();
    FinishRefreshTimer();
    ResetTweens();
}

// --------------------------------------------------------------------------------------------------------------- looks

void EnergyInfoHandler::ResetTweens()
{
    for (Tween& sequence : _sequences)
        sequence.kill();
    _sequences.clear();
    for (const Ref<Image>& bar : energyBarsToTween)
        SetAlpha(bar, 1);
    SetAlpha(exhaustedEnergyBar, 0);
}

void EnergyInfoHandler::HighlightNotEnoughEnergy()
{
    // Starts from the resting look, so repeated calls do not pile up endless tweens on one image.
    ResetTweens();
    const auto blink = [this](const Ref<Image>& image, float to) {
        if (image)
            _sequences.push_back(tween(*this, toAlpha(*image, to), blinkTime,
                                       {.pace = Pace::Real, .loops = endless, .isBackAndForth = true}));
    };
    for (const Ref<Image>& bar : energyBarsToTween)
        blink(bar, 0);
    blink(exhaustedEnergyBar, 1);
}

void EnergyInfoHandler::EnergyLossToast()
{
    if (!numberSpawnPosition || numberPrefab.empty())
        return;
    if (auto* const number =
            _prefabSpawner->SpawnInstant(numberPrefab, numberSpawnPosition.get()).find<FloatingNumber>())
        number->Show("-1");
}

void FloatingNumber::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(height, duration));
}

void FloatingNumber::Show(const std::string& number)
{
    Text& text = *find<Text>();
    RectTransform& place = *find<RectTransform>();
    text.text = number;
    tween(*this, toAnchoredPosition(place, place.anchoredPosition() + Vec2{0, height}), duration,
          {.ease = Ease::OutQuad, .pace = Pace::Real});
    // The object destroys itself when the fade ends, which lasts as long as the rise.
    tween(*this, toAlpha(text, 0), duration,
          {.ease = Ease::InQuad, .pace = Pace::Real, .completed = [this] { object().destroy(); }});
}

} // namespace nightlatch
