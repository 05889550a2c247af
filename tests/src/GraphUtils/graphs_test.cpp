/*
 * Checks the graph units by running small graphs written as JSON, most of them inside a started
 * game state. The fixture registers the types, collects logged errors and steps time by hand; Run
 * parses a graph and starts it, and the graph reports back through the Butler service, whose notes
 * the tests compare. Signals, waiting, splitting, exclusive flows, saved and global variables and
 * plain values each have their test. Tests of signals or services need Start first, or at least
 * before the graph reaches them, since bus and Butler belong to the state's container.
 */
#include "Architecture.Graph/EventUnits/InitializeEvent.h"
#include "Architecture.Graph/RegisterTypes.h"
#include "Architecture.Graph/Signals/CustomSignal.h"
#include "Architecture/Base/ProjectLifetimeScope.h"
#include "Architecture/RegisterTypes.h"
#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/LoadingScreenBehaviour.h"
#include "Architecture/States/LoadingSignals.h"
#include "Configurations/StringNameDatabase.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Variables/Global.h"
#include "Data/Variables/Saved.h"
#include "Database/DB.h"
#include "Database/LocalizedThing.h"
#include "Database/SavedVariables.h"
#include "Game/Engine/Graph/WaitForInteractionUnit.h"
#include "Game/Engine/Graph/WaitForXIdentifier.h"
#include "GraphUtils/Macro/MacroRunner.h"
#include "GraphUtils/RegisterTypes.h"
#include "GraphUtils/Variables/Config.h"
#include "XGUI/Names/XIdentifierNames.h"
#include "XGUI/XIdentifier.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/graph/flow.h"
#include "engine/graph/graph_machine.h"
#include "engine/scene/scenes.h"

#include <gmock/gmock.h>

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class TestLoadingScreen : public LoadingScreenBehaviour
{
public:
    void describe(Description& d) { LoadingScreenBehaviour::describe(d); }

protected:
    void Initialize() override {}
    void ShowLoading() override {}
    void HideLoading() override {}
    bool WaitForLoadingScreenReady() const override { return false; }
};

struct IButler
{
    virtual ~IButler() = default;
};

/// A service that graphs tell what happens.
class Butler : public Owner, public IButler
{
public:
    std::vector<std::string> notes;
    void Note(const std::string& text) { notes.push_back(text); }
    std::string Read(const LocalizedThing& thing) { return thing.GetLocalizedString(); }
    void describe(Description& d)
    {
        // Ties the service to the pawn shop state, in whose container the tests look for it.
        // Graphs can call only the operations named here; another name, such as Fail, ends in an
        // error.
        d.mark(RegisterInState(this, GameState::PawnShop));
        d.operation<&Butler::Note>();
        d.operation<&Butler::Read>();
    }
};

class Graphs : public testing::Test, public Owner
{
protected:
    Graphs()
    {
        the<Folders>().shipped = "tests/src/Architecture/content";
        the<Log>().shown = LogLevel::Error;
        // Errors are kept so that a test can compare them, including that there were none.
        the<Log>().written.connect(*this, [this](const LogEntry& entry) {
            if (entry.level == LogLevel::Error)
                errors.push_back(entry.text);
        });
        Types& types = the<Types>();
        registerGraphTypes(types);
        RegisterArchitectureTypes(types);
        RegisterArchitectureGraphTypes(types);
        RegisterGraphUtilsTypes(types);
        types.add<TestLoadingScreen, Butler, LevelUpSignal, InteractionSignal>();
        types.add<WaitForInteractionUnit, WaitForXIdentifier, XIdentifier, StringNameDatabase>();
        // Comes last, when the types are registered.
        ProjectLifetimeScope::OnRuntimeInitialize();
    }

    // A frame lasts 0.1 s, so waits in the graphs can be counted in frames: { "Wait": 0.5 } is
    // over after about five.
    void Frames(int count)
    {
        while (count-- > 0)
            the<Frame>().advance(0.1f);
    }
    /// Until the state runs.
    void Start()
    {
        the<Scenes>().loadNow("scenes/pawn_shop");
        Frames(2);
        EXPECT_EQ(GameStateManager::Instance()->CurrentState(), GameState::PawnShop);
    }
    static SignalBus& Bus() { return GameStateManager::Instance()->CurrentContainer()->get<SignalBus>(); }
    // Takes the notes and leaves the list empty, so each call gives only what was noted since the
    // last.
    static std::vector<std::string> Notes()
    {
        auto* const butler = GameStateManager::Instance()->CurrentContainer()->find(classOf<Butler>()).object<Butler>();
        return std::exchange(butler->notes, {});
    }

