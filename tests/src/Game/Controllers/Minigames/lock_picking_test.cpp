/*
 * Plays the lock minigame without a finger on the screen. Begin loads a canvas and a lock and
 * binds a door to it; Try then raises the dial's angle signal, presses and releases the button,
 * and advances frames by hand until the result has settled. Results are read from the door, the
 * burglar's tools and exits, and the list of signalled states. These belong to the fixture, so
 * they carry over when a test calls Begin twice. The last test works on a dial alone.
 */
#include "tests/src/Data/TestData.h"
#include "tests/src/Game/Controllers/Minigames/Burglar.h"
#include "tests/src/Game/TestToasts.h"

#include "Architecture/Signal/SignalBus.h"
#include "Binder/RegisterTypes.h"
#include "Blur/RegisterTypes.h"
#include "Configurations/Constants.h"
#include "Configurations/ItemsConfiguration.h"
#include "Configurations/MinigameConfiguration.h"
#include "Data/Skills/Skill.h"
#include "Data/World/Openable.h"
#include "Game/Controllers/Minigames/RegisterTypes.h"
#include "Game/Controllers/Minigames/SimpleLockPickController.h"
#include "Game/UI/HUD/RegisterTypes.h"
#include "Game/UI/Minigames/CircleTouchRotator.h"
#include "Game/UI/Minigames/HUDMinigameCanvas.h"
#include "Game/UI/Minigames/RegisterTypes.h"
#include "XGUI/RegisterTypes.h"
#include "engine/scene/scenes.h"
#include "engine/scope/scope.h"
#include "engine/stage/stage.h"
#include "engine/ui/styles.h"
#include "engine/ui/text.h"

using namespace nightlatch;
using testing::ElementsAre;

namespace {

struct LockPicking : Data, Owner
{
    LockPicking()
    {
        registerEngineTypes(types);
        RegisterXGUITypes(types);
        RegisterBinderTypes(types);
        RegisterBlurTypes(types);
        RegisterHUDViews(types);
        RegisterMinigameControllers(types);
        RegisterMinigameViews(types);
        the<Styles>(); // names of colours
        types.add<Burglar, MinigameConfiguration, ItemsConfiguration, Constants>();
        burglar.tools[ToolType::Lockpick].set(2);
        items.UsableTools = {ToolType::PremiumLockpick};
        scope.addAs(bus);
        scope.add(&burglar);
        scope.add(&minigames);
        scope.add(&items);
        scope.add(&toasts);
        bus.Subscribe<OpenableMinigameSignal>(*this, [this](const auto& signal) { told.push_back(signal.state); });
    }
    // Runs before the members are destroyed, so the scene's objects go while the bus and the scope
    // they were given still exist.
    ~LockPicking() override { the<Scenes>().end(); }

    /// A door with a lock of so many layers.
    void Begin(int layers)
    {
        // The canvas must be in the scope before the lock is injected, and Bind comes last, when
        // some frames have passed and the door has its skill. The skill's start level sets the
        // number of layers.
        the<Scenes>().loadNow("test", parseJson(R"([
            { "name": "Canvas", "components": { "Canvas": {}, "RectTransform": {}, "HUDMinigameCanvas": { "subHUDContainer": "Canvas", "energyInfoHandler": "Energy" } } },
            { "name": "Energy", "template": "ui/hud/energy", "active": false },
            { "name": "Lock", "template": "minigames/lock" }])"));
        scope.add(the<Scenes>().findPath("Canvas")->find<HUDMinigameCanvas>());
        lock = the<Scenes>().findPath("Lock")->find<SimpleLockPickController>();
        scope.inject(lock.get());
        Wait(0.1f);
        const auto skill = make<SkillTemplate>("Lockpicking");
        skill->startLevel = layers;
        door = make<Openable>("Door");
        door->openingSkill.SetModel(skill);
        door->isLocked.set(true);
        lock->Bind(*door);
    }
    static void Wait(float seconds)
    {
        // Time moves in frames of 0.02 seconds, rounded up to whole ones: 0.5 seconds are about 25
        // frames.
        for (float passed = 0; passed < seconds; passed += 0.02f)
            the<Frame>().advance(0.02f);
    }
    float Read(std::string_view field) const
    {
        float value = 0;
        // Finds the field by its name in the type's description. The cast is not checked, so the
        // field must be a float.
        lock->type().field(field)->look(lock.get(), [&](const void* at) { value = *static_cast<const float*>(at); });
        return value;
    }
    /// Turns the pick to so many degrees from the right place and tries it.
    void Try(float off)
    {
        auto* const dial = the<Scenes>().findPath("Canvas")->findBelow<CircleTouchRotator>();
        // The lock subtracts what the dial reports, so this difference lands the pick at the
        // unlock angle plus off. With the pick at 90, the right place at 50 and off at 3, it
        // raises 37, and 90 - 37 = 53.
        dial->OnAngleUpdate.raise(Read("_rotation") - Read("_unlockAngle") - off);
        lock->OnOpenbuttonPressed();
        Wait(0.1f);
        lock->OnOpenButtonReleased(); // a short tap is enough
        Wait(0.9f);
    }
    /// So far that it is wrong, whichever way there is room.
    void TryWrong() { Try(Read("_unlockAngle") > 90 ? -40.f : 40.f); }
    std::string Health() const { return the<Scenes>().findPath("Canvas/Picks/Health")->find<Text>()->text; }

