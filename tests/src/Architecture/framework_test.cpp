/*
 * Runs the game-state framework on a real Runtime, with small services and behaviours that tell
 * what happens to them as lines of text. A test calls Start, which registers the types, starts
 * Boot and loads a scene, then advances frames by hand and compares the lines and their order. The
 * lines, the logged errors and the count of living test objects share one Story, written through
 * Tell and by Counted and read through the fixture. The manager and the bus can be asked for only
 * after Start. The pool test needs no scene and makes do with a Runtime of its own.
 */
#include "Architecture/Base/ProjectLifetimeScope.h"
#include "Architecture/RegisterTypes.h"
#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/ArchitectureBehaviour.h"
#include "Architecture/States/BackgroundLoading.h"
#include "Architecture/States/BackgroundRoutineRunner.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/EnginePrefabSpawner.h"
#include "Architecture/States/GameException.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/ILifetime.h"
#include "Architecture/States/LoadingScreenBehaviour.h"
#include "Architecture/States/LocalLifetimeScope.h"
#include "Architecture/States/ObjectPoolSystem.h"
#include "Architecture/States/PerformanceMonitor.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/scene/object_template.h"
#include "engine/scene/scenes.h"

#include <gmock/gmock.h>

#include <chrono>
#include <thread>

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// What happened, in order, and how many of the test's objects there are.
struct Story
{
    std::vector<std::string> lines;
    std::vector<std::string> errors;
    int objects = 0;
    bool isSoupOff = false;

    // Hands out the lines and leaves none behind, so the next comparison sees just what happened
    // since. Tests that look back over the whole run read lines directly instead.
    std::vector<std::string> Take() { return std::exchange(lines, {}); }
};

void Tell(const std::string& line)
{
    the<Story>().lines.push_back(line);
}

// Held as a member by the test types whose lifetime matters. A copy left over from an earlier
// scene keeps the number up, which is what the test of twenty rounds compares.
struct Counted
{
    Counted() { ++the<Story>().objects; }
    ~Counted() { --the<Story>().objects; }
};

// Goes over the bus of the state, so it reaches receivers in Boot, in the current state and in its
// scene.
struct KnockSignal : ISignal
{
};
// Goes over the bus of one local scope, so it reaches the parts of one door and not those of the
// next.
struct TurnSignal : ILocalSignal
{
};

// Draws nothing. Its two lines show where the screen goes up and down between the starts and stops
// of the services.
class TestLoadingScreen : public LoadingScreenBehaviour
{
public:
    void describe(Description& d) { LoadingScreenBehaviour::describe(d); }
    using LoadingScreenBehaviour::LoadingScreenReady;

protected:
    void Initialize() override {}
    void ShowLoading() override { Tell("screen up"); }
    void HideLoading() override { Tell("screen down"); }
    bool WaitForLoadingScreenReady() const override { return false; }
};

/// A service of every scene's state.
struct IButler
{
    virtual ~IButler() = default;
    virtual std::string Greet() = 0;
};

// Takes two steps to start, with a frame between them, so a test can see whether others wait for
// him and can interrupt him halfway.
class Butler : public Owner, public IButler, public ILifetime
{
public:
    Inject<SignalBus> bus;
    Counted counted;

    std::string Greet() override { return "good evening"; }
    Task<> Initialize() override
    {
        Tell("butler starts");
        co_await nextFrame();
        Tell("butler is ready");
    }
    void Dispose() override
    {
        Tell("butler stops");
        bus->Fire(KnockSignal()); // as the save on a change of scene does
    }
    void OnKnock(const KnockSignal&) { Tell("butler hears"); }
    void describe(Description& d)
    {
        d.mark(RegisterInState(this, everyStateButBoot));
        // The lower order goes first: Butler starts and stops before Cook, who sets none.
        d.mark(Order{-2});
        d.on<&Butler::OnKnock>();
    }
};

class Cook : public Owner, public ILifetime
{
public:
    InjectOptional<IButler> butler;
    Counted counted;

    Task<> Initialize() override
    {
        Tell("cook starts");
        // Initialize is no coroutine in this class, so the exception leaves the call itself and
        // not a task that was returned. The framework has to catch it there too.
        if (the<Story>().isSoupOff)
            throw std::runtime_error("the soup is off");
        return doneTask();
    }
    void Dispose() override { Tell("cook stops"); }
    void describe(Description& d) { d.mark(RegisterInState(this, GameState::Hideout)); }
};

