/*
 * Runs the desktop services against real files: signatures, copies of saved games, analytics,
 * leaderboards and a store that plays purchases from a plan. Which services exist follows from the
 * settings, so a test puts these in place before it first asks for the<Services>(), or hands them
 * over in a plan through play(). File work runs on workers, and the tests call finish() before
 * they look at the result on disk. Everything is kept in one temporary folder that the fixture
 * clears before and after each test.
 */
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/outside.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/files/settings.h"
#include "engine/services/accounts.h"
#include "engine/services/analytics.h"
#include "engine/services/leaderboards.h"
#include "engine/services/pages.h"
#include "engine/services/saved_games.h"
#include "engine/services/services.h"
#include "engine/services/signature.h"
#include "engine/services/store.h"

#include <fcntl.h>
#include <filesystem>
#include <gmock/gmock.h>
#include <sys/stat.h>

using namespace engine;
using testing::ElementsAre;
using testing::SizeIs;

namespace {

// sign() takes this key and isSignedBy() takes storeKey. They belong together and cannot be
// swapped, so replace both or neither.
constexpr char signingKey[] = "Hc/Xe8tn38IScJlMozZooC4cZHwh3alJ227z/+4f3X0=";
constexpr char storeKey[] = "5C+1D0j21JgGMAFkOScn7DyjIWWaaw9QmtrXD5UGdH8=";

struct Desktop : testing::Test
{
    Desktop()
    {
        // Process numbers come round again, so a run that was cut short may have left this folder
        // behind.
        std::filesystem::remove_all(folder);
        the<Folders>().player = folder;
        the<Log>().shown = LogLevel(3);
    }
    ~Desktop() override { std::filesystem::remove_all(folder); }
    // Playing again stands for the next start of the game: the files in the folder stay, but the
    // store is a new one, so pointers to the old one must be fetched again.
    void play(const std::string& plan)
    {
        replaceFile(folder + "/plan.json", plan);
        the<Services>().play(folder + "/plan.json");
    }
    // This is game time, not real time: each step advances one frame of 0.1 seconds, and
    // wait(0.1f) is a single frame.
    void wait(float seconds)
    {
        for (; seconds > 0; seconds -= 0.1f)
            the<Frame>().advance(0.1f);
    }
    // The process number keeps test processes that run side by side apart. Declared before
    // runtime, the name outlives it.
    const std::string folder = testing::TempDir() + "services_test." + std::to_string(getpid());
    Runtime runtime;
    Owner owner;
};

} // namespace

TEST(Signature, CountsOnlyForItsTextAndKey)
{
    const std::string signature = sign(signingKey, "one vase");
    EXPECT_TRUE(isSignedBy(storeKey, "one vase", signature));
    EXPECT_FALSE(isSignedBy(storeKey, "two vases", signature));
    // A key that cannot be used makes the answer false and throws nothing; so does the signing key
    // itself.
    for (const char* const key : {"", "no key", signingKey})
        EXPECT_FALSE(isSignedBy(key, "one vase", signature)) << key;
    EXPECT_FALSE(isSignedBy(storeKey, "one vase", ""));
}

TEST_F(Desktop, HasNothingThatNobodyAskedFor)
{
    const Services& services = the<Services>();
    EXPECT_FALSE(services.store || services.ads || services.accounts || services.savedGames || services.analytics ||
                 services.leaderboards);
    EXPECT_TRUE(services.pages);
}

TEST_F(Desktop, KeepsTheLastCopyOfAFewOtherGames)
{
    the<Settings>().set("saveCopies", folder + "/copies");
    SavedGames& copies = *the<Services>().savedGames;
    // Saves only the first character of the text. finish() and get() make each write complete, or
    // throw, before the next begins.
    const auto write = [&](const char* save, const char* game) {
        const Task<> writing = copies.write("Default.dat", Bytes(save, save + 1), game);
        the<Workers>().finish();
        writing.get();
    };
    write("a", "old game");
    write("b", "old game");
    write("c", "new game");
    write("d", "new game");
    // A save of the same game replaces its last copy, so "a" and "c" are gone. A save of another
    // game first moves that copy aside, which is how "b" became Default-1.
    EXPECT_EQ(readText(folder + "/copies/Default.dat"), "d");
    EXPECT_EQ(readText(folder + "/copies/Default-1.dat"), "b");
    for (const char* const save : {"e", "f", "g", "h"}) // two devices take turns
        write(save, *save % 2 ? "old game" : "new game");
    EXPECT_EQ(readText(folder + "/copies/Default.dat"), "h");
    EXPECT_EQ(readText(folder + "/copies/Default-1.dat"), "g");
    EXPECT_EQ(readText(folder + "/copies/Default-2.dat"), "f");
    // The files now hold h, g, f, e, d and b.
    EXPECT_THAT(filesIn(folder + "/copies"), SizeIs(6));
    // Nine new game names would make 6 + 9 = 15 files; the oldest are dropped so that 12 remain.
    for (int i = 0; i < 9; ++i)
        write("i", std::to_string(i).c_str());
    EXPECT_THAT(filesIn(folder + "/copies"), SizeIs(12));
}

