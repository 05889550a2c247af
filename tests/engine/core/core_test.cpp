/*
 * Runs the core of the engine through its public calls and compares what comes out: rotations,
 * log, observable values, tasks, frame order, JSON fields and scopes. Callbacks add to a string or
 * vector, and the whole sequence is then checked, so a missing, doubled or misplaced call shows.
 * Tests of tasks and timers create a Runtime first, fetch its services with the<...>() and move
 * time by hand with advance, so a second costs ten calls, not a second. An Owner passed along with
 * a callback or task sets how long it lives, and many tests end that Owner halfway.
 */
#include "engine/core/content.h"
#include "engine/core/frame.h"
#include "engine/core/inject.h"
#include "engine/core/log.h"
#include "engine/core/property.h"
#include "engine/core/property_list.h"
#include "engine/core/runtime.h"
#include "engine/core/values.h"
#include "engine/scope/scope.h"

#include <gmock/gmock.h>
#include <unistd.h>

using namespace engine;
using testing::ElementsAre;

TEST(Values, YawTurnsRightAndEulerAnglesComeBack)
{
    const Vec3 right = Quat::euler({0, 90, 0}) * Vec3::forward;
    EXPECT_NEAR(right.x, 1, 1e-6);
    EXPECT_LT((Quat::euler({30, 0, 0}) * Vec3::forward).y, 0) << "positive pitch looks down";

    // The same angles must come back, not just an equal rotation: 350 may not return as -10. At
    // pitch 90 yaw and roll turn about the same line, so {90, 40, 0} returns only if the whole
    // turn is given to yaw.
    for (const Vec3 angles : {Vec3{10, 20, 30}, Vec3{350, 200, 90}, Vec3{0, 359, 0}, Vec3{90, 40, 0}}) {
        const Vec3 back = eulerOf(Quat::euler(angles));
        EXPECT_NEAR(distance(angles, back), 0, 0.05) << angles.x << ' ' << angles.y << ' ' << angles.z;
    }
    const Quat look = Quat::look({1, -1, 0});
    EXPECT_NEAR(distance(look * Vec3::forward, normalized(Vec3{1, -1, 0})), 0, 1e-5);
    const Mat4 pose = Mat4::of({{1, 2, 3}, look, {2, 3, 4}});
    EXPECT_NEAR(distance(transformPoint(inverse(pose) * pose, {5, 6, 7}), {5, 6, 7}), 0, 1e-4);
}

TEST(Values, HalfAColourStepRoundsToEven)
{
    // Halves go to the even neighbour: 0.5 becomes 0 and 1.5 becomes 2. Parts outside 0 to 1 are
    // clamped, so 2 gives 255 and -1 gives 0.
    EXPECT_EQ(toColor32({0.5f / 255, 1.5f / 255, 2, -1}), (Color32{0, 2, 255, 0}));
}

TEST(Log, WaitsForNobodyWhoHasStoppedReading)
{
    const Runtime runtime;
    // Keeps the real error output, because descriptor 2 is about to be replaced by the pipe and
    // must be put back at the end.
    const int console = dup(STDERR_FILENO);
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    dup2(ends[1], STDERR_FILENO);
    close(ends[1]);
    // Nobody reads the 500,000 bytes, so a log that waited for room in the pipe would hang the
    // test here.
    for (int i = 0; i < 100; ++i)
        logInfo(std::string(5000, 'x')); // more than the pipe holds
    // With the last reader gone, a write raises SIGPIPE, which by default ends the process. The
    // next log call has to survive that.
    close(ends[0]);
    logInfo("nobody is there any more");
    dup2(console, STDERR_FILENO);
    close(console);
}

// ---------------------------------------------------------------------------------------------- callbacks and values