// Lives in Boot, which stays beneath the other states. He therefore hears a knock in each of them
// and serves as the witness that Boot is still running.
class Steward : public Owner, public ILifetime
{
public:
    Task<> Initialize() override
    {
        Tell("steward starts");
        co_await nextFrame();
    }
    void Dispose() override { Tell("steward stops"); }
    void OnKnock(const KnockSignal&) { Tell("steward hears"); }
    void describe(Description& d)
    {
        d.mark(RegisterInState(this, GameState::Boot, AutoBindingMode::InterfacesAndSelf));
        d.on<&Steward::OnKnock>();
    }
};

/// A behaviour in the scenes.
class Guest : public ArchitectureBehaviour
{
public:
    Inject<IButler> butler;
    Counted counted;

    void OnKnock(const KnockSignal&) { Tell(object().name + " hears"); }
    void describe(Description& d)
    {
        ArchitectureBehaviour::describe(d);
        d.mark(AutoSceneBind(this, AutoBindingMode::SelfOnly));
        d.on<&Guest::OnKnock>();
    }

protected:
    // Uses the injected butler, so this line appears only if the injection was done before the
    // start.
    void onStarted() override { Tell(object().name + ": " + butler->Greet()); }
};

// Bound in the local scope around it. Two doors in one scene thus have a lock each without getting
// in each other's way.
class Lock : public Component
{
public:
    Counted counted;
    void describe(Description& d)
    {
        Component::describe(d);
        d.mark(AutoLocalSceneBind(this, AutoBindingMode::SelfOnly));
    }
};

/// Finds the lock of its own door.
class Handle : public ArchitectureBehaviour
{
public:
    // The lock and the signal bus come from the scope of the door, the butler from the state
    // around it, so one behaviour draws on both levels.
    Inject<Lock> lock;
    Inject<IButler> butler;
    Inject<LocalSignalBus> door;
    void OnKnock(const KnockSignal&) { Tell(object().name + " hears"); }
    void OnTurn(const TurnSignal&) { Tell(object().parent()->name + " opens"); }
    void describe(Description& d)
    {
        ArchitectureBehaviour::describe(d);
        d.on<&Handle::OnKnock>();
        d.on<&Handle::OnTurn>();
    }

protected:
    // Names the door by way of the injected lock and not by its own parent. A handle that got the
    // lock of another door would give itself away by the wrong name.
    void onEnabled() override { Tell(object().name + " of " + lock->object().parent()->name); }
};

/// Leaves for the city when he is enabled for the nth time.
class Traveller : public ArchitectureBehaviour
{
public:
    int patience = 1;
    void describe(Description& d)
    {
        ArchitectureBehaviour::describe(d);
        d.authored(NAMED(patience));
    }

protected:
    void onEnabled() override
    {
        // With a patience of 1 the first enabling leaves, with 2 the second. After that the number
        // is below zero, so further enablings do nothing.
        if (--patience == 0)
            GameStateManager::Instance()->ChangeScene("scenes/city");
    }
};

// Her need cannot be met, so a scope that contains her fails to build.
class Maid : public ArchitectureBehaviour
{
    Inject<Cook> cook; // who is not offered
};

struct Framework : testing::Test
{
    // Stands first, so it is constructed before the Story is asked for and destroyed after the
    // listener and the other members.
    Runtime runtime;
    Story& story = the<Story>();
    Owner listener;
    float frameSeconds = 0.02f;

