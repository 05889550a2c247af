/*
 * Adds the surface, cutter, agent and road components of navigation to the given Types in one
 * call.
 */
#include "engine/navigation/types.h"

#include "engine/navigation/agent.h"
#include "engine/navigation/road_driver.h"
#include "engine/navigation/road_graph.h"
#include "engine/navigation/surface.h"

void engine::registerNavigationTypes(Types& types)
{
    types.add<NavigationSurface, NavigationCutter, NavigationAgent, RoadDriver, RoadGraph>();
}
