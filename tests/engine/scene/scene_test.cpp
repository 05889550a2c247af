/*
 * Checks how objects and components live: the order of their hooks, what hooks may do to the scene
 * that calls them, loading and cloning from JSON, error texts, places in the hierarchy and
 * authored events. Witness components append each hook to the one Diary held by the runtime; a
 * test acts, often advances a single frame, then compares the whole text. Taking the text also
 * empties it, so a comparison covers just what happened since the one before, and steps cannot be
 * reordered or dropped without changing later expectations. The fixture sets the content folder
 * and registers the component types before a test body runs.
 */
#include "engine/core/frame.h"
#include "engine/core/property.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/scene/authored_event.h"
#include "engine/scene/scenes.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

/// What the hooks said since the last look.
struct Diary
{
    std::string text;
    // std::exchange hands out the text and leaves an empty one, so no hook is counted in two
    // comparisons.
    std::string take() { return std::exchange(text, {}); }
};

/// Tells every hook as "name.hook ", and may do more in one, once.
struct Witness : Component
{
    // Keyed by the bare hook name, such as "created", without the object's name.
    std::map<std::string, std::function<void()>> also;

    void note(const std::string& hook)
    {
        // Written before the extra action runs, so hooks set off by that action come after this
        // one in the text.
        the<Diary>().text += object().name + '.' + hook + ' ';
        // extract() takes the entry out of the map before the call, which makes it run once even
        // if the same hook comes again from inside it. The function is then owned by this stack
        // frame, so the action may destroy this very component; nothing after the call touches a
        // member.
        if (const auto more = also.extract(hook))
            more.mapped()();
    }
    void onCreated() override { note("created"); }
    void onEnabled() override { note("enabled"); }
    void onStarted() override { note("started"); }
    void onUpdate() override { note("update"); }
    void onDisabled() override { note("disabled"); }
    void onDestroyed() override { note("destroyed"); }
    void describe(Description&) {}
};

struct EarlyWitness : Witness
{
    // A lower order goes first: lamp is created and started before room although it is the child
    // and was added later. Disabling and destroying do not follow it, as the expected texts show
    // room before lamp there.
    void describe(Description& d) { d.mark(ExecutionOrder{-10}); }
};

// Not a Component itself. Hinge derives from both, so the tests can look a component up by an
// interface it implements.
struct Opener
{
    virtual ~Opener() = default;
};

// JSON gives these by name, both as a value ("side": "Right") and as a map key in handles; a
// number is refused.
enum class Side { Left, Right };

struct Hinge : Component, Opener
{
    Side side = Side::Left;
    void describe(Description& d) { d.authored(NAMED(side)); }
};

// Has a field of each kind the tests fill from JSON: an object, a component by interface, a list,
// a map with enum keys, a property and an event.
struct Door : Component
{
    Ref<Object> lid;
    Ref<Opener> hinge;
    std::vector<Ref<Component>> parts;
    std::map<Side, Ref<Object>> handles;
    Property<int> knocks = 1;
    AuthoredEvent onOpen;

    bool isOpen = false;
    void open(bool isWide)
    {
        isOpen = true;
        // Only a wide opening tells the listeners, and they already find isOpen set.
        if (isWide)
            onOpen.invoke();
    }

    void describe(Description& d)
    {
        // This describe hides the one of Component, so the base has to be called by name.
        Component::describe(d);
        d.authored(NAMED(lid, hinge, parts, handles, knocks, onOpen));
        d.runtime(NAMED(isOpen));
        d.operation<&Door::open>();
    }
};

struct SceneTest : testing::Test
{
    // As a member it is built before the constructor body, which already needs the<Folders>() and
    // the<Types>().
    Runtime runtime;
    SceneTest()
    {
        // A relative path, so the tests count on being run from the folder that contains tests/.
        the<Folders>().shipped = "tests/engine/scene/content";
        // JSON can name only registered types; a test with a type of its own adds it before
        // loading.
        the<Types>().add<Witness, EarlyWitness, Hinge, Door>();
    }
    static void frame() { the<Frame>().advance(0.01f); }
    static std::string diary() { return the<Diary>().take(); }
};

} // namespace

