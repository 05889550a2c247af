/*
 * Starts the configuration provider again and again, as if the program were launched anew, and
 * checks which value wins: the one from a server or file, the one remembered from an earlier
 * start, or the built-in one. Each Start has its own runtime, but the folder on disk stays for the
 * whole test, and through it the address and the last good values pass from one start to the next.
 * The clock can be moved ahead to let remembered values grow old.
 */
#include "Architecture/States/GameException.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/RemoteConfigProvider.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/files/settings.h"
#include "tests/engine/net/http_server.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <sys/stat.h>

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// The process number keeps test programs that run at the same time out of each other's files.
const std::string folder = testing::TempDir() + "remote_config_test." + std::to_string(getpid());

/// One start of the program.
struct Start
{
    explicit Start(const std::string& address, double minutesLater = 0)
    {
        the<Folders>().player = folder;
        the<Clock>().offset = TimeSpan::minutes(minutesLater);
        the<Log>().shown = LogLevel(3);
        the<Log>().written.connect(owner, [this](const LogEntry& entry) { log.push_back(entry.text); });
        // An empty address writes nothing, so the setting kept from an earlier start stays in
        // force.
        if (!address.empty())
            the<Settings>().set(RemoteConfigProvider::AddressSetting, address);
        const Task<> start = config.Initialize();
        // Up to 7000 frames of 0.02 seconds are 140 seconds of game time, and the sleeps add at
        // least 7 real seconds, in which other threads can work. A start that waits on a silent
        // source has to give up within that.
        for (int i = 0; i < 7000 && !start.isDone(); ++i) {
            the<Frame>().advance(0.02f);
            usleep(1000);
        }
        EXPECT_TRUE(start.isDone());
        EXPECT_FALSE(start.hasFailed());
    }
    // Without this wait, the next Start could read the folder before remote_config.json is
    // written.
    ~Start() { the<Workers>().finish(); } // what it remembers is written then

    engine::Runtime runtime;
    Owner owner;
    std::vector<std::string> log;
    RemoteConfigProvider config;
};

struct RemoteConfig : testing::Test
{
    ~RemoteConfig() override { std::filesystem::remove_all(folder); }
    HttpServer server;
};

} // namespace

TEST_F(RemoteConfig, BuiltInValuesCountWithoutAServer)
{
    const Start start("");
    EXPECT_THAT(start.log, IsEmpty());
    const IConfigProvider& config = start.config;
    EXPECT_EQ(ConfigKeys::Defaults().size(), 82u);
    EXPECT_EQ(config.Get<float>(ConfigKeys::AgilityEnergyRefreshTime), 60.f);
    EXPECT_EQ(config.Get<int>(ConfigKeys::DailyMissionsHighPointsCount), 3);
    EXPECT_EQ(config.Get<double>(ConfigKeys::HideoutOfferChance), 0.7);
    EXPECT_TRUE(config.Get<bool>(ConfigKeys::EnergyDrinksNeededCeil));
    EXPECT_EQ(config.Get<std::string>(ConfigKeys::AppVersion), "1.9.1");
    EXPECT_EQ(config.Get<std::string>("db_default"), "");
    EXPECT_THROW(config.Get<int>("db_default"), GameException);
}

