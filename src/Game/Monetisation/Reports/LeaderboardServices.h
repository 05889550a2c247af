#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Architecture/States/ILifetime.h"
#include "engine/core/inject.h"
#include "engine/services/leaderboards.h"

namespace nightlatch {

class IAuthorizationService;
class ISavegameManager;
struct LevelUpSignal;
struct SoldItemSignal;
struct StolenMoneySignal;

/// Brings one kind of score to its board. Without a signed-in player nothing is sent.
class AbstractLeaderboardService : public Owner, public ILifetime
{
public:
    static constexpr int ValueEntryCountPerPage = 15;

    /// Does not wait for the scores.
    Task<> Initialize() override;
    void Dispose() override {}

    void LoadScores(int page);
    void ReportScore(std::int64_t score);

    // Of the last page that was loaded.
    bool IsDataAvailable() const { return _isDataAvailable; }
    const std::vector<Leaderboards::Score>& Scores() const { return _page.scores; }
    const std::optional<Leaderboards::Score>& LocalScore() const { return _page.own; }

protected:
    explicit AbstractLeaderboardService(const char* board) : board(board) {}
    void AddToLocalScore(std::int64_t amount);

private:
    Leaderboards* Platform() const; // or none
    Task<> Load(int page);

    const char* board;
    Inject<IAuthorizationService> _authorizationService;
    Leaderboards::Page _page;
    bool _isDataAvailable = false;
};

/// The player's level.
class GlobalLevelLeaderboardService final : public AbstractLeaderboardService
{
public:
    GlobalLevelLeaderboardService();
    void OnLevelUp(const LevelUpSignal& signal);
    void describe(Description& d);
};

/// What all that he ever stole was worth.
class GlobalStealthPerformanceLeaderboardService final : public AbstractLeaderboardService
{
public:
    GlobalStealthPerformanceLeaderboardService();
    void OnSoldItem(const SoldItemSignal& signal);
    void OnStolenMoney(const StolenMoneySignal& signal);
    void OnSaveGame();
    void describe(Description& d);
};

class GlobalRovikPowerLeaderboardService final : public AbstractLeaderboardService
{
public:
    GlobalRovikPowerLeaderboardService();
    void OnSaveGame();
    void describe(Description& d);

private:
    Inject<ISavegameManager> savegameManager;
};

/// Opens the leaderboards for a button: the platform's own window, or the best of each board.
class GlobalLeaderboardHandler final : public ArchitectureBehaviour
{
public:
    void Open();
    void describe(Description& d);

private:
    Task<> ShowTable();
    void Show(const std::string& text);
};

} // namespace nightlatch