TEST(Property, TellsTheValueAndThenItsChanges)
{
    std::vector<int> seen;
    Property<int> value(1);
    // A copy is a second handle on the same value, while clone makes a value of its own. Hence set
    // on sameValue reaches the observer and set on another does not.
    const Property<int> sameValue = value;
    const Property<int> another = value.clone();
    {
        Owner owner;
        value.observe(owner, [&](int now) { seen.push_back(now); });
        sameValue.set(2);
        sameValue.set(2);
        another.set(9);
    }
    value.set(3);
    // observe reports the current 1 at once, then 2. Setting 2 again is no change, and 3 comes
    // after the owner has ended.
    EXPECT_THAT(seen, ElementsAre(1, 2));
    EXPECT_FALSE(Property<int>::none());
}

TEST(Property, SurvivesObserversThatComeAndGoAndItsOwnEnd)
{
    auto value = std::make_unique<Property<int>>(0);
    Owner keeper;
    auto shortLived = std::make_unique<Owner>();
    std::vector<std::string> calls;
    // While set is still calling observers, this one adds another, ends the owner of the second
    // and destroys the property itself. The round must go on regardless: "late" joined too late
    // for it, "ended" has lost its owner, and "last" is still due.
    value->onChange(keeper, [&](int) {
        calls.push_back("first");
        value->onChange(keeper, [&](int) { calls.push_back("late"); });
        shortLived.reset();
        value.reset();
    });
    value->onChange(*shortLived, [&](int) { calls.push_back("ended"); });
    value->onChange(keeper, [&](int) { calls.push_back("last"); });
    value->set(1);
    EXPECT_THAT(calls, ElementsAre("first", "last"));
}

TEST(Property, DerivedValuesFollowWhileTheyAreHeld)
{
    const Property<int> fame(150), bonus(0);
    // Whole-number division makes the steps visible: 150 / 100 is 1, and with a bonus of 60, 210 /
    // 100 is 2.
    const auto rank = derive([](int a, int b) { return (a + b) / 100; }, fame, bonus);
    EXPECT_EQ(rank.get(), 1);
    bonus.set(60);
    EXPECT_EQ(rank.get(), 2);
}

TEST(PropertyList, TellsEachKindOfChange)
{
    Owner owner;
    std::string log;
    const PropertyList<int> list;
    list.onAdd(owner,
               [&](std::size_t at, int item) { log += "+" + std::to_string(item) + "@" + std::to_string(at) + " "; });
    list.onRemove(
        owner, [&](std::size_t at, int item) { log += "-" + std::to_string(item) + "@" + std::to_string(at) + " "; });
    list.onCountChange(owner, [&](std::size_t count) { log += "#" + std::to_string(count) + " "; });
    list.onReset(owner, [&] { log += "reset "; });
    list.add(5);
    list.insert(0, 6);
    list.move(0, 1);
    list.remove(5);
    list.clear();
    // The move from 0 to 1 calls none of these callbacks, but it shows in the next step: 5 is
    // removed at 0, where 6 had been. clear reports one reset and the count 0 instead of a removal
    // for each item.
    EXPECT_EQ(log, "+5@0 #1 +6@0 #2 -5@0 #1 reset #0 ");
    EXPECT_THROW(list.removeAt(0), std::out_of_range);
}

TEST(Ref, ReadsAsNoneAfterTheEnd)
{
    // Has no tie to Owner. A Ref made from a plain Interface pointer must still notice when the
    // Door behind it ends.
    struct Interface
    {
        virtual ~Interface() = default;
    };
    struct Door : Owner, Interface
    {
    };
    auto door = std::make_unique<Door>();
    const Ref<Door> ref(door.get());
    const Ref<Interface> seen(static_cast<Interface*>(door.get()));
    EXPECT_EQ(ref, door.get());
    EXPECT_TRUE(seen);
    door.reset();
    EXPECT_FALSE(ref);
    EXPECT_FALSE(seen);
}