TEST_F(SceneTest, HooksComeInOrder)
{
    // Created inactive, so components can be added below it without a hook until setActive(true).
    Object& room = Object::create("room", nullptr, false);
    Object& lamp = Object::create("lamp", &room);
    room.add<Witness>();
    lamp.add<EarlyWitness>();
    Witness& off = Object::create("off", &room).add<Witness>();
    // Disabled before the activation: it is still created then, but not enabled.
    off.setEnabled(false);

    // Each row starts from the state the row before left. "off" is enabled and disabled between
    // two frames, so it never starts or updates, and at the end it is destroyed without another
    // "disabled". destroy() itself says nothing: the objects get one more update, and their last
    // hooks come at the end of that frame.
    const std::tuple<const char*, std::function<void()>, const char*> steps[] = {
        {"an inactive object has no hooks", frame, ""},
        {"activate", [&] { room.setActive(true); }, "lamp.created lamp.enabled room.created room.enabled off.created "},
        {"again", [&] { room.setActive(true); }, ""},
        {"first frame", frame, "lamp.started room.started lamp.update room.update "},
        {"enable", [&] { off.setEnabled(true); }, "off.enabled "},
        {"enabled for a moment only", [&] { off.setEnabled(false); }, "off.disabled "},
        {"was not started", frame, "lamp.update room.update "},
        {"deactivate", [&] { room.setActive(false); }, "room.disabled lamp.disabled "},
        {"still", frame, ""},
        {"reactivate", [&] { room.setActive(true); }, "lamp.enabled room.enabled "},
        {"started once", frame, "lamp.update room.update "},
        {"destroy", [&] { room.destroy(); }, ""},
        {"its last frame", frame,
         "lamp.update room.update room.disabled lamp.disabled room.destroyed lamp.destroyed off.destroyed "},
    };
    for (const auto& [what, act, hooks] : steps) {
        act();
        EXPECT_EQ(diary(), hooks) << what;
    }
    EXPECT_TRUE(the<Scenes>().current().objects().empty());
}

TEST_F(SceneTest, TheFirstToBeCreatedMayHoldTheOthersBack)
{
    struct Gate : Witness
    {
        void onCreated() override
        {
            note("created");
            // The list already holds the witnesses that are not created yet, derived types
            // included. Disabling them here means they get "created" but no "enabled" until the
            // gate starts.
            for (Witness* each : the<Scenes>().all<Witness>())
                each->setEnabled(each == this);
        }
        void onStarted() override
        {
            note("started");
            for (Witness* each : the<Scenes>().all<Witness>())
                each->setEnabled(true);
        }
        // The gate stands last in the JSON, yet must be created before the others to hold them
        // back.
        void describe(Description& d) { d.mark(ExecutionOrder{ExecutionOrder::first}); }
    };
    the<Types>().add<Gate>();
    the<Scenes>().loadNow("test", parseJson(R"([
        { "name": "a", "components": { "Witness": {} }, "children": [{ "name": "b", "components": { "EarlyWitness": {} } }] },
        { "name": "gate", "components": { "Gate": {} } }
    ])"));
    EXPECT_EQ(diary(), "gate.created gate.enabled b.created a.created ");
    frame();
    // The others are enabled in the middle of this frame: they still start in it, after the gate's
    // update, but have their first update in the next one.
    EXPECT_EQ(diary(), "gate.started a.enabled b.enabled gate.update b.started a.started ");
    frame();
    EXPECT_EQ(diary(), "gate.update b.update a.update ");
}

