/*
 * Plays the safe and the hacking minigame through their real templates. Begin loads the template,
 * injects its components, switches its children on and binds a door whose skill level picks the
 * puzzle. From there a test raises the dial's signals or calls the computer's handlers, and
 * advances frames so that a result can settle before the next step. Outcomes show in the views,
 * the burglar's tools and exits, and the states heard on the bus, which add up over a whole test,
 * even over several calls of Begin.
 */
#include "tests/src/Data/TestData.h"
#include "tests/src/Game/Controllers/Minigames/Burglar.h"
#include "tests/src/Game/TestToasts.h"

#include "Architecture/Input/MappedInputPlayerProvider.h"
#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "Binder/RegisterTypes.h"
#include "Blur/RegisterTypes.h"
#include "Configurations/Constants.h"
#include "Configurations/ItemsConfiguration.h"
#include "Configurations/MinigameConfiguration.h"
#include "Data/Signals/MinigameSignals.h"
#include "Data/Skills/Skill.h"
#include "Data/World/HackingLevel.h"
#include "Game/Controllers/Minigames/HackingController.h"
#include "Game/Controllers/Minigames/RegisterTypes.h"
#include "Game/Controllers/Minigames/SafeCrackingController.h"
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "Game/UI/HUD/EnergyInfoHandler.h"
#include "Game/UI/HUD/RegisterTypes.h"
#include "Game/UI/Minigames/CircleTouchRotator.h"
#include "Game/UI/Minigames/RegisterTypes.h"
#include "Game/UI/Minigames/SafeCrackingViews.h"
#include "XGUI/RegisterTypes.h"
#include "engine/scene/object_template.h"
#include "engine/scene/scenes.h"
#include "engine/scope/scope.h"
#include "engine/stage/stage.h"
#include "engine/ui/styles.h"

using namespace nightlatch;

namespace {

// Energy that never stands in the way: there is always enough, whatever the property says, and
// drinking changes nothing.
struct Patience final : Owner, IEnergyManager
{
    ReadOnlyProperty<int> GetEnergyLeft(SkillCategory) override { return left; }
    int GetEnergyCap(SkillCategory) const override { return 3; }
    int GetEnergyCost(SkillCategory, int) const override { return 1; }
    bool HasEnoughEnergy(SkillCategory, int) override { return true; }
    bool HasEnoughEnergy(const SkillTemplate&) override { return true; }
    int GetEnergyRecovery(SkillCategory) const override { return 1; }
    TimeSpan GetTimeToRefresh(SkillCategory) const override { return {}; }
    int GetEnergyFromDrink(SkillCategory) const override { return 1; }
    int GetDrinksNeededToMax(SkillCategory) override { return 1; }
    void Drink(ToolType, SkillCategory) override {}
    void DrinkToMax(ToolType, SkillCategory, bool) override {}
    void AddEnergyFromDrink(SkillCategory) override {}
    void describe(Description&) {}
    Property<int> left{1};
};

struct Templates final : Owner, IPrefabSpawner
{
    Object& SpawnInstant(const Object&, Object*) override { throw std::logic_error("unused"); }
    Object& SpawnInstant(const std::string& prefab, Object* parent) override
    {
        // The parts get their dependencies before the object is switched on, so code that runs on
        // activation can already use them. The scope pointer must be set by then, because it is
        // dereferenced here.
        Object& object = ObjectTemplate::load(prefab)->instantiate(parent, false);
        for (const auto& part : object.components())
            scope->inject({part.get(), part->type()});
        object.setActive(true);
        return object;
    }
    // The variants with a callback make nothing and never call back, so code that waits for their
    // object would wait forever.
    void Spawn(const Owner&, const Object&, OnSpawn, Object*, OnCancel) override {}
    void Spawn(const Owner&, std::string, OnSpawn, Object*, OnCancel) override {}
    Component& AddComponent(Object& object, const Class& type, const Scope*) override { return object.add(type); }
    void describe(Description&) {}
    const Scope* scope = nullptr;
};

struct SafesAndComputers : Data
{
    SafesAndComputers()
    {
        registerEngineTypes(types);
        RegisterXGUITypes(types);
        RegisterBinderTypes(types);
        RegisterBlurTypes(types);
        RegisterHUDViews(types);
        RegisterMinigameControllers(types);
        RegisterMinigameViews(types);
        the<Styles>();
        types.add<Burglar, MinigameConfiguration, ItemsConfiguration, Constants, Patience, Templates,
                  MappedInputPlayerProvider>();
        items.UsableTools = {ToolType::OverrideSoftware};
        // Any configuration key now reads as 1, since the burglar gives the same value for all of
        // them.
        burglar.none = Value(1.0);
        templates.scope = &scope;
        scope.addAs(bus);
        scope.add(&burglar);
        scope.add(&minigames);
        scope.add(&items);
        scope.add(&input);
        scope.add(&toasts);
        scope.add(&patience);
        scope.add(&templates);
        bus.Subscribe<OpenableMinigameSignal>(owner, [this](const auto& signal) { told.push_back(signal.state); });
    }
    ~SafesAndComputers() override { the<Scenes>().end(); }

