/*
 * Plays doors, latches, passages, a hiding spot and outlines in small scenes written as JSON. The
 * fixture registers the types, fills a scope with managers and simple local services, and listens
 * on the signal bus. Loading a scene adds a player and injects every component, after which a test
 * interacts with a thing and lets time pass in frames. The results are read from the things
 * themselves, from the interactions that were told over the bus, from the last state of the
 * interactor and from the player's counters.
 */
#include "tests/src/Data/TestData.h"
#include "tests/src/Game/TestToasts.h"

#include "Architecture/Signal/SignalBus.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Intel/Intel.h"
#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Skills/Skill.h"
#include "Data/Variables/Global.h"
#include "Data/World/Openable.h"
#include "Game/Controllers/Interactions/EnterableInteractableController.h"
#include "Game/Controllers/Interactions/HidingInteractableController.h"
#include "Game/Controllers/Interactions/LatchInteractable.h"
#include "Game/Controllers/Interactions/OpenableInteractableController.h"
#include "Game/Controllers/Interactions/OutlineSelectionProvider.h"
#include "Game/Controllers/Interactions/RegisterTypes.h"
#include "Game/Controllers/Scene/RegisterTypes.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Player/IFirstPersonHandsController.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/IIntelManager.h"
#include "Game/Interfaces/World/INPCController.h"
#include "Game/Managers/Interactions/InteractionManager.h"
#include "Game/Managers/Interactions/OpenableManager.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/outline.h"
#include "engine/scene/scenes.h"
#include "engine/scope/scope.h"
#include "engine/stage/stage.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Serves as the player and as his hands in one component. Moving takes effect at once, and the
// calls that disable or hide him are counted.
struct Burglar final : Component, IPlayerController, IFirstPersonHandsController
{
    Object& object() const override { return Component::object(); }
    Vec3 GetGroundPosition() const override { return object().position(); }
    float GetOffsetForHeadCasting() const override { return 1.6f; }
    float GetOffsetForBodyCasting() const override { return 0.8f; }
    float GetCurrentMoveSpeedRatio() const override { return 0; }
    void PushDisable() override { ++disabled; }
    void PushEnable() override { --disabled; }
    void WarpTo(Vec3 position) override { object().setPosition(position); }
    void WarpTo(Vec3 position, Quat rotation) override
    {
        object().setPosition(position), object().setRotation(rotation);
    }
    void Hide() override {}
    void Show() override {}
    void HideCompletely() override { ++hidden; }
    void ShowCompletely() override { --hidden; }
    void describe(Description& d) { Component::describe(d); }
    // Each call up needs one call down. After a finished or broken off transition both must be
    // back at zero, or the player would stay frozen or invisible.
    int disabled = 0, hidden = 0;
};

// Tells which tool is in use, which a test sets directly. Spawning and registering items do
// nothing here.
struct Hands final : Owner, IItemManager
{
    const ReadOnlyProperty<Ref<IItemController>>& CurrentlyInUse() const override { return item; }
    ReadOnlyProperty<ToolType> CurrentlyInUseTool() const override { return tool; }
    const PropertyList<Ref<IItemController>>& Controllers() const override { return controllers; }
    void RegisterController(IItemController&) override {}
    void UnregisterController(IItemController&) override {}
    IItemController* GetController(const Item&) const override { return nullptr; }
    std::vector<IItemController*> GetControllersBySpawnpointId(const StringName&) const override { return {}; }
    std::vector<IItemController*> GetControllersBySpawnInfo(const ItemSpawnInfo&) const override { return {}; }
    void GetOrCreateController(const Owner&, Item&, std::function<void(IItemController&)>) override {}
    void MakeTrash(Item&) override {}
    ModelPtr<Item> ProcessItemSpawn(IItemSpawnpoint&, bool) override { return nullptr; }
    void ClearSpawnPoint(IItemSpawnpoint&) override {}
    void describe(Description&) {}
    Property<Ref<IItemController>> item;
    Property<ToolType> tool;
    PropertyList<Ref<IItemController>> controllers;
};

