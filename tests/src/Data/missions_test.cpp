/*
 * Checks missions and their objectives: which objectives a mission has, what is saved and reset,
 * when a group can be paid, and how objectives affect doors, places and the sale of items.
 * Authored models describe the content, while progress is kept on the player's copies that the
 * dynamic database returns for them. The tests therefore build with authored models but set and
 * read states through the copies. A new game or a restart replaces those copies, so they have to
 * be fetched again afterwards.
 */
#include "TestData.h"

#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/GameOverride.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Missions/MissionTag.h"
#include "Data/Player/Player.h"
#include "Data/World/Openable.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Missions : Data
{
    ModelPtr<MissionObjective> objective(const char* name, ObjectiveType type = ObjectiveType::Steal)
    {
        const auto made = make<MissionObjective>(name);
        made->type.set(type);
        return made;
    }

    // The lists of a group hold references and not pointers, hence the conversion first.
    ModelPtr<MissionObjectiveGroup> group(const std::vector<ModelPtr<MissionObjective>>& objectives)
    {
        std::vector<ModelReference<MissionObjective>> references(objectives.begin(), objectives.end());
        const auto made = make<MissionObjectiveGroup>();
        made->objectives = makeList(references);
        return made;
    }

    /// The player's copy.
    static MissionObjective& mine(const ModelPtr<MissionObjective>& authored)
    {
        // Asking again for the same authored objective gives the same copy, so a state set through
        // one call is seen through the next.
        return *DB::Dynamic().Unique(*authored);
    }
};

} // namespace

TEST_F(Missions, KnowTheObjectivesOfAllTheirGroupsInEveryGame)
{
    const auto vase = objective("vase"), radio = objective("radio"), quiet = objective("quiet");
    const auto mission = make<MissionNew>("The vase");
    mission->mainObjectives = ModelReference<MissionObjectiveGroup>(group({vase, quiet}));
    // Asked once before the secondary groups are added. The later calls must notice them, so the
    // first answer may not be kept for good.
    EXPECT_THAT(mission->GetFlatObjectives(), ElementsAre(&mine(vase), &mine(quiet)));
    // The second reference leads to no model. Its group is skipped, and the objectives of the
    // others still come in order, the main ones first.
    mission->secondaryObjectiveGroups = makeList<ModelReference<MissionObjectiveGroup>>(
        {ModelReference<MissionObjectiveGroup>(group({radio})), ModelReference<MissionObjectiveGroup>("withdrawn")});

    for (int game = 0; game < 2; ++game) {
        const auto objectives = mission->GetFlatObjectives();
        EXPECT_THAT(objectives, ElementsAre(&mine(vase), &mine(quiet), &mine(radio)));
        // The player's copy of the mission must give the same objectives as the authored one.
        EXPECT_THAT(DB::Dynamic().Unique(*mission)->GetFlatObjectives(), testing::ContainerEq(objectives));
        // Begins a new game and drops the copies. The next round must return the new ones, and a
        // list remembered from the old game would fail there.
        DB::Dynamic().InitializeEmpty();
    }
    // Emptied so that the one entry expected below can come only from the mission without
    // objectives, which is named in it.
    log.clear();
    EXPECT_THAT(make<MissionNew>("Nothing to do")->GetFlatObjectives(), IsEmpty());
    EXPECT_THAT(log, ElementsAre(testing::HasSubstr("Nothing to do")));
}

TEST_F(Missions, KeepTheirProgressUntilTheyStartAnew)
{
    const auto radios = objective("radios");
    const auto authored = make<MissionNew>();
    authored->mainObjectives = ModelReference<MissionObjectiveGroup>(group({radios}));
    auto mission = DB::Dynamic().Unique(*authored);
    mission->state.set(MissionStateNew::Active);
    mission->completionCount.set(2);
    mission->lockedSpawnpoints.add({1, 2, 3});
    mine(radios).accumulator.set(1);
    mine(radios).state.set(ObjectiveState::Completed);
    // The item is instantiated in the dynamic database, so it is saved too and the reference still
    // finds it after the restart.
    mine(radios).items.add(ModelReference<Item>(DB::Dynamic().Instantiate(*make<Item>())));

    restart();
    // The pointer from before the restart belongs to the old game, so the copy is fetched again.
    mission = DB::Dynamic().Unique(*authored);
    EXPECT_THAT(mission->lockedSpawnpoints, ElementsAre(Vec3i{1, 2, 3}));
    EXPECT_TRUE(mine(radios).items[0].Model());
    EXPECT_EQ(mine(radios).accumulator.get(), 1);

    // Reset clears what one attempt has gathered, in the mission and in its objectives. The
    // mission's own state and how often it was completed are no part of that and stay.
    mission->Reset();
    EXPECT_TRUE(mission->lockedSpawnpoints.isEmpty());
    EXPECT_TRUE(mine(radios).items.isEmpty());
    EXPECT_EQ(mine(radios).accumulator.get(), 0);
    EXPECT_EQ(mine(radios).state.get(), ObjectiveState::InProgress);
    EXPECT_EQ(mission->state.get(), MissionStateNew::Active);
    EXPECT_EQ(mission->completionCount.get(), 2);
}