TEST_F(SceneTest, HooksMayChangeTheSceneThatCallsThem)
{
    Object& root = Object::create("root", nullptr, false);
    Witness& first = root.add<Witness>();
    Witness& second = Object::create("second", &root).add<Witness>();
    Witness& third = Object::create("third", &root).add<Witness>();
    // The plain reference third dangles once its object is destroyed; the Ref turns false instead
    // and can still be asked.
    const Ref<Witness> gone = &third;

    // Third goes before its turn came, so it has no hook at all, not even "destroyed".
    first.also["created"] = [&] { third.object().destroyNow(); };
    // Second is switched off before it was created, so its "created" waits until the "started"
    // action below switches it on again.
    first.also["enabled"] = [&] { second.object().setActive(false); };
    first.also["started"] = [&] { second.object().setActive(true); };
    first.also["update"] = [&] {
        Object::create("new", &root).add<Witness>();
        // Taken out of root first, or it would be destroyed along with it. It is the one left to
        // update in the last frame.
        second.object().setParent(nullptr);
        root.destroyNow(); // itself at work
        // Thrown when its own object is already gone. The frame still goes on to second.started,
        // so one failing hook does not stop the others.
        throw std::runtime_error("is logged");
    };
    root.setActive(true);
    EXPECT_EQ(diary(), "root.created root.enabled ");
    EXPECT_FALSE(gone);
    frame();
    EXPECT_EQ(diary(), "root.started second.created second.enabled root.update new.created new.enabled "
                       "root.disabled new.disabled root.destroyed new.destroyed second.started ");
    frame();
    EXPECT_EQ(diary(), "second.update ");
}

// Both references are kept across the wait, so what they refer to must outlive it; index lives in
// the test that advances the frame.
Task<> endMyself(const Component& component, std::size_t& index)
{
    co_await nextFrame();
    component.object().destroyNow();
    index = component.object().siblingIndex(); // it goes on up to its next wait
    component.object().setSiblingIndex(0);
}

TEST_F(SceneTest, ATaskMayEndItsOwnObject)
{
    // Any value but 0 will do: a destroyed object answers 0, so the change proves that the lines
    // after destroyNow() ran.
    std::size_t index = 7;
    const Ref<Witness> witness = &Object::create("own end").add<Witness>();
    endMyself(*witness, index).detach();
    frame();
    EXPECT_FALSE(witness);
    EXPECT_EQ(index, 0u);

    // But the last hook of a scene is no place to load another one: two are on their way then.
    Object::create("last").add<Witness>().also["destroyed"] = [] { the<Scenes>().loadNow("nested", Value::List()); };
    the<Scenes>().loadNow("next", Value::List());
    EXPECT_EQ(the<Scenes>().current().name, "next");
}

TEST_F(SceneTest, AHookMayLoadTheNextScene)
{
    Witness& first = Object::create("first", nullptr, false).add<Witness>();
    Object::create("other").add<Witness>();
    // Drops the "created" and "enabled" of other, which is active from the start.
    diary();
    first.also["created"] = [] {
        the<Scenes>().loadNow("next", parseJson(R"([{ "name": "next", "components": { "Witness": {} } }])"));
    };
    first.object().setActive(true);
    // First is destroyed without "disabled", because the load came between its "created" and its
    // "enabled". Its reference must not be used after setActive() returns.
    EXPECT_EQ(diary(), "first.created other.disabled first.destroyed other.destroyed next.created next.enabled ");
    frame();
    EXPECT_EQ(diary(), "next.started next.update ");
}

