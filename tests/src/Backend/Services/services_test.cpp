#include "Architecture/Signal/SignalBus.h"
#include "Backend/Ads/AdsService.h"
#include "Backend/Analytics/Analytics.h"
#include "Backend/Analytics/AnalyticsTargets.h"
#include "Backend/Platform/AndroidAuthorizationService.h"
#include "Backend/Platform/AndroidSaveGameManager.h"
#include "Backend/Platform/DownloadSizeAsyncOperation.h"
#include "Backend/RegisterTypes.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/scope/scope.h"
#include "engine/services/accounts.h"
#include "engine/services/analytics.h"
#include "engine/services/saved_games.h"
#include "engine/services/services.h"

#include <gmock/gmock.h>

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// Hears every report and keeps it as text: the word "report" for the fixed events and the event's
// own name for custom ones.
struct TestReports final : Owner, IAnalyticsTarget
{
    std::vector<std::string> heard;
    void Report(EventTypes, const std::vector<Parameter>&) override { heard.push_back("report"); }
    void Custom(const std::string& name, const std::vector<Parameter>&) override { heard.push_back(name); }
    void describe(Description&) {}
};

// Fails on both ways of reporting, to show what happens to the targets beside it.
struct BrokenTarget final : Owner, IAnalyticsTarget
{
    void Report(EventTypes, const std::vector<Parameter>&) override { throw std::runtime_error("no line"); }
    void Custom(const std::string&, const std::vector<Parameter>&) override { throw std::runtime_error("no line"); }
    void describe(Description&) {}
};

struct Platform : testing::Test
{
    Platform()
    {
        // A folder that is not there, so no files from an earlier run can influence a test.
        the<Folders>().player = testing::TempDir() + "no such folder";
        RegisterBackendTypes(the<Types>());
        the<Log>().shown = LogLevel(3);
        the<Log>().written.connect(owner, [this](const LogEntry& entry) { log.push_back(entry.text); });
        scope.addAs<SignalBus>(bus);
    }
    void wait(float seconds)
    {
        // Steps of half a second: wait(14) is 28 frames. The bound of 0.01 instead of 0 keeps a
        // tiny rest from the subtraction from adding a frame.
        for (; seconds > 0.01f; seconds -= 0.5f)
            the<Frame>().advance(0.5f);
    }
    Runtime runtime;
    Owner owner;
    std::vector<std::string> log;
    Scope scope{"test"};
    SignalBus bus;
};

} // namespace

TEST_F(Platform, ATargetThatFailsKeepsNothingFromTheOthers)
{
    BrokenTarget broken;
    TestReports good;
    scope.add(&broken);
    scope.add(&good);
    // There are two classes of this name: this one passes reports on to the targets in the scope,
    // while engine::Analytics is the platform's side, which Sent stands in for further down.
    nightlatch::Analytics analytics;
    scope.inject(&analytics);
    analytics.Report(EventTypes::UI, {});
    analytics.Custom("LevelUp", {});
    EXPECT_THAT(good.heard, ElementsAre("report", "LevelUp"));
    // Each of the two calls leaves one line in the log, and neither exception reaches the caller.
    EXPECT_THAT(log, ElementsAre(HasSubstr("Analytics:Report:Error no line"), HasSubstr("no line")));
}

namespace {

// Keeps each event as its name, a space and its parameters as JSON, so a test can compare names,
// types and order of the parameters in one string.
struct Sent final : engine::Analytics
{
    std::vector<std::string> events;
    void setUser(const std::string&, const std::string&, const std::string&) override {}
    void send(const std::string&, const std::string& event, Value::Map parameters) override
    {
        events.push_back(event + ' ' + toJson(parameters));
    }
    void flush() override {}
};

} // namespace

