#include "engine/navigation/types.h"

#include "engine/core/runtime.h"
#include "engine/navigation/agent.h"
#include "engine/navigation/road_graph.h"
#include "engine/navigation/surface.h"

void engine::registerNavigationTypes()
{
    the<Types>().add<NavigationSurface, NavigationCutter, NavigationAgent, RoadGraph>();
}