    /// Lets a graph hear its events, and runs its steps if it has some.
    std::shared_ptr<Flow> Run(const std::string& text)
    {
        const auto graph = std::make_shared<const Graph>(parseJson(text, "test.json"), "test.json");
        run = std::make_shared<GraphRun>(graph);
        run->listen();
        const auto flow = std::make_shared<Flow>(run);
        flow->start(graph->start);
        return flow;
    }

    // Declared before run, so it is destroyed after it and the graph goes while the runtime still
    // stands.
    Runtime runtime;
    std::shared_ptr<GraphRun> run;
    std::vector<std::string> errors;
};

TEST_F(Graphs, HearWhenAStateHasStartedAndReachItsServices)
{
    // Runs before Start, so that the flow already listens when the state initialises. The Butler's
    // container comes only later, so the value can't be settled at this point.
    Run(R"json({ "values": { "butler": { "Inject": "Butler" } },
             "flows": { "start": ["On Initialize", "Wait For Initialization", "butler.Note('good evening')"] } })json");
    Start();
    EXPECT_THAT(Notes(), ElementsAre("good evening"));
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(Graphs, HearAndFireSignals)
{
    Start();
    // The condition ends the chain: the graph answers "a" (2) with "a+" (1) and that with "a++"
    // (0), which it no longer notes.
    Run(R"json({ "values": { "butler": { "Inject": "Butler" } }, "flows": {
        "echo": [{ "Signal Event": "CustomSignal", "as": "heard" }, { "If": "{heard.intParam > 0}", "then": [
                    "butler.Note(heard.name)",
                    { "Fire Signal": "CustomSignal", "signal": { "name": "{heard.name}+", "intParam": "{heard.intParam - 1}" } }] }] } })json");
    std::vector<std::string> heard;
    // Subscribed with order 1, this hears each signal after the graph. As the graph fires from
    // within its own delivery, the innermost signal gets here first.
    Bus().Subscribe<CustomSignal>(
        *this, [&](const CustomSignal& signal) { heard.push_back(signal.name); }, 1);
    Bus().Fire(CustomSignal("a", "", 2));
    EXPECT_THAT(Notes(), ElementsAre("a", "a+"));
    EXPECT_THAT(heard, ElementsAre("a++", "a+", "a")) << "the graph comes first, and fires inside the delivery";
}

TEST_F(Graphs, WaitForSignalsWithFilterAndTimeout)
{
    Start();
    // Three waits in a row: one takes any signal, one only "number 3" with the number 3, and the
    // last runs into its timeout, which runs its own steps before the flow goes on with an empty
    // "late".
    const auto flow = Run(R"json({ "values": { "butler": { "Inject": "Butler" } }, "steps": [
        { "Wait For Signal": "CustomSignal", "as": "any" }, "butler.Note(any.name)",
        { "Wait For Signal": "CustomSignal", "as": "third", "timeoutTime": 1,
          "filter": [{ "Accept Awaited Signal": true, "input": "{third.EqualsFilter('number 3', '', 3)}" }] },
        "butler.Note(third.name)",
        { "Wait For Signal": "CustomSignal", "as": "late", "timeoutTime": 1, "timeout": ["butler.Note('nobody')"] },
        "butler.Note(late == none ? 'none' : late.name)"] })json");
    // Both arrive within one frame and the flow goes on only in the next, so it sees the second.
    Bus().Fire(CustomSignal("first"));
    Bus().Fire(CustomSignal("second"));
    Frames(1);
    EXPECT_THAT(Notes(), ElementsAre("second")) << "the later one of a frame counts";
    // The signals come 0.6 s apart, 1.8 s in all against a timeout of 1 s. The wait lasts only
    // because signals that the filter turns down restart the time too.
    for (int i = 1; i <= 3; ++i) { // each starts the time anew
        Frames(6);
        Bus().Fire(CustomSignal("number " + std::to_string(i), "", i));
    }
    Frames(1);
    EXPECT_THAT(Notes(), ElementsAre("number 3"));
    // With world time stopped, 0.8 s must not end the wait and 1.2 s must.
    the<Frame>().timeScale = 0; // real time counts
    Frames(8);
    EXPECT_TRUE(flow->isRunning());
    Frames(4);
    EXPECT_THAT(Notes(), ElementsAre("nobody", "none"));
    EXPECT_FALSE(flow->isRunning());
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(Graphs, WaitForTheLoadingScreenButAreNotToldOfIt)
{
    Start();
    // Both flows name the same signal: the waiting one gets it, the listening one must stay
    // silent.
    Run(R"json({ "values": { "butler": { "Inject": "Butler" } }, "flows": {
        "waits": ["On Initialize", { "Wait For Signal": "HideLoadingSignal", "as": "gone" }, "butler.Note(gone.Key)"],
        "hears": [{ "Signal Event": "HideLoadingSignal" }, "butler.Note('each')"] } })json");
    // The state has already started, so the event is raised by hand to bring the first flow to its
    // wait.
    the<GraphEvents>().trigger(InitializeEvent::EVENT_NAME);
    Bus().Fire(HideLoadingSignal("curtain"));
    Frames(2);
    EXPECT_THAT(Notes(), ElementsAre("curtain"));
}