struct Save final : Owner, ISavegameManager
{
    ModelPtr<nightlatch::Player> Player() const override { return player; }
    Task<bool> SaveGame() override { return doneTask(true); }
    Task<> ForceInitializeNew() override { return doneTask(); }
    void ClearCarTrunk() override {}
    void describe(Description&) {}
    // Shared with the test, which gives this player his skills. The type is written with its
    // namespace because the method Player() hides it inside this class.
    ModelPtr<nightlatch::Player> player = Model::Create<nightlatch::Player>();
};

// Counts additions minus removals, so 1 means that one thing is being noticed now.
struct Nose final : Component, INPCSensor
{
    ModelPtr<NPC> Model() const override { return nullptr; }
    void AddToScan(IInteractable&) override { ++noticed; }
    void RemoveFromScan(IInteractable&) override { --noticed; }
    void describe(Description& d) { Component::describe(d); }
    int noticed = 0;
};

struct Tips final : Owner, IIntelManager
{
    // Compares addresses, so with no active tip set every tip counts as inactive.
    bool IsActive(const Intel& intel) const override { return &intel == active.get(); }
    void SetIntelPurchased(Intel&) override {}
    std::string GetParametrizedDescription(const Intel&) const override { return {}; }
    void CreateIntelArea(const IntelConfiguration::IntelArea&, Vec3, const Model&) override {}
    void ClearIntelArea(const Model&) override {}
    void describe(Description&) {}
    ModelPtr<Intel> active;
};

struct Things : Data
{
    Things()
    {
        // The scenes name their components as text, so the types must be registered before the
        // first scene is loaded.
        registerEngineTypes(types);
        RegisterSceneControllers(types);
        RegisterInteractionControllers(types);
        types.add<Burglar, Hands, Save, Nose, InteractionManager, OpenableManager, WorldConfiguration>();
        // The bus is made current and also put into the scope, so both ways of reaching it lead to
        // the same object that the test listens to.
        Current<SignalBus>::Set(bus);
        scope.addAs(bus);
        scope.add(&world);
        scope.add(&interactions);
        scope.add(&hands);
        scope.add(&save);
        scope.add(&toasts);
        bus.Subscribe<InteractionSignal>(owner, [this](const InteractionSignal& signal) {
            told.push_back(signal.Context.as<IInteractionContext>()->GetInteractionType());
        });
        // Keeps just the latest state. A test that ends with Enabled has seen the player get his
        // hands back.
        bus.Subscribe<PlayerInteractorStateChange>(
            owner, [this](const PlayerInteractorStateChange& change) { interactor = change.State; });

        door = make<Openable>("Door");
        door->canBreak = true;
    }
    // The things in the scene use the bus, the scope and the managers, so the scene must end
    // before these members are destroyed.
    ~Things() override { the<Scenes>().end(); }

    // May be called again in one test, as when a house comes back. References from an earlier
    // scene must not be used afterwards. Services a thing needs have to be in the scope before
    // this call.
    void Load(const std::string& scene)
    {
        the<Scenes>().loadNow("test", parseJson(scene));
        player = &Object::create("Player").add<Burglar>();
        scope.add(player);
        // The player is in the scope by now, so the components can find him, and he is injected
        // along with them.
        for (Component* const component : the<Scenes>().all<Component>())
            scope.inject(component);
        Wait(0.1f);
    }
    // Expects that the path and the component exist; a wrong path is not reported but
    // dereferenced.
    template <class T>
    T& Find(const char* path)
    {
        return *the<Scenes>().findPath(path)->find<T>();
    }
    // Builds a door that turns by 90 degrees, with a latch as its child and a separate object that
    // blocks the player. No opening time is given, and the tests count on the default being over
    // within 1.1 seconds but not within 0.5.
    OpenableInteractableController& LoadDoor()
    {
        Load(R"([{ "name": "Door", "components": { "BoxCollider": {}, "OpenableInteractableController": {
                   "openableReference": "#)" +
             door->Id() + R"(", "openRotation": [0, 90, 0], "playerBlocker": "Blocker" } },
                   "children": [{ "name": "Latch", "components": { "LatchInteractable": {} } }] },
                 { "name": "Blocker" }])");
        return Find<OpenableInteractableController>("Door");
    }
    static void Wait(float seconds)
    {
        // Time moves in whole steps of 0.05, so Wait(0.1f) is two frames and Wait(0.05f) is one.
        for (float passed = 0; passed < seconds; passed += 0.05f)
            the<Frame>().advance(0.05f);
    }

    SignalBus bus;
    WorldConfiguration world;
    InteractionManager interactions;
    Hands hands;
    Save save;
    TestToasts toasts;
    Scope scope{"City"};
    ModelPtr<Openable> door;
    Burglar* player = nullptr;
    std::vector<std::string> told;
    PlayerInteractorState interactor = PlayerInteractorState::Enabled;
};

