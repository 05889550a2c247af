/*
 * Tests notification badges and element pools inside a running game. Badges are driven by
 * notifications kept as models in the dynamic database, so they can be set before their element
 * exists and return with a loaded save. Pools hand out rows through callbacks, which may run later
 * because the prefab is loaded while frames go by. The tests therefore wait for the pool first and
 * then compare the names of the rows in the order received.
 */
#include "Database/DB.h"
#include "WindowsTest.h"
#include "XGUI/Notifiers/Notification.h"
#include "XGUI/Notifiers/XNotifier.h"
#include "XGUI/Notifiers/XNotifierManager.h"
#include "XGUI/Signals/UISignals.h"
#include "XGUI/XButton.h"
#include "XGUI/XElementPool.h"
#include "XGUI/XIdentifier.h"

using namespace nightlatch;
using testing::ElementsAre;

namespace {

// -------------------------------------------------------------------------------------------------------------- badges

struct Badges : WindowsTest
{
    // Declared before manager, which is initialised from it. The base constructor has already
    // brought the game to the main menu, so the container exists.
    const Scope& services = *GameStateManager::Instance()->CurrentContainer();
    INotifierManager& manager = services.get<INotifierManager>();
    std::vector<XNotifier*> notifiers;

    // Notifications are stored as models, so the database has to be ready before the first one is
    // sent.
    Badges() { DB::Dynamic().InitializeEmpty(); }

    // The path serves as the name of one object without a parent: "HUD/Phone/Missions" is not a
    // child of "HUD/Phone", so their relation can come from the text alone. Services are injected
    // before activation, so the notifier has them when it wakes up.
    void Add(const char* path)
    {
        Object& object = Object::create(path, nullptr, false);
        object.add<RectTransform>();
        object.add<XIdentifier>().identifierName = path;
        object.add<XButton>();
        notifiers.push_back(&object.add<XNotifier>());
        services.inject(notifiers.back());
        object.setActive(true);
        Run();
    }
    // Lists the lit ones in the order in which they were added, not the order in which they lit
    // up.
    std::string Lit() const
    {
        std::string lit;
        for (const XNotifier* const notifier : notifiers)
            lit += notifier->IsShown().get() ? notifier->object().name + ' ' : "";
        return lit;
    }
    // Hands the button a touch directly, without the pointer system, so the position of the
    // element plays no part.
    static void Touch(const XNotifier& notifier)
    {
        Pointer finger;
        finger.isTouch = true;
        static_cast<PointerDownHandler&>(*notifier.find<XButton>()).onPointerDown(finger);
    }
};

TEST_F(Badges, ShowTheWayToWhatIsNewUntilItIsSeen)
{
    Add("HUD/Phone");
    Add("HUD/Phone/Missions");
    // Two near misses: PhoneBook begins with the same letters but is a different path segment, and
    // Phone/Missions matches the end but not the beginning. Neither may light up.
    Add("HUD/PhoneBook");
    Add("Phone/Missions");
    Bus().Fire(ShowUINotification("HUD/Phone/Missions"));
    // Sent twice on purpose; one model is expected, so a repeated notification is not stored
    // again.
    Bus().Fire(ShowUINotification("HUD/Phone/Missions"));
    EXPECT_EQ(Lit(), "HUD/Phone HUD/Phone/Missions ");
    EXPECT_EQ(DB::Dynamic().GetModels<Notification>().size(), 1u);

    Touch(*notifiers[0]); // nothing is new in the phone but the missions
    EXPECT_EQ(Lit(), "HUD/Phone HUD/Phone/Missions ");
    // Seeing the missions removes the stored notification, and the phone goes dark with it because
    // nothing else below it is new.
    Touch(*notifiers[1]);
    EXPECT_EQ(Lit(), "");
    EXPECT_TRUE(DB::Dynamic().GetModels<Notification>().empty());
}

TEST_F(Badges, LastWithTheSave)
{
    manager.Notify("HUD/Phone/Missions/Daily");
    Add("HUD/Phone"); // comes later
    EXPECT_EQ(Lit(), "HUD/Phone ");
    manager.Hide("HUD/Phone/Missions/Daily"); // an element that is not there now
    EXPECT_EQ(Lit(), "");

    manager.Notify("HUD/Phone");
    // The save is made while the badge is lit, and the badge is hidden before loading. Lit again
    // afterwards means that the notifier follows the loaded data.
    const Bytes save = Await(DB::BuildSaveBinary(false));
    manager.Hide("HUD/Phone");
    EXPECT_EQ(Lit(), "");
    EXPECT_TRUE(Await(DB::Load(save)));
    EXPECT_EQ(Lit(), "HUD/Phone ");
}

// --------------------------------------------------------------------------------------------------------------- pools

struct Row : Component
{
    void describe(Description& d) { Component::describe(d); }
};
struct RowPool : XElementPool<Row>
{
    void describe(Description& d) { ElementPool::describe(d); }
};

struct Pools : WindowsTest
{
    RowPool& pool = MakePool();
    std::vector<std::string> rented;

