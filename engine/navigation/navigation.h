#pragma once

#include "engine/core/task.h"
#include "engine/navigation/agent.h"
#include "engine/navigation/road_graph.h"
#include "engine/navigation/surface.h"
#include "engine/navigation/tile.h"
#include "engine/scene/layers.h"

#include <DetourCrowd.h>
#include <DetourNavMesh.h>

#include <unordered_map>

/// The walkable ground of all surfaces, and who walks on it. Only this room includes it.
namespace engine {

struct NavigationSurface::Running
{
    LayerMask mask = 0;
    bool isNew = true; // nobody has looked yet at what stands on it
};

class Navigation : public Owner
{
public:
    Navigation();
    ~Navigation() override;

    void add(NavigationSurface& surface);
    void remove(NavigationSurface& surface);
    bool isReady(const NavigationSurface& surface) const;

    void add(NavigationCutter& cutter);
    void remove(NavigationCutter& cutter);

    void add(NavigationAgent& agent);
    void remove(NavigationAgent& agent);
    const dtCrowdAgent* find(const NavigationAgent& agent) const;
    const std::vector<NavigationAgent*>& allAgents() const { return agents; }
    bool isMovingObjects() const { return movesObjects; }

    std::optional<Vec3> nearest(Vec3 position, float within) const;

    std::vector<RoadGraph*> graphs;

private:
    using TileKey = std::pair<int, int>;

    void update();
    void notice(Collider& collider);
    void gather();
    static const NavigationSurface* surfaceOf(const Collider& collider);
    void removePiece(const Collider* collider);
    void dirty(const Bounds& bounds);
    TileOrder orderOf(TileKey key) const;
    Task<> build(std::vector<TileKey> keys);

    void moveAgents(float seconds);
    void prepare(NavigationAgent& agent, float seconds);
    void place(NavigationAgent& agent);
    void seek(NavigationAgent& agent);
    void follow(NavigationAgent& agent, float seconds);

    std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> mesh;
    std::unique_ptr<dtCrowd, void (*)(dtCrowd*)> crowd;
    std::uint32_t changes = 0; // of the mesh

    std::vector<NavigationSurface*> surfaces;
    struct Piece
    {
        const NavigationSurface* surface;
        std::shared_ptr<const Solids> solids;
    };
    std::unordered_map<const Collider*, Piece> pieces; // of which the surfaces are made
    std::uint64_t gathered = 0;
    struct Change
    {
        const Collider* collider; // which may be gone
        Ref<Collider> present;
    };
    std::vector<Change> noticed;
    std::vector<NavigationCutter*> cutters;
    std::vector<NavigationAgent*> agents;

    std::vector<TileKey> dirtyTiles, building; // in the order in which they became so
    std::size_t busyWorkers = 0;
    struct Tile
    {
        std::vector<const Piece*> pieces; // that have a say in it, in the order of coming
        dtTileRef number = 0;             // 0 if nobody can walk there
        TileData data;                    // of which the mesh makes use
    };
    std::map<TileKey, Tile> tiles;
    std::uint32_t changesSeen = 0;
    bool movesObjects = false;
};

} // namespace engine
