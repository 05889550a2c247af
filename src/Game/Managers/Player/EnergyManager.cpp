/*
 * Manages two energy pools, agility and safe cracking, whose counters and refresh dates live in
 * the player's data. Initialize pays out the time since the last step through CatchUp; after that
 * ticks go through Refresh, which gives at most one step per call. Ticks fill up to LiveLimit,
 * drinks up to the full cap. Climb signals and partly failed safe cracking take energy through
 * Charge. LastRefresh is asked before any reckoning with time, since it starts a date that was
 * never set.
 */
#include "Game/Managers/Player/EnergyManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/MinigameSignals.h"
#include "Data/Skills/Skill.h"
#include "Data/World/Openable.h"
#include "Database/ITimeProvider.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"

#include <cmath>

namespace nightlatch {

namespace {

// The pools that refill with time. A category added here also needs a case in Period and
// GetEnergyRecovery, or Initialize throws.
constexpr SkillCategory Pools[] = {SkillCategory::Agility, SkillCategory::SafeCracking};

// Being noreturn, it lets the default branches of the switches below end without a return value.
[[noreturn]] void ThrowNotImplemented(SkillCategory category, const std::string& detail = "")
{
    throw std::logic_error("energy not implemented " + textOf(category) + detail);
}

} // namespace

void EnergyManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.on<&EnergyManager::EnterRequest>();
    d.on<&EnergyManager::FailedSafeCracking>();
    d.operation<&EnergyManager::AddEnergyFromDrink>();
    d.operation<&EnergyManager::GetEnergyLeft, &EnergyManager::GetEnergyCap, &EnergyManager::GetEnergyCost,
                &EnergyManager::GetEnergyRecovery, &EnergyManager::GetTimeToRefresh>();
    d.operation<&EnergyManager::GetEnergyFromDrink, &EnergyManager::GetDrinksNeededToMax, &EnergyManager::Drink,
                &EnergyManager::DrinkToMax>();
    d.operation<method<bool(const SkillTemplate&)>(&EnergyManager::HasEnoughEnergy),
                method<bool(SkillCategory, int)>(&EnergyManager::HasEnoughEnergy)>();
}

Task<> EnergyManager::Initialize()
{
    // Must come before the ticks: Refresh sets the date to now for a single step, and the rest of
    // the time away would be lost.
    for (const SkillCategory category : Pools)
        CatchUp(category);
    _timeProvider->onTick().connect(_disposable, [this](DateTime now) {
        // The level test keeps ticks from filling a skill not yet learned. It matters for safe
        // cracking, whose cap comes from focus and is 3 even at focus level 0.
        for (const SkillCategory category : Pools)
            if (GetPlayer()->GetSkillLevel(category) > 0)
                Refresh(category, now);
    });
    return doneTask();
}

ModelPtr<Player> EnergyManager::GetPlayer() const
{
    return _savegameManager->Player();
}

const Property<int>& EnergyManager::Counter(SkillCategory category) const
{
    return GetPlayer()->energyCounters[category];
}

// ------------------------------------------------------------------------------------------------- how much, how fast

int EnergyManager::GetEnergyCap(SkillCategory category) const
{
    // Focus level 2 gives a safe cracking cap of 5, agility level 3 an agility cap of 15. Other
    // categories have a cap of 0 here, where recovery and period throw.
    switch (category) {
    case SkillCategory::SafeCracking:
        return GetPlayer()->GetSkillLevel(SkillCategory::Focus) + 3;
    case SkillCategory::Agility:
        return GetPlayer()->GetSkillLevel(SkillCategory::Agility) * 5;
    default:
        return 0;
    }
}

int EnergyManager::LiveLimit(SkillCategory category) const
{
    const int cap = GetEnergyCap(category);
    // Integer division rounds down: an agility cap of 15 gives a limit of 7.
    return category == SkillCategory::Agility ? cap / 2 : cap;
}

int EnergyManager::GetEnergyRecovery(SkillCategory category) const
{
    switch (category) {
    case SkillCategory::SafeCracking:
        return 1;
    case SkillCategory::Agility:
        return _configProvider->Get<int>(ConfigKeys::AgilityEnergyRecovery);
    default:
        ThrowNotImplemented(category);
    }
}

