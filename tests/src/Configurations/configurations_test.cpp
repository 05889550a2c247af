/*
 * Loads the shipped configurations and tables to check that what they name exists, then tries the
 * rules built on them: volumes, day and night, prices and rewards, weights, quality levels and
 * gradients. The fixture registers the types and collects log entries; get hands out a
 * configuration by its class, and loadTables must run before a test looks up shipped models.
 * Several tests overwrite fields of a configuration first, so that their numbers do not depend on
 * the shipped files.
 */
#include "Architecture/States/GameException.h"
#include "Configurations/AudioConfiguration.h"
#include "Configurations/Constants.h"
#include "Configurations/DayCycleConfiguration.h"
#include "Configurations/ItemsConfiguration.h"
#include "Configurations/MinimapConfiguration.h"
#include "Configurations/MissionConfiguration.h"
#include "Configurations/ModelEx.h"
#include "Configurations/QualityPlatformSettingsConfiguration.h"
#include "Configurations/RegisterTypes.h"
#include "Data/Items/Item.h"
#include "Data/RegisterTypes.h"
#include "Data/Shops/Resource.h"
#include "Data/Shops/Reward.h"
#include "Database/DB.h"
#include "engine/core/formats.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/ui/styles.h"

#include <filesystem>
#include <gmock/gmock.h>

using namespace nightlatch;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct Configurations : testing::Test
{
    Configurations()
    {
        the<Log>().shown = LogLevel(3);
        the<Log>().written.connect(owner, [this](const LogEntry& entry) { log.push_back(entry.text); });
        the<Styles>(); // names of colours
        RegisterDataTypes(the<Types>());
        RegisterConfigurations(the<Types>());
    }

    template <class T>
    static T& get()
    {
        return AbstractGameConfiguration::GetInstance<T>();
    }
    static void loadTables()
    {
        // Keeps calling finish until the task reports that it is done. A failed ASSERT_TRUE leaves
        // only this function, not the test that called it. The player's table is then set up
        // empty.
        const Task<bool> loaded = DB::Initialize();
        while (!loaded.isDone())
            the<Workers>().finish();
        ASSERT_TRUE(loaded.get());
        DB::Dynamic().InitializeEmpty();
    }

    /// A picture by its name, a film by its folder, or any file by its address without the ending.
    static bool exists(const std::string& address)
    {
        const std::string path = the<Folders>().shipped + '/' + address;
        // A film counts as present when its folder holds 01.jpg; its other pictures are not looked
        // for.
        return the<Styles>().icons.contains(address) || fileExists(path + ".json") || fileExists(path + "/01.jpg");
    }

    engine::Runtime runtime;
    Owner owner;
    std::vector<std::string> log;
};

} // namespace

