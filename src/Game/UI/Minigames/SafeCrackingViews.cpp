#include "Game/UI/Minigames/SafeCrackingViews.h"

#include "Configurations/Constants.h"
#include "engine/core/random.h"
#include "engine/ui/motions.h"

namespace nightlatch {

namespace {

constexpr Color White{1, 1, 1, 1}, Clear{0, 0, 0, 0}, Green{0, 1, 0, 1};
constexpr float FlashTime = 1.5f;

} // namespace

// ------------------------------------------------------------------------------------------------------ combination

void SafeNotchView::Bind(int unlockNumber)
{
    UnlockNumber.set(unlockNumber);
    Discovered.set(false);
    Lock();
    RefreshBinders(*this);
}

void SafeNotchView::Unlock()
{
    // What is to follow the flashes may highlight this notch once more.
    for (Tween& flash : std::exchange(_tweens, {}))
        flash.complete();
    Unlocked.set(true);
    Discovered.set(true);
    IsCurrent.set(false);
    Flash(bottomIndicator, Green, White);
}

void SafeNotchView::Lock()
{
    Unlocked.set(false);
    IsCurrent.set(false);
}

void SafeNotchView::Highlight()
{
    Flash(bottomIndicatorPending, Clear, White);
    IsCurrent.set(true);
}

void SafeNotchView::Failed(std::function<void()> callback)
{
    Flash(failedIndicator, White, Clear);
    Flash(bottomIndicatorFailed, White, Clear, std::move(callback));
}

void SafeNotchView::Flash(const Ref<Image>& image, Color first, Color second, std::function<void()> between)
{
    std::erase_if(_tweens, [](const Tween& flash) { return !flash.isRunning(); });
    const auto goOn = [this, image, second, between = std::move(between)] {
        _tweens.push_back(tween(*this, toColor(*image, second), FlashTime, {.pace = Pace::Real}));
        if (between)
            between();
    };
    _tweens.push_back(tween(*this, toColor(*image, first), FlashTime, {.pace = Pace::Real, .completed = goOn}));
}

void SafeNotchView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(bottomIndicator, bottomIndicatorPending, bottomIndicatorFailed, topIndicator, failedIndicator));
    d.runtime(NAMED(Unlocked, Discovered, IsCurrent, UnlockNumber));
}

void SafeCrackingCodeNumbers::SetNumbers(const std::vector<int>& numbers)
{
    codeToUnlock.clear();
    for (std::size_t index = 0; index < numbers.size(); ++index) {
        safeNotchViews.at(index)->Bind(numbers[index]);
        codeToUnlock.push_back(safeNotchViews[index]);
    }
    for (std::size_t group = 0; group < numbers.size() / 3 && group < safeNotchesContainers.size(); ++group)
        safeNotchesContainers[group]->setActive(true);
    UpdateNotches(0);
}

void SafeCrackingCodeNumbers::UpdateNotches(int current)
{
    if (current < 0)
        return;
    const int count = int(safeNotchesBlockers.size()), group = std::min(current / 3, count - 1);
    for (int index = 0; index < count; ++index)
        safeNotchesBlockers[std::size_t(index)]->setActive(index != group);
}

SafeNotchView* SafeCrackingCodeNumbers::CurrentNotch() const
{
    for (const Ref<SafeNotchView>& notch : codeToUnlock)
        if (notch && !notch->Unlocked.get())
            return notch.get();
    return nullptr;
}

int SafeCrackingCodeNumbers::IndexOf(const SafeNotchView* notch) const
{
    for (std::size_t index = 0; index < codeToUnlock.size(); ++index)
        if (codeToUnlock[index].get() == notch)
            return int(index);
    return -1;
}

void SafeCrackingCodeNumbers::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(safeNotchViews, safeNotchesContainers, safeNotchesBlockers));
}

// ------------------------------------------------------------------------------------------------------------ lines

void SafeTopBarLine::SetDistance(int distance)
{
    DistanceToUnlock.set(distance);
    Animate();
}

void SafeTopBarLine::Animate()
{
    const auto& tuning = Constants::Get().SafeCracking;
    const int distance = DistanceToUnlock.get();
    const Vec2 heights = distance == 0   ? Vec2{tuning.TopBarCorrectNotchSizeMin, tuning.TopBarCorrectNotchSizeMax}
                         : distance == 1 ? Vec2{tuning.TopBarCloseNotchSizeMin, tuning.TopBarCloseNotchSizeMax}
                                         : Vec2{tuning.TopBarNormalNotchSizeMin, tuning.TopBarNormalNotchSizeMax};
    auto& place = *object().find<RectTransform>();
    _tweener.kill();
    _tweener =
        tween(*this, toSizeDelta(place, {place.sizeDelta().x, the<Random>().between(heights.x, heights.y)}),
              std::max(tuning.TopBarNotchJiggleTime, 0.02f), {.pace = Pace::Real, .completed = [this] { Animate(); }});
}

