/*
 * Runs the whole program from start to end against a folder of small scene files and compiled
 * tables. The fixture writes that folder, and each Program is one run in it: it registers the
 * types, loads the first scene and turns frames until the state is installed or has failed.
 * Several runs in one folder show what is kept between them, such as the save, the timers and the
 * downloaded bundles. Time and settings come from a test clock and a test config, so both are in
 * the hands of the test.
 */
#include "TestModels.h"

#include "Architecture/Base/ProjectLifetimeScope.h"
#include "Architecture/RegisterTypes.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameException.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/LoadingScreenBehaviour.h"
#include "Database/ContentCompiler.h"
#include "Database/DatabaseRemote.h"
#include "Database/ITimeProvider.h"
#include "Database/ITimerManager.h"
#include "Database/RegisterTypes.h"
#include "Database/RemoteDatabaseInitializer.h"
#include "Database/TemplateModelFactory.h"
#include "engine/core/frame.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/scene/scenes.h"
#include "tests/engine/net/http_server.h"

#include <cstring>
#include <zip.h>

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class NoLoadingScreen : public LoadingScreenBehaviour
{
public:
    void describe(Description& d) { LoadingScreenBehaviour::describe(d); }

protected:
    void Initialize() override {}
    void ShowLoading() override {}
    void HideLoading() override {}
    bool WaitForLoadingScreenReady() const override { return false; }
};

/// A clock that the test turns.
class TestClock : public Owner, public ITimeProvider
{
public:
    DateTime Now() const override { return now; }
    Event<DateTime>& onTick() override { return tick; }
    void describe(Description& d)
    {
        // Registered under its interface and its own class: the timers ask for an ITimeProvider,
        // while the tests get the TestClock and turn it.
        d.mark(RegisterInState(this, GameState::Boot, AutoBindingMode::InterfacesAndSelf));
    }

    // Moves the time first, so listeners already find the new time in Now(). Setting now directly
    // changes the time without a tick.
    void Advance(double seconds)
    {
        now += TimeSpan::seconds(seconds);
        tick.raise(now);
    }
    DateTime now = DateTime::of(2026, 5, 1);
    Event<DateTime> tick;
};

// Kept apart from the config because the container makes the config during the start, and the
// values have to be set before that.
struct Tuning
{
    std::map<std::string, Value, std::less<>> values;
};
class TestConfig : public Owner, public IConfigProvider
{
public:
    // An unknown key is added with a default Value, so there is something to refer to. A std::map
    // leaves its entries in place when others are added, and earlier references stay good.
    const Value& GetValue(std::string_view key) const override { return the<Tuning>().values[std::string(key)]; }
    // The keys come out sorted, as the map keeps them in order.
    std::vector<std::string> GetKeysByPrefix(std::string_view prefix) const override
    {
        std::vector<std::string> keys;
        for (const auto& [key, value] : the<Tuning>().values)
            if (key.starts_with(prefix))
                keys.push_back(key);
        return keys;
    }
    void describe(Description& d) { d.mark(RegisterInState(this, GameState::Boot)); }
};

/// Scenes refer to models by their keys too.
class Shelf : public Component
{
public:
    ModelReference<Tool> tool;
    void describe(Description& d)
    {
        Component::describe(d);
        // Authored, so that a scene file can write "tool": "Hammer" and get the model.
        d.authored(NAMED(tool));
    }
};

class ToolFactory : public TemplateModelFactory<ToolTemplate, Tool>
{
public:
    // Counts the models that were really made, which tells them from those that were only found
    // again.
    int initialized = 0;
    InjectOptional<ITimeProvider> clock;
    void describe(Description&) {}

protected:
    void Initialize(ToolTemplate&, Tool& tool) override
    {
        ++initialized;
        tool.count.set(5);
    }
};