TEST(Subscriptions, EndWithWhoeverHoldsThem)
{
    struct Lamp : Owner
    {
        Subscriptions whileLit{*this};
        void end() { endLife(); } // as a scene does that is left, before it destroys its objects
    };
    Lamp lamp;
    Event<> ticked;
    int ticks = 0;
    // Connects through whileLit, not through lamp itself, so the callback can be dropped while the
    // lamp lives on.
    const auto light = [&] { ticked.connect(lamp.whileLit, [&] { ++ticks; }); };
    light();
    ticked.raise();
    lamp.end();
    ticked.raise();
    EXPECT_EQ(ticks, 1);
    light(); // a callback taken later counts again
    ticked.raise();
    // clear drops the callback without ending the owner, so the raise after it is not counted: one
    // tick before end, one after the second light, two in all.
    lamp.whileLit.clear();
    ticked.raise();
    EXPECT_EQ(ticks, 2);
}

// ------------------------------------------------------------------------------------------------------ frame and tasks

struct Walker : Owner
{
    std::vector<std::string> steps;

    // Runs in the caller up to the first co_await, so "begin" is there before walk returns. Each
    // later step marks which wait has just ended.
    Task<int> walk()
    {
        steps.push_back("begin");
        co_await nextFrame();
        steps.push_back("frame");
        co_await seconds(1);
        steps.push_back("second");
        co_return 7;
    }
    Task<> follow()
    {
        // The text is put together after walk has finished, so "got 7" follows all of its steps.
        // The exception comes one frame later and stays in the task until someone asks for it.
        steps.push_back("got " + std::to_string(co_await walk()));
        co_await nextFrame();
        throw std::runtime_error("stumbled");
    }
};

TEST(Task, RunsAtOnceAndGoesOnInsideTheFrameLoop)
{
    Runtime runtime;
    Frame& frame = the<Frame>();
    Walker walker;
    const Task<> task = walker.follow();
    EXPECT_THAT(walker.steps, ElementsAre("begin"));
    frame.advance(0.1f);
    EXPECT_THAT(walker.steps, ElementsAre("begin", "frame"));
    // Twenty frames of 0.1 are two seconds of real time, yet seconds(1) does not end, as it counts
    // scaled time.
    frame.timeScale = 0;
    for (int i = 0; i < 20; ++i)
        frame.advance(0.1f);
    EXPECT_EQ(walker.steps.size(), 2u) << "game time stands still";
    frame.timeScale = 1;
    // Ten frames make up the missing second. walk then returns and follow goes on within the same
    // frame, but follow still has its own nextFrame ahead, so the task is not done.
    for (int i = 0; i < 10; ++i)
        frame.advance(0.1f);
    EXPECT_THAT(walker.steps, ElementsAre("begin", "frame", "second", "got 7"));
    EXPECT_FALSE(task.isDone());
    frame.advance(0.1f);
    EXPECT_THROW(task.get(), std::runtime_error);
}

TEST(Task, EndsWithItsOwnerAndTellsUnseenFailures)
{
    Runtime runtime;
    Owner listener;
    std::vector<std::string> errors;
    the<Log>().written.connect(listener, [&](const LogEntry& entry) { errors.push_back(entry.text); });

    auto walker = std::make_unique<Walker>();
    const Task<int> task = walker->walk();
    // The coroutine is waiting inside a Walker that is now gone. Resuming it would write to
    // destroyed steps, so the task must end as Cancelled.
    walker.reset();
    the<Frame>().advance(0.1f);
    EXPECT_THROW(task.get(), Cancelled);

    Walker other;
    // A detached task has nobody to call get, so its exception goes to the log. It needs 12
    // frames: one, then ten for the second, then one more. The loop runs 14.
    other.follow().detach();
    for (int i = 0; i < 14; ++i)
        the<Frame>().advance(0.1f);
    EXPECT_THAT(errors, ElementsAre("stumbled"));
}

TEST(Task, WaitingForAllEndsWithTheFirstFailure)
{
    Runtime runtime;
    Owner owner;
    Completion<> slow, broken;
    const Task<> all = whenAll(owner, {slow.task(), broken.task(), doneTask()});
    // The failure must come through while slow is still open, without a frame in between. Setting
    // slow afterwards must do no harm to a wait that is over.
    broken.fail(std::make_exception_ptr(std::runtime_error("broken")));
    EXPECT_THROW(all.get(), std::runtime_error);
    slow.set();
}

