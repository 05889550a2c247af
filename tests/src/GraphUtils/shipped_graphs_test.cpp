/*
 * Checks the shipped databases and graphs through the macros and through graph calls. The fixture
 * registers the types, loads the databases and leaves the dynamic one empty. The tests then ask
 * the macros directly, wrap an expression in a small JSON graph and compare the JSON text of its
 * result, or feed interaction signals to a SignalMacroRunner and record the CounterSignals that
 * arrive over a graph event. Names, tags and prices in the expectations come from the shipped data
 * and have to change with it.
 */
#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/Player/Player.h"
#include "Data/Shops/Resource.h"
#include "Data/Shops/Shop.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Skills/Skill.h"
#include "Data/Variables/Global.h"
#include "Database/DB.h"
#include "Game/Start/GameTypes.h"
#include "GraphUtils/Macro/Macros.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/graph/flow.h"
#include "engine/graph/graph_events.h"
#include "engine/stage/stage.h"

#include <gmock/gmock.h>

using namespace nightlatch;

namespace {

/// The graphs and numbers that the game is shipped with.
struct ShippedGraphs : testing::Test, Owner
{
    ShippedGraphs()
    {
        registerEngineTypes(the<Types>());
        RegisterGameTypes(the<Types>());
        const Task<bool> loaded = DB::Initialize();
        // Loading is asynchronous, so the workers are run until the task is done; otherwise a test
        // could read half-filled tables.
        while (!loaded.isDone())
            the<Workers>().finish();
        // With the dynamic database empty there is no runtime model yet, which the first check of
        // ReachModelsAndTheirFields relies on.
        DB::Dynamic().InitializeEmpty();
    }
    template <class T>
    static T& First(const ModelDatabase& table)
    {
        // Takes whichever T the table lists first, so a check that uses it must hold for whatever
        // model that happens to be.
        return *table.GetModels<T>().at(0);
    }

    Runtime runtime;
};

TEST_F(ShippedGraphs, AnswerWhatTheGameAsks)
{
    EXPECT_TRUE(ItemMacro::CanSpawn(First<ItemSpawnInfo>(DB::Static())));
    EXPECT_TRUE(ItemMacro::CanSpawnId(StringName("Safe")));
    const auto& skill = First<SkillTemplate>(DB::Templates());
    // The expected numbers are read from the same model, so rebalancing a skill does not break
    // these checks; a graph that alters the base value does.
    EXPECT_EQ(SkillsMacro::RequiredSkillTokens(skill), skill.baseRequiredSkillTokens);
    EXPECT_EQ(SkillsMacro::RequiredSkillLevel(skill), skill.baseRequiredPlayerLevel);
    EXPECT_EQ(ShopsMacro::GetItemSellPrice(First<ShopItemTemplate>(DB::Templates())),
              First<ShopItemTemplate>(DB::Templates()).Price()->amount);
    EXPECT_EQ(MinigamesMacro::GetLockpickHP(), 3);
}

TEST_F(ShippedGraphs, ReachModelsAndTheirFields)
{
    // Runs a graph and gives its result as JSON text, so a string comes back with its quotes,
    // while true and 70 come back bare.
    const auto call = [](const std::string& steps) {
        return toJson(callGraph(std::make_shared<const Graph>(parseJson(steps), "test.json")));
    };
    const auto get = [](const std::string& model, const std::string& kind) {
        return R"({ "Get Model": ")" + model + R"(", "modelKind": ")" + kind + R"(" })";
    };
    const auto areSame = [&](const std::string& a, const std::string& b) {
        return call(R"({ "values": { "a": )" + a + R"(, "b": )" + b + R"( }, "steps": ["Result = a == b"] })") ==
               "true";
    };
    // The order of these checks matters. With no runtime model yet, StaticIfNoRuntime falls back
    // to the static one; after the requests for Runtime and NewInstance a runtime model exists,
    // and the same comparison is false in the last check.
    EXPECT_TRUE(areSame(get("Lockpick", "StaticIfNoRuntime"), get("Lockpick", "Static")));
    EXPECT_TRUE(areSame(get("Lockpick", "Runtime"), get("Lockpick", "Runtime")));
    EXPECT_FALSE(areSame(get("Lockpick", "NewInstance"), get("Lockpick", "NewInstance")));
    EXPECT_FALSE(areSame(get("Lockpick", "StaticIfNoRuntime"), get("Lockpick", "Static")));

    EXPECT_EQ(call(R"({ "values": { "mission": { "Get Model": "The ugly vase", "modelKind": "Static" } }, "steps": [
                        "Result = mission.tags[0].name" ] })"),
              "\"Errands\"");
    // The value named "it" points to Flow.vase, which the first step sets, so it has to be looked
    // up after that step. The price is set and read through the same name and so on the same
    // model, hence 70.
    EXPECT_EQ(
        call(
            R"({ "values": { "vase": { "Get Model": "Vase", "modelKind": "Temporal" }, "it": "{Flow.vase}" }, "steps": [
                        "Flow.vase = vase", { "Set Model Property Value": "price", "Model": "{it}", "Value": 70 },
                        "Result = it.price" ] })"),
        "70");
}

