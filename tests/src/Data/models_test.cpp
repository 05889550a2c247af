/*
 * Checks the models themselves, first all registered types together and then single ones with
 * logic of their own. The general test creates a model of each type, compares its described fields
 * with its size and sends it through files and back. The others cover items and groups, spawn
 * points, the city, residents, doors, traps, noises, intel and the player. Several of them take an
 * observable value once and then change the model, since the value has to follow. A fixture of its
 * own gives the player tests a fresh player.
 */
#include "TestData.h"

#include "Data/Intel/Intel.h"
#include "Data/Items/Item.h"
#include "Data/Items/ItemGroup.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/GameOverride.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Skills/Skill.h"
#include "Data/World/AudioModel.h"
#include "Data/World/City.h"
#include "Data/World/NPC.h"
#include "Data/World/Noise.h"
#include "Data/World/Openable.h"
#include "Data/World/Trap.h"
#include "Database/ObjectStream.h"
#include "engine/core/content.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Bytes of a model that no field accounts for: somebody forgot to describe a member, or to call the base.
std::size_t forgottenBytes(const Class& type)
{
    // Maps the start of each known stretch of bytes to its end. Model comes first, and the empty
    // stretch at the full size makes a gap behind the last field show up too.
    std::map<std::size_t, std::size_t> ends{{0, sizeof(Model)}, {type.size, type.size}};
    // The template interface is a second base class with bytes of its own that no field describes,
    // so it is entered by its offset.
    if (const SeenAs* view = type.view(idOf<ITemplate>()))
        ends[view->offset] = view->offset + sizeof(ITemplate);
    // Computed fields are left out, as they say nothing about stored bytes. Where a stretch
    // already starts at the same offset, the longer one wins.
    for (const Field& field : type.fields)
        if (!field.compute)
            ends[field.offset] = std::max(ends[field.offset], field.offset + field.type->size);

    std::size_t forgotten = 0, end = 0;
    for (const auto& [start, nextEnd] : ends) {
        // With pointers aligned to 8, a known end at 40 and a next start at 48 count as 8
        // forgotten bytes, while a start at 44 passes as padding.
        if (start >= end + alignof(void*)) // less is padding
            forgotten += start - end;
        // Stretches may lie inside earlier ones, as the fields of Model do, so the end may not
        // move back.
        end = std::max(end, nextEnd);
    }
    return forgotten;
}

} // namespace

TEST_F(Data, EveryModelDescribesAllItsMembersAndComesBackFromItsFiles)
{
    std::vector<ModelPtr<Model>> models;
    // The types come from the registry, so a new model is covered as soon as it is registered.
    for (const Class* type : types.allOf<Model>()) {
        EXPECT_EQ(forgottenBytes(*type), 0u) << type->name;
        models.push_back(Model::Create(*type));
    }
    // Without this, an empty registry would let the whole test pass without checking anything.
    EXPECT_GT(models.size(), 20u);

    // Authored and saved fields are written separately. The models must come back in the same
    // number and order, and their fields are compared as written, because the objects themselves
    // are new.
    for (const FieldKind kind : {FieldKind::Authored, FieldKind::Saved}) {
        const auto again = ReadModels(WriteModels(models, kind), kind);
        ASSERT_EQ(again.size(), models.size());
        for (std::size_t i = 0; i < models.size(); ++i) {
            EXPECT_EQ(again[i]->GetClass().name, models[i]->GetClass().name);
            EXPECT_EQ(writeFields(again[i].get(), kind), writeFields(models[i].get(), kind))
                << models[i]->GetClass().name;
        }
    }
    EXPECT_THAT(log, IsEmpty());
}

// --------------------------------------------------------------------------------------------------------- items

TEST_F(Data, ItemsBelongToTheGroupsOfTheirKind)
{
    const auto vase = make<Item>("vase"), radio = make<Item>("radio");
    const auto electronics = make<ItemGroup>("electronics");
    electronics->Items = makeList<ModelReference<Item>>({ModelReference<Item>(radio)});
    // A group whose list was never set must be passed over and not break the search.
    make<ItemGroup>("no list");

    // The group lists the authored radio, yet it must be found for the player's instance of it.
    EXPECT_THAT(ItemExtensions::GetGroups(*DB::Dynamic().Instantiate(*radio)), ElementsAre(electronics));
    EXPECT_THAT(ItemExtensions::GetGroups(*DB::Dynamic().Instantiate(*vase)), IsEmpty());
}

