/*
 * Saves a running game to a file and loads it back, then checks what survives. The fixture starts
 * the database in a temporary folder with one authored tool, and the tests change models made from
 * that tool, save them under the name "slot" and load them again. Saving and loading run as tasks
 * on the workers, so a result is read after the workers have finished. Before a load the tests
 * often empty the dynamic database or change its values, so that what is found afterwards comes
 * from the file. The later tests interrupt, damage, block or hand-build the file and check what
 * the load does with it.
 */
#include "TestModels.h"

#include "Database/AbstractDatabaseMigration.h"
#include "Database/Lz4Container.h"
#include "Database/ObjectStream.h"
#include "Database/SavedVariables.h"
#include "engine/core/frame.h"
#include "engine/core/workers.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// Marks the save, or refuses to.
template <int major>
struct Migration : AbstractDatabaseMigration
{
    SemVersion Version() const override { return {major, 0, 0}; }
    bool Process(const SaveGameData&, SaveGameData& data) const override
    {
        // The mark is written before the answer is given, so number 3 has already touched the data
        // when it refuses.
        data.vs = "{\"step\":" + std::to_string(major) + '}';
        return major != 3;
    }
    void describe(Description&) {}
};

} // namespace

/// The program of a player, who may quit and start again.
struct Saves : Database
{
    Saves() { start(); }

    // Starting again rewrites the authored tables as empty files and gives the tool the same Id as
    // before, so models saved earlier can still name it as their base.
    void start()
    {
        // Both folders are one, so the authored tables lie beside the saves and are counted with
        // them when a test counts files.
        the<Folders>().shipped = the<Folders>().player = folder;
        for (ModelDatabase* table : authoredTables()) {
            table->InitializeEmpty();
            replaceFile(folder + '/' + table->DatabaseName() + ".bin", WriteModels({}, FieldKind::Authored));
        }
        EXPECT_TRUE(wait(DB::Initialize()));
        hammerKind = make<Tool>("hammer");
        hammerKind->SetId("PPPPPPPPPPPPPPPPPPPPPA");
        hammerKind->levels = {1, 2, 3};
        DB::Static().AddModel(hammerKind);
    }

    // Runs the workers dry before asking for the result. A task that failed throws from get(), so
    // the exception surfaces in the test that waits for it.
    template <class T>
    T wait(const Task<T>& task)
    {
        the<Workers>().finish();
        return task.get();
    }

    const std::string path = folder + "/slot.bin";
    ModelPtr<Tool> hammerKind;
};

TEST_F(Saves, AGameGoesOnWhereItWasSaved)
{
    EXPECT_FALSE(wait(DB::Load("slot"))) << "there is none yet";
    int loads = 0;
    DB::OnDatabaseLoaded().connect(owner, [&] { ++loads; });
    // "name" is declared here and never set, so finding "nobody" after the load shows that a
    // declared value comes back without anyone having changed it.
    the<SavedVariables>().Declare({{"HasFinishedTutorial", false}, {"name", "nobody"}});
    // Starting an empty game announces a loaded database as well, which is why the counter stands
    // at 1 although no file has been read with success.
    wait(DB::InitializeEmpty("slot"));
    EXPECT_EQ(loads, 1);

    auto hammer = DB::Dynamic().Unique(*hammerKind);
    hammer->price.set(12);
    hammer->isShown.set(false);
    the<SavedVariables>().Set("HasFinishedTutorial", true);
    EXPECT_TRUE(wait(DB::Save("slot", true)));

    // Models and variables are both emptied in memory, otherwise the checks below could pass on
    // what was left there.
    DB::Dynamic().InitializeEmpty();
    the<SavedVariables>().Clear();
    EXPECT_TRUE(wait(DB::Load("slot")));
    hammer = DB::Dynamic().GetUniqueModelFromBaseModel(*hammerKind);
    ASSERT_TRUE(hammer);
    EXPECT_EQ(hammer->price.get(), 12);
    EXPECT_THAT(hammer->levels, ElementsAre(1, 2, 3)) << "authored fields come from the base model";
    EXPECT_TRUE(hammer->isShown.get()) << "runtime fields start as the constructor says";
    EXPECT_FALSE(hammer->cache);
    EXPECT_TRUE(the<SavedVariables>().Get("HasFinishedTutorial")->boolean());
    EXPECT_EQ(the<SavedVariables>().Get("name")->text(), "nobody");
    EXPECT_TRUE(log.empty());
}

