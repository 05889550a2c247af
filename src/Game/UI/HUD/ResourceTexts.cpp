/*
 * Keeps texts in step with the player's numbers. MoneyUIHandler and SkillPointsUpdater write a new
 * number at once, while CountingText runs from the old one to the new one. Its derived classes
 * choose a property, give its current value to Begin and send later changes to OnValueChanged; in
 * that order the first number appears without counting up from zero. Counted numbers and the
 * stolen money are also written anew when Texts reports a change.
 */
#include "Game/UI/HUD/ResourceTexts.h"

#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Game/Interfaces/Heist/HeistLoot.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "engine/core/formats.h"
#include "engine/scene/object.h"
#include "engine/text/texts.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

#include <cmath>

namespace nightlatch {

namespace {

// In seconds, whatever the difference: a gain of 10 counts for as long as a gain of 10000.
constexpr float countingTime = 1.5f;

} // namespace

// --------------------------------------------------------------------------------------------------------------- money

void MoneyUIHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(totalMoneyText, diamondsText, playerLevelText, playerExperienceAmount, stolenMoneyText,
                     stolenMoneyAnimationText));
}

void MoneyUIHandler::onStarted()
{
    const ModelPtr<Player> player = _saveGameManager->Player();
    // The observer holds the label by reference, so only members of this handler may be passed; a
    // local Ref would dangle once onStarted returns.
    const auto follow = [this](const Ref<Text>& label, const ReadOnlyProperty<int>& number, const std::string& prefix) {
        if (label)
            number.observe(*this, [&label, prefix](int amount) { label->text = prefix + numberText(amount); });
    };
    follow(totalMoneyText, player->money, "$");
    follow(diamondsText, player->diamonds, "");
    follow(playerLevelText, player->level, "");
    if (playerExperienceAmount) {
        // Held in a member so that the observed property outlives onStarted.
        _experience = _resourcesManager->GetPlayerExpPercentage();
        _experience.observe(*this, [this](float share) { playerExperienceAmount->fillAmount = share; });
    }
    if (!stolenMoneyText)
        return;
    stolenMoneyText->text = "$0";
    if (!_stolenMoneyManager)
        return;
    // Set before observing, so that loot which is already there makes a difference of 0 and isn't
    // announced as new.
    _lastStolenMoneyAmount = _stolenMoneyManager->Amount().get();
    _stolenMoneyManager->Amount().observe(*this, [this](int amount) { OnStolenMoneyUpdate(amount); });
    // Passes the amount that is already stored, so the total is rewritten and no gain is shown.
    the<Texts>().changed.connect(*this, [this] { OnStolenMoneyUpdate(_lastStolenMoneyAmount); });
}

void MoneyUIHandler::OnStolenMoneyUpdate(int amount)
{
    // From 300 to 500 this gives 200 and shows "+ $200". A drop or an equal amount updates only
    // the total.
    const int more = amount - std::exchange(_lastStolenMoneyAmount, amount);
    stolenMoneyText->text = "$" + numberText(amount);
    if (more <= 0 || !stolenMoneyAnimationText)
        return;
    stolenMoneyAnimationText->text = "+ $" + numberText(more);
    stolenMoneyAnimationText->object().setActive(false); // an earlier one begins anew
    stolenMoneyAnimationText->object().setActive(true);
}

// ------------------------------------------------------------------------------------------------------------ counting

void CountingText::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(resourceText, prefix));
}

void CountingText::Begin(std::int64_t value)
{
    // Remembers where the next count starts and what to write when the texts change.
    previousValue = value;
    Show(double(value));
    the<Texts>().changed.connect(*this, [this] { Show(double(previousValue)); });
}

void CountingText::Show(double value)
{
    resourceText->text = prefix + numberText(value, 0);
}

void CountingText::OnValueChanged(std::int64_t value)
{
    if (value == previousValue)
        return;
    // Counting starts at the last target, not at the number on the screen. Halfway from 100 to
    // 200, share is 0.5 and 150 is written.
    const double from = double(std::exchange(previousValue, value)), to = double(value);
    // An earlier count may still be running, and both would write to the same text.
    _counting.kill();
    _counting =
        tween(*this, change(*this, 0.f, 1.f, [=, this](float share) { Show(std::lerp(from, to, double(share))); }),
              countingTime, {.ease = Ease::Linear, .pace = Pace::Real}); // a window may have stopped the world
}

void PlayerResourceAnimator::describe(Description& d)
{
    CountingText::describe(d);
    d.authored(NAMED(resourceType));
}

void PlayerResourceAnimator::onStarted()
{
    const ModelPtr<Player> player = _savegameManager->Player();
    const Property<int>* const number = resourceType == ResourceType::SoftCurrency   ? &player->money
                                        : resourceType == ResourceType::HardCurrency ? &player->diamonds
                                        : resourceType == ResourceType::SkillTokens  ? &player->skillPoints
                                                                                     : nullptr;
    // Other resource types have no property here, so their text stays as authored.
    if (!number)
        return;
    Begin(number->get());
    // onChange is enough, as Begin has just shown the current value.
    number->onChange(*this, [this](int value) { OnValueChanged(value); });
}

void PrestigeValueAnimator::onStarted()
{
    const Property<std::int64_t>& power = _savegameManager->Player()->rovikPower;
    Begin(power.get());
    power.onChange(*this, [this](std::int64_t value) { OnValueChanged(value); });
}

// -------------------------------------------------------------------------------------------------------- skill points

void SkillPointsUpdater::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(skillPointsText));
}

void SkillPointsUpdater::onStarted()
{
    _savegameManager->Player()->skillPoints.observe(
        *this, [this](int points) { skillPointsText->text = std::to_string(points); });
}

} // namespace nightlatch