TEST_F(Missions, ArePaidWhenAllIsDoneThatCanBeDone)
{
    using enum ObjectiveState;
    // The first objective is always completed, so the tested one decides. Things to be done must
    // be completed, while not being seen and entering the house do not hold up the payment while
    // in progress. Not being seen can fail, and then the group has failed and is not ready.
    const struct
    {
        ObjectiveType type;
        ObjectiveState state;
        bool isReady, isFailed;
    } cases[] = {
        {ObjectiveType::Steal, InProgress, false, false},
        {ObjectiveType::ReplaceItem, InProgress, false, false},
        {ObjectiveType::Custom, InProgress, false, false},
        {ObjectiveType::Steal, Completed, true, false},
        {ObjectiveType::DontGetSeen, InProgress, true, false},
        {ObjectiveType::INTERNAL_EnterHouse, InProgress, true, false},
        {ObjectiveType::DontGetSeen, Failed, false, true},
    };
    for (const auto& [type, state, isReady, isFailed] : cases) {
        const auto done = objective("done"), tested = objective("tested", type);
        const auto both = group({done, tested});
        mine(done).state.set(Completed);
        mine(tested).state.set(state);
        EXPECT_EQ(both->IsReadyToCollect(), isReady) << textOf(type) << ' ' << textOf(state);
        EXPECT_EQ(both->IsFailed(), isFailed) << textOf(type) << ' ' << textOf(state);
    }
    // A group without objectives has nothing open and counts as ready.
    EXPECT_TRUE(make<MissionObjectiveGroup>()->IsReadyToCollect()) << "nothing to do";
}

TEST_F(Missions, WantThingsThatAreNotForSale)
{
    const auto picture = make<Item>("picture");
    const auto swap = objective("swap", ObjectiveType::ReplaceItem), steal = objective("steal");
    const auto job = make<MissionNew>("The copy");
    job->mainObjectives = ModelReference<MissionObjectiveGroup>(group({swap, steal}));
    const auto player = DB::Dynamic().Instantiate(*make<Player>());
    // The mission has to be the player's copy, since it is the player's own progress that reserves
    // items.
    player->currentMissionNew.SetModel(DB::Dynamic().Unique(*job));
    // Adds one more picture to the inventory, a separate item of the same kind with a count of
    // one.
    const auto own = [&] {
        const auto item = DB::Dynamic().Instantiate(*picture);
        item->count.set(1);
        player->inventoryItems.add(ModelReference<Item>(item));
        return item;
    };
    for (const auto& objective : {swap, steal}) { // one to bring, one to hand in
        // The new picture is in the inventory and in the objective's items at once. In the second
        // round he owns two pictures, both spoken for, so there is still none to sell.
        mine(objective).items.add(ModelReference<Item>(own()));
        EXPECT_FALSE(player->GetItemToSell(*picture));
    }
    // The third picture belongs to no objective. It stands last in the inventory, so the two
    // reserved ones before it must be passed over.
    const auto his = own();
    EXPECT_EQ(player->GetItemToSell(*picture), his);
}

TEST_F(Missions, OverridesPutDoorsAndPlacesFirst)
{
    const auto doors = make<GameOverride>(), places = make<GameOverride>();
    // The flags on the base model say what an override of this kind changes: one kind stands for
    // doors, the other for places.
    doors->OverrideOpenable = places->OverrideSpawnPoint = true;
    const auto change = [&](const ModelPtr<GameOverride>& kind, const char* name, int order) {
        const auto made = make<GameOverrideTemplate>();
        made->baseModel.SetModel(kind);
        made->OverrideOrder = order;
        // Both a door and a place are set, whatever the kind. The flags alone must decide which
        // one counts, so the shelf may not show up among the doors despite its order of 9.
        made->OverrideOpenable.SetModel(make<Openable>(name));
        made->OverrideSpawnInfo.SetModel(make<ItemSpawnInfo>(name));
        return TemplateReference<GameOverrideTemplate>(made);
    };
    const auto names = [](const auto& models) {
        std::vector<std::string> names;
        for (const auto& model : models)
            names.push_back(model->name.get());
        return names;
    };

    const auto steal = objective("steal");
    // Higher orders come first and equal ones keep the order of the list: 1, 5, 5 becomes high,
    // high too, low. The authored doors follow after all overrides.
    steal->overrides = makeList<TemplateReference<GameOverrideTemplate>>(
        {change(doors, "low", 1), change(places, "shelf", 9), change(doors, "high", 5), change(doors, "high too", 5)});
    EXPECT_THAT(names(steal->Openables()), ElementsAre("high", "high too", "low")) << "no authored ones yet";
    steal->openables = makeList<ModelReference<Openable>>({ModelReference<Openable>(make<Openable>("authored"))});
    EXPECT_THAT(names(steal->Openables()), ElementsAre("high", "high too", "low", "authored"));
    EXPECT_THAT(names(steal->SpawnPoints()), ElementsAre("shelf"));
}

TEST_F(Missions, AreFoundByWhatTheyRequireAndByTag)
{
    const auto first = make<MissionNew>("first"), second = make<MissionNew>("second");
    second->requiredMissions = makeList<ModelReference<MissionNew>>({ModelReference<MissionNew>(first)});
    EXPECT_TRUE(second->HasInRequired(*first));
    // The requirement names the authored mission, but the player's copy of it must be recognised
    // as well.
    EXPECT_TRUE(second->HasInRequired(*DB::Dynamic().Unique(*first)));
    EXPECT_FALSE(second->HasInRequired(*second));
    EXPECT_FALSE(first->HasInRequired(*second));

    const auto locks = make<MissionTag>("locks"), computers = make<MissionTag>("computers");
    second->tags = makeList<ModelReference<MissionTag>>({ModelReference<MissionTag>(locks)});
    EXPECT_TRUE(second->HasTag(*locks));
    EXPECT_FALSE(second->HasTag(*computers));
}
