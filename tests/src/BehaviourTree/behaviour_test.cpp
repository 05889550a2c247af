/*
 * Grows behaviour trees from JSON, lets them live for a few frames and compares two records: the
 * root's answer in each frame and the story of which nodes began, ended or were broken off. The
 * test nodes read their answers from a string of letters and add their beginnings and endings to
 * the shared story, so the order of steps between siblings can be seen. grow() builds and binds a
 * tree, and live() then advances the clock and updates it. The later tests cover the blackboard,
 * trees within trees and interruption by signals.
 */
#include <filesystem>
#include <gmock/gmock.h>

#include "Architecture/RegisterTypes.h"
#include "BehaviourTree/BehaviourTree.h"
#include "BehaviourTree/Nodes/SignalInterrupterNode.h"
#include "BehaviourTree/RegisterTypes.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/scene/object.h"
#include "engine/scope/scope.h"

using namespace nightlatch;
using namespace nightlatch::Tolvex;

namespace {

std::string story; // "a(" began, "a)" ended, "a!" was broken off

/// Says what the test has written for it, a letter a frame: R, S or F; the last one again and again.
struct Say : ActionNode
{
    std::string name, says;
    std::size_t count = 0;
    void OnStart() override { story += name + "( "; }
    State OnUpdate() override
    {
        // The count is not set back when the node starts again, so the letters run on over
        // restarts: with "RSRS" the second run begins at the third letter. After the end, the last
        // letter is repeated.
        const char letter = says[std::min(count++, says.size() - 1)];
        return letter == 'R' ? State::Running : letter == 'S' ? State::Success : State::Failure;
    }
    void OnStop() override { story += name + (IsAborting() ? "! " : ") "); }
    void describe(Description& d) { d.authored(NAMED(name, says)); }
};

// Differs from Say in IsDeed() alone, which decides whether a branch that interrupts may begin it
// before the old branch has ended.
struct Do : Say
{
    bool IsDeed() const override { return true; }
};

struct Knock : ISignal
{
    int times = 1;
    void describe(Description& d) { d.authored(NAMED(times)); }
};

// Lets through knocks with more than one beat, so a signal can be fired and yet not interrupt.
struct HearKnocking : SignalInterrupterNode<Knock>
{
    bool FilterSignal(const Knock& knock) override { return knock.times > 1; }
};

struct Behaviours : testing::Test
{
    Behaviours()
    {
        story.clear();
        Types& types = the<Types>();
        RegisterArchitectureTypes(types);
        RegisterBehaviourTreeTypes(types);
        types.add<Knock>();
        the<NodeTypes>().add<Say, Do, HearKnocking>();
        scope.addAs<SignalBus>(bus);
    }

    void grow(const std::string& json)
    {
        tree = std::make_unique<BehaviourTree>("test", std::make_shared<const Value>(parseJson(json)));
        // The nodes get the signal bus through this scope, so a tree has to be bound before it
        // lives.
        tree->Bind({nullptr, nullptr, &scope});
    }
    /// A tenth of a second each. What the root said: R, S or F.
    std::string live(int frames)
    {
        std::string said;
        for (; frames > 0; --frames) {
            the<Frame>().advance(0.1f);
            // Set back in each frame so that the tree is updated again after its root has
            // succeeded or failed.
            tree->treeState = Node::State::Running;
            // The letters stand in the order of the states' numbers: Running is 0, Failure 1,
            // Success 2.
            said += "RFS"[int(tree->Update())];
        }
        return said;
    }