TEST_F(SceneTest, ANewSceneReplacesTheOldOneWhenItsContentIsRight)
{
    Object& kept = Object::create("kept");
    kept.add<Witness>();
    kept.surviveSceneLoads();
    Object::create("old").add<Witness>();
    diary();

    Scenes& scenes = the<Scenes>();
    const Task<> wrong = scenes.load("scenes/wrong");
    // Loading works in the background; finish() waits for it, and get() then rethrows what went
    // wrong.
    the<Workers>().finish();
    EXPECT_THROW(wrong.get(), std::invalid_argument);
    const Task<> missing = scenes.load("scenes/missing");
    the<Workers>().finish();
    EXPECT_THROW(missing.get(), std::runtime_error);
    // A failed load, whether the content is wrong or the file is missing, leaves the current scene
    // alone and calls no hook.
    EXPECT_TRUE(scenes.find("old"));
    EXPECT_EQ(diary(), "");

    const Task<> right = scenes.load("scenes/house");
    EXPECT_TRUE(scenes.isLoading());
    the<Workers>().finish();
    right.get();
    EXPECT_FALSE(scenes.isLoading());
    EXPECT_EQ(diary(), "old.disabled old.destroyed lamp.created lamp.enabled ");
    EXPECT_EQ(scenes.current().name, "scenes/house");

    // The front door comes from a template and is changed by the scene.
    Object& front = *scenes.findPath("house/front door");
    EXPECT_EQ(front.children().size(), 2u);
    Door& door = *front.find<Door>();
    EXPECT_EQ(door.lid, front.children()[0].get());
    EXPECT_EQ(door.hinge, front.children()[0]->find<Opener>());
    EXPECT_EQ(front.findBelow<Hinge>()->side, Side::Right);
    EXPECT_EQ(door.knocks.get(), 3);
    // The event authored in the scene switches the lamp off. Its "lamp.disabled" is not taken from
    // the diary until after end(), which adds the rest.
    door.open(true);
    EXPECT_FALSE(scenes.findPath("lamp")->isActive());

    scenes.end();
    EXPECT_EQ(diary(), "lamp.disabled lamp.destroyed kept.disabled kept.destroyed ");
}

TEST_F(SceneTest, ACloneRefersToItsOwnParts)
{
    Object& outside = Object::create("outside");
    // Paths start at the object itself: "lid" is a child, "lid.Hinge 2" the second Hinge on it and
    // "." the door. "outside" is not below the door and is found in the scene.
    Object& original = createFrom(parseJson(R"({
        "name": "door", "components": { "Door": {
            "lid": "lid", "hinge": "lid.Hinge", "parts": ["lid.Hinge 2", "."],
            "handles": { "Left": "lid", "Right": "outside" }, "knocks": 5,
            "onOpen": [{ "target": ".", "call": "setActive", "argument": false }]
        } },
        "children": [{ "name": "lid", "components": { "Hinge": {}, "Hinge 2": { "side": "Right" } } }]
    })"),
                                  "door.json", nullptr);
    Object& copy = original.cloneInactive();
    Door &from = *original.find<Door>(), &to = *copy.find<Door>();
    Object& lid = *copy.children()[0];
    EXPECT_EQ(to.lid, &lid);
    EXPECT_EQ(to.hinge, lid.find<Opener>());
    EXPECT_EQ(to.parts[0], lid.components()[1].get());
    EXPECT_EQ(to.parts[1], &to);
    EXPECT_EQ(to.handles[Side::Left], &lid);
    EXPECT_EQ(to.handles[Side::Right], &outside) << "what is not below the original stays";
    to.knocks.set(6);
    EXPECT_EQ(from.knocks.get(), 5);
    // The copy starts inactive; without this the check that its event switches it off would prove
    // nothing.
    copy.setActive(true);
    to.open(true);
    EXPECT_FALSE(copy.isActive());
    EXPECT_TRUE(original.isActive());
}