    template <class T>
    T& Begin(const char* scene, int level)
    {
        the<Scenes>().loadNow("test", parseJson(R"([{ "name": "Canvas", "components": { "Canvas": {} }, "children": [
            { "name": "Lock", "template": ")" + std::string(scene) +
                                                R"(" }] }])"));
        Object& lock = *the<Scenes>().findPath("Canvas/Lock");
        // The whole tree below the lock is injected first and the children are switched on after
        // it, so they wake up with their dependencies in place. The game component itself must sit
        // on the lock's own object, where find looks for it.
        for (Component* const part : lock.allBelow<Component>())
            scope.inject({part, part->type()});
        for (const auto& child : lock.children())
            child->setActive(true);
        Wait(0.1f);
        const auto skill = make<SkillTemplate>("Skill");
        skill->startLevel = level;
        door = make<Openable>("Door");
        door->openingSkill.SetModel(skill);
        T& game = *lock.find<T>();
        game.Bind(*door);
        return game;
    }
    static void Wait(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += 0.02f)
            the<Frame>().advance(0.02f);
    }
    // Counts since the start of the test, as the list is never emptied.
    int Count(OpenableMinigameState state) const { return int(std::count(told.begin(), told.end(), state)); }

    SignalBus bus;
    MappedInputPlayerProvider input;
    Burglar burglar;
    Patience patience;
    Templates templates;
    MinigameConfiguration minigames;
    ItemsConfiguration items;
    TestToasts toasts;
    Scope scope{"City"};
    ModelPtr<Openable> door;
    std::vector<OpenableMinigameState> told;
};

TEST_F(SafesAndComputers, ALockWithoutAPuzzleLetsTheWorldGoOn)
{
    // There is no puzzle for level 9. The game must then report a failure and leave by itself, or
    // the player would be stuck in it. The second game brings the exits from 1 to 2.
    Begin<SafeCrackingController>("minigames/safe", 9);
    Wait(0.1f);
    EXPECT_EQ(burglar.exits, 1);
    Begin<HackingController>("minigames/computer", 9);
    Wait(0.1f);
    EXPECT_EQ(burglar.exits, 2);
    EXPECT_EQ(Count(OpenableMinigameState::Failed), 2);
}

TEST_F(SafesAndComputers, AfterTheLastTryTheDialIsDead)
{
    auto& safe = Begin<SafeCrackingController>("minigames/safe", 1);
    auto& dial = *safe.object().findBelow<CircleTouchRotator>();
    auto& code = *safe.object().findBelow<SafeCrackingCodeNumbers>();
    code.SetNumbers({7, 0, 0});
    dial.OnRelease.raise();
    Wait(1.5f);
    // The dial stands at 0, so the release on 7 was a miss and this one would be a hit. It still
    // must not unlock, and no second partial failure may be told.
    code.SetNumbers({0, 0, 0});
    dial.OnRelease.raise();
    EXPECT_FALSE(code.codeToUnlock[0]->Unlocked.get());
    EXPECT_EQ(Count(OpenableMinigameState::FailedPartial), 1);
}