TEST_F(Graphs, SayWhetherTheyEndWithTheMacros)
{
    Start();
    // A flow is open to StopAllMacroCoroutines only between the two register steps, here its first
    // half second.
    const std::string steps = R"json({ "values": { "butler": { "Inject": "Butler" } }, "steps": [
        "Register Coroutine Flow", { "Wait": 0.5 }, "Unregister Coroutine Flow", { "Wait": 0.5 }, "butler.Note('end')"] })json";
    const auto first = Run(steps);
    // After 0.7 s the first flow is past its unregister step, while the second has just
    // registered, so the stop ends only the second.
    Frames(7);
    const auto second = Run(steps);
    the<MacroRunner>().StopAllMacroCoroutines();
    EXPECT_FALSE(second->isRunning());
    Frames(7);
    EXPECT_THAT(Notes(), ElementsAre("end"));
    EXPECT_FALSE(first->isRunning());
}

TEST_F(Graphs, SplitJoinAndCancel)
{
    Start();
    // The main flow goes on right after a split and waits at the join until both entries have come
    // in. Later it cancels a flow with others nested in it, and one that has itself ended but left
    // a waiting flow behind.
    const auto flow =
        Run(R"json({ "variables": { "isOver": false }, "values": { "butler": { "Inject": "Butler" } }, "steps": [
        { "Split Coroutine": 2, "as": "parts", "collectHandles": true,
          "Sub-Flow 1": [{ "Wait": 0.5 }, "butler.Note('one')", { "Go To": "all", "entry": "Sub-Flow 1" }],
          "Sub-Flow 2": ["butler.Note('two')", { "Go To": "all", "entry": "Sub-Flow 2" }] },
        "butler.Note('main')",
        { "Join Coroutine": 2, "as": "all" },
        "butler.Note('together')",
        "butler.Note(parts['Handle 1'].isValid ? 'valid' : 'joined')", { "Cancel Coroutine": "{parts['Handle 1']}" },
        { "Split Coroutine": 1, "as": "more", "collectHandles": true,
          "Sub-Flow 1": [
              { "Split Coroutine": 1, "Sub-Flow 1": [{ "Split Coroutine": 1, "Sub-Flow 1": [
                  { "Wait For Signal": "CustomSignal", "onCancel": ["butler.Note('inner')", "butler.Fail()"] }] }] },
              { "Wait For Signal": "CustomSignal", "onCancel": ["butler.Note('outer')"] }, "butler.Note('never')"] },
        { "Cancel Coroutine": "{more}" },
        { "Split Coroutine": 1, "as": "over", "collectHandles": true, "Sub-Flow 1": [
              { "Split Coroutine": 1, "Sub-Flow 1": [{ "Wait For Signal": "CustomSignal", "onCancel": ["butler.Note('left')"] }] }] },
        { "Wait": 0.1 }, { "Cancel Coroutine": "{over}" }, "butler.Note('end')"] })json");
    // "one" is missing because its flow waits half a second; "two" comes before "main" because a
    // split-off flow runs up to its first wait before the main flow goes on.
    EXPECT_THAT(Notes(), ElementsAre("two", "main"));
    Frames(7);
    // Cancelling works from the inside out, so "inner" comes before "outer", and the call to Fail
    // keeps neither "outer" nor what follows from running. 0.7 s cover the wait of 0.5 s and the
    // later one of 0.1 s.
    EXPECT_THAT(Notes(), ElementsAre("one", "together", "joined", "inner", "outer", "left", "end"))
        << "what split off a flow that has ended is cancelled with it, and with the rest";
    EXPECT_THAT(errors, ElementsAre("Trying to cancel invalid coroutine handle...", HasSubstr("Butler has no Fail")))
        << "the first had reached the join, and what fails stops nothing";
    EXPECT_TRUE(flow->subFlows().empty());
    // A cancelled wait must no longer hear its signal.
    Bus().Fire(CustomSignal("x"));
    Frames(2);
    EXPECT_THAT(Notes(), IsEmpty());
}

