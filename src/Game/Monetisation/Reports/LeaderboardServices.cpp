/*
 * Carries the player's level, loot and power to three leaderboards, and shows those boards on
 * request. Each service hands its board id to the shared base, which loads pages, keeps the last
 * one and reports scores; signals drive the rest. The level is reported as it changes, while loot
 * and power wait for a save. The loot total has its only running copy in the loaded page, so that
 * service needs a page with the player's own entry before it can count or report.
 * GlobalLeaderboardHandler shares none of this state and asks the platform's boards directly.
 */
#include "Game/Monetisation/Reports/LeaderboardServices.h"

#include "Architecture/States/Binding.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Platform/IAuthorizationService.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Signals/PlayerSignals.h"
#include "Database/LocalizedThing.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/formats.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/services/services.h"

namespace nightlatch {

Leaderboards* AbstractLeaderboardService::Platform() const
{
    // Asked anew at each use, so a sign-in after Initialize() counts from the next call on.
    return _authorizationService->IsAuthenticated().get() ? the<Services>().leaderboards.get() : nullptr;
}

Task<> AbstractLeaderboardService::Initialize()
{
    LoadScores(0);
    return doneTask();
}

void AbstractLeaderboardService::LoadScores(int page)
{
    Load(page).detach();
}

Task<> AbstractLeaderboardService::Load(int page)
{
    // Without a platform the earlier page and its flag stay as they were.
    if (!Platform())
        co_return;
    try {
        // Pages count from 0: page 2 asks for 15 entries from offset 30.
        const Task<Leaderboards::Page> loading =
            Platform()->load(board, page * ValueEntryCountPerPage, ValueEntryCountPerPage);
        _page = co_await loading;
        _isDataAvailable = true;
    } catch (...) {
        logException(board);
        // Only the flag falls: _page still holds the last page that did load, so Scores() alone
        // does not tell of the failure.
        _isDataAvailable = false;
    }
}

void AbstractLeaderboardService::ReportScore(std::int64_t score)
{
    // A failed report is logged and dropped, so it does not break the signal handler that made it.
    try {
        if (Leaderboards* const platform = Platform())
            platform->report(board, score);
    } catch (...) {
        logException(board);
    }
}

void AbstractLeaderboardService::AddToLocalScore(std::int64_t amount)
{
    // Only the local copy changes; a later load replaces it with the board's own figure.
    if (_page.own)
        _page.own->value += amount;
}

// ------------------------------------------------------------------------------------------------------------ level

GlobalLevelLeaderboardService::GlobalLevelLeaderboardService()
    : AbstractLeaderboardService(LeaderboardIds::leaderboard_global_rovik_level_ranking)
{
}

void GlobalLevelLeaderboardService::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{2});
    d.on<&GlobalLevelLeaderboardService::OnLevelUp>();
}

void GlobalLevelLeaderboardService::OnLevelUp(const LevelUpSignal& signal)
{
    ReportScore(signal.NewLevel);
}

// --------------------------------------------------------------------------------------------------------- stealing

GlobalStealthPerformanceLeaderboardService::GlobalStealthPerformanceLeaderboardService()
    : AbstractLeaderboardService(LeaderboardIds::leaderboard_steal_performance_global_ranking)
{
}

void GlobalStealthPerformanceLeaderboardService::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{2});
    d.on<&GlobalStealthPerformanceLeaderboardService::OnSoldItem>();
    d.on<&GlobalStealthPerformanceLeaderboardService::OnStolenMoney>();
    // OnSaveGame() takes no argument, so the signal's type has to be named here.
    d.on<SaveGameSignal, &GlobalStealthPerformanceLeaderboardService::OnSaveGame>();
}

void GlobalStealthPerformanceLeaderboardService::OnSoldItem(const SoldItemSignal& signal)
{
    AddToLocalScore(signal.Price);
}

void GlobalStealthPerformanceLeaderboardService::OnStolenMoney(const StolenMoneySignal& signal)
{
    AddToLocalScore(signal.Amount);
}

void GlobalStealthPerformanceLeaderboardService::OnSaveGame()
{
    // With 500 loaded, a sale for 120 and 30 stolen make 650, sent as one report at the next save.
    if (LocalScore())
        ReportScore(LocalScore()->value);
}

// ------------------------------------------------------------------------------------------------------------ power

GlobalRovikPowerLeaderboardService::GlobalRovikPowerLeaderboardService()
    : AbstractLeaderboardService(LeaderboardIds::leaderboard_global_rovik_power_ranking)
{
}

void GlobalRovikPowerLeaderboardService::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{2});
    d.on<SaveGameSignal, &GlobalRovikPowerLeaderboardService::OnSaveGame>();
}

void GlobalRovikPowerLeaderboardService::OnSaveGame()
{
    if (const ModelPtr<Player> player = savegameManager->Player())
        ReportScore(player->rovikPower.get());
}

// --------------------------------------------------------------------------------------------------------- the table

void GlobalLeaderboardHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.operation<&GlobalLeaderboardHandler::Open>();
}

void GlobalLeaderboardHandler::Open()
{
    Leaderboards* const platform = the<Services>().leaderboards.get();
    // No sign-in is asked for here; only the absence of a leaderboard service leads to the
    // message.
    if (!platform)
        Show(LocalizedThing("UI.leaderboards_nobody"));
    else if (!platform->show())
        ShowTable().detach();
}

// Open() has to find a platform first, as the boards are loaded through it here. They load one
// after another, and the popup comes only after the last.
Task<> GlobalLeaderboardHandler::ShowTable()
{
    constexpr std::pair<const char*, const char*> boards[] = {
        {LeaderboardIds::leaderboard_global_rovik_level_ranking, "UI.leaderboards_level"},
        {LeaderboardIds::leaderboard_steal_performance_global_ranking, "UI.leaderboards_loot"},
        {LeaderboardIds::leaderboard_global_rovik_power_ranking, "UI.leaderboards_power"}};
    std::string table;
    for (const auto& [board, title] : boards) {
        const Task<Leaderboards::Page> loading = the<Services>().leaderboards->load(board, 0, 3);
        const Leaderboards::Page page = co_await loading;
        table += LocalizedThing(title).GetLocalizedString();
        if (page.scores.empty())
            table += "   –";
        for (const Leaderboards::Score& score : page.scores)
            table += "   " + score.player + ' ' + numberText(score.value);
        table += '\n';
    }
    Show(table);
}

void GlobalLeaderboardHandler::Show(const std::string& text)
{
    XPopup::Create(*this, XPopupNames::GenericOk)
        .SetLabelsTexts({LocalizedThing("UI.leaderboards_title"), text})
        .AddToSeparateQueue();
}

} // namespace nightlatch