TEST(Frame, KeepsItsOrderAndItsTimers)
{
    Runtime runtime;
    Frame& frame = the<Frame>();
    Owner owner;
    std::string order;
    frame.on(Phase::LateUpdate, owner, [&] { order += 'l'; });
    frame.on(Phase::PhysicsStep, owner, [&] { order += 'p'; });
    // Throws on purpose after noting its letter. The timers and LateUpdate of that frame must
    // still run.
    frame.on(Phase::Update, owner, [&] {
        order += 'u';
        throw std::runtime_error("logged");
    });
    frame.after(0.05f, owner, [&] { order += 't'; });
    frame.every(
        0.03f, owner, [&] { order += 'e'; }, Pace::Real);
    frame.advance(0.04f);
    frame.advance(0.02f);
    frame.advance(0.01f);
    // The frames read "ppuel", "putel" and "ul". Timers run between Update and LateUpdate: 'e' is
    // due at 0.03 and 0.06, 't' at 0.05, so both fall into the second frame, and at 0.07 neither
    // is due.
    EXPECT_EQ(order, "ppuelputelul") << "two steps fit into the first frame, one into the second";

    // Spans more than six intervals of 0.03. If the missed calls stayed due, one of them would run
    // in the short frame that follows.
    frame.advance(0.2f);
    order.clear();
    frame.advance(0.01f);
    EXPECT_EQ(order.find('e'), order.npos) << "a long frame does not make up for missed calls";
}

// ------------------------------------------------------------------------------------------------- the table of types

enum class Lapse { Day, Night };

struct Lock
{
    int strength = 1;
    bool isOpen = false;
    // The order of the names counts, because JSON may give a Lock as an array: [2, true] sets
    // strength to 2 and isOpen to true.
    void describe(Description& d) { d.authored(NAMED(strength, isOpen)); }
};

struct Alarm
{
    virtual ~Alarm() = default;
};

// An Owner with one field or method of each sort a Description can take, used for JSON and,
// through its second base Alarm, for scopes.
class House : public Owner, public Alarm
{
public:
    std::vector<Lock> locks;
    std::map<Lapse, float> noise;
    Vec3 place;
    Color paint;
    Property<int> knocks;
    PropertyList<int> guests;

    // Looks at the first lock alone and says false when there is none.
    bool isLocked() const { return !locks.empty() && !locks[0].isOpen; }
    void knock() { knock(1); }
    void knock(int times) { knocks.set(knocks.get() + times); }

    void describe(Description& d)
    {
        d.authored(NAMED(locks, noise, place, paint));
        d.saved(NAMED(knocks, guests));
        d.computed<&House::isLocked>();
        // Both overloads share the name "knock", so method<...> picks each by its signature, and
        // callOperation tells them apart by the arguments.
        d.operation<method<void()>(&House::knock), method<void(int)>(&House::knock)>();
    }
};