TEST_F(Graphs, WaitForWhatThePlayerUses)
{
    Start();
    Run(R"json({ "values": { "butler": { "Inject": "Butler" } }, "steps": [
        { "Wait For Interaction": "Openable", "as": "used",
          "filter": [{ "Accept Awaited Signal": true, "input": "{used.interactionType == 'Break'}" }] },
        "butler.Note(used.name)", { "Wait For X Identifier": "Computer/RuzuvOda", "as": "site" }, "butler.Note('open')"] })json");
    const auto use = [this](const char* name, InteractionType type, InteractionContextPtr context) {
        Bus().Fire(InteractionSignal(StringName(name), type, {}, std::move(context)));
        Frames(2);
    };
    // The cup is of the wrong type and the door is only opened, not broken, so neither passes; the
    // wait has to outlast both.
    use("Cup", InteractionType::Item, ItemInteractionContext(ItemInteractionType::Destroy));
    use("Door", InteractionType::Openable, OpenableInteractionContext(OpenableInteractionType::Open));
    EXPECT_THAT(Notes(), IsEmpty());
    use("Window", InteractionType::Openable, OpenableInteractionContext(OpenableInteractionType::Break));
    EXPECT_THAT(Notes(), ElementsAre("Window"));

    // Created inactive, so the identifier has its name before it comes to life.
    Object& site = Object::create("Site", nullptr, false);
    site.add<XIdentifier>().identifierName = XIdentifierNames::Computer_RuzuvOda;
    site.setActive(true);
    Frames(3);
    EXPECT_THAT(Notes(), ElementsAre("open"));
}

TEST_F(Graphs, OneFlowAtATimeHasAKey)
{
    Start();
    const std::string steps = R"json({ "values": { "butler": { "Inject": "Butler" } }, "steps": [
        { "Enter Exclusive Flow": "Door" }, "butler.Note('in')", { "Wait": 1 }, "Exit Exclusive Flow", { "Wait": 1 }] })json";
    const auto first = Run(steps);
    // The second flow has to wait at its first step, as the first holds the key for a second.
    const auto second = Run(steps);
    EXPECT_THAT(Notes(), ElementsAre("in"));
    // After 1.2 s the first flow has given the key back but still runs, so the second got it
    // through the exit step, not through the end of the first.
    Frames(12);
    EXPECT_THAT(Notes(), ElementsAre("in"));
    // Stopped before its own exit step, so only its end can free the key for the third.
    second->stop(); // while it holds the key
    Frames(1);
    const auto third = Run(steps);
    EXPECT_THAT(Notes(), ElementsAre("in")) << "a key is free when its flow has ended";
    // Leaving without a key, or entering a second flow while in one, is logged and also thrown out
    // of Run.
    EXPECT_THROW(Run(R"json(["Exit Exclusive Flow"])json"), std::logic_error);
    EXPECT_THROW(Run(R"json([{ "Enter Exclusive Flow": "a" }, { "Enter Exclusive Flow": "b" }])json"),
                 std::logic_error);
    EXPECT_THAT(errors, ElementsAre(HasSubstr("there is no exclusive flow..."),
                                    HasSubstr("Trying to enter exclusive flow 'b' when already in 'a'...")));
}

TEST_F(Graphs, SavedFlagsTravelInTheSave)
{
    std::vector<bool> seen;
    // The observer is told the current value at once, which is the first false in the list; the
    // others are the graph's set, the reset and the load.
    Saved().HasFinishedTutorial5Part.observe(*this, [&](bool value) { seen.push_back(value); });
    Run(R"json([{ "Set Reactive Variable": "Saved", "name": "Has Finished Tutorial 5 Part", "input": true },
            "Saved.HasFinishedMission1 = true"])json");
    const std::string save = the<SavedVariables>().ToJson();
    // The names in the save are not spaced by one rule: "Tutorial 5 Part" has a space before its
    // digit and "Mission1" has none. Saves are read by these names, so both are pinned.
    EXPECT_THAT(save, HasSubstr(R"json("Has Finished Tutorial 5 Part":true)json"));
    EXPECT_THAT(save, HasSubstr(R"json("Has Finished Mission1":true)json"));

    // Clears the flags first, so that a true afterwards can only come from the save.
    Run(R"json(["Saved.ResetToDefault()"])json");
    the<SavedVariables>().FromJson(save);
    DB::OnDatabaseLoaded().raise();
    EXPECT_TRUE(Saved().HasFinishedMission1.get());
    EXPECT_THAT(seen, ElementsAre(false, true, false, true));
}

