/*
 * Holds the shipped game records to rules that tie them to each other: texts and assets they name
 * exist, missions can be done in some order, prices do not undercut one another, tenants keep
 * orderly hours. The fixture loads the static and template databases anew for each test and leaves
 * the dynamic one empty; the tests then read the records and compare them. Many checks carry a
 * record's name into the failure message, so that the entry can be found in the data.
 */
#include <gmock/gmock.h>

#include "Data/Items/Item.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/RegisterTypes.h"
#include "Data/Shops/Resource.h"
#include "Data/Shops/RuzuvOdaOffer.h"
#include "Data/Shops/Shop.h"
#include "Data/Skills/NumberRequirement.h"
#include "Data/Skills/Skill.h"
#include "Data/World/City.h"
#include "Data/World/HackingLevel.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Database/AssetReferences.h"
#include "Database/DB.h"
#include "Database/LocalizedThing.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/ui/styles.h"

#include <filesystem>
#include <set>

using namespace nightlatch;
using testing::IsEmpty;

namespace {

/// The records that the game is shipped with.
struct Content : testing::Test
{
    Content()
    {
        RegisterDataTypes(the<Types>());
        const Task<bool> loaded = DB::Initialize();
        // Nothing else drives the workers here, so the constructor drains them itself. It asks
        // again after each pass, because one pass need not complete the task.
        while (!loaded.isDone())
            the<Workers>().finish();
        // A constructor cannot use ASSERT, which returns a value-less return from the middle of a
        // function, so a failed load is only recorded and the test body still runs.
        EXPECT_TRUE(loaded.get());
        DB::Dynamic().InitializeEmpty();
    }

    /// A picture by its name, or any file by its address without the ending.
    static bool exists(const std::string& address)
    {
        // The address is taken relative to the shipped folder. For "sounds/tap" the folder
        // "sounds" is listed and a file whose name without its ending is "tap" counts, whatever
        // the ending is.
        const std::filesystem::path path = the<Folders>().shipped + '/' + address;
        if (the<Styles>().icons.contains(address))
            return true;
        // Listing a folder that is not there would throw, and an address into such a folder should
        // merely count as missing.
        if (std::filesystem::is_directory(path.parent_path()))
            for (const auto& file : std::filesystem::directory_iterator(path.parent_path()))
                if (file.path().stem() == path.filename())
                    return true;
        return false;
    }

    // As a member it is set up before the constructor's body first calls the<Types>(), and it
    // lives until the test is over.
    engine::Runtime runtime;
};

} // namespace

TEST_F(Content, NamesOnlyTextsAndAssetsThatExist)
{
    std::vector<std::string> missing;
    const std::vector<const ModelDatabase*> tables{&DB::Static(), &DB::Templates()};
    for (const ModelDatabase* table : tables)
        for (const ModelPtr<Model>& model : table->GetModels())
            visitValues(model.get(), FieldKind::Authored, [&](const Type& type, void* value) {
                if (type.kind != Kind::Record)
                    return;
                if (&type.record() == &classOf<LocalizedThing>()) {
                    const auto& text = *static_cast<const LocalizedThing*>(value);
                    // A text that is not found comes back as its own table and key, such as
                    // "Items.key_name", and that is how a gap is noticed. Empty references are
                    // allowed.
                    if (!text.IsEmpty() && text.GetLocalizedString() == text.table + '.' + text.key)
                        missing.push_back(model->name.get() + ": " + text.GetLocalizedString());
                } else if (type.record().view(idOf<AssetReference>())) {
                    const auto& asset = *static_cast<const AssetReference*>(value);
                    // A reference may be unset or lead to a remote picture with a URL; only what
                    // is left has to be among the icons or the shipped files.
                    if (asset.isSet() && RemoteSpriteRef(asset.guid).Url().empty() && !exists(asset.guid))
                        missing.push_back(model->name.get() + ": " + asset.guid);
                }
            });
    EXPECT_THAT(missing, IsEmpty());
}

