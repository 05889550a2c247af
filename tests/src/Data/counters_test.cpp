/*
 * Runs counter missions against a real signal bus and checks what they count, when they complete
 * and what survives a restart. The fixture registers its manager type, puts the bus into a scope,
 * injects the manager from it and then subscribes the manager's handlers. Tests author a template,
 * start a mission from it and fire signals; completions come back over the same bus and are
 * gathered by name. The player's missions live in the dynamic database, so the tests read progress
 * from there and not from the templates.
 */
#include "TestData.h"

#include "Data/Items/ItemGroup.h"
#include "Data/LiveOps/AbstractCounterManager.h"
#include "Data/LiveOps/Generic.h"
#include "Data/Missions/MissionNew.h"
#include "Database/TemplateModelFactory.h"
#include "engine/scope/scope.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// An IntParam of -1 lets any signal count, with or without a context. Any other value demands a
// SellingItemContext whose ShopType has that number; a missing context or one of another kind
// comes out as null and is refused.
struct DailyMissions : AbstractCounterManager<Generic>
{
    bool CanIncrement(Generic& mission, const CounterSignal& signal) override
    {
        const auto* const context = signal.Context.as<SellingItemContext>();
        return mission.IntParam.get() == -1 || (context && int(context->ShopType) == mission.IntParam.get());
    }
};

struct Counters : Data
{
    // The type is registered and the bus is in the scope before the manager is injected, and the
    // handlers are subscribed last, on the finished manager.
    Counters()
    {
        types.add<DailyMissions>();
        scope.addAs(bus);
        scope.inject(&manager);
        bus.SubscribeHandlers(manager, owner);
        bus.Subscribe<CounterCompleteSignal>(
            owner, [this](const CounterCompleteSignal& signal) { completed.push_back(signal.Model->name.get()); });
    }

    // The type stands on the base model, but the requirement stands on the template itself, so
    // instantiating the base model alone would not bring it along; start needs
    // ApplyTransferAttributes for that.
    ModelPtr<GenericTemplate> authored(CounterType type, int requirement)
    {
        const auto made = make<GenericTemplate>();
        made->baseModel.SetModel(make<Generic>());
        made->baseModel->Type.set(type);
        made->CountRequirement = requirement;
        return made;
    }

    /// One of the player's, made as its factory does it.
    ModelPtr<Generic> start(const char* name, GenericTemplate& source)
    {
        const auto mission = DB::Dynamic().Instantiate(*source.baseModel);
        ApplyTransferAttributes(source, *mission);
        // The qualified name picks the member declared in Model. It is pointed at the template,
        // not at the Generic from which the mission was instantiated.
        mission->Model::baseModel.SetModel(&source);
        mission->State.set(CounterState::InProgress);
        mission->name.set(name);
        return mission;
    }

    void fire(CounterType type, std::int64_t count = 1, ContextPtr<ICounterContext> context = {})
    {
        bus.Fire(CounterSignal(int(type), count, std::move(context)));
    }

    SignalBus bus;
    Scope scope{"Test"};
    DailyMissions manager;
    std::vector<std::string> completed;
};

} // namespace

TEST_F(Counters, CountUpToWhatIsAsked)
{
    const auto locks = start("locks", *authored(CounterType::Lockpicking, 5));
    const auto more = start("more locks", *authored(CounterType::Lockpicking, 50));
    // Same type and requirement as the first mission, so its state alone keeps it from counting.
    const auto planned = start("planned", *authored(CounterType::Lockpicking, 5));
    planned->State.set(CounterState::Planned);

    // Neither an empty signal nor one of another type may move a count.
    bus.Fire(CounterSignal());
    fire(CounterType::Hacking);
    EXPECT_EQ(locks->Count.get(), 0);
    fire(CounterType::Lockpicking, 3);
    EXPECT_THAT(completed, IsEmpty());
    // 3 + 4 would be 7, but the count stops at the 5 that were asked for. The completion is
    // already there when Fire returns.
    fire(CounterType::Lockpicking, 4);
    EXPECT_THAT(completed, ElementsAre("locks")) << "before the signal is over";
    // A completed mission neither counts on nor reports itself twice, while the one that needs 50
    // goes on to 3 + 4 + 1 = 8.
    fire(CounterType::Lockpicking);
    EXPECT_THAT(completed, ElementsAre("locks"));

    EXPECT_EQ(locks->Count.get(), 5);
    EXPECT_EQ(locks->State.get(), CounterState::Completed);
    EXPECT_EQ(more->Count.get(), 8);
    EXPECT_EQ(planned->Count.get(), 0);
}