TEST_F(SafesAndComputers, TheDialOfEachLevelHasItsOwnSpeed)
{
    AbstractGameConfiguration::GetInstance<Constants>().SafeCracking.Level2SpinningSpeed = 0.5f;
    auto& safe = Begin<SafeCrackingController>("minigames/safe", 2);
    // At level 2 the factor set above applies: 60 degrees of the finger times 0.5 turn the dial by
    // 30.
    safe.object().findBelow<CircleTouchRotator>()->OnAngleUpdate.raise(60);
    safe.type().field("_rotation")->look(&safe, [](const void* at) {
        EXPECT_FLOAT_EQ(*static_cast<const float*>(at), 30);
    });
}

TEST_F(SafesAndComputers, ANumberThatFailedAndThenOpensIsNoLongerCurrent)
{
    auto& safe = Begin<SafeCrackingController>("minigames/safe", 1);
    SafeNotchView& notch = *safe.object().findBelow<SafeNotchView>();
    // The callback wants to make the notch current again once the failure has been shown. Unlock
    // follows at once and must have the last word, whenever that callback comes.
    notch.Failed([&] { notch.Highlight(); });
    notch.Unlock();
    EXPECT_TRUE(notch.Unlocked.get());
    EXPECT_FALSE(notch.IsCurrent.get());
}

TEST_F(SafesAndComputers, TheLinesKnowThatADialIsRound)
{
    auto& safe = Begin<SafeCrackingController>("minigames/safe", 1);
    auto& lines = *safe.object().findBelow<SafeTopBarNotches>();
    const auto distances = [&](int count, int at, int wanted) {
        lines.Create(12, count);
        Wait(0.02f);
        lines.SetCurrent(at, wanted);
        std::vector<int> found;
        for (SafeTopBarLine* const line : lines.object().allBelow<SafeTopBarLine>(true))
            found.push_back(line->DistanceToUnlock.get());
        return found;
    };
    // Twelve numbers, and the middle line stands for 11. The lines are 9, 10, 11, 0 and 1, so
    // their distances to 0 are 3, 2, 1, 0 and 1; counted without the wrap, 11 would be 11 away.
    EXPECT_EQ(distances(5, 11, 0), (std::vector{3, 2, 1, 0, 1}));
    EXPECT_EQ(distances(4, 6, 6), (std::vector{2, 1, 1, 2}));
}

TEST_F(SafesAndComputers, TheLastNumberLiesBesideTheFirst)
{
    AbstractGameConfiguration::GetInstance<Constants>().SafeCracking.DownTolerance = 1;
    auto& safe = Begin<SafeCrackingController>("minigames/safe", 1);
    auto& code = *safe.object().findBelow<SafeCrackingCodeNumbers>();
    code.SetNumbers({19, 0, 0});                                      // of twenty
    safe.object().findBelow<CircleTouchRotator>()->OnRelease.raise(); // the dial stands at 0
    // Straight across, 19 and 0 are 19 apart, but around the dial it is one step, which the
    // tolerance of 1 allows.
    EXPECT_TRUE(code.codeToUnlock[0]->Unlocked.get());
}

TEST_F(SafesAndComputers, TheLinesTellOfTheNextNumberAtOnce)
{
    auto& safe = Begin<SafeCrackingController>("minigames/safe", 1);
    safe.object().findBelow<SafeCrackingCodeNumbers>()->SetNumbers({0, 5, 0});
    safe.object().findBelow<CircleTouchRotator>()->OnRelease.raise(); // the dial stands at 0 already, and stays there
    const auto lines = safe.object().findBelow<SafeTopBarNotches>()->object().allBelow<SafeTopBarLine>(true);
    // The middle line stands for the dial's own number, 0. The first number is solved by the
    // release, so it must show the distance to the second, 5, without any turn or frame in
    // between.
    EXPECT_EQ(lines.at(lines.size() / 2)->DistanceToUnlock.get(), 5);
}

