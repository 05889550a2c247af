/*
 * Runs small graphs written as JSON against a Lamp component and checks their results, their error
 * texts and what they do over time. Short graphs go from text through read and callGraph and come
 * back as JSON text. Longer ones live in a GraphRun or a GraphMachine, begin when the "BELL" event
 * is triggered and go on as the test advances the<Frame>() by hand. What the engine logs gathers
 * in the fixture, so a test can also check that a run stayed quiet.
 */
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/property.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/graph/flow.h"
#include "engine/graph/graph_events.h"
#include "engine/graph/graph_machine.h"
#include "engine/scene/scenes.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

enum class Weather { Sun, Rain };

struct Price
{
    int amount = 5;
    void describe(Description& d) { d.authored(NAMED(amount)); }
};

/// Something that graphs work with.
class Lamp : public Component
{
public:
    Property<int> watts = 40;
    Weather weather = Weather::Rain;
    Price price;
    Ref<Lamp> next;

    int add(int more, const Lamp& other) const { return watts.get() + more + other.watts.get(); }
    // Changes the watts along with the weather, which lets a test tell a call of this setter from
    // a plain write to the field: after 'Sun' the watts are 0, not 40.
    void setWeather(Weather now)
    {
        weather = now;
        watts.set(now == Weather::Sun ? 0 : 40);
    }
    void describe(Description& d)
    {
        Component::describe(d);
        // The graphs below reach these by name, as in lamp.price.amount, and a name that is not
        // found gives an error such as "Lamp has no wats".
        d.authored(NAMED(watts, weather, price, next));
        d.operation<&Lamp::add, &Lamp::setWeather>();
    }
};

/// Begins a flow when the bell rings, with who rang it.
class Bell : public EventUnit
{
public:
    ValueOutput visitor;
    void define(Ports& ports) override
    {
        EventUnit::define(ports);
        ports.add(visitor, "visitor");
    }
    void listen(GraphRun& run) const override
    {
        // The lambda keeps the run by reference and this unit by pointer, so both have to outlive
        // the connection. The run is also handed to connect as the one it belongs to, and who
        // becomes the value of visitor for the flow that begins.
        the<GraphEvents>()["BELL"].connect(run, [&run, this](const Value& who) { run.begin(exit, &visitor, who); });
    }
    // The title is the key by which a graph's JSON names this unit, as in { "Bell": null, "as":
    // "visitor" }.
    void describe(Description& d) { d.mark(UnitTitle{"Bell"}); }
};

// Sets up one lamp that graphs know by the name "lamp". The types are registered before any graph
// is read, because reading already looks up units and members.
class GraphTest : public testing::Test, public Owner
{
protected:
    GraphTest()
    {
        registerGraphTypes(the<Types>());
        the<Types>().add<Lamp, Bell>();
        the<Log>().written.connect(*this, [this](const LogEntry& entry) { log.push_back(entry.text); });
        lamp = &Object::create("Lamp").add<Lamp>();
        the<GraphNames>().add("lamp", [this]() -> Owner& { return *lamp; });
    }
    static std::shared_ptr<const Graph> read(const std::string& text)
    {
        return std::make_shared<const Graph>(parseJson(text, "test.json"), "test.json");
    }
    static std::string call(const std::string& text, Value input = {})
    {
        // The result comes back as JSON, so a text keeps its quotes: 'yes' is compared with
        // "\"yes\"".
        return toJson(callGraph(read(text), std::move(input)));
    }
    static std::string errorOf(const std::function<void()>& action)
    {
        try {
            action();
        } catch (const std::exception& error) {
            return error.what();
        }
        return "no error";
    }

    // Declared as a member so that it exists before the constructor's body runs, which already
    // uses the<Types>() and the<Log>().
    Runtime runtime;
    Lamp* lamp;
    std::vector<std::string> log;
};