    // Members are destroyed from the last to the first, so the tree goes while its bus, scope and
    // runtime are still there.
    engine::Runtime runtime;
    Scope scope{"Test"};
    SignalBus bus;
    std::unique_ptr<BehaviourTree> tree;
};

TEST_F(Behaviours, ChildrenAreAskedBegunAndBrokenOff)
{
    const auto say = [](const char* name, const char* says) {
        return std::string(R"({"node":"Say","name":")") + name + R"(","says":")" + says + "\"}";
    };
    const auto all = [&](const char* a, const char* b, const char* c) {
        // Closes the brace that the root text of each case opens; the pieces are valid JSON only
        // when put together.
        return "\"children\":[" + say("a", a) + ',' + say("b", b) + ',' + say("c", c) + "]}";
    };
    const auto only = [&](const char* a) { return "\"child\":" + say("a", a) + '}'; };
    // Two cases traced: the Sequencer stays on b while it runs, goes on to c in the next frame and
    // fails with it, then starts over from a. The InterruptSelector asks a again in each frame
    // while b runs; in the third frame a runs too, so a begins and after that b is broken off.
    const struct
    {
        std::string root, says, story;
    } cases[] = {
        {R"({"node":"Sequencer",)" + all("S", "RSRS", "F"), "RFRF", "a( a) b( b) c( c) a( a) b( b) c( c) "},
        {R"({"node":"Selector",)" + all("F", "RF", "S"), "RSSS",
         "a( a) b( b) c( c) a( a) b( b) c( c) a( a) b( b) c( c) "},
        {R"({"node":"InterruptSelector",)" + all("FFRS", "R", "S"), "RRRS", "a( a) b( a( a) a( b! a) "},
        {R"({"node":"Parallel",)" + all("S", "R", "RFRF"), "RFRF", "a( a) b( c( c) b! a( a) b( c( c) b! "},
        {R"({"node":"Repeat","maxRepeats":3,)" + only("S"), "RRSR", "a( a) a( a) a( a) a( a) "},
        {R"({"node":"Timeout","duration":0.25,)" + only("R"), "RRRF", "a( a! "},
        {R"({"node":"MinFailureTime","time":0.25,)" + only("F"), "RRFF", "a( a) a( a) a( a) a( a) "},
        {R"({"node":"Inverter",)" + only("SFR"), "FSRR", "a( a) a( a) a( "},
    };
    for (const auto& each : cases) {
        story.clear();
        grow(R"({"root":)" + each.root + '}');
        EXPECT_EQ(live(4), each.says) << each.root;
        EXPECT_EQ(story, each.story) << each.root;
    }
}

TEST_F(Behaviours, WhatIsInterruptedEndsBeforeAnythingElseIsDone)
{
    grow(R"({"root":{"node":"InterruptSelector","children":[
        {"node":"Sequencer","children":[{"node":"Say","name":"alarm","says":"FS"},{"node":"Do","name":"run","says":"R"}]},
        {"node":"Do","name":"sleep","says":"R"}]}})");
    // In the second frame the alarm succeeds and "run" is due. Because it is a deed, "sleep" is
    // broken off before it begins, whereas a Say in the same place begins first.
    EXPECT_EQ(live(3), "RRR");
    EXPECT_EQ(story, "alarm( alarm) sleep( alarm( alarm) sleep! run( ");
}

TEST_F(Behaviours, NodesShareTheBlackboard)
{
    grow(R"({ "blackboard": { "isHome": "BooleanKey", "nap": { "FloatKey": 0.15 }, "way": "Vector3Key" },
              "root": { "node": "Sequencer", "children": [
                  { "node": "SetProperty", "pair": { "isHome": true } },
                  { "node": "Wait", "duration": "{nap}" },
                  { "node": "CompareProperty", "pair": { "isHome": true } } ] } })");
    // The nap of 0.15 seconds begins in the first frame; 0.1 is not enough in the second, 0.2 is
    // in the third, and the comparison follows in that same frame.
    EXPECT_EQ(live(3), "RRS");
    EXPECT_TRUE(tree->blackboard.GetValue<bool>("isHome"));
    EXPECT_FALSE(tree->blackboard.Find<float>("isHome")); // warns
    // A clone does not take over what the running tree has written: isHome is true there and false
    // here.
    EXPECT_FALSE(tree->Clone()->blackboard.GetValue<bool>("isHome"));

    // What is wrong in a file is told with its place.
    const auto growing = [this](const char* root) {
        // Returns a function instead of growing at once, since ThrowsMessage has to make the call
        // itself to catch the exception.
        return [this, root] { grow(std::string(R"({"blackboard":{"way":"Vector3Key"},"root":)") + root + '}'); };
    };
    using testing::HasSubstr;
    using testing::ThrowsMessage;
    // Four mistakes in turn: a vector where a number is needed, a key that this blackboard lacks,
    // a field that Wait does not have and a node that does not exist.
    EXPECT_THAT(growing(R"({"node":"Wait","duration":"{way}"})"),
                ThrowsMessage<std::invalid_argument>(HasSubstr("test:1")));
    EXPECT_THAT(growing(R"({"node":"Wait","duration":"{nap}"})"),
                ThrowsMessage<std::invalid_argument>(HasSubstr("nap")));
    EXPECT_THAT(growing(R"({"node":"Wait","patience":1})"),
                ThrowsMessage<std::invalid_argument>(HasSubstr("patience")));
    EXPECT_THAT(growing(R"("Wai")"), ThrowsMessage<std::invalid_argument>(HasSubstr("Wai")));
}