TEST_F(Configurations, NameOnlyWhatExists)
{
    const auto classes = the<Types>().allOf<AbstractGameConfiguration>();
    // Has to be raised or lowered when a configuration class is added or removed.
    EXPECT_EQ(classes.size(), 22u);
    std::vector<std::string> wrong;
    // The name of each JSON file without its five letters of ending must be that of a registered
    // type, so a misspelt or left over file is reported.
    for (const std::string& file : filesIn(the<Folders>().shipped + "/configurations"))
        if (file.ends_with(".json") && !the<Types>().find(file.substr(0, file.size() - 5)))
            wrong.push_back(file);
    for (const Class* type : classes)
        AbstractGameConfiguration::GetInstance(*type); // as at the start of the game, before there are models
    loadTables();
    // Goes through the authored values of every configuration. A reference is wrong if it has an
    // id but finds no model, a text if it comes out as its own table and key, and an asset if its
    // address is set but nothing is there. Empty references are allowed.
    for (const Class* type : classes)
        visitValues(Described(&AbstractGameConfiguration::GetInstance(*type)), FieldKind::Authored,
                    [&](const Type& value, void* at) {
                        if (value.kind == Kind::Reference) {
                            const auto& model = *static_cast<const IModelReference*>(at);
                            if (!model.Id().empty() && !model.DefaultModel())
                                wrong.push_back(type->name + ": a model");
                        } else if (value.kind == Kind::Record && &value.record() == &classOf<LocalizedThing>()) {
                            const auto& text = *static_cast<const LocalizedThing*>(at);
                            if (text.GetLocalizedString() == text.table + '.' + text.key)
                                wrong.push_back(type->name + ": " + text.GetLocalizedString());
                        } else if (value.kind == Kind::Record && value.record().view(idOf<AssetReference>())) {
                            const auto& asset = *static_cast<const AssetReference*>(at);
                            if (asset.isSet() && !exists(asset.guid))
                                wrong.push_back(type->name + ": " + asset.guid);
                        }
                    });
    EXPECT_THAT(wrong, IsEmpty());
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(Configurations, VolumesAreWhatThePlayerHears)
{
    const auto& audio = get<AudioConfiguration>();
    const auto& music = audio.GetChannel(AudioChannel::Music);
    // Values outside 0 to 1 are clamped: -1 is heard as 0 and 2 as 1. The first pair is spelled
    // out because it gives the list its type; the braced ones convert to it.
    for (const auto& [set, heard] : {std::pair(0.5f, 0.5f), {1.f, 1.f}, {0.f, 0.f}, {-1.f, 0.f}, {2.f, 1.f}}) {
        music.SetVolume(set);
        EXPECT_NEAR(music.GetVolume(), heard, 1e-4f) << set;
    }
    music.SetVolume(0);
    // Silence is the lower end of the attenuation range, not the number 0.
    EXPECT_EQ(the<Audio>().parameter("MusicVolume"), music.attenuationRange.x);
    EXPECT_THROW(audio.GetChannel(AudioChannel(7)), std::invalid_argument);
}

TEST_F(Configurations, DayAndNight)
{
    auto& cycle = get<DayCycleConfiguration>();
    // A range includes its start and excludes its end: 20:59 is Day and 21:00 is Night. Night
    // starts later than it ends, so it has to wrap past midnight to contain 0:00 and 6:59.
    cycle.dayLapseHours = {{DayLapse::Day, "07:00-21:00"}, {DayLapse::Night, "21:00-07:00"}};
    const auto at = [&](int hour, int minute) {
        return cycle.GetCurrentDayLapse(DateTime::of(2026, 5, 1, hour, minute));
    };
    EXPECT_EQ(at(6, 59), DayLapse::Night);
    EXPECT_EQ(at(7, 0), DayLapse::Day);
    EXPECT_EQ(at(20, 59), DayLapse::Day);
    EXPECT_EQ(at(21, 0), DayLapse::Night);
    EXPECT_EQ(at(0, 0), DayLapse::Night);

    // Replaces the hours, asks for noon and returns the code and message of the error, or an empty
    // string if none is thrown. It leaves its hours in the configuration.
    const auto errorOf = [&](const std::map<DayLapse, std::string>& hours) {
        cycle.dayLapseHours = hours;
        try {
            at(12, 0);
        } catch (const GameException& error) {
            return std::to_string(error.ErrorCode) + ' ' + error.ErrorMsg;
        }
        return std::string();
    };
    // Day is examined before Night, so the missing Night is not what gets reported in these cases.
    EXPECT_EQ(errorOf({}), "125 DayCycle configuration not present for entry: Day");
    EXPECT_EQ(errorOf({{DayLapse::Day, "07:00"}}), "125 Unable to parse hoursRange (07:00) for Day");
    EXPECT_EQ(errorOf({{DayLapse::Day, "7h-21:00"}}), "125 Unable to parse rangeFrom (7h) for Day");
    EXPECT_EQ(errorOf({{DayLapse::Day, "07:00-x"}}), "125 Unable to parse rangeTo (x) for Day");
}

TEST_F(Configurations, PricesAndRewardsAsTexts)
{
    loadTables();
    const auto& items = get<ItemsConfiguration>();
    const auto price = Model::Create<Resource>();
    // A new Resource has the amount 0, which reads as "Free" rather than as a number.
    EXPECT_EQ(items.ResourceText(*price), "Free");
    price->amount = 1200;
    price->type = ResourceType::HardCurrency;
    EXPECT_EQ(items.ResourceText(*price), "<sprite name=diamonds> 1,200");
    EXPECT_EQ(items.GetUsableBaseItem(ToolType::Lockpick)->toolType.get(), ToolType::Lockpick);
    EXPECT_THROW(items.GetUsableBaseItem(ToolType::CowBar), std::invalid_argument);

    const auto& missions = get<MissionConfiguration>();
    const auto reward = [](const char* name) { return DB::Templates().GetModelByName<RewardTemplate>(name); };
    EXPECT_EQ(missions.BuildRewardText({reward("1000 cash"), reward("5 lockpicks")}),
              "<sprite name=\"cash\" tint=1> 1,000    <sprite name=\"lockpick\" tint=1> 5");
    EXPECT_EQ(missions.GetRewardIcon(ResourceType::None), "tip");
    EXPECT_EQ(missions.GetRewardIcon(TemplateReference<ItemTemplate>()), "randomItem");
    // Changed last, since it affects every number written afterwards. The same price now reads
    // 1.200, so the separator is looked up when the text is built.
    the<NumberStyle>().group = ".";
    EXPECT_EQ(items.ResourceText(*price), "<sprite name=diamonds> 1.200");
}

TEST_F(Configurations, WeightsHaveNames)
{
    // A reference into the configuration, so the assignment changes the limits that GetWeightType
    // uses. The first is where average begins and the second where heavy begins: 4 is light, 5 and
    // 9 are average, 10 is heavy.
    auto& limits = AbstractGameConfiguration::GetInstance<Constants>().Items;
    limits = {5, 10};
    const auto item = Model::Create<Item>();
    for (const auto& [weight, name] : {std::pair(4, ItemWeightType::LightWeight),
                                       {5, ItemWeightType::AverageWeight},
                                       {9, ItemWeightType::AverageWeight},
                                       {10, ItemWeightType::HeavyWeight}}) {
        item->weight.set(weight);
        EXPECT_EQ(ModelEx::GetWeightType(*item), name) << weight;
    }
}

TEST_F(Configurations, WhatIsMissingHasASubstitute)
{
    auto& quality = get<QualityPlatformSettingsConfiguration>();
    // High has an entry only for iOS, so the expected 720 has to come from the Android entry of
    // Medium.
    quality.QualityLevelSettings = {{QualityPlatformType::Medium, {{PlatformType::Android, {720, 60}}}},
                                    {QualityPlatformType::High, {{PlatformType::iOS, {1080, 60}}}}};
    EXPECT_EQ(quality.Get(QualityPlatformType::High).resolution, 720);

    const ColorGradient gradient{{0, {0, 0, 0, 1}}, {0.5f, {1, 0, 0, 1}}};
    // 0.25 lies halfway between the keys at 0 and 0.5, so red is halfway between 0 and 1. Beyond
    // the keys the nearest one holds: 2 gives 1 and -1 gives 0.
    EXPECT_EQ(ColorAt(gradient, 0.25f).r, 0.5f);
    EXPECT_EQ(ColorAt(gradient, 2).r, 1);
    EXPECT_EQ(ColorAt(gradient, -1).r, 0);
}
