/*
 * Checks two managers: one that chooses the prompt and passes taps on to the things near the
 * player, and one that opens locks with tools and skills. The first half adds small fake lamps to
 * the interaction manager and reads its prompt, the toasts and the tap counters. The second half
 * sends unlock signals over a real bus to the openable manager, while fakes note which minigame
 * was launched, which offer was shown and which counters were raised.
 */
#include "tests/src/Data/TestData.h"
#include "tests/src/Game/TestAudio.h"
#include "tests/src/Game/TestInventory.h"
#include "tests/src/Game/TestToasts.h"

#include "Architecture/Signal/SignalBus.h"
#include "Backend/Config/IConfigProvider.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Skills/Skill.h"
#include "Data/Variables/Global.h"
#include "Data/World/Openable.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "Game/Interfaces/Interactions/IMinigameManager.h"
#include "Game/Interfaces/Interactions/ISelectionProvider.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "Game/Managers/Interactions/InteractionManager.h"
#include "Game/Managers/Interactions/OpenableManager.h"
#include "engine/core/frame.h"
#include "engine/scope/scope.h"

using namespace nightlatch;
using testing::ElementsAre;

namespace {

// A thing to interact with that is also its own selection provider. Tests change its public fields
// directly, which tells the manager nothing: a change shows only once the manager asks again.
struct Lamp final : Owner, IInteractable, ISelectionProvider
{
    // Throws so that a test fails if the manager needs the place of a thing in these cases.
    Object& object() const override { throw std::logic_error("stands nowhere"); }
    bool IsEnabled() const override { return isEnabled; }
    const StringName& Id() const override { return id; }
    InteractionType GetInteractionType() const override { return InteractionType::Item; }
    ModelPtr<Model> GetDataModel() const override { return model; }
    // The method is const but has to hand out a pointer that can select, hence the cast.
    ISelectionProvider* SelectionProvider() const override { return const_cast<Lamp*>(this); }
    InteractionInfo GetInteractionInfo() override
    {
        // Works on a copy, since the With methods change the info they are called on. The hide
        // callback is attached to each info given out, so replacing a prompt with a new one from
        // the same lamp also counts as hiding.
        return InteractionInfo(prompt).WithEnabled(canBeUsed).OnHideInfo(*this, [this] { ++hidden; });
    }
    void OnInteract() override
    {
        ++taps;
        // The callback runs in the middle of the manager's tap, so a test can change the manager's
        // list from inside it.
        if (onTap)
            onTap();
    }
    bool IsSensorable() const override { return false; }
    void MakeSensorable() override {}
    void ClearSensorable() override {}
    Vec3 GetRaycastCenter() const override { return {}; }
    bool Selected() const override { return isSelected; }
    void Select() override { isSelected = true; }
    void Deselect() override { isSelected = false; }
    bool Highlighted() const override { return false; }
    void SetHighlight(bool) override {}
    void describe(Description&) {}