TEST_F(Data, ASpawnPointFindsItsPossibleItemsOnce)
{
    const auto cheapVase = make<ItemTemplate>(), dearVase = make<ItemTemplate>();
    const auto choice = [&](const ModelPtr<ItemTemplate>& item) {
        const auto chance = make<ItemChance>();
        chance->itemTemplate = TemplateReference<ItemTemplate>(item);
        return ModelReference<ItemChance>(chance);
    };
    const auto shelf = make<ItemSpawnInfo>();
    // The dear vase is offered twice and stays in the result twice, in the order of the list, so
    // duplicates keep their weight.
    shelf->possibilities =
        makeList<ModelReference<ItemChance>>({choice(dearVase), choice(cheapVase), choice(dearVase)});
    const auto& items = shelf->GetPossibleItems();
    ASSERT_EQ(items.size(), 3u);
    EXPECT_EQ(items[0].Model(), dearVase);
    EXPECT_EQ(items[1].Model(), cheapVase);
    EXPECT_EQ(items[2].Model(), dearVase);
    // The result is worked out at the first call and kept. With the source gone, the same list at
    // the same address must come back.
    shelf->possibilities = nullptr;
    EXPECT_EQ(&shelf->GetPossibleItems(), &items);
}

// --------------------------------------------------------------------------------------------------------- world

TEST_F(Data, TheCityRemembersThePlayer)
{
    const auto city = make<City>();
    // Taken once, before any change; it has to follow the fame that is set later.
    const auto rank = city->fameRank();
    const auto rankAt = [&](int fame) {
        city->fame.set(fame);
        return rank.get();
    };
    // Pins both borders: 33 is still unknown and 34 suspicious, 66 still suspicious and 67 wanted.
    EXPECT_EQ(rankAt(33), FameRank::Unknown);
    EXPECT_EQ(rankAt(34), FameRank::Suspicious);
    EXPECT_EQ(rankAt(66), FameRank::Suspicious);
    EXPECT_EQ(rankAt(67), FameRank::Wanted);
    city->fame.set(50);
    EXPECT_EQ(city->fameLevel().get(), 0.5f);
}

TEST_F(Data, ResidentsWalkAnyOfTheirPaths)
{
    const auto npc = make<NPC>();
    EXPECT_EQ(npc->GetRandomHousePath(), "");
    npc->housePaths.set("kitchen");
    EXPECT_EQ(npc->GetRandomHousePath(), "kitchen");
    // Split at commas and nowhere else, with nothing trimmed or dropped: this gives "kitchen", an
    // empty path and " bed" with its space.
    npc->housePaths.set("kitchen,, bed");
    std::map<std::string, int> walked;
    // About 100 draws fall to each of the three paths, so more than 60 leaves a wide margin for
    // chance. The map sorts its keys, which puts the empty path first.
    for (int i = 0; i < 300; ++i)
        ++walked[npc->GetRandomHousePath()];
    EXPECT_THAT(walked, ElementsAre(testing::Pair("", testing::Gt(60)), testing::Pair(" bed", testing::Gt(60)),
                                    testing::Pair("kitchen", testing::Gt(60))));
}

TEST_F(Data, ADoorStartsAsItWasAuthored)
{
    const auto door = make<Openable>();
    // These two are the authored values. Reset copies them to isLocked and canSeeThrough, which
    // are what changes during play.
    door->locked = door->seeThrough = true;
    door->isOpened.set(true);
    // Survives the reset, unlike isOpened.
    door->npcOpenedAlerted.set(true);
    door->Reset();
    EXPECT_TRUE(door->isLocked.get() && door->canSeeThrough.get() && door->npcOpenedAlerted.get());
    EXPECT_FALSE(door->isOpened.get() || door->isBroken.get() || door->isDisabled.get() || door->allowBreak.get());
}

TEST_F(Data, ATrapIsDisarmedWhileItsLockIsOpen)
{
    const auto trap = make<Trap>();
    // A trap without a lock counts as armed, not as disarmed.
    EXPECT_FALSE(trap->IsDisarmed().get());
    const auto lock = make<Openable>();
    // A new Openable is not locked, so the trap is disarmed at once. The value taken below must
    // then follow the lock when it is locked.
    trap->DisarmOpenable.SetModel(lock);
    const auto isDisarmed = trap->IsDisarmed();
    EXPECT_TRUE(isDisarmed.get());
    lock->isLocked.set(true);
    EXPECT_FALSE(isDisarmed.get());
}