TEST_F(GraphTest, ComputesWithNamedThings)
{
    // The lamp refers to itself, so lamp.next.next is still this lamp and lamp.add(2, lamp.next)
    // gives 40 + 2 + 40 = 82.
    lamp->next = lamp;
    // Division gives a fraction even when it comes out even: 1 + 6 - 2.0 prints as "5.0", while
    // whole numbers alone print as "3". round turns 7.5 into the whole number 8.
    const std::pair<const char*, const char*> cases[] = {
        {"1 + 2 * 3 - 4 / 2", "5.0"},
        {"-(2 - 5)", "3"},
        {"round(2.5 * 3)", "8"},
        {"not false and 1 < 2 or false", "true"},
        {"Input.list[1] == 'b' ? 'yes' : 'no'", "\"yes\""},
        {"count(Input.list)", "2"},
        {"lamp.watts", "40"},
        {"lamp.weather == 'Rain'", "true"},
        {"lamp.price.amount", "5"},
        {"lamp.next.next.price.amount == 5.0", "true"},
        {"lamp.add(2, lamp.next)", "82"},
        {"lamp.next == none", "false"},
    };
    const Value input = parseJson(R"({ "list": ["a", "b"] })");
    for (const auto& [expression, result] : cases)
        EXPECT_EQ(call(R"(["Result = )" + std::string(expression) + R"("])", input), result) << expression;

    EXPECT_EQ(call(R"([{ "If": "{lamp.watts > 30}", "then": "lamp.watts = lamp.watts + 1" }, "Result = lamp.watts"])"),
              "41");
    EXPECT_EQ(lamp->watts.get(), 41);
    // An entry of "values" is worked out again whenever it is read. Once the first round has set
    // text to "a", loud reads "a!", so the comparison with '!' fails in the second round and text
    // stays as it is.
    EXPECT_EQ(call(R"({ "variables": { "text": "" }, "values": { "loud": "{text}!" },
                        "steps": [{ "For Each": ["a", "{lamp.watts}"], "as": "each", "do": "text = loud == '!' ? each : text" },
                                  "Result = loud"] })"),
              "\"a!\"");
    // Names with spaces are reached through brackets, and the loop leaves 3 in lamp.watts, so the
    // sum is 2 + 3. Objects with such keys stay plain data here, whereas { "Lapm": 1 } in the next
    // test is taken for a unit.
    EXPECT_EQ(call(R"({ "values": { "prices": { "red": 1, "Old vase": 2 } },
                        "steps": [{ "For Each": [{ "deep red": 3 }], "as": "each", "do": "lamp.watts = each['deep red']" },
                                  "Result = prices['Old vase'] + lamp.watts"] })"),
              "5");
    EXPECT_EQ(call(R"(["lamp.weather = 'Sun'", "lamp.isEnabled = false", "Result = lamp.isEnabled ? 1 : lamp.watts"])"),
              "0")
        << "by their setters";
}

TEST_F(GraphTest, SaysWhereAGraphIsWrong)
{
    const std::pair<const char*, const char*> cases[] = {
        {"[\n\"Result = lmap.watts\"]", "test.json:2: nothing is called lmap in \"Result = lmap.watts\""},
        {"[\"Result = lamp.wats\"]", "test.json:1: Lamp has no wats in \"Result = lamp.wats\""},
        {"[{ \"Wait For Godot\": 1 }]", "test.json:1: there is no unit \"Wait For Godot\""},
        {"[{ \"If\": true,\n\"than\": [] }]", "test.json:2: If has no than"},
        {"[{ \"Wait\": null }]", "test.json:1: Wait needs seconds"},
        {"[\"Stop\", \"Result = 1\"]", "test.json:1: no flow comes here"},
        {"[\"Result = 1\", \"Bell\"]", "test.json:1: an event can only begin a flow"},
        {"[{ \"Go To\": \"nowhere\" }]", "test.json:1: no flow can go to \"nowhere\""},
        {"[{ \"Go To\": \"steps\" }]", "test.json:1: this goes to itself"},
        {"{ \"values\": { \"a\": \"{b}\", \"b\": \"{a}\" } }", "refers to itself"},
        {"{ \"values\": { \"a\": { \"Lapm\": 1 } } }", "there is no unit \"Lapm\""},
        {"[{ \"If\": { \"Find Lapm\": 1 } }]", "there is no unit \"Find Lapm\""},
    };
    for (const auto& each : cases)
        EXPECT_THAT(errorOf([&] { read(each.first); }), HasSubstr(each.second));
}

TEST_F(GraphTest, TellsWhatGoesWrongOnTheWay)
{
    // The error is both thrown to the caller and logged, and the log adds the line and the step.
    // Input is the lamp here, and its add gets one argument instead of two.
    EXPECT_THAT(errorOf([&] { call("[\n{ \"If\": true, \"then\": [\"Result = Input.add(1)\"] }]", lamp); }),
                "Lamp.add takes 2 arguments, not 1");
    EXPECT_THAT(log, ElementsAre("test.json:2: Result = Input.add(1): Lamp.add takes 2 arguments, not 1"));
    // callGraph has to return a result within the call, so a step that needs time to pass is an
    // error there.
    EXPECT_THAT(errorOf([&] { call(R"([{ "Wait": 1 }])"); }), HasSubstr("has to be over at once"));
    EXPECT_THAT(errorOf([&] {
                    call(R"({ "flows": { "a": ["Result = 1", { "Go To": "b" }], "b": [{ "Go To": "a" }] },
                                         "steps": [{ "Go To": "a" }] })");
                }),
                HasSubstr("goes in circles"));
}