TEST_F(RemoteConfig, ValuesOfAServerLast)
{
    // A mix of usable and unusable values. Numbers in quotes count, so "120" can be read as 120
    // and "0.1" as 0.1; text that is no number, a value too big for an int, a fraction for a whole
    // number and values out of range leave the built-in value in place.
    server.put("/values", std::string(R"({
        "BanTime": 20, "FameTimer": "120", "AgilityEnergyRecoveryFromDrink": 0, "MaximumPoints": "-3", "FameTimerAd": "abc",
        "BanTimeAd": 99999999999, "migration_2": "two", "migration_1": "one", "BanTimeCostMin": [1],
        "SafeCrackingEnergyRefreshTime": 1e-8, "AgilityEnergyRefreshTime": 30.5, "BanBillFame0": -200, "AppVersion": 2,
        "InterstitialDelay": 1.5, "EnergyDrinksNeededCeil": "no", "HideoutOfferChance": "0.1"
    })"));
    const auto check = [](const IConfigProvider& config) {
        EXPECT_EQ(config.Get<int>(ConfigKeys::BanTime), 20);
        EXPECT_EQ(config.Get<int>(ConfigKeys::FameTimer), 120);
        EXPECT_EQ(config.Get<std::string>(ConfigKeys::FameTimer), "120");
        EXPECT_EQ(config.Get<int>(ConfigKeys::AgilityEnergyRecoveryFromDrink), 5) << "others are divided by it";
        EXPECT_EQ(config.Get<int>(ConfigKeys::MaximumPoints), 120);
        EXPECT_EQ(config.Get<int>(ConfigKeys::BanTimeCostMin), 1);
        EXPECT_EQ(config.Get<int>(ConfigKeys::FameResetPrice), 10) << "the server has none";
        EXPECT_EQ(config.Get<int>(ConfigKeys::FameTimerAd), 24);
        EXPECT_EQ(config.Get<int>(ConfigKeys::BanTimeAd), 5);
        EXPECT_EQ(config.Get<float>(ConfigKeys::SafeCrackingEnergyRefreshTime), 600);
        EXPECT_EQ(config.Get<float>(ConfigKeys::AgilityEnergyRefreshTime), 30.5f);
        EXPECT_EQ(config.Get<int>(ConfigKeys::BanBillFame0), 200);
        EXPECT_EQ(config.Get<std::string>(ConfigKeys::AppVersion), "1.9.1");
        EXPECT_EQ(config.Get<int>(ConfigKeys::InterstitialDelay), 300);
        EXPECT_TRUE(config.Get<bool>(ConfigKeys::EnergyDrinksNeededCeil));
        EXPECT_EQ(config.Get<double>(ConfigKeys::HideoutOfferChance), 0.1);
        // Sorted by key, not by place in the answer: migration_2 was sent first but comes second.
        EXPECT_THAT(config.GetByPrefix<std::string>("migration_"), ElementsAre("one", "two"));
    };
    const std::string address = server.address + "/values";
    {
        const Start start(address);
        check(start.config);
        EXPECT_THAT(start.log, testing::Contains(HasSubstr(
                                   "/values:2: MaximumPoints: expected something from 1.0 to 1000000.0, found -3")));
    }
    // The six are BanTime, FameTimer, AgilityEnergyRefreshTime, HideoutOfferChance and the two
    // migrations; refused values are not stored.
    EXPECT_EQ(readJson(folder + "/remote_config.json").find("values")->map().size(), 6u) << "what was of use";
    // After 9 minutes the remembered values are used without a request; after 11 the server is
    // asked again, which makes the second request.
    check(Start(address, 9).config);
    EXPECT_EQ(server.requests, 1) << "they are fresh";

    // An answer that cannot be parsed must not push out the good values from before.
    server.put("/values", std::string("{"));
    check(Start(address, 11).config);
    EXPECT_EQ(server.requests, 2);

    // The server no longer answers, so the start has to come to an end by itself and fall back on
    // what is remembered.
    server.isSilent = true;
    check(Start(address, 30).config);
    EXPECT_EQ(Start("").config.Get<int>(ConfigKeys::BanTime), 20) << "the setting is kept";
}

TEST_F(RemoteConfig, AFileServesToo)
{
    const std::string path = folder + "/tuning.json";
    replaceFile(path, R"({ "BanTime": 7 })");
    EXPECT_EQ(Start(path).config.Get<int>(ConfigKeys::BanTime), 7);
    // Both starts happen at the same clock time, yet the changed file counts: the ten-minute rule
    // of the server does not hold for files.
    replaceFile(path, R"({ "FameTimer": 8, "FameTimmer": 8 })");
    {
        const Start start(path);
        EXPECT_EQ(start.config.Get<int>(ConfigKeys::FameTimer), 8) << "at once";
        EXPECT_THAT(start.log, ElementsAre(HasSubstr("tuning.json:1: the game has no value FameTimmer")));
        EXPECT_EQ(start.config.Get<int>(ConfigKeys::BanTime), 30) << "no longer there";
    }
    // Valid JSON but not a map, so the remembered FameTimer of 8 stays.
    replaceFile(path, "[]");
    EXPECT_EQ(Start(path).config.Get<int>(ConfigKeys::FameTimer), 8);
    // Now the remembered values are unreadable as well as the file, and the built-in 240 is left.
    replaceFile(folder + "/remote_config.json", "{");
    EXPECT_EQ(Start(path).config.Get<int>(ConfigKeys::FameTimer), 240);
    EXPECT_EQ(Start(folder + "/none.json").config.Get<int>(ConfigKeys::BanTime), 30) << "values from elsewhere";
    // Opening a pipe for reading blocks until somebody opens it for writing. The start has to
    // finish all the same, and so does the wait for the workers in the destructor.
    mkfifo((folder + "/silent").c_str(), 0600);
    EXPECT_EQ(Start(folder + "/silent").config.Get<int>(ConfigKeys::BanTime), 30) << "nobody writes into the pipe";
}