TEST_F(SceneTest, WrongContentIsNamedWithItsPlace)
{
    const std::pair<const char*, const char*> mistakes[] = {
        {R"({ "name": "a", "colour": 1 })", "f.json:1: a.colour: an object has no such entry"},
        {R"({ "name": "a", "layer": "Sky" })", "f.json:1: a.layer: no layer is called \"Sky\""},
        {R"({ "name": "a", "components": { "Roof": {} } })", "f.json:1: a.Roof: no component is called Roof"},
        {R"({ "name": "a", "components": { "Hinge 2": {} } })", "f.json:1: a.Hinge 2: there is no first one"},
        {"{ \"name\": \"a\", \"children\": [{ \"name\": \"b\",\n\"components\": { \"Hinge\": { \"side\": 3 } } }] }",
         "f.json:2: a/b.Hinge.side: expected a name, found 3"},
        {R"({ "name": "a", "components": { "Door": { "hinge": "." } } })",
         "f.json:1: a.Door.hinge: no (anonymous namespace)::Opener is called \".\""},
        {R"({ "name": "a", "components": { "Door": { "onOpen": [{ "target": ".", "call": "ring" }] } } })",
         "f.json:1: a.Door: a has no ring"},
        {R"({ "template": "props/endless" })", "f.json:1: template: tests/engine/scene/content/props/endless.json:1: "
                                               "template: props/endless contains itself"},
    };
    for (const auto& [json, message] : mistakes)
        try {
            createFrom(parseJson(json), "f.json", nullptr);
            ADD_FAILURE() << json;
        } catch (const std::invalid_argument& error) {
            EXPECT_STREQ(error.what(), message);
        }
    // Objects begun before the mistake was found do not stay in the scene.
    EXPECT_TRUE(the<Scenes>().current().objects().empty());
}

TEST_F(SceneTest, PlacesFollowTheirParents)
{
    Object& car = Object::create("car");
    Object& wheel = Object::create("wheel", &car);
    wheel.setLocalPosition({1, 0, 0});
    const std::uint32_t before = wheel.placeVersion();
    car.setLocalPose({{0, 0, 10}, Quat::euler({0, 90, 0}), {2, 2, 2}});
    EXPECT_NE(wheel.placeVersion(), before);
    // The local (1, 0, 0) is scaled to (2, 0, 0), turned by 90 degrees to (0, 0, -2) and moved by
    // 10 along z, which gives (0, 0, 8).
    EXPECT_NEAR(distance(wheel.position(), {0, 0, 8}), 0, 1e-5);

    Object& garage = Object::create("garage");
    garage.setLocalPose({{5, 0, 0}, Quat::euler({0, 45, 0}), {1, 3, 1}});
    // Keeps the place in the world by default. The garage is scaled alike in x and z, so its turn
    // about y causes no shear and the scale can be kept too.
    wheel.setParent(&garage);
    EXPECT_NEAR(distance(wheel.position(), {0, 0, 8}), 0, 1e-5);
    EXPECT_NEAR(distance(wheel.forward(), {1, 0, 0}), 0, 1e-5);
    EXPECT_NEAR(distance(wheel.scale(), {2, 2, 2}), 0, 1e-5);
    wheel.setParent(&car, Object::Keep::Local);
    wheel.setPosition({1, 2, 3});
    EXPECT_NEAR(distance(wheel.position(), {1, 2, 3}), 0, 1e-5);
    // The wheel is below the car, so this would close a circle.
    EXPECT_THROW(car.setParent(&wheel), std::logic_error);
}

TEST(AuthoredEvent, CallsWhatIsAuthoredAndThenWhoConnected)
{
    Runtime runtime;
    Object& lamp = Object::create("lamp");
    Subscriptions listener(lamp);
    AuthoredEventOf<bool> toggled(1);
    // No argument is authored here, so the value given to invoke() is passed on to setActive.
    toggled[0] = {&lamp, "setActive", {}};
    std::string log;
    // Logs "after " if the lamp already has the new state, which shows that authored calls come
    // before connected listeners.
    toggled.connect(listener, [&](bool isOn) { log += isOn == lamp.isActive() ? "after " : "before "; });
    toggled.invoke(false);
    EXPECT_FALSE(lamp.isActive());
    // The listener reads the lamp through a plain reference, so it is disconnected before the lamp
    // goes. The authored entry keeps its slot but does nothing once its target is gone.
    listener.clear();
    lamp.destroyNow();
    toggled.invoke(true);
    EXPECT_EQ(log, "after ");
    EXPECT_EQ(toggled.authoredCount(), 1u);
}