    SignalBus bus;
    Burglar burglar;
    MinigameConfiguration minigames;
    ItemsConfiguration items;
    TestToasts toasts;
    // Declared after the things it points to, so it is destroyed before them.
    Scope scope{"City"};
    Ref<SimpleLockPickController> lock;
    ModelPtr<Openable> door;
    std::vector<OpenableMinigameState> told;
};

TEST_F(LockPicking, LayerByLayerTheDoorOpens)
{
    Begin(2);
    Try(0);
    EXPECT_TRUE(door->isLocked.get());
    // Three degrees beside the right place still count, while the 40 of TryWrong do not.
    Try(3);
    EXPECT_FALSE(door->isLocked.get());
    EXPECT_EQ(burglar.exits, 1);
    EXPECT_EQ(burglar.tools[ToolType::Lockpick].get(), 2);
    EXPECT_THAT(told, ElementsAre(OpenableMinigameState::Start, OpenableMinigameState::SuccessPartial,
                                  OpenableMinigameState::Success));
}

TEST_F(LockPicking, APickBreaksAfterFiveTriesAndWithTheLastOneItIsOver)
{
    Begin(1);
    for (const char* left : {"4/5", "3/5", "2/5", "1/5"}) {
        TryWrong();
        EXPECT_EQ(Health(), left);
    }
    lock->object().destroyNow(); // he goes on with the same pick elsewhere
    Begin(1);
    EXPECT_EQ(Health(), "1/5");
    // The fifth miss breaks the first pick: 2 become 1, the next one starts at 5/5, and he is not
    // thrown out yet.
    TryWrong();
    Wait(2);
    EXPECT_EQ(Health(), "5/5");
    EXPECT_EQ(burglar.tools[ToolType::Lockpick].get(), 1);
    EXPECT_EQ(burglar.exits, 0);

    for (int tries = 0; tries < 5; ++tries)
        TryWrong();
    Wait(2);
    EXPECT_EQ(burglar.tools[ToolType::Lockpick].get(), 0);
    EXPECT_EQ(burglar.exits, 1);
    EXPECT_TRUE(door->isLocked.get());
    EXPECT_EQ(told.back(), OpenableMinigameState::Failed);
}

TEST_F(LockPicking, AMasterPickOpensALayerAtOnce)
{
    Begin(1);
    lock->OnPremiumLockpick();
    EXPECT_TRUE(door->isLocked.get());
    burglar.tools[ToolType::PremiumLockpick].set(1);
    lock->OnPremiumLockpick();
    EXPECT_FALSE(door->isLocked.get());
    EXPECT_EQ(burglar.tools[ToolType::PremiumLockpick].get(), 0);
}

TEST_F(LockPicking, AMasterPickLeavesTheOtherOneWhereItIs)
{
    Begin(2);
    TryWrong();
    auto* const dial = the<Scenes>().findPath("Canvas")->findBelow<CircleTouchRotator>();
    // Puts the pick at exactly 90, since the lock subtracts this value. With two layers the lock
    // is still in play after the master pick has opened one.
    dial->OnAngleUpdate.raise(Read("_rotation") - 90);
    burglar.tools[ToolType::PremiumLockpick].set(1);
    lock->OnPremiumLockpick();
    Wait(0.5f);
    EXPECT_EQ(Read("_rotation"), 90);
}

TEST_F(LockPicking, TheDialCountsTurnsAroundItsMiddle)
{
    Object& object = Object::create("Dial");
    object.setPosition({100, 100, 0});
    auto& dial = object.add<CircleTouchRotator>();
    std::vector<float> turned;
    dial.OnAngleUpdate.connect(*this, [&](float degrees) { turned.push_back(std::round(degrees)); });
    const auto at = [](float x, float y) {
        Pointer finger;
        finger.position = {x, y};
        return finger;
    };
    dial.onPointerDown(at(200, 100));
    EXPECT_TRUE(dial.prefers({}, {})) << "the finger may only rest there";
    // Four quarter turns make a round, so two rounds are 8 x 90 = 720. From the left to the top
    // the angle jumps from 180 to -90, which has to count as 90 more and not as 270 less.
    for (int turn = 0; turn < 2; ++turn)
        for (const Vec2 place : {Vec2{100, 200}, Vec2{0, 100}, Vec2{100, 0}, Vec2{200, 100}})
            dial.onDrag(at(place.x, place.y));
    EXPECT_FALSE(dial.prefers({}, {})) << "it is turned";
    // Exactly one frame. The eight drags arrive as a single update of -720, with the sign opposite
    // to Angle().
    Wait(0.02f);
    dial.onDrag(at(100, 100)); // the very middle has no direction
    dial.onPointerUp(at(100, 0));
    Wait(0.02f);
    EXPECT_EQ(std::round(dial.Angle()), 720);
    EXPECT_THAT(turned, ElementsAre(-720, 0));
}

} // namespace