TEST_F(Desktop, WaitsForNothingThatDoesNotAnswer)
{
    // Pipes that nobody reads; a save is first written beside its old file.
    const std::string copy = folder + "/copies/Default.dat.new", events = folder + "/events", bin = folder + "/bin";
    makeFolder(folder + "/copies");
    // Opening a pipe for writing blocks until somebody reads it, which makes it behave like a
    // drive that hangs.
    mkfifo(copy.c_str(), 0600);
    mkfifo(events.c_str(), 0600);
    the<Settings>().set("saveCopies", folder + "/copies");
    the<Settings>().set("analytics", events);
    // A browser that stays open
    replaceFile(bin + "/xdg-open", std::string("#!/bin/sh\nexec sleep 20 > /dev/null 2>&1"));
    // Without the right to execute, the search through PATH would pass over this script.
    std::filesystem::permissions(bin + "/xdg-open", std::filesystem::perms::owner_all);
    // Copied into a string, because setenv() may invalidate what getenv() returned.
    const std::string path = std::getenv("PATH");
    setenv("PATH", (bin + ':' + path).c_str(), 1);

    Services& services = the<Services>();
    services.mayOpenWindows = true;
    // Real time, because the hanging calls block real threads and know nothing of frames.
    const auto begin = std::chrono::steady_clock::now();
    const auto seconds = [&] {
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    };
    services.pages->open("https://nightlatch.invalid");
    services.analytics->send("app", "level_up", {});
    services.analytics->flush();
    const Task<> copying = services.savedGames->write("Default.dat", Bytes(1), "game");
    const Task<> saving = writeFile(folder + "/save", Bytes(1));
    while (!saving.isDone() && seconds() < 4)
        wait(0.1f);
    EXPECT_TRUE(saving.isDone() && !saving.hasFailed()) << "the player's own save does not wait for the copy";
    EXPECT_FALSE(copying.isDone());
    the<Workers>().finish();
    // The loop above takes about 4 seconds at most, and finish() gives up on hanging work after
    // its patience.
    EXPECT_LT(seconds(), patience + 4);
    EXPECT_THROW(copying.get(), std::runtime_error);

    const Task<> next = services.savedGames->write("Default.dat", Bytes(2), "game");
    the<Workers>().finish();
    EXPECT_TRUE(next.hasFailed()) << "the last one still hangs";
    // A reader that does not block opens at once and releases the writers stuck in their own
    // open(), so no worker is left hanging behind this test.
    for (const std::string& pipe : {copy, events}) // the drive is back
        close(open(pipe.c_str(), O_RDONLY | O_NONBLOCK));
    setenv("PATH", path.c_str(), 1);
}

TEST_F(Desktop, SetsAsideOnlyWhatWasReadAndIsWrong)
{
    makeFolder(folder);
    the<Settings>().set("playerName", "Mo");
    const std::string boards = folder + "/leaderboards.json", purchases = folder + "/played_store.json";
    replaceFile(boards, "{}");
    // Makes the file 2 GiB long without writing that much. The cast is needed because 2 << 30 does
    // not fit a 32-bit int.
    std::filesystem::resize_file(boards, std::uintmax_t(2) << 30); // too large to be read
    // Valid JSON that can be read, but its content is wrong: this is the file to be set aside.
    replaceFile(purchases, std::string(R"([{ "transaction": 5 }])"));
    play("{}");
    the<Services>().leaderboards->report("level", 9);
    the<Workers>().finish();
    // The new score must not overwrite a file whose content could not be read, so the size is
    // unchanged.
    EXPECT_EQ(std::filesystem::file_size(boards), std::uintmax_t(2) << 30);
    EXPECT_FALSE(fileExists(purchases));
    EXPECT_TRUE(fileExists(purchases + ".damaged"));
}