TEST_F(ShippedGraphs, AskModelsWhatTheyOffer)
{
    // The text stays open after "Result = "; the loop appends a question and the closing brackets,
    // so player.CurrentLevel becomes the step "Result = player.CurrentLevel".
    const std::string values = R"({ "values": {
        "city":        { "Get Model": "Lantern Hill", "modelKind": "Static" },
        "mission":     { "Get Model": "The ugly vase", "modelKind": "Static" },
        "errands":     { "Get Model": "Errands", "modelKind": "Static" },
        "goals":       { "Get Model": "The ugly vase, main", "modelKind": "Static" },
        "tip":         { "Get Model": "Money from cards", "modelKind": "Static" },
        "player":      { "Get Model": "Burglar", "modelKind": "Static" },
        "lockpicking": { "Get Model": "Lockpicking 1", "isTemplate": true } }, "steps": ["Result = )";
    const std::pair<const char*, const char*> answers[] = {
        {"city.fameRank", "\"Unknown\""},          {"mission.HasTag(errands)", "true"},
        {"goals.IsReadyToCollect()", "false"},     {"goals.IsFailed()", "false"},
        {"tip.Price.AmountText", "\"40\""},        {"tip.Author.name", "\"Postman\""},
        {"lockpicking.Category", "\"Burglary\""},  {"lockpicking.UsableItem.type", "\"Tool\""},
        {"player.HasSkill(lockpicking)", "false"}, {"player.CurrentLevel", "1"},
    };
    for (const auto& [question, answer] : answers) {
        const auto graph = std::make_shared<const Graph>(parseJson(values + question + "\"] }"), "test.json");
        EXPECT_EQ(toJson(callGraph(graph)), answer) << question;
    }
}

TEST_F(ShippedGraphs, CountWhatIsSmashed)
{
    std::vector<std::pair<int, std::int64_t>> counted;
    the<GraphEvents>()["_ARCH_FIRE_SIGNAL"].connect(*this, [&](const Value& value) {
        const auto* const signal = value.object<CounterSignal>();
        counted.emplace_back(signal->IntType, signal->Count);
    });
    const ModelPtr<Item> vase = Model::Create<Item>();
    // The price comes back as the amount of BreakingItemValue, while Destroying counts pieces and
    // gets 1.
    vase->price.set(30);
    SignalMacroRunner runner;
    runner.OnInteraction(
        InteractionSignal({}, InteractionType::Item, vase, ItemInteractionContext(ItemInteractionType::PickUp)));
    EXPECT_TRUE(counted.empty());
    runner.OnInteraction(
        InteractionSignal({}, InteractionType::Item, vase, ItemInteractionContext(ItemInteractionType::Destroy)));
    EXPECT_THAT(counted, testing::ElementsAre(std::pair(int(CounterType::Destroying), 1),
                                              std::pair(int(CounterType::BreakingItemValue), 30)));
    counted.clear();
    // There is no item here, so no value is counted: Destroying comes with Breaking instead of
    // BreakingItemValue.
    runner.OnInteraction(InteractionSignal({}, InteractionType::Openable, {},
                                           OpenableInteractionContext(OpenableInteractionType::Break)));
    EXPECT_THAT(counted, testing::ElementsAre(std::pair(int(CounterType::Destroying), 1),
                                              std::pair(int(CounterType::Breaking), 1)));
}

TEST_F(ShippedGraphs, CountWhatIsStolenOnce)
{
    std::vector<std::pair<int, std::int64_t>> counted;
    ModelPtr<Item> loot;
    the<GraphEvents>()["_ARCH_FIRE_SIGNAL"].connect(*this, [&](const Value& value) {
        const auto* const signal = value.object<CounterSignal>();
        counted.emplace_back(signal->IntType, signal->Count);
        if (const auto* const context = signal->Context.as<GenericContext>())
            loot = context->Item;
    });
    SignalMacroRunner runner;
    const auto take = [&](const ModelPtr<Item>& item,
                          ItemInteractionType how = ItemInteractionType::PickUpToInventory) {
        runner.OnInteraction(InteractionSignal({}, InteractionType::Item, item, ItemInteractionContext(how)));
        // Hands over what was counted and leaves the list empty, so each call sees just its own
        // signals.
        return std::exchange(counted, {});
    };
    const auto make = [](ItemType type) {
        const ModelPtr<Item> item = Model::Create<Item>();
        item->type.set(type);
        item->price.set(30);
        return item;
    };
    const ModelPtr<Item> ring = make(ItemType::PickableTiny), television = make(ItemType::PickableLarge);
    EXPECT_THAT(take(ring), testing::IsEmpty()) << "at home it is his own";
    // The take before this left no mark on the ring: the same ring still counts once the state is
    // City.
    Global().CurrentGameState.set(GameState::City);
    EXPECT_THAT(take(ring), testing::ElementsAre(std::pair(int(CounterType::Stealing), 1),
                                                 std::pair(int(CounterType::StealingValue), 30)));
    EXPECT_EQ(loot, ring) << "some goals ask for jewels";
    // A ring that has been counted is not counted again, which is why the next checks make new
    // items.
    EXPECT_THAT(take(ring), testing::IsEmpty());
    EXPECT_EQ(take(make(ItemType::PickableTiny), ItemInteractionType::Replace).size(), 2) << "a copy hangs there now";
    // Money gives a single signal with its price as the amount, without a Stealing signal for the
    // piece.
    EXPECT_THAT(take(make(ItemType::Money)), testing::ElementsAre(std::pair(int(CounterType::StealingMoney), 30)));
    // The trunk interaction carries the item in its context and leaves the item argument empty, so
    // take does not fit here; loot shows that the television was found all the same.
    runner.OnInteraction(InteractionSignal({}, InteractionType::CarTrunk, {},
                                           CarTrunkInteractionContext(CarTrunkInteractionType::ItemPut, television)));
    EXPECT_EQ(loot, television);
}

} // namespace