TEST_F(SafesAndComputers, AMissLeadsBackToTheFirstGateAndADoubleTapPassesOnlyOne)
{
    const auto level = make<HackingLevel>("Level");
    level->Level = 1;
    // An arrow speed of 0 keeps the pointer where the test puts it, so hits and misses do not
    // depend on the waits.
    level->Gates.assign(3, {.AcceptedRanges = {{20, 0.5f}}, .PerfectRanges = {{4, 0.5f}}, .ArrowSpeed = 0});
    burglar.tools[ToolType::HackingCable].set(1);
    burglar.tools[ToolType::OverrideSoftware].set(3);
    ModelPtr<HackingLevel> run; // what goes on with it
    // Subscribed before Begin, so that a signal sent while the game starts is not lost.
    bus.Subscribe<HackingMinigameSignal>(owner, [&](const HackingMinigameSignal& signal) { run = signal.Level; });
    auto& computer = Begin<HackingController>("minigames/computer", 1);
    // The second tap falls into the time the first gate needs to open. It must cost nothing: 3
    // become 2, and only one gate is passed.
    computer.OnGateOverride();
    computer.OnGateOverride();
    EXPECT_EQ(burglar.tools[ToolType::OverrideSoftware].get(), 2);
    Wait(0.6f);
    EXPECT_EQ(run->CurrentGateIndex, 1);

    run->BreachPointerValue = 0.64f; // a little beside it still counts
    computer.OnTryBreachGate();
    Wait(0.6f);
    EXPECT_EQ(run->CurrentGateIndex, 2);
    // The gate's middle is 0.5: a pointer 0.14 away was let through, and 0.16 away is a miss that
    // leads back to gate 0. What was already counted as perfect stays counted.
    run->BreachPointerValue = 0.66f;
    computer.OnTryBreachGate();
    Wait(0.6f);
    EXPECT_EQ(run->CurrentGateIndex, 0);
    EXPECT_EQ(run->PerfectBreachCount, 1);

    EXPECT_EQ(level->PerfectBreachCount, 0) << "that is the designer's";
    EXPECT_EQ(level->BreachPointerValue, 0.5f);

    // The third miss is too much for the only cable.
    computer.OnTryBreachGate();
    Wait(0.6f);
    computer.OnTryBreachGate();
    // With the cable gone the game is over, so an override must not use up another piece of
    // software. Only the first two misses were told as partial failures.
    computer.OnGateOverride();
    EXPECT_EQ(burglar.tools[ToolType::HackingCable].get(), 0);
    EXPECT_EQ(burglar.tools[ToolType::OverrideSoftware].get(), 2);
    EXPECT_EQ(Count(OpenableMinigameState::FailedPartial), 2);
}

TEST_F(SafesAndComputers, ASlowPhoneLetsThePointerJumpOverNoGate)
{
    burglar.tools[ToolType::HackingCable].set(1);
    ModelPtr<HackingLevel> run;
    bus.Subscribe<HackingMinigameSignal>(owner, [&](const HackingMinigameSignal& signal) { run = signal.Level; });
    struct Jump
    {
        float from, to, gate;
    };
    int number = 0;
    // One frame of 0.1 seconds at speed 2.8 moves the pointer by 0.28. From 0.36 it gets to 0.64
    // and passes the gate at 0.5 on the way. From 0.76 it would reach 1.04, so it turns at 1 and
    // ends at 0.96; its nearest point to the gate at 0.7 is where it started, 0.06 away, and that
    // still counts as perfect.
    for (const auto [from, to, gate] : {Jump{0.36f, 0.64f, 0.5f}, Jump{0.76f, 0.96f, 0.7f}}) { // that one turns back
        const auto level = make<HackingLevel>("Level");
        // Each round has its own level number, also given to Begin, so the second does not get the
        // gates of the first.
        level->Level = ++number;
        level->Gates.assign(1, {.AcceptedRanges = {{12, gate}}, .PerfectRanges = {{4, gate}}, .ArrowSpeed = 2.8f});
        auto& computer = Begin<HackingController>("minigames/computer", number);
        run->BreachPointerValue = from;
        the<Frame>().advance(0.1f);
        EXPECT_NEAR(run->BreachPointerValue, to, 0.01f);
        computer.OnTryBreachGate();
        EXPECT_EQ(run->PerfectBreachCount, 1);
    }
}

} // namespace