// Uses a bare runtime and not the fixture, because the fixture initializes the database. A save
// asked for before that answers false without throwing and creates no file. The process id in the
// folder name keeps test runs side by side apart.
TEST(SavesBeforeLoading, DoNotTouchTheFile)
{
    const engine::Runtime runtime;
    the<Log>().shown = LogLevel(3);
    the<Folders>().player = testing::TempDir() + "early_save." + std::to_string(getpid());
    const Task<bool> save = DB::Save("slot", false);
    the<Workers>().finish();
    EXPECT_FALSE(save.get());
    EXPECT_FALSE(fileExists(the<Folders>().player + "/slot.bin"));
}

TEST_F(Saves, TheNewestSaveWins)
{
    const auto hammer = DB::Dynamic().Instantiate(*hammerKind);
    std::vector<Task<bool>> saves;
    // Twenty saves are started without waiting for one another, with both values of the second
    // argument in turn. The last one carries price 19, and that is what the file must hold however
    // the workers interleave them. Each of the tasks must report success, also those that newer
    // ones overtake.
    for (int i = 0; i < 20; ++i) {
        hammer->price.set(i);
        saves.push_back(DB::Save("slot", i % 2 == 0));
    }
    the<Workers>().finish(); // as at the normal end of the program
    for (const auto& save : saves)
        EXPECT_TRUE(save.get());
    EXPECT_TRUE(wait(DB::Load("slot")));
    EXPECT_EQ(DB::Dynamic().GetModels<Tool>().at(0)->price.get(), 19);
}

TEST_F(Saves, AnInterruptedSaveLeavesTheOldOne)
{
    DB::Dynamic().Instantiate(*hammerKind)->price.set(1);
    EXPECT_TRUE(wait(DB::Save("slot", true)));
    const Bytes old = readFileNow(path);
    DB::Dynamic().GetModels<Tool>().at(0)->price.set(2);
    const Bytes next = wait(DB::BuildSaveBinary(true));
    // The writer fills a draft beside the file and then renames it.
    for (const std::size_t written : {std::size_t(0), next.size() / 2, next.size()}) {
        std::filesystem::remove(path + ".new");
        replaceFile(path + ".new", Bytes(next.begin(), next.begin() + std::ptrdiff_t(written)));
        EXPECT_TRUE(wait(DB::Load("slot")));
        EXPECT_EQ(DB::Dynamic().GetModels<Tool>().at(0)->price.get(), 1);
    }
    EXPECT_TRUE(wait(DB::Save("slot", true))) << "a draft left behind is no obstacle";
    // A directory with something in it takes the place of the draft, so the writer can neither
    // open nor simply replace it. This works because the save before has renamed its draft away; a
    // plain file of that name would make create_directories throw.
    std::filesystem::create_directories(path + ".new/full");
    EXPECT_FALSE(wait(DB::Save("slot", true)));
    EXPECT_FALSE(DB::IsSaved());
    EXPECT_THAT(log, ElementsAre(HasSubstr("[DB] Unable to save")));
}

TEST_F(Saves, ADamagedSaveIsKeptAsideAndTheGameStarts)
{
    DB::Dynamic().Instantiate(*hammerKind)->price.set(1);
    const Bytes good = wait(DB::BuildSaveBinary(true));
    std::vector<Bytes> damaged = {{}, {7}, {0}, {good.begin(), good.end() - 1}};
    // Flips one bit in at most about a hundred copies, spread evenly over the file. With 250 bytes
    // the step is 1 + 2 = 3, which gives 84 copies, and at byte 9 the mask is 1 << 1 = 2.
    for (std::size_t i = 0; i < good.size(); i += 1 + good.size() / 100) {
        damaged.push_back(good);
        damaged.back()[i] ^= std::uint8_t(1 << i % 8);
    }
    std::size_t aside = 0;
    for (const Bytes& each : damaged) {
        // Emptied in every round, so that a failed load can be seen to leave no models behind.
        DB::Dynamic().InitializeEmpty();
        replaceFile(path, each);
        if (wait(DB::Load("slot"))) { // what changed was of no importance to the packing
            EXPECT_EQ(DB::Dynamic().GetModels<Tool>().at(0)->price.get(), 1);
            continue;
        }
        ++aside;
        EXPECT_FALSE(fileExists(path));
        EXPECT_TRUE(DB::Dynamic().GetModels().empty());
    }
    EXPECT_GT(aside, damaged.size() * 9 / 10);
    // The last damaged copy may have loaded and so still be in its place. Removing it makes the
    // count below independent of that.
    deleteFile(path);
    EXPECT_EQ(filesIn(folder).size(), aside + 3);
    EXPECT_TRUE(fileExists(DB::KeptAside()));
    EXPECT_THAT(log[1], HasSubstr("[DB] The save that cannot be read is kept as"));
    wait(DB::InitializeEmpty("slot"));
    EXPECT_TRUE(fileExists(path));
}

