/*
 * Runs the savegame manager against a real folder and a platform that answers only when the test
 * tells it to. The fixture puts factories, platform and signal bus into a scope, injects the
 * manager and connects it to the bus. From there a test calls Initialize, changes the player and
 * fires SaveGameSignal. The writing is done by workers, so they have to finish before a file, a
 * signal or the platform is looked at.
 */
#include "TestData.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/GameException.h"
#include "Backend/Platform/IPlatformSaveGameManager.h"
#include "Data/Factories/ItemFactory.h"
#include "Data/Factories/PlayerFactory.h"
#include "Data/Player/Car.h"
#include "Data/Savegame/SavegameManager.h"
#include "Data/Signals/GameSignals.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/scope/scope.h"

#include <deque>
#include <filesystem>

using namespace nightlatch;
using testing::HasSubstr;

namespace {

/// Takes its time, and shows what it was given.
struct TestPlatform : Owner, IPlatformSaveGameManager
{
    bool IsAvailable() const override { return isAvailable; }
    Task<bool> Save(Bytes save, std::string) override
    {
        saves.push_back(std::move(save));
        return answers.emplace_back().task();
    }
    Task<std::optional<Bytes>> Load() override { return doneTask(std::optional<Bytes>()); }
    void describe(Description&) {}

    bool isAvailable = true;
    std::vector<Bytes> saves;
    // A deque, because answering one save can make the manager hand over the next at once: the new
    // completion is added while an older one is still being set, and the older one must stay where
    // it is.
    std::deque<Completion<bool>> answers;
};

struct Savegame : Data
{
    Savegame()
    {
        the<Folders>().player = folder;
        scope.add(&items);
        scope.add(&players);
        scope.add(&platform);
        scope.addAs<SignalBus>(bus);
        scope.inject(&players);
        scope.inject(&manager);
        bus.SubscribeHandlers(manager, manager);
    }
    ~Savegame() override { std::filesystem::remove_all(folder); }

    // Initialize needs this template to make a player; without it, it throws a GameException.
    void makeTemplate()
    {
        const auto source = make<PlayerTemplate>();
        source->baseModel.SetModel(make<Player>());
        source->initialCar.SetModel(make<Car>());
    }
    // Goes through DB::Load and so changes the dynamic database, where the current player lives
    // too; use it after the checks on that player.
    int moneyIn(const Bytes& save)
    {
        const Task<bool> loading = DB::Load(save);
        the<Workers>().finish();
        EXPECT_TRUE(loading.get());
        return DB::Dynamic().GetModels<Player>().at(0)->money.get();
    }

    // The process id keeps test programs that run side by side out of each other's folder.
    const std::string folder = testing::TempDir() + "savegame_test." + std::to_string(getpid());
    const std::string file = folder + "/DefaultSavegame.bin";
    ItemFactory items;
    PlayerFactory players;
    TestPlatform platform;
    SavegameManager manager;
    SignalBus bus;
    // Declared last and so destroyed first, while the objects it was given by address still exist.
    Scope scope{"test"};
};

} // namespace

TEST_F(Savegame, KeepsThePlayerItFinds)
{
    makeTemplate();
    manager.Initialize().get();
    const auto player = manager.Player();
    player->Car()->trunkItems.add(ModelReference<Item>(*make<Item>()));
    // The trunk item shows that the second call kept the player as it was instead of making an
    // equal one.
    manager.Initialize().get();
    EXPECT_EQ(manager.Player(), player);
    EXPECT_EQ(player->Car()->trunkItems.size(), 1u);
    manager.ClearCarTrunk();
    EXPECT_EQ(player->Car()->trunkItems.size(), 0u);
    player->car.SetModel(nullptr);
    // Without a car there is no trunk to empty, and the call has to return quietly.
    manager.ClearCarTrunk();
}

TEST_F(Savegame, ACarThatNobodyKnowsBecomesTheFirstOne)
{
    makeTemplate();
    manager.Initialize().get();
    manager.Player()->money.set(5);
    // The new content has no car like the saved one, only "Van". Money 5 then proves that the
    // player came from the save, and capacity 7 that the car was replaced.
    DB::Static().InitializeEmpty();
    make<Player>();
    make<Car>("Van")->capacity.set(7);
    restart();
    const auto player = DB::Dynamic().GetModels<Player>().at(0);
    EXPECT_EQ(player->money.get(), 5);
    EXPECT_EQ(player->Car()->capacity.get(), 7);
    EXPECT_THAT(log, testing::Contains(HasSubstr("Van")));
}

TEST_F(Savegame, TellsWhetherItIsWritten)
{
    makeTemplate();
    manager.Initialize().get();
    std::vector<bool> heard;
    bus.Subscribe<SaveEndedSignal>(owner, [&](const SaveEndedSignal& signal) { heard.push_back(signal.isWritten); });
    // A folder in the place of the file makes the first write fail. It is removed at the end of
    // the first round, so the second write succeeds: false, then true.
    makeFolder(file);
    for (int i = 0; i < 2; ++i) {
        bus.Fire(SaveGameSignal());
        the<Workers>().finish();
        std::filesystem::remove(file);
    }
    EXPECT_THAT(heard, testing::ElementsAre(false, true));
}

TEST_F(Savegame, TouchesNoFileWithoutAPlayerInTheContent)
{
    replaceFile(file, std::string("old"));
    for (const auto start : {&SavegameManager::Initialize, &SavegameManager::ForceInitializeNew})
        try {
            (manager.*start)().get();
            ADD_FAILURE();
        } catch (const GameException& error) {
            EXPECT_EQ(error.ErrorCode, 40);
        }
    bus.Fire(SaveGameSignal());
    the<Workers>().finish();
    EXPECT_EQ(readText(file), "old");
}

TEST_F(Savegame, SavesTheMomentOfTheSignalAndCopiesTheNewest)
{
    makeTemplate();
    manager.Initialize().get();
    // The platform holds on to the first save, so the saves with 2 and 3 have to wait, and the
    // later one takes the place of the earlier. The platform sees 1 and 3, but not 2.
    for (const int money : {1, 2, 3}) {
        manager.Player()->money.set(money);
        bus.Fire(SaveGameSignal());
        the<Workers>().finish();
    }
    // Changed after the last signal, so 99 must not turn up in a save.
    manager.Player()->money.set(99);
    ASSERT_EQ(platform.saves.size(), 1u) << "one at a time";
    // A refusal is logged and still makes room for the waiting save.
    platform.answers[0].set(false);
    ASSERT_EQ(platform.saves.size(), 2u);
    platform.answers[1].set(true);
    EXPECT_EQ(platform.saves.size(), 2u);
    EXPECT_THAT(log, testing::Contains(HasSubstr("The platform has not taken the save")));
    EXPECT_EQ(platform.saves[1], readFileNow(file));
    EXPECT_EQ(moneyIn(platform.saves[0]), 1);
    EXPECT_EQ(moneyIn(platform.saves[1]), 3);

    platform.isAvailable = false;
    bus.Fire(SaveGameSignal());
    the<Workers>().finish();
    EXPECT_EQ(platform.saves.size(), 2u);
}