/// One run of the program, from its start to its end.
struct Program
{
    // The order matters: folders, settings and types have to be in place before the project scope
    // starts and the scene is loaded, since the files name their components by class.
    explicit Program(const std::string& folder, const std::map<std::string, std::string>& tuning = {})
    {
        the<Folders>().shipped = the<Folders>().player = folder;
        the<Log>().shown = LogLevel(3);
        // Connected before the start, so the errors of the start itself are gathered too.
        the<Log>().written.connect(owner, [this](const LogEntry& entry) {
            if (entry.level == LogLevel::Error)
                errors.push_back(entry.text);
        });
        the<Tuning>().values = {tuning.begin(), tuning.end()};
        Types& types = the<Types>();
        RegisterArchitectureTypes(types);
        RegisterDatabaseTypes(types);
        types.add<Shelf, NoLoadingScreen, TestClock, TestConfig, ToolFactory, Tool, PowerTool, Sound, ToolTemplate>();
        ProjectLifetimeScope::OnRuntimeInitialize();
        the<Scenes>().loadNow("scenes/hideout");
        // Waits for the state and then for the loading screen to go. An exception ends both waits,
        // so a test can also examine a start that failed.
        RunUntil([] {
            return GameStateManager::Instance()->IsInstalled() || GameStateManager::Instance()->CurrentException.get();
        });
        RunUntil([] {
            return !LoadingScreenBehaviour::Instance()->IsShowed() ||
                   GameStateManager::Instance()->CurrentException.get();
        });
    }

    // Workers and the network need real time, hence the short sleep in each round. After 5000
    // rounds it gives up and the test fails.
    void RunUntil(std::function<bool()> condition)
    {
        for (int i = 0; i < 5000 && !condition(); ++i) {
            the<Frame>().advance(0.02f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(condition());
    }
    template <class T>
    T& get()
    {
        // Asks the container of the current state, so call it only when a state is installed.
        return GameStateManager::Instance()->CurrentContainer()->get<T>();
    }
    bool Save()
    {
        const Task<bool> save = DB::Save("DefaultSavegame", true);
        // The save is written by the workers; its result is there only after they finish.
        the<Workers>().finish();
        return save.get();
    }

    // The first member and so the last to go, after the connections of owner.
    engine::Runtime runtime;
    Owner owner;
    std::vector<std::string> errors;
};

struct Game : testing::Test
{
    Game()
    {
        // Only for writing and compiling the files. It ends with the constructor, before a Program
        // brings its own runtime.
        const engine::Runtime runtime;
        // The start of the chain: the project scope names "manager" as a prefab, and that file
        // brings the GameStateManager.
        replaceFile(folder + "/Project Context.json",
                    R"({ "components": { "ProjectLifetimeScope": { "singletonPrefabs": ["manager"] } } })");
        replaceFile(folder + "/manager.json", R"({ "components": { "GameStateManager": {}, "NoLoadingScreen": {} } })");
        // Both scenes have the same object "State" with a scope for their own game state, so a
        // test can move from one to the other.
        for (const std::string state : {"Hideout", "City"})
            replaceFile(folder + "/scenes/" + (state == "City" ? "city" : "hideout") + ".json",
                        R"([{ "name": "State", "components": { "GameStateLifetimeScope": { "targetGameState": ")" +
                            state + R"(" }, "Shelf": { "tool": "Hammer" } } }])");
        Compile(R"({ "Tool": { "Hammer": { "levels": [1] }, "Saw": {} },
                     "ToolTemplate": { "Hammer": { "baseModel": "Hammer", "startPrice": 30 } } })");
    }
    ~Game() override { std::filesystem::remove_all(folder); }

    // Needs a living runtime, in which it registers the model classes first. The tables land in
    // the main folder, where a Program looks for them.
    void Compile(const std::string& models)
    {
        the<Types>().add<Tool, PowerTool, Sound, ToolTemplate>();
        replaceFile(folder + "/source/models.json", models);
        ASSERT_THAT(CompileContent(folder + "/source", folder), IsEmpty());
    }

    const std::string folder = testing::TempDir() + "game_test." + std::to_string(getpid());
};

} // namespace

