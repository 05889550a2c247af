/*
 * Gathers what a heist brought in and works out the figures and ratings of its summary.
 * StartRecording notes where the player and the city stand, the Fill overloads turn loot, money
 * and destroyed things into entries, and the sums and ratings are computed from these on each
 * request. The second rating builds on the first: the stealth rating picks the row of limits that
 * the summed value is held against. Clear has to run between two recordings, since StartRecording
 * leaves old entries and counters in place.
 */
#include "Game/Managers/Heist/SummaryManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Items/Item.h"
#include "Data/Items/SummaryEntry.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/World/City.h"
#include "Database/DB.h"
#include "Game/Interfaces/Heist/HeistLoot.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"

namespace nightlatch {

namespace {

ModelPtr<SummaryEntry> MakeEntry(const std::string& displayName, const SpriteRef& icon, SummaryEntryType type, int xp,
                                 int value)
{
    const ModelPtr<SummaryEntry> entry = Model::Create<SummaryEntry>();
    entry->displayName.set(displayName);
    entry->icon = icon;
    entry->type.set(type);
    entry->xp.set(xp);
    entry->value.set(value);
    return entry;
}

/// What a rank asks for by the stealth rating: the key of the least value, or none where that rank is out of reach.
constexpr const char *Open = ConfigKeys::SummaryRankOpen, *Min = ConfigKeys::SummaryRankMin,
                     *Mid = ConfigKeys::SummaryRankMid, *Max = ConfigKeys::SummaryRankMax;
// clang-format off
constexpr const char* RankValues[5][4] = {
    // rank 1   2        3        4
    {nullptr, nullptr, nullptr, Min},  // stealth 1
    {nullptr, nullptr, Mid,     Open}, // 2
    {nullptr, Max,     Min,     Open}, // 3
    {nullptr, Mid,     Min,     Open}, // 4
    {Max,     Mid,     Min,     Open}, // 5
};
// clang-format on

} // namespace

void SummaryManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.computed<&SummaryManager::ShouldShow>();
    d.computed<&SummaryManager::City, &SummaryManager::BeginXP, &SummaryManager::BeginLevel,
               &SummaryManager::BeginFameRank, &SummaryManager::Entries, &SummaryManager::SumValue,
               &SummaryManager::SumXP, &SummaryManager::HighestAlert, &SummaryManager::PoliceCalled,
               &SummaryManager::PoliceEscaped, &SummaryManager::Jailed, &SummaryManager::GetStealthRating,
               &SummaryManager::GetRovikRating>();
    d.operation<&SummaryManager::StartRecording, &SummaryManager::RegisterHighestAlert,
                &SummaryManager::RegisterPoliceCalled, &SummaryManager::SetJailed, &SummaryManager::Clear>();
    // Fill is overloaded, so each version has to be picked by its full signature.
    d.operation<method<void(const IStolenItemsManager&)>(&SummaryManager::Fill),
                method<void(const IStolenMoneyManager&)>(&SummaryManager::Fill),
                method<void(const IDestroyedItemsManager&)>(&SummaryManager::Fill)>();
}

// ----------------------------------------------------------------------------------------------------- recording

void SummaryManager::StartRecording(nightlatch::City& city)
{
    const ModelPtr<Player> player = _savegameManager->Player();
    _city = ModelExtensions::Runtime(city);
    // Values are copied here, not watched: the player's progress may move on while the summary
    // still needs the state at the start.
    _beginXP = {player->experience.get(), _playerResourcesManager->GetNextExperience()};
    _beginLevel = player->level.get();
    _beginFameRank = _city->fameRank().get();
}

// Appends without looking for duplicates, so filling twice from the same list counts its items
// twice.
void SummaryManager::Fill(const IStolenItemsManager& stolen)
{
    for (const ModelPtr<Item>& item : stolen.Items())
        _entries.push_back(MakeEntry(item->displayName, item->icon, SummaryEntryType::StolenItem,
                                     item->experience.get(), item->price.get()));
}

void SummaryManager::Fill(const IStolenMoneyManager& stolen)
{
    // Money brings no experience, and its entry is added even when the amount is 0.
    _entries.push_back(MakeEntry(LocalizedThing("Item.soft_currency"), SpriteRef("cash"), SummaryEntryType::StolenMoney,
                                 0, stolen.Amount().get()));
}

// Destroyed things bring experience but a value of 0, so they raise SumXP and leave GetRovikRating
// unaffected.
void SummaryManager::Fill(const IDestroyedItemsManager& destroyed)
{
    for (const ModelPtr<Item>& item : destroyed.Items())
        _entries.push_back(
            MakeEntry(item->displayName, item->icon, SummaryEntryType::DestroyedItem, item->experience.get(), 0));
}

// The starting experience, level and fame rank stay as they are until the next StartRecording
// overwrites them.
void SummaryManager::Clear()
{
    _city = nullptr;
    _entries.clear();
    _highestAlert = _policeCalled = 0;
    _jailed = false;
}

// -------------------------------------------------------------------------------------------------------- ratings

int SummaryManager::SumValue() const
{
    int sum = 0;
    for (const ModelPtr<SummaryEntry>& entry : _entries)
        sum += entry->value.get();
    return sum;
}

int SummaryManager::SumXP() const
{
    int sum = 0;
    for (const ModelPtr<SummaryEntry>& entry : _entries)
        sum += entry->xp.get();
    return sum;
}

int SummaryManager::GetStealthRating() const
{
    // A police call outweighs the alert: one call gives 2, more give 1. Without a call, an alert
    // up to 24 gives 5, 25 to 74 gives 4, and 75 or more gives 3.
    if (_policeCalled > 0)
        return _policeCalled > 1 ? 1 : 2;
    return _highestAlert <= 24 ? 5 : _highestAlert < 75 ? 4 : 3;
}

// Rank 1 is the best here, whereas 5 is the best stealth rating. With stealth 3 and a value of at
// least Min but below Max, the null key moves the rank to 2, the missed Max moves it to 3, and Min
// ends the loop there. If no key fits, the result is 5.
int SummaryManager::GetRovikRating() const
{
    const int value = SumValue();
    int rank = 1;
    for (const char* const key : RankValues[GetStealthRating() - 1]) {
        if (key && value >= _configProvider->Get<int>(key))
            break;
        ++rank;
    }
    return rank;
}

} // namespace nightlatch
