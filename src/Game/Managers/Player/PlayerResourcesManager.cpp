/*
 * Reads and changes the player's balances in the savegame through one table, which pairs a
 * resource type with its Player field and its analytics name. Changes come through ChangeResource,
 * which reports them and then adds to the field or, for experience, hands over to AddExperience.
 * That one turns experience into levels by the requirements in the database. No balance is kept
 * here; it lives in the Player that the savegame manager returns.
 */
#include "Game/Managers/Player/PlayerResourcesManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Resource.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Skills/NumberRequirement.h"
#include "Database/DB.h"

#include <limits>

namespace nightlatch {

namespace {

/// What each type is in the save and for analytics.
struct Kind
{
    Property<int> Player::*field;
    const char* analyticsName;
};
// The index is the numeric value of ResourceType, so the entries must stand in the order of that
// enum, starting at 0.
constexpr Kind Kinds[] = {
    {&Player::money, AnalyticsEnums::SoftCurrency},     {&Player::diamonds, AnalyticsEnums::HardCurrency},
    {&Player::experience, AnalyticsEnums::Experience},  {&Player::skillPoints, AnalyticsEnums::SkillTokens},
    {&Player::OutOfJailCards, AnalyticsEnums::Usables},
};

const Kind* KindOf(ResourceType type)
{
    // A negative value would become a huge std::size_t and fail the same test as one past the end,
    // so both give null.
    return std::size_t(type) < std::size(Kinds) ? &Kinds[std::size_t(type)] : nullptr;
}

/// Nobody leaves a level for which content asks nothing.
int ExperienceToLeave(int level)
{
    // The first match wins; a second Experience requirement for the same level is ignored.
    for (const auto& requirement : DB::Static().GetModels<NumberRequirement>())
        if (requirement->Type.get() == NumberRequirementType::Experience && requirement->Source.get() == level)
            return requirement->Amount.get();
    return IPlayerResourcesManager::endless;
}

// Takes a sum made in 64 bits and stops at the limits of int: 2147483647 + 5 stays 2147483647
// instead of overflowing.
int InRange(std::int64_t amount)
{
    return int(std::clamp<std::int64_t>(amount, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

} // namespace

void PlayerResourcesManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.computed<&PlayerResourcesManager::GetSkillTokens>();
    d.operation<static_cast<void (PlayerResourcesManager::*)(int)>(&PlayerResourcesManager::AddSkillTokens)>();
    d.computed<&IPlayerResourcesManager::GetPlayerMoney, &IPlayerResourcesManager::GetPlayerDiamonds,
               &IPlayerResourcesManager::GetPlayerExperience, &IPlayerResourcesManager::GetOutOfJailCards,
               &PlayerResourcesManager::GetNextExperience, &PlayerResourcesManager::GetPlayerExpPercentage>();
    d.operation<&PlayerResourcesManager::GetAmount, &IPlayerResourcesManager::AddPlayerMoney,
                &IPlayerResourcesManager::AddPlayerDiamonds, &IPlayerResourcesManager::AddPlayerExperience,
                &IPlayerResourcesManager::AddSkillTokens, &IPlayerResourcesManager::AddOutOfJailCards>();
    d.operation<method<bool(const Resource&) const>(&PlayerResourcesManager::HasResource),
                method<bool(ResourceType, int) const>(&IPlayerResourcesManager::HasResource)>();
    using Text = const std::string&;
    d.operation<method<void(ResourceType, int, Text, Text)>(&PlayerResourcesManager::ChangeResource),
                method<void(const Resource&, Text, Text)>(&PlayerResourcesManager::ChangeResource)>();
}

int PlayerResourcesManager::GetAmount(ResourceType type) const
{
    const Kind* const kind = KindOf(type);
    // A type outside the table counts as 0 here, whereas ChangeResource throws for any such type
    // but None.
    return kind ? ((*_savegameManager->Player()).*kind->field).get() : 0;
}

bool PlayerResourcesManager::HasResource(const Resource& resource) const
{
    return HasResource(resource.type, resource.amount);
}

int PlayerResourcesManager::GetNextExperience() const
{
    return ExperienceToLeave(_savegameManager->Player()->level.get());
}

ReadOnlyProperty<float> PlayerResourcesManager::GetPlayerExpPercentage() const
{
    const ModelPtr<Player> player = _savegameManager->Player();
    // A fraction, not a number up to 100: 150 experience where the level asks for 200 gives 0.75.
    const auto share = [](int experience, int level) { return float(experience) / float(ExperienceToLeave(level)); };
    return derive(share, player->experience, player->level);
}

void PlayerResourcesManager::ChangeResource(const Resource& resource, const std::string& origin,
                                            const std::string& source)
{
    ChangeResource(resource.type, resource.amount, origin, source);
}

void PlayerResourcesManager::ChangeResource(ResourceType type, int amount, const std::string& origin,
                                            const std::string& source)
{
    // None stands for no resource and passes quietly. It has to be tested before the lookup, where
    // a missing entry throws.
    if (type == ResourceType::None)
        return;
    const Kind* const kind = KindOf(type);
    if (!kind)
        throw std::out_of_range("type: there is no resource " + std::to_string(int(type)));
    Report(type, amount, origin, source);
    if (type == ResourceType::Experience)
        return AddExperience(amount);
    const Property<int>& field = (*_savegameManager->Player()).*kind->field;
    field.set(InRange(std::int64_t(field.get()) + amount));
}

// With 80 experience at level 1, 150 more, and requirements of 100 and then 200: the total of 230
// pays 100 for level 2, the remaining 130 is less than 200, so the player ends at level 2 with
// 130.
void PlayerResourcesManager::AddExperience(int amount)
{
    const ModelPtr<Player> player = _savegameManager->Player();
    std::int64_t total = std::int64_t(player->experience.get()) + amount;
    // The requirement is read again on each pass, as it belongs to the level just reached. At a
    // level without one, endless stops the loop and the experience piles up.
    for (int needed; total >= (needed = GetNextExperience()) && needed < endless;) {
        total -= needed;
        const int level = player->level.get() + 1;
        // Set before the next pass, because GetNextExperience reads the level from the player.
        player->level.set(level);
        _signalBus->Fire(LevelUpSignal(level));
        if (_analytics) {
            _analytics->Report(EventTypes::Progress, {{"type", AnalyticsEnums::LevelUpEvent},
                                                      {"status", AnalyticsProgressionStatus::Complete},
                                                      {"value", std::int64_t(level)}});
            _analytics->Custom(AnalyticsEnums::DefaultLevelUpEvent, {{"level", std::int64_t(level)}});
        }
    }
    player->experience.set(InRange(total));
}

// Needs a type from the table, which ChangeResource has made sure of. An amount of -50 goes out as
// a Sink of 50; origin becomes the event's source, and source its id. The absolute value is taken
// in 64 bits because the lowest int has no positive counterpart.
void PlayerResourcesManager::Report(ResourceType type, int amount, const std::string& origin,
                                    const std::string& source) const
{
    if (amount == 0 || !_analytics)
        return;
    _analytics->Report(EventTypes::Resource,
                       {{"flow_type", amount > 0 ? AnalyticsFlowType::Source : AnalyticsFlowType::Sink},
                        {"amount", std::abs(std::int64_t(amount))},
                        {"currency", KindOf(type)->analyticsName},
                        {"source", origin},
                        {"id", source}});
}

} // namespace nightlatch