TEST_F(Game, StartsWithANewSaveAndFindsItAgain)
{
    {
        Program program(folder);
        EXPECT_TRUE(fileExists(folder + "/DefaultSavegame.bin"));
        const Tool& hammer = *the<Scenes>().find("State")->find<Shelf>()->tool;
        EXPECT_EQ(hammer.name.get(), "Hammer");
        // The price is not set on the shipped Hammer but on its runtime model, which belongs to
        // the dynamic database and is saved.
        ModelExtensions::Runtime(*DB::Static().GetModelByName<Tool>("Hammer"))->price.set(99);
        EXPECT_TRUE(program.Save());
        EXPECT_THAT(program.errors, IsEmpty());
    }
    {
        Program program(folder);
        const auto hammer = DB::Dynamic().GetModels<Tool>().at(0);
        EXPECT_EQ(hammer->price.get(), 99);
        // Levels are authored and not part of the save; the loaded model has them from its base
        // again.
        EXPECT_THAT(hammer->levels, ElementsAre(1));
        EXPECT_THAT(program.errors, IsEmpty());
    }
    // The start needs this table even though the content defines no list.
    deleteFile(folder + "/DataLists.bin");
    Program program(folder);
    EXPECT_THAT(GameStateManager::Instance()->CurrentException.get()->ErrorMsg,
                HasSubstr("Unable to initialize Databases."));
}

TEST_F(Game, TimersLastOverStatesAndStarts)
{
    std::string heard;
    {
        Program program(folder);
        auto& clock = program.get<TestClock>();
        auto& timers = program.get<ITimerManager>();
        // The key is copied into the handlers, because they outlive this call; heard is shared, so
        // the order over all timers can be checked.
        const auto tell = [&](const Ref<TimerLifetime>& timer) {
            const std::string key = timer->Timer->key;
            timer->OnTick.connect(program.owner,
                                  [&heard, key](int ticks) { heard += key + std::to_string(ticks) + ' '; });
            timer->OnComplete.connect(program.owner, [&heard, key] { heard += key + "! "; });
            timer->OnCancel.connect(program.owner, [&heard, key] { heard += key + "? "; });
        };
        tell(timers.Create("once", TimeSpan::seconds(10), TimerType::Single));
        tell(timers.Create("ten", TimeSpan::seconds(10), TimerType::Interval));
        tell(timers.Create("gone", TimeSpan::seconds(10), TimerType::Single));
        // The same key as above, but with a model as its owner, which makes it a timer of its own.
        const auto owned =
            timers.Create("ten", DB::Static().GetModels<Tool>().at(0), TimeSpan::seconds(60), TimerType::Single);
        clock.Advance(9.5);
        EXPECT_EQ(heard, "");
        timers.Destroy("gone");
        // Now 14 seconds in. Both timers were due at 10, and the interval counts on from now: its
        // next end is at 24, not at 20.
        clock.Advance(4.5);
        EXPECT_EQ(heard, "gone? once1 once! ten1 ") << "four seconds late: the next one in ten";
        const ModelPtr<Timer> ten = timers.Get("ten");
        EXPECT_EQ(ten->endTime.get(), clock.now + TimeSpan::seconds(10));
        // Now 49 seconds in. The ends at 24, 34 and 44 have passed, so the handler hears 3 in a
        // single tick, and the next end is 24 + 40 = 64.
        clock.Advance(35);
        EXPECT_EQ(heard, "gone? once1 once! ten1 ten3 ");
        EXPECT_EQ(ten->endTime.get(), clock.now + TimeSpan::seconds(15)) << "four periods after the last end";

        heard.clear();
        GameStateManager::Instance()->ChangeScene("scenes/city");
        // The old state is being left and the new one isn't there yet; timers can't be made in
        // between.
        EXPECT_THROW(timers.Create("early", TimeSpan::seconds(1), TimerType::Single), std::logic_error);
        program.RunUntil([] { return GameStateManager::Instance()->CurrentState() == GameState::City; });
        clock.Advance(20);
        EXPECT_EQ(heard, "") << "nobody restored them";
        // The timer model lives on in the database, but its lifetime ended with the old state, and
        // the reference notices.
        EXPECT_FALSE(owned);
        // Now 69 seconds in, 5 after the end at 64. One tick was missed, and the new end is 64 +
        // 20 = 84.
        const auto restored = timers.Restore(*ten);
        EXPECT_EQ(restored.MissedTicks, 1);
        EXPECT_EQ(ten->endTime.get(), clock.now + TimeSpan::seconds(15)) << "two periods after the last end";
        // The first call already moved the end, so a second one finds nothing missed.
        EXPECT_EQ(timers.Restore(*ten).MissedTicks, 0);
        EXPECT_EQ(ten->endTime.get(), clock.now + TimeSpan::seconds(15)) << "it stays so in the next state";
        EXPECT_TRUE(program.Save());
        EXPECT_THAT(program.errors, IsEmpty());
    }
    Program program(folder);
    auto& timers = program.get<ITimerManager>();
    auto& clock = program.get<TestClock>();
    const ModelPtr<Timer> owned = timers.Get("ten", DB::Static().GetModels<Tool>().at(0));
    // Seen from here the saved end lies more than 400 days ahead. Restoring has to cut that down
    // to the length of the timer, or it would run for over a year.
    clock.now = clock.now - TimeSpan::days(400); // it was wrong when they started
    EXPECT_TRUE(timers.Restore(*owned).Lifetime);
    EXPECT_LE(owned->endTime.get() - clock.now, TimeSpan::seconds(60));
    clock.now += TimeSpan::days(400);

    // This run's clock began at the same moment as the first one's, so it is now 200 seconds in.
    // The saved end was 84, and the ends from 84 to 194 in steps of 10 are 12.
    clock.now += TimeSpan::seconds(200);
    EXPECT_EQ(timers.Restore(*timers.Get("ten")).MissedTicks, 12);
    const auto restored = timers.Restore(*owned);
    // A single timer whose end has passed is completed on restoring and gets no new lifetime.
    EXPECT_FALSE(restored.Lifetime);
    EXPECT_EQ(owned->state.get(), TimerState::Completed);
}