    void Start(const std::string& scene = "scenes/hideout")
    {
        the<Folders>().shipped = "tests/src/Architecture/content";
        the<Log>().shown = LogLevel::Error;
        // Connected before anything is registered or loaded, so messages from the start count too.
        // Every level but Info goes into the errors, so an empty list means more than the absence
        // of errors alone.
        the<Log>().written.connect(listener, [this](const LogEntry& entry) {
            if (entry.level != LogLevel::Info)
                story.errors.push_back(entry.text);
        });
        Types& types = the<Types>();
        RegisterArchitectureTypes(types);
        // Scenes name their components by type, so these have to be known before the scene is
        // loaded.
        types.add<TestLoadingScreen, Butler, Cook, Steward, Guest, Lock, Handle, Maid, Traveller>();
        ProjectLifetimeScope::OnRuntimeInitialize();
        the<Scenes>().loadNow(scene);
    }
    void Frames(int count)
    {
        while (count-- > 0)
            the<Frame>().advance(frameSeconds);
    }
    /// Files are read beside the main thread, so it takes as long as it takes.
    void FramesUntil(std::function<bool()> condition)
    {
        // The limit is in real time, not in game time. A condition that is never met fails the
        // test after about 20 seconds and does not hang it.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!condition() && std::chrono::steady_clock::now() < end) {
            Frames(1);
            std::this_thread::yield();
        }
        // Asks the condition once more after the loop, so one with side effects runs one time more
        // than the loop needed.
        EXPECT_TRUE(condition());
    }
    void ChangeTo(const std::string& scene)
    {
        // ChangeScene puts the screen up before it returns. Without that the wait below would be
        // over before the first frame.
        manager().ChangeScene("scenes/" + scene);
        FramesUntil([] { return !LoadingScreenBehaviour::Instance()->IsShowed(); });
    }
    static GameStateManager& manager() { return *GameStateManager::Instance(); }
    // Asked for anew at each call, because the current container goes with the state. Don't keep
    // the reference over a change of scene.
    static SignalBus& bus() { return manager().CurrentContainer()->get<SignalBus>(); }
};

} // namespace

TEST_F(Framework, StartsAndChangesStatesInOrder)
{
    Start();
    // No frame has run yet: a service runs up to its first co_await within Start itself.
    EXPECT_THAT(story.Take(), ElementsAre("screen up", "steward starts"));
    EXPECT_THROW(manager().ChangeScene("scenes/city"), std::logic_error) << "there is only Boot to leave";
    Frames(4);
    // Cook starts only when Butler is ready, not merely when he has begun, and Hugo wakes up after
    // the screen is down. The first "screen down" ends Boot, the second ends the Hideout.
    EXPECT_THAT(story.Take(), ElementsAre("screen down", "screen up", "butler starts", "butler is ready", "cook starts",
                                          "screen down", "Hugo: good evening"));
    EXPECT_EQ(manager().CurrentState(), GameState::Hideout);

    manager().ChangeScene("scenes/city");
    // Butler knocks while he stops, and only Steward answers. The receivers of the state that
    // ends, Butler included, are cut off before its services are stopped.
    EXPECT_THAT(story.Take(), ElementsAre("screen up", "butler stops", "steward hears", "cook stops"));
    EXPECT_EQ(manager().CurrentState(), GameState::Boot);
    // Between two scenes the current state is Boot, so a second change is refused just as it is
    // right after the start.
    EXPECT_THROW(manager().ChangeScene("scenes/hideout"), std::logic_error);
    FramesUntil([] { return !LoadingScreenBehaviour::Instance()->IsShowed(); });
    EXPECT_EQ(manager().CurrentState(), GameState::City);
    EXPECT_EQ(manager().CurrentSceneAsset(), "scenes/city");
    EXPECT_EQ(manager().initializationCount, manager().initializationTotal);
    EXPECT_THAT(story.errors, IsEmpty());
}

struct FirstScene : Framework, testing::WithParamInterface<const char*>
{
};
// The value is pasted into the scene's JSON as the traveller's patience, hence a string. With "1"
// he leaves at the first enabling, with "2" at the second.
INSTANTIATE_TEST_SUITE_P(BeforeAndAfterItsServicesStart, FirstScene, testing::Values("1", "2"));