    // Row and RowPool are registered first, because the JSON refers to the pool by its type name.
    static RowPool& MakePool()
    {
        the<Types>().add<Row, RowPool>();
        const Value rows = parseJson(
            R"({ "name": "Rows", "components": { "RectTransform": {}, "RowPool": { "prefabReference": "row" } } })");
        return *createFrom(rows, "test", nullptr).find<RowPool>();
    }
    // The callback may run during the call or some frames later. It is tied to listener from the
    // base fixture.
    void Rent()
    {
        pool.Rent(listener, [this](Row& row) {
            EXPECT_TRUE(row.object().isActive());
            rented.push_back(row.object().name);
        });
    }
};

TEST_F(Pools, RentWhatIsIdleAndMakeTheRest)
{
    // Both are asked for before the pool is initialised; they wait and are served in the order of
    // asking.
    Rent();
    Rent();
    RunUntil([&] { return pool.Initialized(); });
    EXPECT_THAT(rented, ElementsAre("Row 1", "Row 2"));
    EXPECT_EQ(pool.object().children().size(), 2u);

    // With one row idle, the next Rent is served during the call, since no frame passes before the
    // check. The returned row is used again, so "Row 1" appears twice.
    pool.Return(*pool.object().children()[0]->find<Row>());
    Rent();
    EXPECT_THAT(rented, ElementsAre("Row 1", "Row 2", "Row 1"));
    EXPECT_EQ(pool.object().children().back()->name, "Row 1"); // it stands last now
    // Both rows are in use, so this one would have to be made. Hide cancels the request, and 20
    // frames later the count is still 3.
    Rent();
    pool.Hide(); // what is not there yet will not come
    Run(20);
    EXPECT_EQ(rented.size(), 3u);
}

TEST_F(Pools, StartWithTheElementsThatStandInTheScene)
{
    // Heading has no Row component and is refused with an error in the log, while First becomes
    // the idle row that the next Rent gets.
    const Value rows = parseJson(R"({ "name": "Rows", "components": { "RectTransform": {}, "RowPool": {
        "prefabReference": "row", "startElements": ["Heading", "First"] } }, "children": [
            { "name": "Heading", "active": false }, { "name": "First", "active": false, "components": { "Row": {} } }] })");
    auto& filled = *createFrom(rows, "test", nullptr).find<RowPool>();
    RunUntil([&] { return filled.Initialized(); });
    filled.Rent(listener, [this](Row& row) { rented.push_back(row.object().name); });
    EXPECT_THAT(rented, ElementsAre("First"));
    EXPECT_EQ(errors.back(), "Heading is no element of this pool");
}

TEST_F(Pools, GoOnWhenTheStateEnds)
{
    RunUntil([&] { return pool.Initialized(); });
    // Without this the pool would end with its scene, and there would be nothing left to deliver
    // the row.
    pool.object().surviveSceneLoads();
    Rent(); // is being made
    Rent();
    GameStateManager::Instance()->ChangeScene("scenes/menu");
    // Stops as soon as a row has arrived, so the check covers what was handed out by then.
    RunUntil([&] { return !rented.empty(); });
    EXPECT_THAT(rented, ElementsAre("Row 1"));
}

} // namespace