TEST_F(Game, FactoriesMakeModelsFromTemplates)
{
    Program program(folder);
    auto& factory = program.get<ToolFactory>();
    ToolTemplate& hammer = *DB::Templates().GetModelByName<ToolTemplate>("Hammer");
    // Create makes a new model on each call; the second form gives it a fixed id.
    const auto a = factory.Create(hammer), b = factory.Create(hammer, "PPPPPPPPPPPPPPPPPPPPPA");
    EXPECT_NE(a, b);
    EXPECT_EQ(b->Id(), "PPPPPPPPPPPPPPPPPPPPPA");
    EXPECT_EQ(a->price.get(), 30) << "transferred";
    EXPECT_EQ(a->count.get(), 5) << "initialized";
    EXPECT_EQ(a->Model::baseModel, *hammer.baseModel);
    EXPECT_TRUE(factory.Temporal(hammer)->isTemporal);
    // The clock is an optional injection and is filled here, because the program registers one.
    EXPECT_NE(factory.clock.get(), nullptr);

    factory.initialized = 0;
    const auto single = factory.Runtime(hammer);
    EXPECT_EQ(factory.Runtime(hammer), single);
    const auto own = factory.Unique(hammer);
    EXPECT_EQ(factory.Unique(hammer), own);
    EXPECT_EQ(own->SourceTemplate(), &hammer);
    // Four calls, but only two models made: Runtime and Unique each find theirs again the second
    // time.
    EXPECT_EQ(factory.initialized, 2);
    EXPECT_EQ(the<TemplateFactoryManager>().GetFactory(hammer), &factory);

    const std::size_t count = DB::Dynamic().GetModels().size();
    // This template has no base model. The factory has to refuse before anything is added, so the
    // number of dynamic models stays the same.
    EXPECT_THROW(factory.Create(*Model::Create<ToolTemplate>()), std::logic_error);
    EXPECT_EQ(DB::Dynamic().GetModels().size(), count);
}

// ------------------------------------------------------------------------------------------------- remote bundles

namespace {

// libzip doesn't copy the buffers given to it and reads them only in zip_close. The contents have
// to live until then, and the file can be read only afterwards.
Bytes zipOf(const std::map<std::string, Bytes>& files, const std::string& path)
{
    zip_t* const zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, content] : files)
        zip_file_add(zip, name.c_str(), zip_source_buffer(zip, content.data(), content.size(), 0), 0);
    zip_close(zip);
    const Bytes bytes = readFileNow(path);
    deleteFile(path);
    return bytes;
}