TEST_F(GraphTest, FlowsBeginWithEventsAndWait)
{
    const auto graph = read(R"({ "variables": { "visits": 0 }, "flows": {
        "Visit": [{ "Bell": null, "as": "visitor" }, "visits = visits + 1", "lamp.watts = 1",
                  { "Wait Until": "{lamp.watts > 10}" }, { "Wait": 0.5 },
                  { "If": "{visitor == 'cat'}", "then": { "Go To": "Cat" }, "else": "lamp.watts = 2" }, "lamp.watts = lamp.watts + 1" ],
        "Cat": ["lamp.watts = 100"] } })");
    const auto run = std::make_shared<GraphRun>(graph, &lamp->object());
    run->listen();

    // The flow sets the watts to 1 at once and then waits for more than 10, however much time
    // passes. After 11 is set, 0.2 seconds are too few for the Wait of 0.5, and 0.6 more are
    // enough. A dog then leaves 2 + 1 = 3; for the cat, Go To leaves the flow for good, so 100
    // gets no 1 added.
    const auto visit = [&](const char* who) {
        the<GraphEvents>().trigger("BELL", who);
        EXPECT_EQ(lamp->watts.get(), 1);
        the<Frame>().advance(1);
        lamp->watts.set(11);
        the<Frame>().advance(0.1f);
        the<Frame>().advance(0.1f);
        EXPECT_EQ(lamp->watts.get(), 11);
        the<Frame>().advance(0.3f);
        the<Frame>().advance(0.3f);
        return lamp->watts.get();
    };
    EXPECT_EQ(visit("dog"), 3);
    EXPECT_EQ(visit("cat"), 100);
    EXPECT_EQ(run->variables[0], Value(2));

    // This third flow is stopped while it waits. The 11 and five frames of a second would
    // otherwise carry it to its end and change the watts.
    the<GraphEvents>().trigger("BELL", "dog");
    run->stop();
    lamp->watts.set(11);
    for (int i = 0; i < 5; ++i)
        the<Frame>().advance(1);
    EXPECT_EQ(lamp->watts.get(), 11);
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(GraphTest, WorksOnASceneObjectWhileThatIsActive)
{
    the<Folders>().shipped = testing::TempDir() + "graph_test";
    replaceFile(the<Folders>().shipped + "/graphs/bell.json", R"({ "flows": { "ring": [
        { "Bell": null, "as": "visitor" }, "Object.count = Object.count + 1", "Object.light.watts = Object.count",
        { "Run Graph": "graphs/wait", "Input": "{Object.light}" }, "Object.light.watts = Object.light.watts - 3" ] } })");
    replaceFile(the<Folders>().shipped + "/graphs/wait.json",
                R"([{ "Wait Until": "{Input.watts > 10}" }, "Input.watts = 3"])");
    Object& hall = createFrom(parseJson(R"({ "name": "Hall", "components": {
            "GraphVariables": { "variables": { "count": 4 }, "objects": { "light": "Lamp.Lamp" } } }, "children": [
        { "name": "Lamp", "components": { "Lamp": {} } },
        { "name": "Machine", "components": { "GraphMachine": { "graph": "graphs/bell" } } }] })"),
                              "test", nullptr);
    const Property<int>& watts = hall.findBelow<Lamp>()->watts;
    const auto ring = [&] {
        the<GraphEvents>().trigger("BELL", "dog");
        return watts.get();
    };
    // The count goes from 4 to 5 and is copied to the watts, then the called graph waits. At 11 it
    // sets the watts to 3, and only after that does the caller go on and take 3 away, which leaves
    // 0.
    EXPECT_EQ(ring(), 5);
    watts.set(11);
    the<Frame>().advance(0.1f);
    EXPECT_EQ(watts.get(), 0);

    EXPECT_EQ(ring(), 6);
    Object& machine = *hall.children()[1];
    machine.setActive(false);
    // Without an active machine nobody hears the bell, so the watts keep the 6 from before.
    EXPECT_EQ(ring(), 6);
    watts.set(11);
    the<Frame>().advance(0.1f);
    EXPECT_EQ(watts.get(), 11) << "the flow has ended with its machine, and so has the graph that it called";
    machine.setActive(true);
    // The count lives in the hall's GraphVariables, not in the machine, so it goes on from 6. The
    // ring that nobody heard was not counted.
    EXPECT_EQ(ring(), 7);
    EXPECT_THAT(log, IsEmpty());
}

} // namespace