TEST_F(Data, ANoisePlaysOneOfItsSounds)
{
    const auto noise = make<Noise>();
    EXPECT_FALSE(noise->GetSFX());
    // An empty list must give no sound, just like a list that was never set; drawing from it would
    // have nothing to choose.
    noise->sfxList = makeList<ModelReference<AudioModel>>({});
    EXPECT_FALSE(noise->GetSFX());
    const auto creak = make<AudioModel>("creak");
    // With a single sound in the list the random choice is certain.
    noise->sfxList = makeList<ModelReference<AudioModel>>({ModelReference<AudioModel>(creak)});
    EXPECT_EQ(noise->GetSFX(), creak);
}

// --------------------------------------------------------------------------------------------------------- intel

TEST_F(Data, IntelLeadsToItsUpgradeAndItsPlace)
{
    const auto map = make<Intel>("map"), safe = make<Intel>("safe"), camera = make<Intel>("camera");
    // Both need the map, so both could be its upgrade; the safe was made first and wins.
    safe->requiredIntel.SetModel(map);
    camera->requiredIntel.SetModel(map);
    const auto desk = make<ItemSpawnInfo>("desk"), shelf = make<ItemSpawnInfo>("shelf"),
               wall = make<ItemSpawnInfo>("wall");
    // The map is tied to its place by the place itself, while the safe has overrides as well, and
    // those count before the shelf that points to it.
    wall->intel.SetModel(map);
    shelf->intel.SetModel(safe);
    const auto move = [&](const ModelPtr<ItemSpawnInfo>& to) {
        const auto change = make<GameOverrideTemplate>();
        change->OverrideSpawnInfo.SetModel(to);
        return TemplateReference<GameOverrideTemplate>(change);
    };
    // The last entry has no place and is passed over, so the desk before it is the answer.
    safe->overrides = makeList<TemplateReference<GameOverrideTemplate>>({move(shelf), move(desk), move(nullptr)});

    // The upgrade must be found from the player's copy as well as from the authored intel.
    const auto bought = DB::Dynamic().Unique(*map);
    EXPECT_EQ(bought->GetUpgradeIntel(), safe) << "the first in the table";
    EXPECT_EQ(map->GetUpgradeIntel(), safe);
    EXPECT_FALSE(safe->GetUpgradeIntel());
    EXPECT_EQ(bought->GetRelatedItemSpawnInfo(), wall);
    EXPECT_EQ(safe->GetRelatedItemSpawnInfo(), desk) << "the last place of its overrides";
    EXPECT_FALSE(camera->GetRelatedItemSpawnInfo());
}

// -------------------------------------------------------------------------------------------------------- player

struct ThePlayer : Data
{
    ModelPtr<Item> own(const PropertyList<ModelReference<Item>>& list, const ModelPtr<Item>& kind, int count)
    {
        const auto item = DB::Dynamic().Instantiate(*kind);
        item->count.set(count);
        list.add(ModelReference<Item>(item));
        return item;
    }

    // The skill starts as a temporal instance; whether it is kept or merely raises one already
    // learned is up to LearnSkill.
    ModelPtr<Skill> learn(const ModelPtr<Skill>& kind, int level)
    {
        const auto skill = DB::Dynamic().InstantiateTemporal(*kind);
        skill->level.set(level);
        player->LearnSkill(skill);
        return skill;
    }

    // Initialised after the base class Data has been constructed, so each test begins with a new
    // player.
    const ModelPtr<Player> player = DB::Dynamic().Instantiate(*make<Player>());
};

