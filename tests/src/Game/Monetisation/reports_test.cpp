/*
 * Tests two managers that report to the platform, one asking for reviews and one sending scores,
 * with fakes put into the Services in place of the real ones. Each test starts its manager, fires
 * signals on the bus, and then looks at what the fake has counted or collected.
 */
#include "tests/src/Game/Monetisation/ShopTest.h"

#include "Backend/Platform/IAuthorizationService.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Signals/PlayerSignals.h"
#include "Game/Monetisation/Reports/InAppReviewManager.h"
#include "Game/Monetisation/Reports/LeaderboardServices.h"
#include "engine/files/files.h"
#include "engine/services/leaderboards.h"
#include "engine/services/reviews.h"
#include "engine/services/services.h"

using namespace nightlatch;
using testing::ElementsAre;

namespace {

struct TestReviews final : Reviews
{
    int asked = 0;
    // A failure to begin with: the request is counted, but no review was given, so the manager has
    // to ask again.
    Error result = Error::ErrorRequestingFlow;
    Task<Error> request() override { return ++asked, doneTask(result); }
    Task<Error> launch() override { return doneTask(Error::NoError); }
};

struct SignedIn final : Owner, IAuthorizationService
{
    Property<bool> is = true;
    User user{"1", "Mo"};
    const ReadOnlyProperty<bool>& IsAuthenticated() const override { return is; }
    const User& CurrentUser() const override { return user; }
    void describe(Description&) {}
};

struct TestBoards final : Leaderboards
{
    std::vector<std::int64_t> reported;
    // The player has 1000 on the board already, and new loot is added to that.
    Task<Page> load(std::string, int, int) override { return doneTask(Page{{}, Score{"Mo", 1000}}); }
    void report(const std::string&, std::int64_t score) override { reported.push_back(score); }
    bool show() override { return true; }
};

} // namespace

TEST_F(Shopping, WhoLikesTheGameIsAskedForAReviewUntilHeHasGivenOne)
{
    auto owned = std::make_unique<TestReviews>();
    TestReviews& reviews = *owned;
    the<Services>().reviews = std::move(owned);
    the<Folders>().player = testing::TempDir() + "no such folder";
    start<InAppReviewManager>();
    // Hands back the number of requests and sets it to 0, so each run of levels is counted by
    // itself.
    const auto levelsUpTo = [&](int last) {
        for (int level = 2; level <= last; ++level)
            bus.Fire(LevelUpSignal(level));
        return std::exchange(reviews.asked, 0);
    };
    EXPECT_EQ(levelsUpTo(7), 2) << "at the third and the sixth";
    reviews.result = Reviews::Error::NoError;
    // The request at the third level succeeds, so the one at the sixth no longer comes.
    EXPECT_EQ(levelsUpTo(7), 1);
}

TEST_F(Shopping, TheBoardOfLootAddsToWhatItHas)
{
    auto owned = std::make_unique<TestBoards>();
    TestBoards& boards = *owned;
    the<Services>().leaderboards = std::move(owned);
    SignedIn& account = offer<SignedIn>();
    start<GlobalStealthPerformanceLeaderboardService>();
    bus.Fire(SoldItemSignal({}, ShopType::PawnShop, 300));
    bus.Fire(StolenMoneySignal(50));
    bus.Fire(SaveGameSignal());
    account.is.set(false);
    bus.Fire(SaveGameSignal());
    // 1000 from the board, 300 for the sale and 50 stolen make 1350. It is sent once, because the
    // second save comes after signing out.
    EXPECT_THAT(boards.reported, ElementsAre(1350));
}