TEST_F(Things, ADoorOpensWhileNothingElseCanBeUsed)
{
    auto& leaf = LoadDoor();
    EXPECT_EQ(interactions.GetControllers(InteractionType::Openable), std::vector<IInteractable*>{&leaf});
    EXPECT_EQ(leaf.GetInteractionInfo().description, LocalizedThing("Interaction.tap_to_open"));
    leaf.OnInteract();
    // The second call falls into the animation and must be ignored, which shows in "Open" being
    // told once.
    leaf.OnInteract();
    Wait(0.5f);
    EXPECT_EQ(leaf.GetInteractionInfo().state, InteractionState::None);
    EXPECT_FALSE(leaf.IsOpen());
    EXPECT_EQ(interactor, PlayerInteractorState::Disabled);
    Wait(0.6f);
    // An open door turns its collider into a trigger, so it no longer stands in the way but can
    // still be found.
    EXPECT_TRUE(leaf.IsOpen() && leaf.IsSensorable() && leaf.object().find<Collider>()->isTrigger());
    EXPECT_EQ(interactor, PlayerInteractorState::Enabled);
    EXPECT_NEAR(eulerOf(leaf.object().localRotation()).y, 90, 0.1f);
    EXPECT_FALSE(the<Scenes>().findPath("Blocker")->isActive());
    leaf.OnInteract();
    Wait(1.1f);
    EXPECT_FALSE(leaf.IsOpen() || leaf.IsSensorable() || leaf.object().find<Collider>()->isTrigger());
    EXPECT_THAT(told, ElementsAre("Open", "Close"));
}

// Opening with false tells nothing over the bus and leaves the player's blocker active, unlike
// opening by interaction.
TEST_F(Things, ResidentsOpenDoorsQuietly)
{
    auto& leaf = LoadDoor();
    const Task<> started = interactions.Initialize();
    interactions.Add(leaf);
    leaf.OpenDoors(false);
    EXPECT_EQ(interactions.CurrentInfo().get().state, InteractionState::None);
    // Eleven calls 0.1 seconds apart cover the 1.1 seconds of an opening. If a repeated call began
    // the animation anew, the door would never be open.
    for (int i = 0; i < 11; ++i) {
        leaf.OpenDoors(false); // as long as somebody stands in it
        Wait(0.1f);
    }
    EXPECT_TRUE(leaf.IsOpen());
    EXPECT_EQ(interactions.CurrentInfo().get().description, LocalizedThing("Interaction.tap_to_close"));
    EXPECT_TRUE(the<Scenes>().findPath("Blocker")->isActive());
    EXPECT_THAT(told, IsEmpty());
}

TEST_F(Things, ATipMakesAnotherDoorOfIt)
{
    const auto tip = make<Intel>("Tip");
    const auto open = make<Openable>("Unlocked door");
    Tips tips;
    // Added before the scene is loaded, because the door receives the service when it is injected.
    scope.add(&tips);
    const std::string scene =
        R"([{ "name": "Door", "components": { "BoxCollider": {}, "OpenableInteractableController": { "openableReference": "#)" +
        door->Id() + R"(", "modiffableByIntel": true, "intelReference": "#)" + tip->Id() +
        R"(", "openableIntelReference": "#)" + open->Id() + R"(" } } }])";
    Load(scene);
    EXPECT_EQ(Find<OpenableInteractableController>("Door").ModelPrototype(), door);
    // The door asks for the active tip each time its prototype is wanted, so the change shows
    // without loading again.
    tips.active = tip;
    EXPECT_EQ(Find<OpenableInteractableController>("Door").ModelPrototype(), open);
}