TEST_F(Graphs, SeeWhenAVariableChanges)
{
    Run(R"json({ "flows": { "police": [
        { "On Reactive Property Changed": "Global", "name": "PoliceState", "as": "police" },
        { "If": "{police == 'Called'}", "then": "Global.LightState = false" }] } })json");
    Global().LightState.set(true);
    // Set before the unit's first frame, so it counts as the starting value and not as a change.
    Global().PoliceState.set(PoliceState::Called);
    Frames(2);
    EXPECT_TRUE(Global().LightState.get()) << "the first look only remembers";
    // The frame after this lets the unit see Leaving, so that the next Called is a change again.
    Global().PoliceState.set(PoliceState::Leaving);
    Frames(1);
    Global().PoliceState.set(PoliceState::Called);
    Frames(1);
    EXPECT_FALSE(Global().LightState.get());
    Global().ResetToDefault();
    EXPECT_EQ(Global().PoliceState.get(), PoliceState::None);
    EXPECT_FLOAT_EQ(Global().PlayerLoudnessMultiplier.get(), 0.2f);
}

TEST_F(Graphs, UnitsGiveValues)
{
    Start();
    // These are the names a graph may use; "Saef" is not among them, so the graph is refused
    // instead of running with a misspelt name.
    AbstractGameConfiguration::GetInstance<StringNameDatabase>().StringNames = {"Safe", "Door"};
    EXPECT_THROW(Run(R"json([{ "If": { "String Name": "Saef" } }])json"), std::invalid_argument) << "nothing has it";
    // Each row is a unit and the JSON it must give. An input that was left out becomes null, a
    // selector without a match gives the default, and a repeated or blank option does no harm.
    const std::pair<const char*, const char*> cases[] = {
        {R"json({ "Create List Ex": 3, "0": "a", "2": "{1 + 1}" })json", R"json(["a",null,2])json"},
        {R"json({ "Get Item Ex": [1, 2, 3], "index": 2 })json", "3"},
        {R"json({ "Get Item Ex": [1, 2, 3], "index": -1 })json", "null"},
        {R"json({ "Get Item Ex": [1, 2, 3], "index": 3 })json", "null"}, // and an error
        {R"json({ "String Name": "Safe" })json", R"json("Safe")json"},
        {R"json({ "String Name": "=Safe", "outputAsStringValue": true })json", R"json("Safe")json"},
        {R"json({ "Select On String Name": ["Safe", "Door", "Safe", " "], "selector": "=Door", "Safe": 1, "Door": 2, "default": 3 })json",
         "2"},
        {R"json({ "Select On String Name": ["Safe"], "selector": "Window", "Safe": 1, "default": 3 })json", "3"},
        {R"json({ "Get Property Value": "{Global.PoliceState}" })json", R"json("None")json"},
    };
    // Wraps each unit as a named value and assigns it to Result, so any unit can be read back from
    // the flow.
    for (const auto& [unit, result] : cases) {
        const std::string text =
            R"json({ "values": { "value": )json" + std::string(unit) + R"json( }, "steps": ["Result = value"] })json";
        EXPECT_EQ(toJson(Run(text)->here.result), result) << unit;
    }
    // Index 3 and index -1 both give null, but only one error is logged, so the negative index
    // passes in silence.
    EXPECT_THAT(errors, ElementsAre("Provided index is outside list boundaries."));

    // Read takes a LocalizedThing, so the unit has to give a real one that a service can accept,
    // and not just a text.
    EXPECT_EQ(toJson(Run(R"json({ "values": { "butler": { "Inject": "Butler" }, "text": {
        "Localized Thing": "Greetings.hello", "paramCount": 1, "Param Name 0": "name", "Param Value 0": 3 } },
        "steps": ["Result = butler.Read(text)"] })json")
                         ->here.result),
              R"json("Greetings.hello")json");
}

TEST_F(Graphs, VariablesAreFoundByTheirNames)
{
    // The part before the slash becomes a nested type, joined with "+", and the spaces drop out of
    // the property's name.
    const auto info = ConvertToProperty("Constants", "SafeCracking/Hint Cooldown");
    EXPECT_EQ(info.PropertyType, "GraphUtils.Constants+SafeCracking");
    EXPECT_EQ(info.PropertyName, "HintCooldown");
    EXPECT_TRUE(FindVariable("Global", "AI Difficulty"));
    EXPECT_FALSE(FindVariable("Saved", "Tutorial/Nothing"));
    EXPECT_FALSE(FindVariable("Saved", "Nothing"));
    // Two lookups fail but only the one without a group is logged, so a caller must go by the
    // result and not by the log.
    EXPECT_THAT(errors, ElementsAre("Unable to find property Nothing in type GraphUtils.Saved"));
}

} // namespace
