/*
 * Holds roads as points joined both ways and finds the shortest way between two of them. Enabling
 * turns the edges into lists of neighbours and enters the graph in Navigation's list, which
 * named() and nearestNode() go through; disabling takes it out again. Nodes are stored in the
 * object's space and pass through place() on their way out, so callers deal in world positions.
 */
#include "engine/navigation/road_graph.h"

#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/navigation/navigation.h"

#include <queue>

namespace engine {

void RoadGraph::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(nodes, edges));
}

void RoadGraph::onEnabled()
{
    // Starts afresh each time it is enabled, or the neighbours would pile up. A bad edge is logged
    // and left out, and the others still count.
    neighbours.assign(nodes.size(), {});
    for (const Vec2i edge : edges) {
        const auto a = std::size_t(edge.x), b = std::size_t(edge.y);
        if (edge.x < 0 || edge.y < 0 || std::max(a, b) >= nodes.size()) {
            logError("a road joins a node that does not exist: " + std::to_string(edge.x) + ", " +
                         std::to_string(edge.y),
                     object().name);
            continue;
        }
        neighbours[a].push_back(std::uint32_t(b));
        neighbours[b].push_back(std::uint32_t(a));
    }
    world = &the<Navigation>();
    world->graphs.push_back(this);
}

void RoadGraph::onDisabled()
{
    // `world` is set only while the graph is in the list, so a second call does nothing.
    if (std::exchange(world, nullptr))
        std::erase(the<Navigation>().graphs, this);
}

// If several enabled graphs share the name, the one enabled first is found.
const RoadGraph* RoadGraph::named(std::string_view name)
{
    for (const RoadGraph* graph : the<Navigation>().graphs)
        if (graph->object().name == name)
            return graph;
    return nullptr;
}

Vec3 RoadGraph::place(std::size_t node) const
{
    return transformPoint(object().matrix(), nodes[node]);
}

// Gives 0 for a graph without nodes, which is no valid node: callers check for that first. Of
// equally near nodes the lowest number wins.
std::size_t RoadGraph::nearest(Vec3 position) const
{
    std::size_t best = 0;
    for (std::size_t i = 1; i < nodes.size(); ++i)
        if (distance(place(i), position) < distance(place(best), position))
            best = i;
    return best;
}

std::optional<Vec3> RoadGraph::nearestNode(Vec3 position, std::string_view name)
{
    // A graph of this name that has no nodes still shuts out the others, and the result is none.
    const RoadGraph* const only = named(name);
    std::optional<Vec3> best;
    for (const RoadGraph* graph : the<Navigation>().graphs)
        if ((!only || graph == only) && !graph->nodes.empty()) {
            const Vec3 found = graph->place(graph->nearest(position));
            if (!best || distance(found, position) < distance(*best, position))
                best = found;
        }
    return best;
}

void RoadGraph::findWay(Vec3 from, Vec3 ahead, Vec3 to, std::vector<Vec3>& way) const
{
    way.clear();
    if (nodes.empty())
        return;
    const std::size_t start = nearest(from), end = nearest(to);
    std::vector<float> far;
    std::vector<std::uint32_t> before;
    /// Gives the reachable node that is nearest to where it wants to be.
    const auto search = [&](bool mayTurn) {
        far.assign(nodes.size(), std::numeric_limits<float>::infinity());
        before.assign(nodes.size(), 0);
        using Entry = std::pair<float, std::size_t>;
        // The shortest comes out first. Entries are not updated when a shorter way turns up, so
        // outdated ones are skipped as they come out.
        std::priority_queue<Entry, std::vector<Entry>, std::greater<>> open;
        far[start] = 0;
        open.push({0, start});
        while (!open.empty()) {
            const auto [length, node] = open.top();
            open.pop();
            if (length > far[node])
                continue;
            for (const std::uint32_t other : neighbours[node]) {
                // Only roads leaving the start are barred, those more than about 107 degrees off a
                // unit `ahead`. The start may still be passed by no shorter way, as its length is
                // 0.
                if (!mayTurn && node == start && dot(normalized(place(other) - place(start)), ahead) < -0.3f)
                    continue;
                if (const float sum = length + distance(nodes[node], nodes[other]); sum < far[other]) {
                    far[other] = sum;
                    before[other] = std::uint32_t(node);
                    open.push({sum, other});
                }
            }
        }
        // If `end` can be reached, nothing is nearer to it than itself. Otherwise this is the
        // reachable node closest to it, perhaps the start.
        std::size_t goal = start;
        for (std::size_t i = 0; i < nodes.size(); ++i)
            if (far[i] < std::numeric_limits<float>::infinity() &&
                distance(nodes[i], nodes[end]) < distance(nodes[goal], nodes[end]))
                goal = i;
        return goal;
    };
    const std::size_t goal = search(true);
    // Going round is taken only if it leads to the same goal. If not, the search with turning runs
    // again, because `before` holds the steps of the last search and the way is read from it.
    if (search(false) != goal)
        search(true);
    // Runs from the goal back to the start, hence the reversal. If they are the same, the way is
    // that one point.
    for (std::size_t node = goal; node != start; node = before[node])
        way.push_back(place(node));
    way.push_back(place(start));
    std::reverse(way.begin(), way.end());
}

} // namespace engine