TEST_F(Things, ACrowbarOpensADoorForGood)
{
    door->locked = true;
    auto& leaf = LoadDoor();
    hands.tool.set(ToolType::CowBar);
    EXPECT_EQ(leaf.GetInteractionInfo().icon, InteractionIcon::BreakOpenable);
    leaf.OnInteract();
    // Longer than for an ordinary door, as the breaking comes before the opening. Both are told,
    // in this order.
    Wait(1.4f);
    EXPECT_TRUE(leaf.IsOpen());
    EXPECT_EQ(leaf.GetInteractionInfo().state, InteractionState::None);
    // A broken door offers no interaction any more, so this call adds nothing to what was told.
    leaf.OnInteract();
    EXPECT_THAT(told, ElementsAre("Break", "Open"));
    EXPECT_EQ(interactor, PlayerInteractorState::Enabled);
    leaf.CloseDoors(false); // a resident comes home
    Wait(1.1f);
    EXPECT_TRUE(leaf.IsOpen());
}

TEST_F(Things, ADoorStaysAsHeLeftItWhenItsHouseComesBack)
{
    // Keeps the state of doors from one loading to the next. It has to be in the scope before the
    // first door is loaded.
    OpenableManager openables;
    scope.add(&openables);
    LoadDoor().OnInteract();
    Wait(1.1f);
    // Nothing is waited for beyond the loading itself: the door comes back open at once and does
    // not play its opening again.
    auto& leaf = LoadDoor();
    EXPECT_TRUE(leaf.IsOpen() && leaf.IsSensorable());
    const auto another = make<Openable>("Another door");
    another->locked = true;
    // With either value the door takes the state of the other model, closed and locked, and keeps
    // nothing of the open one it showed before.
    for (const bool instantiate : {true, false}) {
        leaf.Rebind(*another, instantiate);
        EXPECT_TRUE(!leaf.IsOpen() && leaf.Model()->isLocked.get()) << "as it was authored";
    }
    leaf.Rebind(*door, true);
    EXPECT_TRUE(leaf.IsOpen());
    // A resident closes the door that the player left open and then opens it again. After the next
    // loading it is shut, so the resident's opening is not what is remembered.
    for (const bool open : {false, true}) {
        open ? leaf.OpenDoors(false) : leaf.CloseDoors(false);
        Wait(1.1f);
    }
    EXPECT_FALSE(LoadDoor().IsOpen()) << "a resident shuts it behind him";
}

TEST_F(Things, ThePlayerIsNeverLeftWithoutHandsByADoor)
{
    auto& leaf = LoadDoor();
    leaf.OnInteract();
    Wait(0.3f);
    // Binding a model after 0.3 seconds breaks off the animation. The interactor must be enabled
    // right away, and the old animation must not open the door later.
    leaf.Rebind(*door, true);
    EXPECT_EQ(interactor, PlayerInteractorState::Enabled);
    Wait(1.1f);
    EXPECT_FALSE(leaf.IsOpen());
    leaf.OnInteract();
    // The end of the animation will never come now, so the door has to release the player while it
    // is being destroyed. The reference is invalid from here on.
    leaf.object().destroyNow();
    EXPECT_EQ(interactor, PlayerInteractorState::Enabled);
}

TEST_F(Things, ALockAsksForItsSkill)
{
    const auto lockpicking = make<Skill>("Lockpicking");
    const auto level = make<SkillTemplate>("Lockpicking 1");
    // The template ties a required level to a skill: the door asks for Lockpicking at level 1.
    level->baseModel.SetModel(lockpicking);
    level->startLevel = 1;
    door->locked = true;
    door->openingSkill.SetModel(level);
    auto& leaf = LoadDoor();
    EXPECT_FALSE(leaf.GetInteractionInfo().skillRequirement->skillRequirementMet);
    leaf.OnInteract();
    // The player needs his own instance of the skill. Its level is set to 1, which just meets the
    // requirement, so the same interaction that gave "NoSkill" now gives "Unlock".
    const auto skill = DB::Dynamic().Instantiate(*lockpicking);
    skill->level.set(1);
    save.player->skills.add(ModelReference<Skill>(skill));
    leaf.OnInteract();
    EXPECT_THAT(told, ElementsAre("NoSkill", "Unlock"));
    // Unlocking does not open the door; that takes another interaction.
    EXPECT_FALSE(leaf.IsDuringAnimation());
}