TEST_F(Behaviours, ABlackboardHoldsWhateverAnEngineHas)
{
    // The masks below name their layers, so the name has to be known before the tree is read.
    the<LayerNames>()[5] = "Doors";
    const std::pair<const char*, const char*> kinds[] = {
        {"GradientKey", R"([[0, "#00ff00"], [1, "#ff0000"]])"},
        {"CurveKey", "[[0, 0], [1, 0.5]]"},
        {"MaterialKey", "\"wood\""},
        {"LayerMaskKey", R"(["Doors", "Default"])"},
        {"BoundsKey", R"({ "center": [1, 2, 3], "extents": [4, 5, 6] })"},
        {"BoundsIntKey", R"({ "position": [1, 2, 3], "size": [4, 5, 6] })"},
        {"SceneObjectKey", "null"},
        {"RigidBodyKey", "null"},
        {"ColliderKey", "null"}};
    for (const auto& [kind, value] : kinds) {
        grow(std::string(R"({ "blackboard": { "one": { ")") + kind + "\": " + value + R"( }, "other": ")" + kind +
             R"(" }, "root": "Succeed" })");
        const BlackboardKey* const one = tree->blackboard.Find("one");
        BlackboardKey* const other = tree->blackboard.Find("other");
        // "other" is declared without a value, so it equals "one" from the start just where that
        // one is null. After copying, they have to be equal for every kind.
        EXPECT_EQ(other->Equals(*one), std::string(value) == "null") << kind;
        other->CopyFrom(*one);
        EXPECT_TRUE(other->Equals(*one)) << kind;
    }
    tree->blackboard.SetValue<Ref<Object>>("one", nullptr); // warns: it is a collider
    grow(
        R"({ "blackboard": { "doors": { "LayerMaskKey": ["Doors"] }, "thing": "SceneObjectKey" }, "root": "Succeed" })");
    EXPECT_EQ(tree->blackboard.GetValue<LayerMask>("doors"), maskOf(5));
    {
        Object& thing = Object::create("Thing");
        tree->blackboard.SetValue<Ref<Object>>("thing", &thing);
        EXPECT_EQ(tree->blackboard.GetValue<Ref<Object>>("thing"), &thing);
        // The blackboard refers to the object without keeping it alive: once destroyed, the value
        // reads as empty.
        thing.destroyNow();
    }
    EXPECT_FALSE(tree->blackboard.GetValue<Ref<Object>>("thing"));
}

TEST_F(Behaviours, ATreeCanBeAPartOfAnotherOne)
{
    const std::string folder = testing::TempDir() + "behaviour_test." + std::to_string(getpid());
    the<Folders>().shipped = folder;
    replaceFile(folder + "/count.json", R"({ "blackboard": { "count": "IntKey", "own": "IntKey" }, "root":
        { "node": "Sequencer", "children": [{ "node": "SetProperty", "pair": { "count": 7 } }, { "node": "Say", "name": "in", "says": "RS" }] } })");
    replaceFile(folder + "/endless.json", R"({ "root": { "node": "SubTree", "treeAsset": "endless" } })");
    loadAssetNow<BehaviourTree>("count");
    loadAssetNow<BehaviourTree>("endless");
    // Both trees were loaded above, so the files are no longer needed; the subtrees have to come
    // from memory.
    std::filesystem::remove_all(folder);

    grow(R"({ "blackboard": { "count": "IntKey" }, "root": { "node": "SubTree", "treeAsset": "count" } })");
    EXPECT_EQ(live(2), "RS");
    EXPECT_EQ(story, "in( in) ");
    // Keys of the same name are shared between the outer and the inner tree, so the 7 written
    // inside arrives outside. The key "own" exists inside alone and does no harm.
    EXPECT_EQ(tree->blackboard.GetValue<int>("count"), 7);

    // This tree contains itself. It has to fail in the first frame rather than nest without end.
    grow(R"({ "root": { "node": "SubTree", "treeAsset": "endless" } })");
    EXPECT_EQ(live(1), "F");
}

TEST_F(Behaviours, ASignalInterruptsOnce)
{
    grow(
        R"({"root":{"node":"InterruptSelector","children":["HearKnocking",{"node":"Say","name":"sleep","says":"R"}]}})");
    Knock soft, loud;
    loud.times = 3;
    EXPECT_EQ(live(2), "RR");
    bus.Fire(soft);
    EXPECT_EQ(live(1), "R");
    bus.Fire(loud);
    // The loud knock gives one success and breaks off "sleep"; by the next frame it is used up,
    // and "sleep" begins again.
    EXPECT_EQ(live(2), "SR");
    EXPECT_EQ(story, "sleep( sleep! sleep( ");
}

} // namespace