TEST(Content, FillsFieldsAndSaysWhereAMistakeIs)
{
    House house;
    const std::string text = R"({
        "locks": [{ "strength": 3 }, [2, true]],
        "noise": { "Night": 0.5 },
        "place": [1, 2, 3], "paint": "#ff0000", // a comment
        "knocks": 2,
        "guests": [4, 5]
    })";
    readFields(&house, parseJson(text), "house.json", "House");
    EXPECT_EQ(house.locks[1].strength, 2);
    EXPECT_TRUE(house.locks[1].isOpen);
    EXPECT_EQ(house.noise[Lapse::Night], 0.5f);
    EXPECT_EQ(house.place, (Vec3{1, 2, 3}));
    EXPECT_EQ(house.paint, (Color{1, 0, 0, 1}));
    EXPECT_EQ(house.guests[1], 5);
    EXPECT_EQ(getMember(&house, "isLocked"), Value(true));
    // The file gave 2 knocks. This adds 3 and the call without an argument adds 1, which makes 6.
    callOperation(&house, "knock", 3);
    callOperation(&house, "knock");
    EXPECT_EQ(getMember(&house, "knocks"), Value(6));

    House again;
    readFields(&again, parseJson(toJson(writeFields(&house, FieldKind::Authored | FieldKind::Saved))), "", "");
    EXPECT_EQ(again.knocks.get(), 6);

    // Each message gives file, line, path and reason. The line is that of the faulty value: in the
    // first text "strength" stands on the third.
    const std::pair<const char*, const char*> mistakes[] = {
        {"{\n\"locks\": [{\n\"strength\": \"high\" }] }",
         "house.json:3: House.locks[0].strength: expected a whole number, found \"high\""},
        {"{ \"noise\": { \"Dusk\": 1 } }",
         "house.json:1: House.noise.Dusk: no Lapse is called \"Dusk\", only Day, Night"},
        {"{\n\n\"paint\": \"red\" }", "house.json:3: House.paint: expected a colour like #ffcc88, found red"},
        {"{ \"roof\": 1 }", "house.json:1: House.roof: House has no such field"},
        {"{ \"knocks\": 10000000000 }", "house.json:1: House.knocks: expected a number in range, found 10000000000"},
    };
    for (const auto& [json, message] : mistakes)
        try {
            readFields(&house, parseJson(json), "house.json", "House");
            ADD_FAILURE() << json;
        } catch (const std::invalid_argument& error) {
            EXPECT_STREQ(error.what(), message);
        }
    EXPECT_THROW(parseJson("{ \"a\": 1,\n \"a\": 2 }"), std::invalid_argument);
    // Nesting this deep has to end in an exception instead of using up the stack.
    EXPECT_THROW(parseJson(std::string(5000, '[')), std::invalid_argument);
}

namespace garden {
struct Lock : ::Lock
{
    void describe(Description& d)
    {
        ::Lock::describe(d);
        // Names the class it speaks for, so Padlock, which inherits this describe, does not take
        // the name over.
        d.called<garden::Lock>("garden::Lock");
    }
};
struct Padlock : Lock
{
};
} // namespace garden

TEST(Types, TellApartTwoClassesOfOneName)
{
    Types types;
    types.add<Lock, garden::Lock, garden::Padlock>();
    EXPECT_EQ(types.find("Lock"), &classOf<Lock>());
    EXPECT_EQ(types.find("garden::Lock"), &classOf<garden::Lock>());
    EXPECT_TRUE(types.find("Padlock")) << "the base's name is not its own";
}

struct Doorbell : Owner
{
    Inject<Alarm> alarm;
    InjectOptional<House> house;
    InjectAll<House> houses;
    void describe(Description&) {}
};

TEST(Scope, ServesMembersAndWhatItGaveEndsWithIt)
{
    House near, far;
    Scope street("Street");
    street.add(&far);
    Doorbell bell;
    {
        Scope garden("Garden", &street);
        // Offers near as an Alarm but not as a House, so the search for a House goes on to the
        // parent scope and finds far.
        garden.add(&near, Scope::As::Interfaces);
        garden.inject(&bell);
        EXPECT_EQ(bell.alarm.get(), &near);
        EXPECT_EQ(bell.house.get(), &far) << "the near one is offered by its interfaces only";
    }
    // near itself is still alive here. What has ended is the scope that gave it, and that is
    // enough to make the member unusable.
    try {
        bell.alarm.get();
        ADD_FAILURE();
    } catch (const std::logic_error& error) {
        EXPECT_STREQ(error.what(), "Doorbell uses Alarm, which has ended");
    }
    Scope yard("Yard", &street);
    // far is now offered by yard and by its parent street, yet the list must hold it once.
    yard.add(&far);
    yard.inject(&bell);
    EXPECT_EQ(++bell.houses.begin(), bell.houses.end()) << "one, though it is offered twice";
    EXPECT_THROW(Scope("Empty").inject(&bell), std::runtime_error);
}