TEST_F(Content, EveryMissionIsOfferedOnceTheOthersAreDone)
{
    auto missions = DB::Static().GetModels<MissionNew>();
    // Without a minimum, an empty table would pass all that follows.
    ASSERT_GE(missions.size(), 5u);
    for (const auto& mission : missions)
        EXPECT_THAT(mission->GetFlatObjectives(), testing::Not(IsEmpty())) << mission->name.get();

    // Each round takes away the missions that require none of those left. With B requiring A and C
    // requiring B, the rounds remove A, then B, then C. The copy in left stays unchanged while
    // missions shrinks, so the outcome of a round does not depend on the order of the records.
    for (auto left = missions; !left.empty(); left = missions) {
        const auto waits = [&](const ModelPtr<MissionNew>& mission) {
            return std::ranges::any_of(left, [&](const auto& other) { return mission->HasInRequired(*other); });
        };
        // Missions that require each other in a circle are never removed. The assertion then
        // leaves the test, where the loop would otherwise run forever.
        ASSERT_TRUE(std::erase_if(missions, std::not_fn(waits))) << left[0]->name.get() << " is never offered";
    }
}

TEST_F(Content, ANewGameHasWhatItTakes)
{
    const auto templates = DB::Templates().Get<PlayerTemplate>();
    // Asserted rather than expected, because the next line reads the first element.
    ASSERT_EQ(templates.size(), 1u);
    const PlayerTemplate& player = *templates[0];
    EXPECT_GT(player.initialPlayerCapacity.get(), 0);
    EXPECT_GT(player.initialCar.Model()->capacity.get(), 0);

    std::vector<ToolType> tools;
    for (const auto& item : player.initialItems.ModelsList())
        tools.push_back(item->baseModel.Model()->toolType.get());
    EXPECT_THAT(tools, testing::Contains(ToolType::Lockpick));
    // The set drops duplicates, so two entries with the same tool make it smaller than the list
    // and fail.
    EXPECT_EQ(std::set(tools.begin(), tools.end()).size(), tools.size()) << "each entry would be a stack of its own";
}

TEST_F(Content, EachLevelTakesMoreExperienceThanTheOneBefore)
{
    // The map sorts by Source, so the records may come in any order. A second record for the same
    // Source is not inserted and fails here.
    std::map<int, int> amounts;
    for (const auto& level : DB::Static().GetModels<NumberRequirement>())
        EXPECT_TRUE(amounts.emplace(level->Source.get(), level->Amount.get()).second) << level->name.get();
    int last = 0, level = 0;
    for (const auto& [source, amount] : amounts) {
        // Sources have to run 1, 2, 3 without a gap: after 1 and 2, a 4 would meet the expected 3.
        // Amounts have to grow strictly, and the first has to be above zero.
        EXPECT_EQ(source, ++level);
        EXPECT_GT(amount, last);
        last = amount;
    }
    EXPECT_EQ(level, 49); // nobody leaves the last one
}

TEST_F(Content, WhoCanLearnToHackFindsLocksOfThatLevel)
{
    std::set<int> levels;
    for (const auto& level : DB::Static().GetModels<HackingLevel>())
        EXPECT_TRUE(levels.insert(level->Level).second) << level->name.get();
    for (const auto& skill : DB::Templates().Get<SkillTemplate>())
        EXPECT_TRUE(skill->Category() != SkillCategory::Hacking || levels.contains(skill->startLevel))
            << skill->SkillName();
}

TEST_F(Content, WhateverCanBeTakenHasALookAndAName)
{
    const int capacity = DB::Templates().Get<PlayerTemplate>()[0]->initialPlayerCapacity.get();
    for (const auto& item : DB::Static().GetModels<Item>()) {
        // Adds the item's name to every failure until the end of this round.
        SCOPED_TRACE(item->name.get());
        EXPECT_TRUE(item->prefab.isSet());
        EXPECT_TRUE(item->icon.isSet());
        EXPECT_TRUE(the<Styles>().icons.contains(item->emoticon.get()));
        EXPECT_FALSE(item->displayName.IsEmpty());
        EXPECT_FALSE(item->localizedDescription.IsEmpty());
        EXPECT_TRUE(item->type.get() != ItemType::PickableTiny || item->defaultWeight <= capacity)
            << "fits into no bag";
    }
}