    StringName id{"Lamp"};
    ModelPtr<Model> model;
    InteractionInfo prompt = InteractionInfo::Enabled(InteractionIcon::Open, "Interaction.tap_to_use");
    bool isEnabled = true, canBeUsed = true, isSelected = false;
    int taps = 0, hidden = 0;
    std::function<void()> onTap;
};

// Sets up the interaction manager with a backpack and toasts. Both are in the scope before the
// manager is injected, and it is initialised only after that.
struct Interactions : Data
{
    Interactions()
    {
        types.add<Lamp, TestToasts, TestInventory, InteractionManager>();
        scope.add(&toasts);
        scope.add(&bag);
        scope.inject(&manager);
        manager.Initialize().detach();
    }
    InteractionState Prompt() const { return manager.CurrentInfo().get().state; }
    Scope scope{"City"};
    TestToasts toasts;
    TestInventory bag;
    InteractionManager manager;
    // Declared after the manager, so the lamps are destroyed first, while the manager they may be
    // listed in still exists.
    Lamp first, second;
};

TEST_F(Interactions, APromptIsOfTheFirstThingAndATapReachesAllThatCanBeUsed)
{
    manager.Add(first);
    manager.Add(second);
    EXPECT_EQ(Prompt(), InteractionState::Enabled);
    EXPECT_TRUE(first.isSelected && second.isSelected);

    // The prompt belongs to the first thing even when that one is disabled: it becomes None and
    // does not pass to the second lamp, which can still be tapped.
    first.isEnabled = false;
    manager.UpdateInteractionInfo();
    EXPECT_EQ(Prompt(), InteractionState::None);
    EXPECT_EQ(first.hidden, 2); // when the second came, and now

    // Clears the list while the manager is still handing out the tap, which it must withstand;
    // afterwards both lamps are deselected.
    second.onTap = [this] { manager.Clear(); };
    manager.Interact();
    EXPECT_EQ(first.taps, 0);
    EXPECT_EQ(second.taps, 1);
    EXPECT_FALSE(first.isSelected || second.isSelected);
}

TEST_F(Interactions, ARefusalIsTold)
{
    first.canBeUsed = false;
    manager.Add(first);
    // Changes the stored prompt, taps and returns the latest toast. No update is called in
    // between, so the tap itself has to fetch the current info.
    const auto refusal = [this](InteractionIcon icon, bool knowsHow, bool hasTool) {
        first.prompt.WithIcon(icon).WithSkillRequirement(
            {.skillRequirementMet = knowsHow, .requiredItemRequirementMet = hasTool});
        manager.Interact();
        return toasts.texts.back();
    };
    const auto text = [](const char* key) { return LocalizedThing(key).GetLocalizedString(); };
    EXPECT_EQ(refusal(InteractionIcon::Hack, true, true), text("Interaction.tap_to_use"));
    // With both skill and tool missing, the skill is named first; the tool is named only when the
    // skill is there. If neither is missing, the lamp's own prompt text is shown.
    EXPECT_EQ(refusal(InteractionIcon::Climb, false, false), text("Toasts.no_required_skill"));
    EXPECT_EQ(refusal(InteractionIcon::Climb, true, false), text("Toasts.no_required_item"));
    bool tellsItself = false;
    // A handler for refusals takes the place of the toast, so the number of toasts must stay as it
    // is.
    first.prompt.OnRefused(first, [&] { tellsItself = true; });
    const std::size_t told = toasts.texts.size();
    manager.Interact();
    // An empty prompt is refused in silence: there is no toast and no tap.
    first.prompt = {}; // a door while somebody else opens it
    manager.Interact();
    EXPECT_TRUE(tellsItself && toasts.texts.size() == told);
    EXPECT_EQ(first.taps, 0);
}

TEST_F(Interactions, APromptChangesWithTheBackpack)
{
    manager.Add(first);
    first.canBeUsed = false;
    // Setting the flag alone reaches nobody. The new item in the backpack, followed by a frame, is
    // what makes the manager ask the lamp again.
    bag.items.add(make<Item>());
    the<engine::Frame>().advance(0.1f);
    EXPECT_EQ(Prompt(), InteractionState::Disabled);
}

TEST_F(Interactions, NothingCanBeUsedDuringAMinigame)
{
    manager.Add(first);
    // The lamp stays in the list and enabled; the player's state alone takes away the prompt and
    // blocks the tap.
    Global().PlayerState.set(PlayerState::Minigame);
    manager.UpdateInteractionInfo();
    manager.Interact();
    EXPECT_EQ(Prompt(), InteractionState::None);
    EXPECT_EQ(first.taps, 0);
}

TEST_F(Interactions, AThingThatEndsIsNoLongerThere)
{
    {
        // Ends while still registered and added. If the manager kept it, the first entry would
        // point to a destroyed lamp.
        Lamp gone;
        manager.Register(gone);
        manager.Add(gone);
    }
    // Registering twice must leave one entry, and so one tap for each interaction.
    manager.Register(first);
    manager.Register(first);
    manager.Add(first);
    EXPECT_EQ(Prompt(), InteractionState::Enabled);
    EXPECT_THAT(manager.GetControllers(InteractionType::Item), ElementsAre(&first));
    manager.Interact();
    EXPECT_EQ(first.taps, 1);
}

// ------------------------------------------------------------------------------------------------------------ locks

struct Games final : Owner, IMinigameManager, IOpenableMinigame
{
    // Hands itself over as the finished game within the call, so a test can look at the result
    // right after the tap without letting time pass.
    void Launch(Minigame minigame, const Owner&, std::function<void(IOpenableMinigame&)> onReady) override
    {
        launched = minigame;
        onReady(*this);
    }
    void Exit() override {}
    Minigame FindMinigame(const std::string&) const override { return Minigame::None; }
    void Bind(Openable& model) override { bound = &model; }
    void BindTraining() override {}
    void describe(Description&) {}