TEST_F(Things, WhoIsInsideNeedsNoKey)
{
    door->locked = true;
    auto& leaf = LoadDoor();
    auto& latch = Find<LatchInteractable>("Door/Latch");
    // From outside the locked door is refused, while the latch on the same door offers to open it
    // without asking for a key or a skill.
    EXPECT_EQ(leaf.GetInteractionInfo().state, InteractionState::Disabled);
    EXPECT_EQ(latch.GetInteractionInfo().description, LocalizedThing("Interaction.tap_to_open"));
    const Task<> started = interactions.Initialize();
    interactions.Add(latch);
    latch.OnInteract();
    Wait(1.1f);
    EXPECT_TRUE(leaf.IsOpen());
    // The latch was added once, so the manager must follow the change of its text by itself.
    EXPECT_EQ(interactions.CurrentInfo().get().description, LocalizedThing("Interaction.tap_to_close"));
    latch.OnInteract();
    Wait(1.1f);
    EXPECT_FALSE(leaf.IsOpen());
    EXPECT_THAT(told, ElementsAre("Open", "Close"));
}

TEST_F(Things, ResidentsNoticeAnOpenDoorWhileItIsOpen)
{
    auto& leaf = LoadDoor();
    Object& resident = Object::create("Resident");
    resident.tag = "NPCSensor";
    // Kinematic, so that gravity does not pull the resident away from the door, where both stand
    // at the origin.
    resident.add<RigidBody>().setKinematic(true);
    auto& sphere = resident.add<SphereCollider>();
    sphere.setTrigger(true);
    auto& nose = resident.add<Nose>();
    leaf.MakeSensorable();
    // The contact is found by the physics step, so some frames must pass before the count changes,
    // and again after the door is cleared.
    Wait(0.2f);
    EXPECT_EQ(nose.noticed, 1);
    leaf.ClearSensorable();
    Wait(0.2f);
    EXPECT_EQ(nose.noticed, 0);
}

// The way depends on the leaf, which opens in 0.1 seconds to keep the test short. The two places
// lie at z -1 outside and z 1 inside, so the position tells which way he went.
constexpr char passage[] = R"([{ "name": "House", "children": [
    { "name": "Leaf", "components": { "BoxCollider": {}, "OpenableInteractableController": { "timeToOpen": 0.1 } } },
    { "name": "Way", "components": { "BoxCollider": {}, "EnterableInteractableController": { "dependsOnOpenable": true,
        "transitionCamera": "House/Eye", "outsideSpawnpoint": "House/Out", "insideSpawnpoint": "House/In" } } },
    { "name": "Eye", "components": { "VirtualCamera": {} } },
    { "name": "Out", "position": [0, 0, -1] }, { "name": "In", "position": [0, 0, 1] }] }])";

TEST_F(Things, AnOpenDoorLeadsInAndOut)
{
    Load(passage);
    auto& way = Find<EnterableInteractableController>("House/Way");
    // While the leaf is closed the way cannot be aimed at, because its collider is off.
    EXPECT_FALSE(way.object().find<Collider>()->isEnabled());
    Find<OpenableInteractableController>("House/Leaf").OpenDoors(false);
    Wait(0.2f);
    EXPECT_TRUE(way.object().find<Collider>()->isEnabled());

    // He starts at z -2, on the outer side, so the first use takes him to z 1. The second use
    // starts there and takes him to z -1.
    player->object().setPosition({0.3f, 0, -2});
    way.OnInteract();
    // The second call comes during the transition. It must not disable him again, or one enable at
    // the end would not be enough.
    way.OnInteract();
    EXPECT_EQ(player->disabled, 1);
    Wait(1.5f);
    EXPECT_EQ(player->object().position(), (Vec3{0, 0, 1}));
    EXPECT_EQ(player->disabled + player->hidden, 0);
    way.OnInteract();
    Wait(0.8f);
    EXPECT_EQ(player->object().position(), (Vec3{0, 0, -1}));

    // The house may go before he has arrived in himself.
    the<Scenes>().findPath("House")->destroyNow();
    // At this point he has been moved but the transition is still running. Destroying the house
    // must undo what it has disabled and hidden.
    EXPECT_EQ(player->disabled + player->hidden, 0);
    EXPECT_EQ(interactor, PlayerInteractorState::Enabled);
    EXPECT_THAT(told, ElementsAre("Enter", "Exit"));
}