TEST_F(ThePlayer, FindsAndUsesHisItems)
{
    const auto lockpick = make<Item>("lockpick"), drink = make<Item>("drink");
    const auto locker = own(player->safeItems, lockpick, 3);
    const auto bag = own(player->inventoryItems, lockpick, 2);
    own(player->inventoryItems, drink, 0);
    // The reference leads to no item and must be skipped, so three items are found although four
    // entries exist.
    player->inventoryItems.add(ModelReference<Item>("PPPPPPPPPPPPPPPPPPPPPA")); // that is no more
    EXPECT_EQ(player->AllItems().size(), 3u);

    player->car.SetModel(DB::Dynamic().Instantiate(*make<Car>()));
    // The trunk comes before everything he carries, even with a count of 0.
    const auto trunk = own(player->Car()->trunkItems, lockpick, 0);
    EXPECT_EQ(player->AllItems().front(), trunk);

    // The order is trunk, bag, locker. The trunk holds 0 lockpicks, so the bag is the first with
    // any.
    EXPECT_EQ(player->GetItem(*lockpick), bag) << "the first that is not empty";
    EXPECT_FALSE(player->GetItem(*drink));
    // The count on the asked item says how many are wanted. Zero still means at least one, so the
    // empty drink does not pass; he owns 0 + 2 + 3 = 5 lockpicks, so six are too many.
    lockpick->count.set(0);
    EXPECT_TRUE(player->HasItem(*lockpick));
    EXPECT_FALSE(player->HasItem(*drink)) << "one at least";
    lockpick->count.set(6);
    EXPECT_FALSE(player->HasItem(*lockpick));

    // Taking nothing returns the first item of that kind, here the empty one in the trunk, though
    // the locker's was passed in.
    EXPECT_EQ(player->RemoveItem(*locker, 0), trunk);
    // Takes 0 from the trunk, 2 from the bag and 2 from the locker, which keeps 1. The item it
    // took from last is returned.
    EXPECT_EQ(player->RemoveItem(*lockpick, 4), locker);
    EXPECT_EQ(bag->count.get(), 0);
    EXPECT_EQ(locker->count.get(), 1);
    // One is left and two are wanted: the one is still taken, and the null result says that it was
    // not enough.
    EXPECT_FALSE(player->RemoveItem(*lockpick, 2));
    EXPECT_EQ(locker->count.get(), 0);
}

TEST_F(ThePlayer, LearnsSkillsLevelByLevel)
{
    const auto lockpicking = make<Skill>(), hacking = make<Skill>();
    hacking->category.set(SkillCategory::Hacking);
    EXPECT_EQ(player->GetSkillLevel(SkillCategory::Burglary), 0);

    const auto learned = learn(lockpicking, 1);
    // Counted after the first skill was learned, so that the second may not leave a model behind.
    const std::size_t models = DB::Dynamic().GetModels().size();
    // The same kind again adds no second skill but raises the learned one from 1 to 3.
    learn(lockpicking, 3);
    EXPECT_THAT(player->Skills(), ElementsAre(learned));
    // Learning turned the temporal instance into a lasting one.
    EXPECT_FALSE(learned->isTemporal);
    EXPECT_EQ(player->GetSkillLevel(SkillCategory::Burglary), 3);
    EXPECT_EQ(DB::Dynamic().GetModels().size(), models) << "nothing is left of the second one";

    const auto level = make<SkillTemplate>();
    level->baseModel.SetModel(lockpicking);
    // Asked with a template, the level counts: 3 is reached, 4 is not. Asked with the kind of
    // skill, having it at all is enough.
    level->startLevel = 3;
    EXPECT_TRUE(player->HasSkill(*level));
    level->startLevel = 4;
    EXPECT_FALSE(player->HasSkill(*level));
    EXPECT_TRUE(player->HasSkill(*lockpicking));
    EXPECT_FALSE(player->HasSkill(*hacking));

    // An instance that is already lasting is refused before the list of skills changes.
    EXPECT_THROW(player->LearnSkill(DB::Dynamic().Instantiate(*hacking)), std::logic_error);
    EXPECT_EQ(player->skills.size(), 1u);
}

TEST_F(ThePlayer, LooksAroundAsFastAsHeLikes)
{
    // The setting is held between 0 and 1 and stretched over 0.3 to 1.7, so 0.5 gives 0.3 + 0.5 *
    // 1.4 = 1.0, while -1 and 2 give the same as 0 and 1.
    for (const auto& [sensitivity, expected] :
         {std::pair{-1.f, 0.3f}, {0.f, 0.3f}, {0.5f, 1.f}, {1.f, 1.7f}, {2.f, 1.7f}}) {
        player->cameraSensitivity.set(sensitivity);
        EXPECT_FLOAT_EQ(player->CalcCameraGSensitivityGlobalMultiplier(), expected);
    }
}