    Minigame launched = Minigame::None;
    ModelPtr<Openable> bound;
};

struct Offers final : Owner, IShopOfferManager
{
    // Notes the category and reports success. The other overload notes nothing and returns false.
    bool ShowOffers(const std::string& categoryName, bool) override { return shown = categoryName, true; }
    bool ShowOffers(const std::string&, const Owner&, std::function<void()>, bool) override { return false; }
    ModelPtr<ShopOfferTemplate> GetPersonalizedOffer() const override { return nullptr; }
    void PurchaseProduct(const std::string&) override {}
    void ProcessOffer(const ModelPtr<ShopOfferTemplate>&, ShopOfferProcessStatus) override {}
    std::vector<ModelPtr<ShopOfferTemplate>> BuildOffersListFromCategory(const ShopOfferCategory&) const override
    {
        return {};
    }
    void describe(Description&) {}
    std::string shown;
};

struct TestConfig final : Owner, IConfigProvider
{
    std::vector<std::string> GetKeysByPrefix(std::string_view) const override { return {}; }
    // Answers with the key itself, so a test can see which key was looked up. The value sits in a
    // mutable field because the method is const and returns a reference; the next lookup
    // overwrites it.
    const Value& GetValue(std::string_view key) const override { return value = Value(std::string(key)), value; }
    void describe(Description&) {}
    mutable Value value;
};

// Sets up the openable manager behind a real signal bus and records what it sends out. The manager
// is injected before its handlers are subscribed, so it has its services when the first signal
// comes.
struct Locks : Data
{
    Locks()
    {
        types.add<WorldConfiguration, TestInventory, Games, Offers, TestAudio, TestConfig, OpenableManager>();
        scope.addAs(bus);
        scope.add(&world);
        scope.add(&bag);
        scope.add(&games);
        scope.add(&offers);
        scope.add(&audio);
        scope.add(&config);
        scope.inject(&manager);
        bus.SubscribeHandlers(manager, manager);
        // A counter signal without a generic context is recorded with -1, which keeps it apart
        // from one with a parameter.
        bus.Subscribe<CounterSignal>(owner, [this](const CounterSignal& signal) {
            const auto* const context = signal.Context.as<GenericContext>();
            counted.emplace_back(CounterType(signal.IntType), context ? context->Param : -1);
        });
        // This also hears the Unlock signals that Tap fires, not only the answers of the manager.
        bus.Subscribe<InteractionSignal>(owner, [this](const InteractionSignal& signal) {
            if (const auto* const context = signal.Context.as<OpenableInteractionContext>())
                told.push_back(context->Type);
        });
    }

    // Makes a locked door whose opening skill has the given category and starts at level 2. Left
    // out, the required and usable items are null, so the lock asks for no tool.
    ModelPtr<Openable> Lock(SkillCategory category, const ModelPtr<Item>& required = {},
                            const ModelPtr<Item>& usable = {})
    {
        const auto base = make<Skill>("Base");
        base->category.set(category);
        base->requiredItem.SetModel(required);
        base->usableItem.SetModel(usable);
        const auto skill = make<SkillTemplate>("Skill 2");
        skill->baseModel.SetModel(base);
        skill->startLevel = 2;
        const auto door = make<Openable>("Door");
        door->openingSkill.SetModel(skill);
        door->isLocked.set(true);
        return door;
    }
    ModelPtr<Item> Tool(ToolType type, int count)
    {
        const auto tool = make<Item>();
        tool->type.set(ItemType::Tool);
        tool->toolType.set(type);
        tool->count.set(count);
        return tool;
    }
    // Goes through the bus as a tap in the game would, so the manager's subscription is tested
    // along with its handler.
    void Tap(const ModelPtr<Openable>& door)
    {
        bus.Fire(InteractionSignal({}, InteractionType::Openable, door,
                                   OpenableInteractionContext(OpenableInteractionType::Unlock)));
    }