TEST_F(Things, WhoHidesGetsOutAgain)
{
    Load(R"([{ "name": "Wardrobe", "children": [
        { "name": "Door", "components": { "BoxCollider": {}, "HidingInteractableController": { "openRotation": [0, 40, 0],
            "hidingCamera": "Wardrobe/Rig/Eye", "hidingCameraController": "Wardrobe/Rig", "playerExitPosition": "Wardrobe/Exit",
            "onOpen": [{ "target": "Wardrobe/Rig/Eye", "call": "setActive", "argument": true }] } } },
        { "name": "Rig", "components": { "HidingSpotCameraController": { "RigCameraTarget": "Wardrobe/Rig/Eye" } },
          "children": [{ "name": "Eye", "components": { "VirtualCamera": {} } }] },
        { "name": "Exit", "position": [0, 0, -1] }] }])");
    auto& spot = Find<HidingInteractableController>("Wardrobe/Door");
    // Lets the spot hear the signals on the bus, which the second half of the test relies on.
    // Loading a scene only injects.
    bus.SubscribeHandlers(spot, scope);
    interactions.Add(spot);
    // Twenty-five tries in 1.25 seconds, one per frame. Two of them take effect, one to get in and
    // one to get out, and those during the animations must be ignored.
    for (int i = 0; i < 25; ++i) { // impatiently
        interactions.Interact();
        Wait(0.05f);
    }
    // The way out may still be running when the tries end.
    Wait(1);
    EXPECT_THAT(told, ElementsAre("Enter", "Exit"));
    EXPECT_FALSE(spot.IsOpened());
    EXPECT_EQ(player->object().position(), (Vec3{0, 0, -1}));
    EXPECT_EQ(player->disabled + player->hidden, 0);
    EXPECT_EQ(interactor, PlayerInteractorState::Enabled);
    EXPECT_EQ(Global().PlayerState.get(), PlayerState::Normal);

    // Also after a lesson, for which the interactor forgets everything.
    spot.OnInteract();
    Wait(1.5f);
    bus.Fire(PlayerInteractorStateChange(PlayerInteractorState::Disabled, "Tutorial"));
    // Empties the manager while he is hidden. The test does not add the spot again, yet the next
    // interaction has to reach it, or he could never get out.
    interactions.Clear();
    bus.Fire(PlayerInteractorStateChange(PlayerInteractorState::Enabled, "Tutorial"));
    interactions.Interact();
    Wait(1.5f);
    EXPECT_EQ(Global().PlayerState.get(), PlayerState::Normal);
}

TEST_F(Things, AimingWinsOverAHighlight)
{
    Load(
        R"([{ "name": "Vase", "components": { "Outline": { "enabled": false }, "OutlineSelectionProvider": {}, "MeshRenderer": {} } },
             { "name": "Flower", "components": { "MeshRenderer": {} } }])");
    auto& vase = Find<OutlineSelectionProvider>("Vase");
    const Outline& line = Find<Outline>("Vase");
    EXPECT_FALSE(line.isEnabled());
    vase.SetHighlight(true);
    vase.Select();
    EXPECT_EQ(line.color, world.OutlineColorSelect);
    // The highlight is still set underneath, so the colour falls back to it. Only when neither is
    // left does the outline go off.
    vase.Deselect();
    EXPECT_EQ(line.color, world.OutlineColorHighlight);
    vase.SetHighlight(false);
    EXPECT_FALSE(line.isEnabled());

    // What comes later is outlined, too, and not instead.
    vase.Select();
    vase.AddRenderersToOutlineable({&Find<MeshRenderer>("Flower")});
    // Adding the same renderer twice must list it once, behind the object's own renderer, which
    // stays in the list.
    vase.AddRenderersToOutlineable({&Find<MeshRenderer>("Flower")});
    EXPECT_THAT(line.outlined(), ElementsAre(&Find<MeshRenderer>("Vase"), &Find<MeshRenderer>("Flower")));
}

} // namespace