TEST_F(Content, RequestsPayBetterThanThePawnShop)
{
    std::map<const Item*, int> pawnShop;
    for (const auto& item : DB::Templates().Get<ItemTemplate>()) {
        // Several templates can share a base item, so the highest upper price is kept for each. A
        // new entry starts at 0, and the conversion to int drops fractions.
        int& most = pawnShop[item->baseModel.Model().get()];
        most = std::max(most, int(item->priceRange.get().y));
    }
    for (const auto& request : DB::Templates().Get<RuzuvOdaOfferTemplate>())
        EXPECT_GT(request->SellPrice()->amount, pawnShop[request->TargetItem().get()]) << request->name.get();
}

TEST_F(Content, OneThingHasOnePriceOnTheMarket)
{
    // Filled first by the lasting requests and then by the goods of both shops. An insert that
    // finds the item already there means a second price for it.
    std::set<const Item*> wanted;
    std::vector<ModelPtr<RuzuvOdaOfferTemplate>> specials; // for some days
    for (const auto& request : DB::Templates().Get<RuzuvOdaOfferTemplate>())
        if (request->OfferType() == RuzuvOdaOfferType::Special)
            specials.push_back(request);
        else
            EXPECT_TRUE(wanted.insert(request->TargetItem().get()).second) << request->name.get();
    for (const char* const shop : {"RuzuvOda", "RuzuvOdaTutorial"})
        for (const auto& goods : Shop::ItemsOf(shop, "no market"))
            EXPECT_TRUE(wanted.insert(goods->Item().get()).second) << goods->name.get();

    // In order of their end, the offers for one item can be checked against just the one before.
    std::ranges::sort(specials, {}, [](const auto& request) { return request->FinishDate; });
    std::map<const Item*, DateTime> wantedUntil;
    for (const auto& request : specials) {
        EXPECT_FALSE(wanted.contains(request->TargetItem().get())) << request->name.get();
        DateTime& last = wantedUntil[request->TargetItem().get()];
        // The start is the end less the duration. An offer that ends on day 10 and lasts 3 days
        // starts on day 7: one before it may end on day 7, but not on day 8.
        EXPECT_GE(request->FinishDate - request->OfferDuration, last) << request->name.get();
        last = request->FinishDate;
    }
}

TEST_F(Content, EverybodyIsAtHomeAtTimesAndNobodyAtOthers)
{
    for (const auto& house : DB::Static().GetModels<House>()) {
        SCOPED_TRACE(house->name.get());
        EXPECT_TRUE(house->city.Model());
        // Starts with all 1440 minutes of a day and loses one for each minute in which at least
        // one tenant is in. The 60 that must remain need not be in one piece.
        int minutesAlone = 24 * 60;
        for (int minute = 0; minute < 24 * 60; ++minute) {
            const DateTime now = DateTime() + TimeSpan::minutes(minute);
            const auto isHome = [&](const ModelPtr<NPC>& tenant) {
                return tenant->availabilityHours.Check(now).contains;
            };
            minutesAlone -= std::ranges::any_of(house->tenants.ModelsList(), isHome);
        }
        EXPECT_GE(minutesAlone, 60);
        for (const auto& tenant : house->tenants.ModelsList()) {
            EXPECT_FALSE(tenant->housePaths.get().empty());
            // Starting from zero, each span has to begin no earlier than the last one ended and to
            // end after its own start. Spans are therefore sorted and do not overlap, and one from
            // 22:00 to 06:00 would have to be given as two.
            TimeSpan last;
            for (const DayHours::Span& span : tenant->availabilityHours.spans) {
                EXPECT_GE(span.start.TS(), last) << tenant->name.get() << ": " << shortOf(tenant->availabilityHours);
                EXPECT_GT(span.end.TS(), span.start.TS()) << tenant->name.get();
                last = span.end.TS();
            }
            // Still zero if there were no spans, so a tenant without hours fails.
            EXPECT_GT(last, TimeSpan()) << tenant->name.get();
        }
    }
}