TEST_F(Platform, EachTargetSaysItInItsOwnWords)
{
    AndroidAuthorizationService nobody;
    scope.add(&nobody);
    auto owned = std::make_unique<Sent>();
    // The services take over the object in the next line; the reference stays good for as long as
    // they hold it.
    Sent& sent = *owned;
    the<Services>().analytics = std::move(owned);
    AppAnalyticsTarget app;
    GameplayAnalyticsTarget gameplay;
    const std::vector<Parameter> money{{"flow_type", AnalyticsFlowType::Sink},
                                       {"amount", 5},
                                       {"currency", "SoftCurrency"},
                                       {"source", "Game"},
                                       {"id", "a $ and more than 16"}};
    app.Report(EventTypes::Resource, money);
    gameplay.Report(EventTypes::Resource, money);
    ASSERT_THAT(sent.events, SizeIs(2));
    // The app target joins source and id with an underscore and sends the amount as 5.0.
    EXPECT_EQ(
        sent.events[0],
        R"(spend_virtual_currency {"virtual_currency_name":"SoftCurrency","value":5.0,"item_name":"Game_a $ and more than 16"})");
    // The gameplay target puts a "d" for the dollar sign and cuts the id to 16 characters: "a $
    // and more than 16" ends up as "a d and more tha".
    EXPECT_THAT(sent.events[1], HasSubstr(R"("item_id":"a d and more tha")"));

    sent.events.clear();
    const std::vector<Parameter> level{
        {"type", "LevelUp"}, {"status", AnalyticsProgressionStatus::Complete}, {"value", 7}};
    app.Report(EventTypes::Progress, level);
    gameplay.Report(EventTypes::Progress, level);
    // The same status goes out as the text "2" from one target and as the number 2 from the other.
    // The value 7 appears as the level in the first and as the score in the second.
    EXPECT_THAT(
        sent.events,
        ElementsAre(HasSubstr(R"(level_up {"type":"LevelUp","status":"2","value":7,"character":"default","level":7})"),
                    HasSubstr(R"(progression {"status":2,"progression01":"LevelUp","score":7,)")));

    sent.events.clear();
    const std::vector<Parameter> bought{{"product_name", "Cash"}, {"product_id", "cash"}, {"product_price", 499}};
    app.Report(EventTypes::Transaction, bought);
    gameplay.Report(EventTypes::Transaction, bought);
    EXPECT_THAT(sent.events, IsEmpty()) << "there is no receipt";
}

// --------------------------------------------------------------------------------------------------- advertisements

namespace {

struct TestAds final : Ads
{
    bool ready = true;
    int loads = 0;
    bool isReady(Kind) const override { return ready; }
    // Counts interstitials alone, so requests for rewarded advertisements do not blur the numbers
    // in the test of the growing pauses.
    void load(Kind kind) override { loads += kind == Kind::Interstitial; }
    void show(Kind) override {}
    // Plays the platform's part: show() does nothing, and the test raises the outcome itself.
    void say(What what, Kind kind = Kind::Rewarded) { happened.raise(kind, what, Ad(), 0); }
};

} // namespace

TEST_F(Platform, AnAdvertisementPaysOnlyForItself)
{
    auto owned = std::make_unique<TestAds>();
    TestAds& platform = *owned;
    the<Services>().ads = std::move(owned);
    nightlatch::Analytics analytics;
    scope.add(&analytics);
    AdsService ads;
    scope.inject(&ads);
    ads.Initialize().get();

    std::vector<int> paid;
    const auto show = [&](int number) {
        ads.ShowRewardedAd(
            owner, [&paid, number] { paid.push_back(number); }, "");
    };
    // The first is never shown and the second is closed before its reward, so both lose their
    // claim. If a claim were left over, the reward for the third would pay an earlier number as
    // well.
    show(1);
    platform.say(Ads::What::ShowFailed);
    show(2);
    platform.say(Ads::What::Closed); // too early
    show(3);
    platform.say(Ads::What::Rewarded);
    // A reward told twice still pays once.
    platform.say(Ads::What::Rewarded);
    EXPECT_THAT(paid, ElementsAre(3));

    EXPECT_TRUE(ads.IsRewardedAdAvailable().get());
    // The availability follows the platform's events: readiness is changed first, and the event
    // after it makes the service look again.
    platform.ready = false;
    platform.say(Ads::What::ShowFailed);
    EXPECT_FALSE(ads.IsRewardedAdAvailable().get()) << "the buttons for it are dead";
}

TEST_F(Platform, WithoutANetworkAdvertisementsAreAskedForLessAndLess)
{
    auto owned = std::make_unique<TestAds>();
    TestAds& platform = *owned;
    platform.ready = false;
    the<Services>().ads = std::move(owned);
    nightlatch::Analytics analytics;
    scope.add(&analytics);
    AdsService ads;
    scope.inject(&ads);
    ads.Initialize().get();
    int asked = 0;
    for (int i = 0; i < 1200; ++i) { // ten minutes
        if (platform.loads != std::exchange(asked, platform.loads))
            platform.say(Ads::What::Unavailable, Ads::Kind::Interstitial);
        wait(0.5f);
    }
    // Between 5 and 10 requests in 600 seconds means one every one to two minutes on average. The
    // lower bound makes sure that the service does not give up altogether.
    EXPECT_GE(platform.loads, 5);
    EXPECT_LE(platform.loads, 10);
}

// ------------------------------------------------------------------------------------------------------- the start