TimeSpan EnergyManager::Period(SkillCategory category) const
{
    switch (category) {
    case SkillCategory::SafeCracking:
        return TimeSpan::seconds(_configProvider->Get<float>(ConfigKeys::SafeCrackingEnergyRefreshTime));
    case SkillCategory::Agility:
        return TimeSpan::seconds(_configProvider->Get<float>(ConfigKeys::AgilityEnergyRefreshTime));
    default:
        ThrowNotImplemented(category);
    }
}

int EnergyManager::GetEnergyFromDrink(SkillCategory category) const
{
    switch (category) {
    case SkillCategory::SafeCracking:
        // One drink fills safe cracking wholly, whatever the cap; agility gets a fixed amount from
        // the config.
        return GetEnergyCap(category);
    case SkillCategory::Agility:
        return _configProvider->Get<int>(ConfigKeys::AgilityEnergyRecoveryFromDrink);
    default:
        ThrowNotImplemented(category);
    }
}

// Agility is the one category where the level counts. Levels start at 1, so level 1 reads index 0;
// level 0 or 5 throws before the table is touched.
int EnergyManager::GetEnergyCost(SkillCategory category, int level) const
{
    static constexpr const char* AgilityCosts[] = {ConfigKeys::AgilityEnergyCostLv1, ConfigKeys::AgilityEnergyCostLv2,
                                                   ConfigKeys::AgilityEnergyCostLv3, ConfigKeys::AgilityEnergyCostLv4};
    switch (category) {
    case SkillCategory::Burglary:
    case SkillCategory::Hacking:
        return 0;
    case SkillCategory::SafeCracking:
        return 1;
    case SkillCategory::Agility:
        if (level < 1 || level > int(std::size(AgilityCosts)))
            ThrowNotImplemented(category, std::to_string(level));
        return _configProvider->Get<int>(AgilityCosts[level - 1]);
    default:
        ThrowNotImplemented(category);
    }
}

bool EnergyManager::HasEnoughEnergy(SkillCategory category, int level)
{
    // A counter equal to the cost is enough; the action may use up the last of it.
    return Counter(category).get() >= GetEnergyCost(category, level);
}

bool EnergyManager::HasEnoughEnergy(const SkillTemplate& skill)
{
    return HasEnoughEnergy(skill.Category(), skill.startLevel);
}

// ----------------------------------------------------------------------------------------------------- with time

DateTime EnergyManager::LastRefresh(SkillCategory category, DateTime now) const
{
    const Property<DateTime>& date = GetPlayer()->energyRefreshDates[category];
    // The minimum date means that no step was ever counted. Starting at now makes the first
    // elapsed time zero instead of centuries. This const method therefore writes to the player.
    if (date.get() == DateTime::min)
        date.set(now);
    return NoLaterThan(now, date);
}

TimeSpan EnergyManager::GetTimeToRefresh(SkillCategory category) const
{
    const TimeSpan period = Period(category);
    const DateTime now = _timeProvider->Now();
    // With a period of 60 seconds and the last step 20 seconds ago, 40 are left. It runs on for a
    // full pool too, as Refresh moves the date either way.
    return period - (now - LastRefresh(category, now));
}

// Pays out the whole steps since the last refresh at once. For safe cracking with a period of 60
// seconds, 150 seconds away, a counter of 1 and a cap of 5: two steps, the counter goes to 3 and
// the date to 30 seconds ago.
void EnergyManager::CatchUp(SkillCategory category)
{
    const Property<int>& counter = Counter(category);
    const DateTime now = _timeProvider->Now();
    const TimeSpan elapsed = now - LastRefresh(category, now), period = Period(category);
    const int cap = GetEnergyCap(category);
    // The limit here counts steps, not energy: with an agility cap of 15 at most 7 steps are paid,
    // which at a recovery of 2 is 14 energy. Bounding before the multiplication also keeps a very
    // long absence from giving huge numbers.
    const auto steps = std::min<std::int64_t>(elapsed.ticks / period.ticks, std::min(cap, LiveLimit(category)));
    // The date stays untouched when less than one period has passed, so that the part already
    // waited still counts.
    if (steps <= 0)
        return;
    const std::int64_t filled = counter.get() + steps * GetEnergyRecovery(category);
    // Filling ends at the cap, but a counter already above it is kept: 7 with a cap of 5 stays 7.
    counter.set(std::max(counter.get(), int(std::min<std::int64_t>(filled, cap))));
    // What has passed of the next step counts.
    GetPlayer()->energyRefreshDates[category].set(now - TimeSpan{elapsed.ticks % period.ticks});
}