TEST_F(Desktop, RanksThePlayersAndTakesDownWhatHappens)
{
    the<Settings>().set("playerName", "Mo");
    the<Settings>().set("analytics", folder + "/events.txt");
    makeFolder(folder);
    replaceFile(folder + "/leaderboards.json", std::string(R"({ "level": { "Ada": 7, "Mo": 3 } })"));
    Services& services = the<Services>();
    EXPECT_EQ(services.accounts->signIn().get().name, "Mo");
    services.leaderboards->report("level", 9);
    // Lower than the 9 just reported, so it changes nothing. Mo rises from 3 to 9 and passes Ada
    // with 7.
    services.leaderboards->report("level", 2);
    const Leaderboards::Page page = services.leaderboards->load("level", 0, 15).get();
    ASSERT_THAT(page.scores, SizeIs(2));
    EXPECT_EQ(page.scores[0].player, "Mo");
    EXPECT_EQ(page.own->value, 9);

    services.analytics->send("app", "level_up", {{"level", 2}});
    services.analytics->send("app", "level_up", {{"level", 3}});
    the<Workers>().finish();
    const std::string lines = readText(folder + "/events.txt");
    // Each event is one line of JSON, so the first line can be parsed alone.
    EXPECT_EQ(std::ranges::count(lines, '\n'), 2);
    EXPECT_EQ(*parseJson(lines.substr(0, lines.find('\n'))).find("event"), Value("level_up"));
}

TEST_F(Desktop, PlaysAStoreThatRemembersWhatWasPaid)
{
    // The outcomes are used up in order, one for each purchase of a known product. Each takes 0.2
    // seconds, well within the wait(1) that follows it.
    const std::string plan = std::string(R"({ "settings": { "storeKey": "key" }, "signingKey": ")") + signingKey +
                             R"(", "products": { "cash": { "name": "Cash", "price": "4.99" } },
                                 "purchases": ["cancelled", "deferred", "completed"], "seconds": 0.2 })";
    play(plan);
    EXPECT_EQ(the<Settings>().get("storeKey", ""), "key");
    Store* store = the<Services>().store.get();
    std::vector<std::string> heard;
    const auto listen = [&] {
        // An unknown product is told as a null pointer. "gold" ends there and uses up no outcome,
        // so the first "cash" is the one cancelled, which is heard as "failed".
        store->purchaseStarted.connect(owner, [&](const Store::Product* product, const std::string&) {
            heard.push_back(product ? "started" : "unknown");
        });
        store->purchaseFailed.connect(owner, [&](const auto&, const std::string&) { heard.push_back("failed"); });
        store->purchaseDeferred.connect(owner, [&](const auto&) { heard.push_back("deferred"); });
        store->purchaseCompleted.connect(owner, [&](const auto&) { heard.push_back("completed"); });
    };
    listen();
    store->start().get();
    store->purchase("gold", "");
    for (int i = 0; i < 3; ++i) {
        store->purchase("cash", "note");
        wait(1);
    }
    EXPECT_THAT(heard, ElementsAre("unknown", "started", "failed", "started", "deferred", "started", "completed"));
    // The cancelled purchase leaves no receipt; the deferred one does, not yet paid.
    ASSERT_THAT(store->receipts(), SizeIs(2));
    EXPECT_FALSE(store->receipts()[0].isPurchased);

    play(plan); // the next start
    store = the<Services>().store.get();
    store->start().get();
    ASSERT_THAT(store->receipts(), SizeIs(2));
    // A copy, since the receipt is finished below and the store replaced after that. The deferred
    // purchase counts as paid from this start on.
    const Store::Receipt receipt = store->receipts()[0];
    EXPECT_TRUE(receipt.isPurchased && receipt.note == "note" && isSignedBy(storeKey, receipt.json, receipt.signature));
    store->finish(receipt.transaction);
    play(plan);
    // The finished receipt does not come back after another start; the other one stays until it is
    // finished too.
    EXPECT_THAT(the<Services>().store->receipts(), SizeIs(1));
}