void SafeTopBarLine::describe(Description& d)
{
    Component::describe(d);
    d.runtime(NAMED(DistanceToUnlock));
}

void SafeTopBarNotches::Create(int notches, int size)
{
    for (const Ref<SafeTopBarLine>& line : std::exchange(_items, {}))
        if (line)
            line->object().destroy();
    _notchCount = notches;
    for (int index = 0; index < size; ++index) {
        Object& line = itemLine->clone(&object());
        line.setActive(true);
        _items.emplace_back(line.find<SafeTopBarLine>());
    }
}

void SafeTopBarNotches::SetCurrent(int notch, int unlockNumber)
{
    const int count = int(_items.size()), half = count / 2;
    for (int index = 0; index < count; ++index) {
        int offset = index - half;
        if (count % 2 == 0 && offset >= 0)
            ++offset; // the present place lies between two lines
        int distance = unlockNumber - (notch + offset);
        if (distance < -(_notchCount / 2))
            distance += _notchCount;
        if (distance > _notchCount / 2)
            distance -= _notchCount;
        _items[std::size_t(index)]->SetDistance(std::abs(distance));
    }
}

void SafeTopBarNotches::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(itemLine));
}

// ----------------------------------------------------------------------------------------------------------- others

void SafeCrackingRotationArrowsView::onStarted()
{
    View::onStarted();
    safeCrackingController->RotationSide().observe(*this, [this](bool side) { Rotation.set(!side); });
}

void SafeCrackingRotationArrowsView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(safeCrackingController));
    d.runtime(NAMED(Rotation));
}

void SafeTryLeftView::AnimateLastTry()
{
    constexpr Color pale{1, 0.33f, 0.33f, 1}, deep{0.89f, 0.14f, 0.14f, 1};
    Image& image = *object().find<Image>();
    image.color = pale;
    _pulse.kill();
    _pulse = tween(*this, toColor(image, deep), 1, {.pace = Pace::Real, .loops = endless, .isBackAndForth = true});
}

void SafeTryLeftView::describe(Description& d)
{
    View::describe(d);
    d.runtime(NAMED(TryLeft));
}

// ------------------------------------------------------------------------------------------------------------- hint

void MinigameHintAnimation::onEnabled()
{
    initialPosition = fingersContainer->anchoredPosition();
    initialFingerSize = pointFinger->sizeDelta();
    const float time = animationDuration / stageOneDurationModifier;
    fadeSequence = Sequence()
                       .append(toAlpha(*pointFingerImage, 1), time)
                       .join(toSizeDelta(*pointFinger, {27, 28}), time)
                       .play(*this, {.pace = Pace::Real, .completed = [this] { PlayPath(); }});
}

void MinigameHintAnimation::PlayPath()
{
    tapFinger->object().setActive(true);
    pointFinger->object().setActive(false);
    Sequence path;
    for (int point = 0; point < numPoints; ++point) {
        const float angle = float(M_PI) * float(point) / float(numPoints - 1);
        path.append(toAnchoredPosition(*fingersContainer, rotationCenter->anchoredPosition() +
                                                              Vec2{std::cos(angle), std::sin(angle)} * rotationRadius),
                    animationDuration / float(numPoints - 1));
    }
    sequence = path.play(
        *this, {.ease = Ease::Linear,
                .pace = Pace::Real,
                .stepped = [this](float share) { tapFingerImage->color.a = 1 + (tapFingerEndingOpacity - 1) * share; },
                .completed =
                    [this] {
                        fadeSequence =
                            tween(*this, toAlpha(*tapFingerImage, 0), animationDuration / stageTwoDurationModifier,
                                  {.pace = Pace::Real, .completed = [this] { object().setActive(false); }});
                    }});
}

void MinigameHintAnimation::onDisabled()
{
    sequence.kill();
    fadeSequence.kill();
    if (!pointFinger || !tapFinger || !fingersContainer)
        return; // all of it ends
    pointFingerImage->color.a = pointFingerOpacity;
    pointFinger->setSizeDelta(initialFingerSize);
    pointFinger->object().setActive(true);
    tapFingerImage->color.a = 1;
    tapFinger->object().setActive(false);
    fingersContainer->setAnchoredPosition(initialPosition);
}

void MinigameHintAnimation::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(rotationCenter, fingersContainer, pointFinger, tapFinger, pointFingerImage, tapFingerImage));
    d.authored(NAMED(rotationRadius, animationDuration, pointFingerOpacity, tapFingerEndingOpacity,
                     stageOneDurationModifier, stageTwoDurationModifier, numPoints));
}

} // namespace nightlatch