void EnergyManager::Refresh(SkillCategory category, DateTime now)
{
    if (LastRefresh(category, now) + Period(category) > now)
        return;
    // The date moves even when nothing is missing, so a full pool saves up no steps for later.
    GetPlayer()->energyRefreshDates[category].set(now);
    const Property<int>& counter = Counter(category);
    // Above the live limit, as after a drink, this is negative and the counter stays. Just below
    // it the step is cut: 6 of 7 with a recovery of 3 gains 1.
    const int missing = LiveLimit(category) - counter.get();
    if (missing > 0)
        counter.set(counter.get() + std::min(missing, GetEnergyRecovery(category)));
}

// -------------------------------------------------------------------------------------------------------- drinks

int EnergyManager::GetDrinksNeededToMax(SkillCategory category)
{
    const int missing = GetEnergyCap(category) - Counter(category).get();
    if (missing <= 0)
        return 0;
    // Divided as double so that the rounding is left to the config: 11 missing at 4 a drink is
    // 2.75, hence 3 drinks with ceil or 2 with floor. With floor the answer can be 0 though
    // something is missing.
    const double drinks = double(missing) / GetEnergyFromDrink(category);
    return int(_configProvider->Get<bool>(ConfigKeys::EnergyDrinksNeededCeil) ? std::ceil(drinks) : std::floor(drinks));
}

void EnergyManager::AddEnergyFromDrink(SkillCategory category)
{
    const int energy = GetEnergyFromDrink(category);
    const Property<int>& counter = Counter(category);
    // Drinks go up to the cap, past the live limit of agility. The outer max keeps a counter that
    // is already higher from being lowered.
    counter.set(std::max(counter.get(), std::min(counter.get() + energy, GetEnergyCap(category))));
}

void EnergyManager::Drink(ToolType toolType, SkillCategory category)
{
    // Asked first, so that a full pool uses up no drink. Energy is added only once the drink has
    // really been taken away.
    const bool isFull = Counter(category).get() >= GetEnergyCap(category);
    if (!isFull && _openableManager->DestroyUsablde(toolType, 1))
        AddEnergyFromDrink(category);
}

void EnergyManager::DrinkToMax(ToolType toolType, SkillCategory category, bool isIAP)
{
    // All or nothing at the start: with 2 drinks owned and 3 needed, none is drunk. With isIAP
    // neither the stock is checked nor a drink removed.
    const int drinks = GetDrinksNeededToMax(category);
    if (!isIAP && _openableManager->GetUsableCounter(toolType).get() < drinks)
        return;
    for (int i = 0; i < drinks; ++i)
        if (isIAP || _openableManager->DestroyUsablde(toolType, 1))
            AddEnergyFromDrink(category);
}

// ------------------------------------------------------------------------------------------------------- used up

void EnergyManager::Charge(SkillCategory category, int level, const char* emptyText)
{
    // Takes the cost and shows the toast when the counter lands on 0: a counter of 2 at a cost of
    // 2 does, a counter of 3 does not.
    const Property<int>& counter = Counter(category);
    counter.set(counter.get() - GetEnergyCost(category, level));
    if (counter.get() == 0)
        _toastsManager->SpecialError(LocalizedThing(emptyText));
}

void EnergyManager::EnterRequest(const InteractionSignal& signal)
{
    const auto* const context = signal.Context.as<EnterableInteractionContext>();
    if (signal.Type != InteractionType::Enterable || !context || context->Type != EnterableInteractionType::Climb)
        return;
    const ModelPtr<Openable> openable = signal.Data.as<Openable>();
    // An openable without an opening skill, or with one outside agility, costs nothing to climb.
    const ModelPtr<SkillTemplate> skill = openable ? openable->openingSkill.Model() : nullptr;
    if (skill && skill->Category() == SkillCategory::Agility)
        Charge(SkillCategory::Agility, skill->startLevel, "Toasts.no_agility_energy");
}

void EnergyManager::FailedSafeCracking(const OpenableMinigameSignal& signal)
{
    // Other outcomes of the minigame cost nothing. The level passed is a formality, as safe
    // cracking costs 1 at each level.
    if (signal.minigame == Minigame::SafeCracking && signal.state == OpenableMinigameState::FailedPartial)
        Charge(SkillCategory::SafeCracking, 1, "Toasts.no_safecracking_energy");
}

} // namespace nightlatch