TEST_P(FirstScene, CanBeLeftByWhoeverWakesUpInIt)
{
    Start();
    the<Scenes>().loadNow("first", parseJson(R"([
        { "name": "State", "components": { "GameStateLifetimeScope": { "targetGameState": "Hideout" } } },
        { "name": "Traveller", "components": { "Traveller": { "patience": )" +
                                             std::string(GetParam()) + R"( } } },
        { "name": "Hugo", "components": { "Guest": {} } }])"));
    FramesUntil([] { return manager().CurrentState() == GameState::City; });
    // The state can already be City while the screen is still up, so a few frames more are needed
    // before looking at it.
    Frames(3);
    EXPECT_FALSE(LoadingScreenBehaviour::Instance()->IsShowed());
    EXPECT_THAT(story.lines, testing::Not(testing::Contains("Hugo: good evening")));
    EXPECT_THAT(story.errors, IsEmpty());
}

TEST_F(Framework, ASceneThatEndsBeforeBootRunsNeverBecomesAState)
{
    Start("scenes/hideout");
    the<Scenes>().loadNow("scenes/pawn_shop");
    Frames(5);
    EXPECT_EQ(manager().CurrentState(), GameState::PawnShop);
    // Cook is registered for the Hideout alone, so his start would prove that the skipped scene
    // had become a state.
    EXPECT_THAT(story.lines, testing::Not(testing::Contains("cook starts")));
    EXPECT_THAT(story.errors, IsEmpty());
}

TEST_F(Framework, AStateCanBeLeftBeforeItRuns)
{
    Start("scenes/hideout");
    Frames(1);
    // After one frame Butler is waiting in the middle of his start, and Cook, who comes after him,
    // has not had his turn.
    EXPECT_EQ(story.lines.back(), "butler starts");
    ChangeTo("city");
    EXPECT_EQ(manager().CurrentState(), GameState::City);
    EXPECT_THAT(story.lines, testing::Not(testing::Contains("cook starts")));
    EXPECT_THAT(story.errors, IsEmpty());
}

TEST_F(Framework, NobodyWakesUpOrHearsInAStateThatWasLeft)
{
    Start();
    // The traveller on the coach has the default patience of 1 and leaves when first enabled,
    // while the gate after him is still asleep. Its handle must not wake up for a state that is
    // already left.
    the<Scenes>().loadNow("yard", parseJson(R"([
        { "name": "State", "components": { "GameStateLifetimeScope": { "targetGameState": "Hideout" } } },
        { "name": "Coach", "components": { "LocalLifetimeScope": {}, "Traveller": {} } },
        { "name": "Gate", "template": "door" }])"));
    FramesUntil([] { return manager().CurrentState() == GameState::City; });
    EXPECT_THAT(story.lines, testing::Not(testing::Contains("Handle of Gate")));
    EXPECT_THAT(story.errors, IsEmpty());

    StateLifetime left;
    Steward late;
    // Nothing was added, so there is nothing to wait for and the result can be taken at once.
    left.Initialize("Test", bus()).get();
    left.Dispose();
    // Registering with a lifetime that has ended must have no effect. Otherwise the knock below
    // would be heard by two stewards and not by one.
    left.RegisterSignalAttributes(late);
    story.Take();
    bus().Fire(KnockSignal());
    EXPECT_EQ(std::ranges::count(story.Take(), "steward hears"), 1) << "that of Boot";
}

TEST_F(Framework, AStateThatLeadsToTheNextOneKeepsTheLoadingScreenUp)
{
    Start("scenes/hideout");
    // Leaves from within the notification itself. The check keeps the arrival in City from asking
    // for City again.
    manager().OnStateInitialized.connect(listener, [] {
        if (manager().CurrentState() == GameState::Hideout)
            manager().ChangeScene("scenes/city");
    });
    FramesUntil([] { return manager().CurrentState() == GameState::City; });
    Frames(3);
    EXPECT_EQ(std::ranges::count(story.lines, "screen down"), 2) << "for Boot and at the end";
    EXPECT_FALSE(LoadingScreenBehaviour::Instance()->IsShowed());
}

TEST_F(Framework, TwentyRoundsLeaveNothingBehind)
{
    Start();
    Frames(5);
    const auto heard = [this] {
        story.Take();
        bus().Fire(KnockSignal());
        return story.Take();
    };
    const auto visitAll = [this] {
        for (const char* scene : {"city", "pawn_shop", "hideout"})
            ChangeTo(scene);
    };
    visitAll(); // loads the templates, which stay
    // Both measures are taken in the hideout, where visitAll ends, so they can be compared with
    // those after the 60 further changes.
    const int objects = story.objects;
    const std::vector<std::string> hearers = heard();
    for (int round = 0; round < 20; ++round)
        visitAll();
    EXPECT_EQ(story.objects, objects);
    // Compares the whole list and not just who is in it: a subscription made twice would show as a
    // doubled line.
    EXPECT_EQ(heard(), hearers);
    EXPECT_EQ(the<Scenes>().surviving().objects().size(), 1u);
    EXPECT_THAT(story.errors, IsEmpty());
}

TEST_F(Framework, WhoJoinsWhileOthersStartIsStartedToo)
{
    Start();
    Frames(5);
    story.Take();
    StateLifetime lifetime;
    Steward steward;
    Butler butler; // whose order is lower
    lifetime.Add(steward);
    const Task<> start = lifetime.Initialize("Test", bus());
    // Steward has begun by now, so Butler comes second in spite of his lower order. The start
    // under way has to take him in, and the two counters must still meet.
    lifetime.Add(butler);
    Frames(3);
    EXPECT_THAT(story.Take(), ElementsAre("steward starts", "butler starts", "butler is ready"));
    EXPECT_EQ(manager().initializationCount, manager().initializationTotal);
}

TEST_F(Framework, WhoLeavesIsStoppedAndWhoTakesHisPlaceIsStarted)
{
    Start();
    Frames(5);
    StateLifetime lifetime;
    Steward first, second;
    lifetime.Add(first);
    lifetime.Initialize("Test", bus()).detach();
    Frames(3);
    story.Take();
    // The one who goes is stopped before his successor starts, both within this call.
    lifetime.Replace(first, second);
    EXPECT_THAT(story.Take(), ElementsAre("steward stops", "steward starts"));
    lifetime.Remove(second);
    // The second steward was stopped when he was removed, so ending the lifetime must not stop him
    // again: one line, not two.
    lifetime.Dispose();
    EXPECT_THAT(story.Take(), ElementsAre("steward stops"));
}

TEST_F(Framework, NobodyWaitsForABehaviourThatIsGone)
{
    Start();
    Frames(5);
    StateLifetime lifetime;
    auto butler = std::make_unique<Butler>();
    lifetime.Add(*butler);
    const Task<> start = lifetime.Initialize("Test", bus());
    // Destroys the butler while his start waits for the next frame. The start as a whole must
    // still finish, and get() would pass on an exception from it.
    butler.reset();
    Frames(3);
    start.get();
    EXPECT_FALSE(manager().CurrentException.get());
}

TEST_F(Framework, AFailingReceiverDoesNotKeepAStateAlive)
{
    Start();
    Frames(5);
    // The receiver throws during the change of state itself. The old state must end and the next
    // one come up regardless.
    bus().Subscribe<StatePopSignal>(listener, [](const StatePopSignal&) { throw std::runtime_error("tired"); });
    ChangeTo("city");
    EXPECT_EQ(manager().CurrentState(), GameState::City);
    EXPECT_FALSE(LoadingScreenBehaviour::Instance()->IsShowed());
}

TEST_F(Framework, AStateCanGoOnUntilTheNextSceneIsThere)
{
    Start();
    Frames(5);
    story.Take();
    manager().ChangeScene("scenes/city", false);
    EXPECT_EQ(manager().CurrentState(), GameState::Hideout);
    // With false nobody is stopped yet. By default the stops would already stand here, as in the
    // first test.
    EXPECT_THAT(story.Take(), ElementsAre("screen up"));
    FramesUntil([] { return !LoadingScreenBehaviour::Instance()->IsShowed(); });
    EXPECT_EQ(manager().CurrentState(), GameState::City);
    EXPECT_EQ(std::ranges::count(story.lines, "cook stops"), 1);
    EXPECT_THAT(story.errors, IsEmpty());
}

TEST_F(Framework, ASceneCanBeReloaded)
{
    Start();
    Frames(5);
    // A Ref turns false when its object is destroyed, which tells the new Hugo from the old one of
    // the same name.
    const Ref<Object> guest = the<Scenes>().findPath("Hugo");
    story.Take();
    manager().ReloadCurrentScene();
    FramesUntil([] { return !LoadingScreenBehaviour::Instance()->IsShowed(); });
    // Hugo greets after the screen is down, and the wait above ends as soon as it is.
    Frames(1);
    EXPECT_FALSE(guest);
    EXPECT_EQ(story.lines.back(), "Hugo: good evening");
    EXPECT_EQ(manager().CurrentSceneAsset(), "scenes/hideout");
    EXPECT_THAT(story.errors, IsEmpty());
}

TEST_F(Framework, AFailingServiceShowsItsCodeAndTheRestLivesOn)
{
    story.isSoupOff = true;
    Start();
    Frames(3);
    // Stops the test here if there is no exception, since the next lines follow the pointer.
    ASSERT_TRUE(manager().CurrentException.get());
    EXPECT_EQ(manager().CurrentException.get()->ErrorCode, 999);
    EXPECT_THAT(manager().CurrentException.get()->ErrorMsg, HasSubstr("the soup is off"));
    EXPECT_TRUE(LoadingScreenBehaviour::Instance()->IsShowed());
    story.Take();
    bus().Fire(KnockSignal());
    EXPECT_THAT(story.Take(), testing::Contains("steward hears"));
}

TEST_F(Framework, AMissingSceneShowsItsCode)
{
    Start();
    Frames(5);
    manager().ChangeScene("scenes/nowhere");
    // Waits for the exception and not for the screen, which stays up after a failure and would use
    // up the time limit.
    FramesUntil([] { return manager().CurrentException.get() != nullptr; });
    EXPECT_EQ(manager().CurrentException.get()->ErrorCode, 999);
    EXPECT_TRUE(LoadingScreenBehaviour::Instance()->IsShowed());
}

TEST_F(Framework, PartsOfADoorFindEachOther)
{
    Start("scenes/city");
    Frames(5);
    EXPECT_THAT(story.Take(), testing::IsSupersetOf({"Handle of Front door", "Handle of Back door"}));
    bus().Fire(KnockSignal());
    // Exactly four hear it, one handle for each of the two doors. The order among them is left
    // open.
    EXPECT_THAT(story.Take(),
                testing::UnorderedElementsAre("steward hears", "butler hears", "Handle hears", "Handle hears"));

    // A spawned one is no different, until it is destroyed.
    Object& door = EnginePrefabSpawner::Instance()->SpawnInstant("door");
    EXPECT_THAT(story.Take(), ElementsAre("Handle of door"));
    // Fires on the bus of the spawned door, which its handle was given. The front and the back
    // door must stay silent.
    door.findBelow<Handle>()->door->Fire(TurnSignal());
    EXPECT_THAT(story.Take(), ElementsAre("door opens")) << "and no other";
    bus().Fire(KnockSignal());
    EXPECT_EQ(std::ranges::count(story.Take(), "Handle hears"), 3);
    door.destroyNow();
    bus().Fire(KnockSignal());
    EXPECT_EQ(std::ranges::count(story.Take(), "Handle hears"), 2);
    EXPECT_THAT(story.errors, IsEmpty());
}

TEST_F(Framework, ABrokenLocalScopeStaysAsleepWithWhatIsInIt)
{
    Start();
    // The shed cannot be built because of the maid, so the door inside it must not wake up either.
    // Hugo stands outside and must live as usual.
    the<Scenes>().loadNow("shed", parseJson(R"([
        { "name": "State", "components": { "GameStateLifetimeScope": { "targetGameState": "Hideout" } } },
        { "name": "Shed", "components": { "LocalLifetimeScope": {}, "Maid": {} },
          "children": [{ "name": "Inner door", "template": "door" }] },
        { "name": "Hugo", "components": { "Guest": {} } }
    ])"));
    Frames(5);
    EXPECT_EQ(story.lines.back(), "Hugo: good evening");
    EXPECT_FALSE(the<Scenes>().findPath("Shed")->isActive());
    EXPECT_THAT(story.errors, ElementsAre(HasSubstr("Maid needs"), "WTH: Shed was not built?!"));
}

TEST_F(Framework, ASpawnWithoutTemplateOrParentIsCancelled)
{
    Start();
    Frames(5);
    Object& room = Object::create("Room");
    std::vector<std::string> ends;
    // Notes the name of what was spawned, or "no" and the name of the prefab if it was cancelled.
    // The prefab is copied into the second callback because the string given here is a temporary,
    // gone long before that callback runs.
    const auto spawn = [&](const std::string& prefab, Object* parent) {
        EnginePrefabSpawner::Instance()->Spawn(
            listener, prefab, [&](Object& object) { ends.push_back(object.name); }, parent,
            [&ends, prefab] { ends.push_back("no " + prefab); });
    };
    spawn("door", &room);
    spawn("nothing", nullptr);
    // The parent goes before a frame has run, so the door is cancelled for want of a parent and
    // the other for want of a template.
    room.destroyNow();
    FramesUntil([&] { return ends.size() == 2; });
    EXPECT_THAT(ends, testing::UnorderedElementsAre("no door", "no nothing"));
    spawn("door", nullptr);
    FramesUntil([&] { return ends.size() == 3; });
    EXPECT_EQ(ends[2], "door");

    // Also when it has been made, but does not live yet.
    the<Frame>().targetRate = 60;
    // A long frame leaves little time for spawning, so the steps spread over several frames and
    // the test can step in between them.
    frameSeconds = 0.015f;
    Object& hall = Object::create("Hall");
    spawn("door", &hall);
    // Being a child means that the door was made, not that it is finished, and this is the moment
    // the test is after.
    FramesUntil([&] { return !hall.children().empty(); });
    hall.destroyNow();
    FramesUntil([&] { return ends.size() == 4; });
    EXPECT_EQ(ends[3], "no door");
    EXPECT_EQ(story.errors.back(), "[PrefabSpawner] Unable to instantiate prefab: door");

    Object& yard = Object::create("Yard");
    const Object& gate = Object::create("Gate", nullptr, false);
    EnginePrefabSpawner::Instance()->Spawn(
        listener, gate, [&](Object&) { FAIL(); }, &yard, [&] { ends.push_back("no gate"); });
    yard.destroyNow();
    FramesUntil([&] { return ends.size() == 5; });
    EXPECT_EQ(ends[4], "no gate");
}

TEST_F(Framework, AnObjectCanLearnMore)
{
    Start();
    Frames(5);
    story.Take();
    // A component added to a living object must be given its services and signals like one from a
    // scene.
    Guest& guest = EnginePrefabSpawner::Instance()->AddComponent<Guest>(Object::create("Ida"));
    bus().Fire(KnockSignal());
    EXPECT_THAT(story.Take(), testing::Contains("Ida hears"));
    EXPECT_EQ(guest.butler->Greet(), "good evening");

    auto& runner = Object::create("Runner").add<BackgroundRoutineRunner>();
    runner.SkipTimeMs = -1; // a task in each frame
    {
        // The owner is gone at the closing brace, before the runner gets to its task.
        const Owner gone;
        runner.Enqueue(gone, [] { Tell("gone"); });
    }
    runner.Enqueue(listener, [] { throw std::runtime_error("tired"); });
    runner.Enqueue(listener, [] { Tell("works"); });
    // At one task a frame the third comes with the third frame. The one that throws must not stop
    // the one behind it.
    Frames(2);
    EXPECT_THAT(story.lines, testing::Not(testing::Contains("works")));
    Frames(1);
    EXPECT_EQ(story.lines.back(), "works");
    EXPECT_THAT(story.errors, ElementsAre(HasSubstr("tired")));
}

TEST(ObjectPool, UsesItsCopiesAgain)
{
    Runtime runtime;
    const auto prefab = std::make_shared<ObjectTemplate>(std::make_unique<Object>("Spark"));
    ObjectPoolSystem pool(prefab, 1, 2, 0.05f, 0.05f);
    Object& first = pool.Rent();
    Object& second = pool.Rent();
    EXPECT_EQ(second.name, "Spark PoolInstance");
    // Both copies are out, so renting by force takes back the one that was rented first.
    EXPECT_EQ(&pool.Rent(true), &first) << "all are in use";
    pool.Return(second);
    EXPECT_EQ(&pool.Rent(), &second);
    pool.Return(1);
    pool.Return(2);
    EXPECT_EQ(&pool.Rent(), &second) << "by its place";
    // Destroys a copy behind the pool's back. The next one rented must be a living object all the
    // same.
    first.destroyNow();
    EXPECT_TRUE(pool.Rent().isActive());
    // Goes past both of the 0.05 seconds given to the pool, so the Tick below has to switch the
    // second copy off.
    the<Frame>().advance(0.1f);
    pool.Tick();
    EXPECT_FALSE(second.isActive());
}

TEST_F(Framework, ObjectsOfANewTemplateComeInOrder)
{
    Start();
    Frames(5);
    std::vector<int> order;
    // All 50 are asked for before a frame runs, while the template is still to be read. They must
    // come in the order of asking, not in whatever order the waiting ends.
    for (int i = 0; i < 50; ++i)
        EnginePrefabSpawner::Instance()->Spawn(listener, "door", [&order, i](Object&) { order.push_back(i); });
    FramesUntil([&] { return order.size() == 50; });
    EXPECT_TRUE(std::ranges::is_sorted(order));
}

TEST_F(Framework, SpawnsOverManyFramesInOrder)
{
    Start("scenes/city");
    Frames(5);
    story.Take();
    the<Frame>().targetRate = 60;
    the<BackgroundLoading>().Priority = LoadingPriority::Low;
    frameSeconds = 0.015f; // leaves no whole millisecond: one step in each frame
    Owner owner;
    int spawned = 0;
    for (int i = 0; i < 200; ++i)
        EnginePrefabSpawner::Instance()->Spawn(owner, "door",
                                               [&, i](Object& door) { EXPECT_EQ(spawned++, i) << door.name; });
    int frames = 0;
    // Counts in the condition, which runs before each frame, once more to end the loop and once in
    // the final check. With 200 doors of four steps at one step a frame, 800 frames leave the
    // counter at 802.
    FramesUntil([&] { return ++frames, spawned == 200; });
    EXPECT_GE(frames, 800) << "each door has four steps";

    // A change of state ends those that wait.
    const Task<Ref<Object>> late = EnginePrefabSpawner::Instance()->Spawn("door");
    // Neither this one nor the one before it has had a frame to finish in, so the change of state
    // must cancel both.
    EnginePrefabSpawner::Instance()->Spawn(owner, "door", [](Object&) { FAIL(); });
    ChangeTo("hideout");
    Frames(3);
    EXPECT_THROW(late.get(), Cancelled);
    EXPECT_THAT(story.errors, IsEmpty());
}

// Asks for a door until it gets one and counts each try. Only Cancelled leads to another try;
// other exceptions end the task. It keeps references to the parent and the counter, so both must
// outlive it.
Task<> InsistOnADoor(const Owner&, Object& parent, int& tries)
{
    // The next request is made while the old ones are still being cancelled. If that sweep took
    // the new ones too, this loop would not come to an end.
    while (true)
        try {
            ++tries;
            co_await EnginePrefabSpawner::Instance()->Spawn("door", &parent);
            co_return;
        } catch (const Cancelled&) {
        }
}

TEST_F(Framework, WhoIsCancelledMaySpawnAgainAtOnce)
{
    Start("scenes/city");
    Frames(5);
    the<Frame>().targetRate = 60;
    frameSeconds = 0.015f;
    Object& canvas = Object::create("Canvas");
    // The canvas must outlast the change of scene, as the doors asked for again are to hang on it.
    canvas.surviveSceneLoads();
    int tries = 0;
    for (int i = 0; i < 20; ++i)
        InsistOnADoor(listener, canvas, tries).detach();
    FramesUntil([&] { return canvas.children().size() == 20; });
    ChangeTo("hideout");
    // Twenty children alone would not do, since a door is a child before it is awake. The last one
    // has to be active as well.
    FramesUntil([&] { return canvas.children().size() == 20 && canvas.children().back()->isActive(); });
    // Twenty tries would mean that no door was cancelled, and the test would have shown nothing.
    EXPECT_GT(tries, 20);
}

TEST_F(Framework, TellsHowLongAFrameTakes)
{
    Start();
    const auto& monitor = manager().CurrentContainer()->get<PerformanceMonitor>();
    the<Frame>().on(Phase::Update, listener, [] { std::this_thread::sleep_for(std::chrono::milliseconds(4)); });
    the<Frame>().on(Phase::Draw, listener, [] { std::this_thread::sleep_for(std::chrono::milliseconds(2)); });
    Frames(1);
    // A sleep lasts at least as long as asked but may last longer, so these are lower bounds. Only
    // the sum can be compared exactly.
    EXPECT_GE(monitor.LastFrameUpdateTimeMs(), 4);
    EXPECT_GE(monitor.LastFrameRenderingTimeMs(), 2);
    EXPECT_EQ(monitor.LastTotalFrameTimeMs(), monitor.LastFrameUpdateTimeMs() + monitor.LastFrameRenderingTimeMs());
}
