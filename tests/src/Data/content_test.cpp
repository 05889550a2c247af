/*
 * Writes one content file full of contradictions and checks that CompileContent reports each of
 * them with its place.
 */
#include "TestData.h"

#include "Database/ContentCompiler.h"
#include "engine/files/files.h"

#include <filesystem>

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;

TEST_F(Data, WhatMakesNoSenseStopsTheBuild)
{
    // The process id keeps test runs at the same time out of each other's folder.
    const std::string folder = testing::TempDir() + "content_test." + std::to_string(getpid());
    // The expected messages contain the row of an entry within this text, so its line breaks
    // matter. In "Mean" the only day has the goals Steal and Sell, worth 2 + 3 = 5 points: "5
    // points" can be reached, "6 points" cannot.
    replaceFile(folder + "/events.json", R"({
        "LiveOps": {
"Backwards": { "StartDate": "2026-05-03", "EndDate": "2026-05-01" },
"Too short": { "StartDate": "2026-05-01", "EndDate": "2026-05-02", "Days": ["Two days"] },
"Mean":      { "StartDate": "2026-05-01", "EndDate": "2026-05-03", "Days": ["Two days"], "PointsRewards": ["5 points", "6 points"] }
        },
        "LiveOpsDay": { "Two days": { "StartDate": "2026-05-01", "EndDate": "2026-05-03", "Goals": ["Steal", "Sell"] } },
        "LiveOpsCounterTemplate": {
"Steal": { "baseModel": "Counter", "Identifier": "steal", "RewardPoints": 2 },
"Sell":  { "baseModel": "Counter", "Identifier": "steal", "RewardPoints": 3 }
        },
        "LiveOpsCounter": { "Counter": {} },
        "PointsReward": { "5 points": { "RequiredPoints": 5 }, "6 points": { "RequiredPoints": 6 } },
        "ShopOffer": { "Offer": {} },
        "ShopOfferTemplate": { "Over": { "baseModel": "Offer", "startDate": "2026-05-03", "endDate": "2026-05-01" } },
        "ItemSpawnInfo": { "Empty shelf": {} }
    })");
    // ElementsAre demands exactly these messages in this order. The shared Identifier is reported
    // twice, once at each of the two entries.
    EXPECT_THAT(CompileContent(folder, folder),
                ElementsAre(HasSubstr("events.json:3: Backwards: it ends before it begins"),
                            HasSubstr("events.json:4: Too short: \"Two days\" begins before it or ends after it"),
                            HasSubstr("events.json:5: Mean: nobody gets \"6 points\""),
                            HasSubstr("events.json:9: Steal: its Identifier is also that of \"Sell\""),
                            HasSubstr("events.json:10: Sell: its Identifier is also that of \"Steal\""),
                            HasSubstr("Over: it ends before it begins"), HasSubstr("Empty shelf")));
    std::filesystem::remove_all(folder);
}