// The hash is written as the hex digits of its 16 bytes in the order they have in memory.
std::string metadataOf(const std::string& name, const Hash128& hash)
{
    Bytes digits(16);
    std::memcpy(digits.data(), &hash, 16);
    return "{\"assetBundleName\": \"" + name + "\", \"assetBundleHash\": \"" + toHex(digits) + "\"}";
}

} // namespace

TEST_F(Game, PublishedModelsComeOverTheNetAndAreKept)
{
    // Compiling again overwrites Static.bin, so the shipped one is put aside and brought back once
    // the published one has been read.
    const Bytes shipped = readFileNow(folder + "/Static.bin");
    {
        const engine::Runtime runtime;
        Compile(R"({ "Tool": { "Hammer": { "levels": [7, 8] }, "Drill": {} } })");
    }
    const Bytes published = readFileNow(folder + "/Static.bin");
    replaceFile(folder + "/Static.bin", shipped);
    // The table has another name here and lies in a subfolder beside a file that is no table. The
    // hash is taken from the unpacked files, not from the zip.
    const Bytes bundle = zipOf({{"db/static_new.bin", published}, {"readme.txt", {1}}}, folder + "/zip");
    const Hash128 hash = DatabaseRemote::HashOf(readZip(bundle));

    HttpServer server;
    server.put("/db/tools.zip", bundle);
    // Can be downloaded, but its bytes don't match the hash that migration_2 announces.
    server.put("/db/2/patch.zip", Bytes(100, 1));
    // The blanks around the address have to be removed before paths are added to it.
    const std::map<std::string, std::string> tuning = {{"base_url", "  " + server.address + ' '},
                                                       {"db_default", metadataOf("tools", hash)},
                                                       {"migration_1", metadataOf("../evil", hash)},
                                                       {"migration_2", metadataOf("patch", hash)},
                                                       {"migration_3", "{"}};
    // Shipped are Hammer and Saw, with one level on the Hammer. The bundle adds Drill and gives
    // the Hammer two levels. So 3 tools go with 2 levels, and 2 tools with 1.
    const auto check = [](std::size_t tools) {
        EXPECT_EQ(DB::Static().GetModels<Tool>().size(), tools);
        EXPECT_EQ(DB::Static().GetModelByName<Tool>("Hammer")->levels.size(), tools - 1);
    };
    {
        Program program(folder, tuning);
        check(3);
        EXPECT_THAT(program.errors, ElementsAre(HasSubstr("migration_3"), HasSubstr("not what was published"),
                                                HasSubstr("Unable to process migration: 2!")));
        // Only what matched its hash is kept.
        EXPECT_THAT(filesIn(folder + "/cache"), ElementsAre("tools.zip"));
    }
    {
        // The good bundle comes from the cache this time. The patch was never kept, so it is asked
        // for again.
        const int requests = server.requests;
        Program program(folder, tuning);
        check(3);
        EXPECT_EQ(server.requests, requests + 1) << "only for the broken one";
    }
    // A damaged copy is downloaded again; without the server the shipped tables serve.
    replaceFile(folder + "/cache/tools.zip", Bytes(bundle.begin(), bundle.begin() + 50));
    {
        // The kept copy is cut off and this address gives no bundle, so neither can be used. The
        // start still succeeds with the shipped models.
        Program program(folder, {{"base_url", "http://127.0.0.1:1"}, {"db_default", tuning.at("db_default")}});
        check(2);
        EXPECT_THAT(program.errors.back(),
                    HasSubstr("[RemoteDB] Unable to load default database: http://127.0.0.1:1/db/tools.zip"));
    }
    Program program(folder, tuning);
    check(3);

    server.isSilent = true;
    const int requests = server.requests;
    DatabaseRemote remote;
    // One budget of time for all loads of this object. The silent server lets the first load use
    // it up, and the next two fail without sending a request.
    remote.SecondsLeft = 0.5f;
    for (const char* const name : {"/one", "/two", "/three"}) {
        const Task<bool> loading = remote.Load(server.address + name, {"other", hash});
        while (!loading.isDone())
            the<Frame>().advance(0.02f);
        EXPECT_FALSE(loading.get());
    }
    EXPECT_EQ(server.requests, requests + 1) << "they share their time";
}