TEST_F(Saves, OneThatCannotBeReadNowStaysWhereItIs)
{
    // A link to itself exists but cannot be opened, unlike a missing file, for which the load
    // answers false, or a damaged one, which is moved away. Here the task has to throw and leave
    // the name alone.
    std::filesystem::create_symlink(path, path); // no way leads there
    const Task<bool> load = DB::Load("slot");
    // Trying again takes game time, so frames must pass between the rounds of work. The limit of
    // 100 rounds is 10 seconds of that time and keeps a load that never ends from hanging the
    // test.
    for (int i = 0; i < 100 && !load.isDone(); ++i) {
        the<Workers>().finish();
        the<Frame>().advance(0.1f);
    }
    EXPECT_THROW(load.get(), std::runtime_error);
    EXPECT_TRUE(std::filesystem::is_symlink(path));
    EXPECT_EQ(log.size(), 3u) << "it was tried again";
}

TEST_F(Saves, UnreadableVariablesDoNotCostTheModels)
{
    SaveGameData data;
    data.ver = "1.0.0";
    data.rawDb = WriteModels({DB::Dynamic().Instantiate(*hammerKind)}, FieldKind::Saved);
    data.vs = "[";
    Bytes record = WriteObject(&data);
    // The sum stands before the last byte.
    const Bytes sum = fromHex(hashOf(viewOf({record.begin(), record.end() - 9})));
    std::copy_n(sum.begin(), 8, record.end() - 9);
    DB::Dynamic().InitializeEmpty();
    EXPECT_TRUE(wait(DB::Load(PackContainer(record, 0))));
    EXPECT_EQ(DB::Dynamic().GetModels<Tool>().size(), 1u);
    EXPECT_THAT(log, ElementsAre(HasSubstr("SavedVariables")));
}

TEST_F(Saves, MigrationsRunInTheirOrderAndMarkTheSave)
{
    types.add<Migration<1>, Migration<2>, Migration<3>, Migration<4>>();
    SaveGameData data;
    data.ver = "2.0.0-7";
    std::string steps;
    // The choice depends on the version passed in, not on data.ver: above 1.5.0 lie 2, 3 and 4.
    // Each success sets the version and raises the number after the dash, from 7 to 8 and then 9.
    // The refusal between them uses up no number.
    for (const auto& migration : AbstractDatabaseMigration::PossibleMigrations({1, 5, 0}))
        steps += migration->Apply(data) ? data.ver + ' ' : "refused ";
    EXPECT_EQ(steps, "2.0.0-8 refused 4.0.0-9 ");
    EXPECT_EQ(data.vs, "{\"step\":4}");

    // A save is never marked with a lower version than the one it was loaded with.
    EXPECT_TRUE(wait(DB::Save("slot", false)));
    EXPECT_TRUE(wait(DB::Load("slot")));
    SaveGameData saved;
    ReadObject(&saved, UnpackContainer(wait(DB::BuildSaveBinary(false))));
    EXPECT_EQ(saved.ver, "4.0.0-2");
}

TEST_F(Saves, TheContainerPacksOnlyWhatShrinks)
{
    EXPECT_EQ(PackContainer(Bytes{1, 2, 3}, 12), (Bytes{0, 1, 2, 3}));
    // The lengths lie just beyond what one byte and two bytes can count. The first byte is 128 for
    // 300 bytes and 192 for 70000, while content that is not packed gets a leading 0 and grows by
    // one.
    const Bytes long1(300, 5), long2(70000, 5);
    EXPECT_EQ(PackContainer(long1, 0)[0], 2 << 6);
    EXPECT_EQ(PackContainer(long2, 0)[0], 3 << 6);
    EXPECT_EQ(UnpackContainer(PackContainer(long2, 0)), long2);
    EXPECT_THROW(UnpackContainer(Bytes{3, 0}), std::runtime_error);
}