TEST_F(Counters, MayAskForMoreThanTheType)
{
    const auto source = authored(CounterType::Selling, 1);
    source->baseModel->IntParam.set(int(ShopType::PawnShop));
    start("at the pawn shop", *source);
    // No context at all, then the wrong shop: both are refused, although one accepted signal would
    // complete the mission.
    fire(CounterType::Selling);
    fire(CounterType::Selling, 1, SellingItemContext(ShopType::RuzuvOda));
    EXPECT_THAT(completed, IsEmpty());
    fire(CounterType::Selling, 1, SellingItemContext(ShopType::PawnShop));
    EXPECT_THAT(completed, ElementsAre("at the pawn shop"));
}

TEST_F(Counters, GoOnWhenOneOfThemFails)
{
    const auto broken = start("broken", *authored(CounterType::Stealing, 3));
    const auto whole = start("whole", *authored(CounterType::Stealing, 3));
    // The handler throws while the count is being changed. The new count of 1 stays, the other
    // mission still gets its signal, and the error ends up as one entry in the log instead of
    // leaving Fire.
    broken->Count.onChange(owner, [](auto) { throw std::runtime_error("no room on the screen"); });
    fire(CounterType::Stealing);
    EXPECT_EQ(broken->Count.get(), 1);
    EXPECT_EQ(whole->Count.get(), 1);
    EXPECT_THAT(log, ElementsAre(testing::HasSubstr("no room on the screen")));
}

TEST_F(Counters, SurviveARestartEvenWithoutTheirTemplate)
{
    const auto group = make<ItemGroup>();
    const auto kept = authored(CounterType::Stealing, 3), withdrawn = authored(CounterType::Stealing, 3);
    kept->DesiredItemGroup.SetModel(group);
    // Ids are kept rather than pointers, since the missions have to be looked up anew after the
    // restart.
    const std::string keptId = start("kept", *kept)->Id(), withdrawnId = start("withdrawn", *withdrawn)->Id();
    fire(CounterType::Stealing);

    DB::Templates().LoadFromList({kept}); // a new version of the content
    restart();
    EXPECT_THAT(log, ElementsAre(testing::HasSubstr(withdrawn->Id())));
    // The mission whose template is still there goes from 1 to 2 and finds its item group through
    // it. The other one is loaded with its saved count, but no longer counts and has no group.
    fire(CounterType::Stealing);
    const auto missionOf = [](const std::string& id) { return DB::Dynamic().GetModelByGuid<Generic>(id); };
    EXPECT_EQ(missionOf(keptId)->Count.get(), 2);
    EXPECT_EQ(missionOf(keptId)->DesiredItemGroup(), group);
    EXPECT_EQ(missionOf(withdrawnId)->Count.get(), 1);
    EXPECT_EQ(missionOf(withdrawnId)->DesiredItemGroup(), nullptr);
}

TEST_F(Counters, OfDailyMissionsMayWaitForAMission)
{
    const auto source = authored(CounterType::Stealing, 3);
    EXPECT_TRUE(source->IsRequiredMissionCompleted());
    const auto mission = make<MissionNew>();
    source->RequiredMission.SetModel(mission);
    // The state is set on the player's copy, and that is where the template looks. ReadyToCollect
    // does not suffice yet.
    DB::Dynamic().Unique(*mission)->state.set(MissionStateNew::ReadyToCollect);
    EXPECT_FALSE(source->IsRequiredMissionCompleted());
    DB::Dynamic().Unique(*mission)->state.set(MissionStateNew::Completed);
    EXPECT_TRUE(source->IsRequiredMissionCompleted());
}