    SignalBus bus;
    WorldConfiguration world;
    TestInventory bag;
    Games games;
    Offers offers;
    TestAudio audio;
    TestConfig config;
    OpenableManager manager;
    Scope scope{"City"};
    std::vector<std::pair<CounterType, int>> counted;
    std::vector<OpenableInteractionType> told;
};

TEST_F(Locks, TakeTheToolOfTheirSkill)
{
    const ModelPtr<Item> laptop = Tool(ToolType::HackingLaptop, 1);
    // The laptop is in the backpack from the start, so the hacking lock lacks only its cable.
    bag.Add(*laptop);
    const struct
    {
        SkillCategory category;
        ModelPtr<Item> required, usable;
        Minigame minigame;
        const char* offers;
    } locks[] = {
        {SkillCategory::SafeCracking, Tool(ToolType::Stethoscope, 1), {}, Minigame::SafeCracking, "OOE_SafeCracking"},
        {SkillCategory::Hacking, laptop, Tool(ToolType::HackingCable, 1), Minigame::Hacking, "OOU_Hacking"},
        {SkillCategory::Burglary, {}, Tool(ToolType::Lockpick, 1), Minigame::SimpleLockPick, "OOU_Lockpick"},
    };
    for (const auto& [category, required, usable, minigame, offer] : locks) {
        const ModelPtr<Openable> door = Lock(category, required, usable);
        // The first tap comes without the tool: it must show the matching offer and not start this
        // game. The check is for a different game rather than None because the game of the
        // previous row is still noted.
        Tap(door);
        EXPECT_EQ(offers.shown, offer);
        EXPECT_NE(games.launched, minigame);

        // A usable item is what is missing if the lock has one, otherwise the required one. For
        // hacking this adds the cable, for the safe the stethoscope.
        bag.Add(usable ? *usable : *required);
        Tap(door);
        EXPECT_EQ(games.launched, minigame);
        EXPECT_EQ(games.bound, door);
    }
    // No minigame belongs to this category, and the error comes back through the bus to whoever
    // fired the signal.
    EXPECT_THROW(Tap(Lock(SkillCategory::Agility)), std::runtime_error);
}

TEST_F(Locks, GiveWayOnce)
{
    const ModelPtr<Openable> door = Lock(SkillCategory::Burglary);
    manager.OpenLock(*door, CounterType::Lockpicking);
    // The second call finds the door open already and must neither count nor announce anything.
    manager.OpenLock(*door, CounterType::Lockpicking);
    EXPECT_FALSE(door->isLocked.get());
    // Opening raises three counters in this order: the kind passed in, without a parameter, then
    // the level, 2 from the skill template, then the category as a number.
    EXPECT_THAT(counted,
                ElementsAre(std::pair(CounterType::Lockpicking, -1), std::pair(CounterType::OpenableOpenLevel, 2),
                            std::pair(CounterType::OpenableOpenCategory, int(SkillCategory::Burglary))));
    EXPECT_THAT(told, ElementsAre(OpenableInteractionType::Unlocked));
}

TEST_F(Locks, ToolsAreCountedWhateverBecomesOfThem)
{
    // The counter is fetched once, before there is any lockpick, and has to follow the backpack
    // from then on.
    const ReadOnlyProperty<int> lockpicks = manager.GetUsableCounter(ToolType::Lockpick);
    EXPECT_EQ(lockpicks.get(), 0);

    const ModelPtr<Item> old = Tool(ToolType::Lockpick, 3);
    bag.Add(*old);
    EXPECT_EQ(lockpicks.get(), 3);
    // Asking for 4 of 3 takes nothing, otherwise the next call for 3 would fail.
    EXPECT_FALSE(manager.DestroyUsablde(ToolType::Lockpick, 4));
    EXPECT_TRUE(manager.DestroyUsablde(ToolType::Lockpick, 3));
    EXPECT_EQ(lockpicks.get(), 0);
    // One entry for the one successful call, although it used three tools; its parameter is the
    // type of tool and not the number.
    EXPECT_THAT(counted, ElementsAre(std::pair(CounterType::UsableUse, int(ToolType::Lockpick))));

    // What is no longer in the backpack does not count any more.
    const ModelPtr<Item> bought = Tool(ToolType::Lockpick, 5);
    bag.Add(*bought);
    // The used-up item gets a count again but is no longer in the backpack: the total stays 5 and
    // does not become 6.
    old->count.set(1);
    EXPECT_EQ(lockpicks.get(), 5);
    bag.items.remove(bought);
    EXPECT_FALSE(manager.HasUsable(ToolType::Lockpick));
}

} // namespace
