/*
 * Reads a small house from scene JSON and checks how its path group, path and waypoints find each
 * other: a waypoint leads to its group, the group to its path, and the path to a near or random
 * waypoint. The types have to be registered before the scene is read, and the scene is ended when
 * the checks are done.
 */
#include "TownTest.h"

#include "Game/Map/NPCPath.h"
#include "Game/Map/NPCPathGroup.h"
#include "Game/Map/NPCWaypoint.h"
#include "Game/Map/RegisterTypes.h"
#include "engine/core/value.h"

using namespace nightlatch;

TEST_F(Data, PeopleWalkInRoundsAndNeverTwiceToTheSamePlace)
{
    RegisterMapTypes(types);
    the<Scenes>().loadNow("town", parseJson(R"([{ "name": "House",
        "components": { "NPCPathGroup": { "paths": ["House/Kitchen"], "exitWaypoint": "House/Kitchen/B",
                                          "outWaypoints": ["House/Kitchen/A", "House/Kitchen/C"] } },
        "children": [{ "name": "Kitchen",
            "components": { "NPCPath": { "id": "kitchen", "waypoints": ["Kitchen/A", "Kitchen/B", "Kitchen/C"] } },
            "children": [{ "name": "A", "components": { "NPCWaypoint": {} } },
                         { "name": "B", "position": [1, 0, 0], "components": { "NPCWaypoint": { "place": "Inside" } } },
                         { "name": "C", "position": [2, 0, 0], "components": { "NPCWaypoint": {} } }] }] }])",
                                            "town"));
    const auto waypoints = the<Scenes>().all<NPCWaypoint>();
    // The indexes below go by the order in the scene: 0 is A, 1 is B and 2 is C.
    NPCPathGroup& ways = *waypoints.at(0)->Group();
    NPCPath& path = *ways.GetPath("kitchen");
    EXPECT_EQ(ways.GetRandomPath(), &path);
    EXPECT_EQ(waypoints[1]->Next(), waypoints[2]);
    // The round closes: after C, the last in the list, comes A again.
    EXPECT_EQ(waypoints[2]->Next(), waypoints[0]);
    // B at x = 1 is 0.1 away and C at x = 2 is 0.9 away.
    EXPECT_EQ(path.GetNearestWaypoint({1.1f, 0, 0}), waypoints[1]);
    // B is not among the outWaypoints. Of the two that are, A is 2 away and C is 0.
    EXPECT_EQ(ways.GetFarestOutPoint({2, 0, 0}), waypoints[0]);
    EXPECT_FALSE(waypoints[1]->IsPlace(NPCWaypoint::WaypointPlace::Outside));
    // Null before the first draw, so that one can't fail. If repeats were allowed, 19 even draws
    // from three waypoints would avoid them by chance about once in 2200 runs.
    const NPCWaypoint* last = nullptr;
    for (int times = 0; times < 20; ++times) {
        const NPCWaypoint* const next = path.GetRandomWaypoint();
        EXPECT_NE(next, last);
        last = next;
    }
    the<Scenes>().end();
}
