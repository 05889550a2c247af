/*
 * Plays the user against one JSON graph that shows popups, waits for their buttons and looks up
 * objects by identifier. Begin starts the flow on an object with GraphVariables, and what the
 * graph assigns to Object lands there. The test runs frames until such a variable appears, then
 * presses a button, goes back or creates the object asked for, so its order must follow the
 * graph's steps.
 */
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XButton.h"
#include "XGUI/XIdentifier.h"
#include "tests/src/XGUI/WindowsTest.h"

#include "Architecture.Graph/RegisterTypes.h"
#include "GraphUtils/RegisterTypes.h"
#include "engine/graph/flow.h"
#include "engine/graph/graph_machine.h"
#include "engine/graph/graph_variables.h"
#include "engine/ui/text.h"

using namespace nightlatch;
using testing::IsEmpty;

namespace {

struct WindowUnits : WindowsTest
{
    WindowUnits()
    {
        registerGraphTypes(the<Types>());
        RegisterArchitectureGraphTypes(the<Types>());
        RegisterGraphUtilsTypes(the<Types>());
    }
    std::shared_ptr<Flow> Begin(const std::string& text)
    {
        const auto graph = std::make_shared<const Graph>(parseJson(text, "test.json"), "test.json");
        Object& object = Object::create("Tutorial");
        object.add<GraphVariables>();
        const auto flow = std::make_shared<Flow>(std::make_shared<GraphRun>(graph, &object));
        flow->start(graph->start);
        return flow;
    }
};

TEST_F(WindowUnits, AskThePlayerAndGoOnWithTheAnswer)
{
    const auto flow = Begin(R"json([
        { "Show X Popup": "Ask", "as": "question", "Labels Text": ["=Ready?"] }, "Object.title = question.labels[0].text",
        { "Wait for X Popup": "{question}", "buttonsCount": 2, "Button 1": "Object.answer = 'yes'", "Button 2": "Object.answer = 'no'" },
        { "Show X Popup": "Ask", "queueMode": "Custom", "Popup Queue": "Gossip", "as": "another" },
        { "Wait for X Popup": "{another}", "buttonsCount": 1, "Button 1": "Stop" },
        { "Show X Frame": "A", "as": "frame" },
        { "Get X Identifier": "Nothing/Here", "waitIfNotExistsYet": false, "as": "nothing" }, "Object.isThere = nothing != none",
        { "Get X Identifier": "HUD/Backpack", "as": "bag" }, "bag.XButton.setEnabled(false)", "bag.object.setActive(false)",
        { "Wait for X Popup": "{another}", "buttonsCount": 1, "Button 1": "Stop" }, "Object.end = true"])json");
    const auto& said = flow->here.run->object->find<GraphVariables>()->variables;
    // Looked up anew each time, as the popup changes during the test and may be absent.
    const auto popup = [&] { return the<Scenes>().findPath("Popups")->findBelow<XPopup>(); };

    RunUntil([&] { return said.contains("title"); });
    EXPECT_EQ(said.at("title"), Value("Ready?"));
    Run(20);
    // Buttons count from 0 here and from 1 in the graph, so this is Button 2 and answers no.
    popup()->buttons[1]->ExecutePress();
    RunUntil([&] { return said.contains("answer"); });
    EXPECT_EQ(said.at("answer"), Value("no"));

    RunUntil([&] { return popup() && popup()->labels[0]->text != "Ready?" && popup()->isVisible(); });
    Run(20);
    // Going back presses no button, so the Stop of Button 1 is not run and the flow continues
    // after the wait.
    PressBack(); // closes it otherwise
    RunUntil([&] { return said.contains("isThere"); });
    EXPECT_EQ(XFrameContainer::Default()->currentFrameName(), "A");
    EXPECT_EQ(said.at("isThere"), Value(false));

    // The second lookup does not set waitIfNotExistsYet to false, so the flow stays there until
    // the Backpack identifier exists.
    Run(5);
    EXPECT_FALSE(said.contains("end"));
    // Created inactive, so the identifier has its name before the object becomes active.
    Object& bag = Object::create("Bag", nullptr, false);
    bag.add<XIdentifier>().identifierName = "HUD/Backpack";
    const XButton& button = bag.add<XButton>();
    bag.setActive(true);
    RunUntil([&] { return said.contains("end"); });
    EXPECT_FALSE(bag.isActive() || button.isEnabled());
    EXPECT_FALSE(flow->isRunning());
}

} // namespace