namespace {

// The sign-in stays open until the test sets the answer, which may be long after the service
// stopped waiting, or before it even asks.
struct SlowAccounts final : Accounts
{
    Completion<SignIn> answer;
    Task<SignIn> signIn() override { return answer.task(); }
};

// Each write leaves an open completion in the list, in the order of the calls, for the test to
// fulfil or fail.
struct TestCopies final : SavedGames
{
    std::vector<Completion<>> writes;
    Task<> open(std::string) override { return doneTask(); }
    Task<> write(std::string, Bytes, std::string) override { return writes.emplace_back().task(); }
};

} // namespace

TEST_F(Platform, TheStartWaitsForASlowSignInButNotForEver)
{
    auto owned = std::make_unique<SlowAccounts>();
    SlowAccounts& accounts = *owned;
    the<Services>().accounts = std::move(owned);
    AndroidAuthorizationService service;
    const Task<> start = service.Initialize();
    // 14 seconds are still within the patience of the start and 16 are beyond it. The start then
    // ends without a user, not with an error.
    wait(14);
    EXPECT_FALSE(start.isDone());
    wait(2);
    EXPECT_TRUE(start.isDone());
    EXPECT_FALSE(service.IsAuthenticated().get());
    // An answer that comes too late for the start still counts: from here on the user is signed
    // in.
    accounts.answer.set(Accounts::SignIn{Accounts::SignIn::Success, "1", "Mo"});
    EXPECT_TRUE(service.IsAuthenticated().get());
    EXPECT_EQ(service.CurrentUser().DisplayName, "Mo");
}

TEST_F(Platform, EverySaveThatIsCopiedGetsItsAnswer)
{
    // The answer is set before anybody asks, so Initialize below can be waited for without
    // advancing a frame.
    the<Services>().accounts = std::make_unique<SlowAccounts>();
    static_cast<SlowAccounts&>(*the<Services>().accounts)
        .answer.set(Accounts::SignIn{Accounts::SignIn::Success, "", ""});
    auto owned = std::make_unique<TestCopies>();
    TestCopies& copies = *owned;
    the<Services>().savedGames = std::move(owned);
    AndroidAuthorizationService account;
    account.Initialize().get();
    scope.add(&account);
    AndroidSaveGameManager manager;
    scope.inject(&manager);
    manager.Initialize().get();
    ASSERT_TRUE(manager.IsAvailable());

    // Both saves go to the same name and are requested before any frame. They must not overlap:
    // the second write begins once the first has ended.
    const Task<bool> first = manager.Save({1}, "game"), second = manager.Save({2}, "game");
    wait(1);
    ASSERT_THAT(copies.writes, SizeIs(1));
    copies.writes[0].fail(std::make_exception_ptr(std::runtime_error("the disk is full")));
    wait(1);
    // A failed write is answered with false instead of an exception, and it does not hold up the
    // save behind it.
    EXPECT_TRUE(first.isDone() && !first.get());
    ASSERT_THAT(copies.writes, SizeIs(2));
    copies.writes[1].set();
    EXPECT_TRUE(second.isDone() && second.get());
}

// ---------------------------------------------------------------------------------------------------------- packs

namespace {

struct TestPacks final : AssetPacks
{
    // Asking for a pack creates its entry, which stays open until the test answers it.
    std::map<std::string, Completion<Size>> asked;
    bool isDownloaded(const std::string& pack) const override { return pack == "there"; }
    Task<Size> sizeOf(std::string pack) override { return asked[pack].task(); }
};

} // namespace

TEST_F(Platform, TheSizeOfADownloadIsKnownWhenAllPacksHaveAnswered)
{
    EXPECT_TRUE(DownloadSizePackAsyncOperation({"a"}).IsDone) << "all is shipped";
    auto owned = std::make_unique<TestPacks>();
    TestPacks& packs = *owned;
    the<Services>().assetPacks = std::move(owned);
    // "there" is already downloaded, so it has to be left out: its size is never answered here,
    // and waiting for it would keep the operation from finishing. The sum is 10 + 20 = 30,
    // although b answers before a.
    DownloadSizePackAsyncOperation size({"a", "there", "b"});
    packs.asked["b"].set(AssetPacks::Size{AssetPacks::Error::NoError, 20});
    EXPECT_FALSE(size.IsDone);
    packs.asked["a"].set(AssetPacks::Size{AssetPacks::Error::NoError, 10});
    EXPECT_TRUE(size.IsDone);
    EXPECT_EQ(size.Result, 30);

    // The old entry for "a" is already answered; a fresh one is needed for the failing request.
    packs.asked.clear();
    DownloadSizePackAsyncOperation failed({"a"});
    packs.asked["a"].set(AssetPacks::Size{AssetPacks::Error::NetworkError});
    EXPECT_EQ(failed.Status, DownloadSizePackAsyncOperation::OperationStatus::Failed);
    try {
        std::rethrow_exception(failed.OperationException);
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(), "Failed to retrieve pending assetPack size NetworkError");
    }
}
