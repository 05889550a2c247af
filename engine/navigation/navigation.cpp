/*
 * Keeps a walkable mesh of tiles in step with the world and lets a crowd of agents walk on it.
 * Colliders that change are noticed, gather() makes pieces of them, and pieces and cutters make
 * tiles dirty. update() hands dirty tiles to workers in batches; build() puts the results into the
 * mesh and raises changes, which tells prepare() to look again at agents that lost their ground or
 * found no way. Then, in each step, prepare() tells the crowd what an agent may do, the crowd
 * moves, and follow() takes the object along.
 */
#include "engine/navigation/navigation.h"

#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/physics/queries.h"

#include <cmath>

namespace engine {

namespace {

// 4096 tiles take 12 bits and 1024 polygons 10. That leaves 10 of a 32-bit reference for the salt,
// the least with which the mesh can be initialised, so neither number can grow alone.
constexpr int mostTiles = 4096, mostPolygons = 1024; // of a tile; both together fill the library's numbers
constexpr std::size_t tilesAtOnce = 16;              // that a worker builds: it is asked for more only once a frame
constexpr int mostAgents = 256;
constexpr float widest = 1;    // radius of an agent
constexpr float awareness = 8; // radii within which it takes notice of others
constexpr unsigned char onItsOwn = DT_CROWD_ANTICIPATE_TURNS | DT_CROWD_OPTIMIZE_VIS | DT_CROWD_OPTIMIZE_TOPO;

const float* array(const Vec3& v)
{
    return &v.x;
}
Vec3 vec(const float* v)
{
    return {v[0], v[1], v[2]};
}

// Rounds down, not towards zero: a place just below 0 belongs to tile -1, not to tile 0.
int tileAt(float place)
{
    return int(std::floor(place / tileSize));
}

// Needs at least one point; solidsOf() drops empty surfaces before it asks.
Bounds boundsOf(const std::vector<Vec3>& points)
{
    Bounds bounds{points[0], points[0]};
    for (const Vec3 p : points) {
        bounds.min = {std::min(bounds.min.x, p.x), std::min(bounds.min.y, p.y), std::min(bounds.min.z, p.z)};
        bounds.max = {std::max(bounds.max.x, p.x), std::max(bounds.max.y, p.y), std::max(bounds.max.z, p.z)};
    }
    return bounds;
}

constexpr float margin = 1; // more than a tile looks at around itself

/// Calls back for every tile that what is in the bounds has a say in.
template <class F>
void visitTiles(const Bounds& bounds, F visit)
{
    for (int x = tileAt(bounds.min.x - margin); x <= tileAt(bounds.max.x + margin); ++x)
        for (int z = tileAt(bounds.min.z - margin); z <= tileAt(bounds.max.z + margin); ++z)
            visit(std::pair(x, z));
}

// Has to agree with visitTiles(): a tile that a cutter makes dirty must also find that cutter when
// its order is put together.
bool hasSay(const Bounds& bounds, std::pair<int, int> tile)
{
    return tileAt(bounds.min.x - margin) <= tile.first && tile.first <= tileAt(bounds.max.x + margin) &&
           tileAt(bounds.min.z - margin) <= tile.second && tile.second <= tileAt(bounds.max.z + margin);
}

constexpr float unnoticed = 0.05f; // metres: what stands on wheels or leans on something is never quite still

bool areAlike(const Bounds& a, const Bounds& b)
{
    return length(a.min - b.min) < unnoticed && length(a.max - b.max) < unnoticed;
}

} // namespace

Navigation::Navigation() : mesh(dtAllocNavMesh(), dtFreeNavMesh), crowd(dtAllocCrowd(), dtFreeCrowd)
{
    dtNavMeshParams params{};
    params.tileWidth = params.tileHeight = tileSize;
    params.maxTiles = mostTiles;
    params.maxPolys = mostPolygons;
    mesh->init(&params);
    crowd->init(mostAgents, widest, mesh.get());
    colliderChanged().connect(*this, [this](Collider& collider) { notice(collider); });
    the<Frame>().on(Phase::Update, *this, [this] { update(); });
}

// Surfaces, cutters and agents may outlive this object. Without a world, an agent that is disabled
// later does not call back into it.
Navigation::~Navigation()
{
    for (NavigationSurface* surface : surfaces)
        surface->running.reset();
    for (NavigationCutter* cutter : cutters)
        cutter->world = nullptr;
    for (NavigationAgent* agent : agents)
        agent->world = nullptr;
    for (RoadGraph* graph : graphs)
        graph->world = nullptr;
}

void Navigation::update()
{
    gather();
    // The comparison is with the bounds last built, not with those of the last frame, so a slow
    // drift adds up until it reaches 5 cm. Then both the old and the new place are built again.
    for (NavigationCutter* cutter : cutters)
        if (std::exchange(cutter->isChanged, false) && !areAlike(cutter->known, cutter->bounds())) {
            dirty(cutter->known);
            cutter->known = cutter->bounds();
            dirty(cutter->known);
        }

    // Half of the workers may do this; the others have more urgent things to do.
    const std::size_t most = std::max<std::size_t>(the<Workers>().threadCount() / 2, 1);
    while (busyWorkers < most) {
        std::vector<TileKey> next;
        std::erase_if(dirtyTiles, [&](TileKey key) {
            // A tile that is being built stays dirty until that build is done. Otherwise two
            // builds of one tile could run side by side, and the older might finish last and win.
            const bool isChangedAgain = std::find(building.begin(), building.end(), key) != building.end();
            if (isChangedAgain || next.size() == tilesAtOnce)
                return false;
            next.push_back(key);
            return true;
        });
        if (next.empty())
            break;
        building.insert(building.end(), next.begin(), next.end());
        build(std::move(next)).detach();
    }
    moveAgents(the<Frame>().seconds());
}

// -------------------------------------------------------------------------------------------------------------- ground

void Navigation::add(NavigationSurface& surface)
{
    surface.running = std::make_unique<NavigationSurface::Running>();
    surface.running->mask = the<LayerNames>().mask(surface.layers);
    surfaces.push_back(&surface);
}

void Navigation::remove(NavigationSurface& surface)
{
    std::erase(surfaces, &surface);
    // Collected first, because removePiece() erases from the map that this loop walks through.
    std::vector<std::pair<std::uint64_t, const Collider*>> gone;
    for (const auto& [collider, piece] : pieces)
        if (piece.surface == &surface)
            gone.emplace_back(piece.solids->number, collider);
    std::ranges::sort(gone); // not as they lie in memory: the same ground gives the same tiles, one after the other
    for (const auto& [number, collider] : gone)
        removePiece(collider);
    surface.running.reset();
}

/// Whose ground it is a part of, by its place and layer; or none.
const NavigationSurface* Navigation::surfaceOf(const Collider& collider)
{
    const auto* const surface = collider.object().findAbove<NavigationSurface>();
    const bool isPart = surface && surface->running && surface->running->mask >> (collider.object().layer & 31) & 1;
    return isPart ? surface : nullptr;
}

void Navigation::notice(Collider& collider)
{
    // A collider on a new surface is left out, as gather() takes in all that is below such a
    // surface. One that is already a piece is noted even if it has no surface now, so that its
    // piece goes away. Several changes in a row make one entry.
    const NavigationSurface* const surface = surfaceOf(collider);
    const bool isOnKnown = surface && !surface->running->isNew;
    const bool isLast = !noticed.empty() && noticed.back().present.get() == &collider;
    if (!isLast && (isOnKnown || pieces.contains(&collider)))
        noticed.push_back({&collider, &collider});
}

/// The part of a surface that a collider makes up, or nothing.
static std::shared_ptr<const Solids> solidsOf(const Collider& collider, std::uint64_t number)
{
    auto solids = std::make_shared<Solids>();
    solids->number = number;
    collider.appendSurfaces(solids->surfaces);
    std::erase_if(solids->surfaces, [](const Collider::Surface& surface) { return surface.triangles.empty(); });
    std::vector<Vec3> corners;
    for (const Collider::Surface& surface : solids->surfaces) {
        const Bounds bounds = boundsOf(surface.vertices);
        solids->bounds.push_back(bounds);
        corners.insert(corners.end(), {bounds.min, bounds.max});
    }
    if (corners.empty())
        return nullptr;
    solids->whole = boundsOf(corners);
    return solids;
}

void Navigation::gather()
{
    for (NavigationSurface* surface : surfaces)
        if (std::exchange(surface->running->isNew, false))
            for (Collider* collider : surface->object().allBelow<Collider>(true))
                noticed.push_back({collider, collider});
    // The bare pointer serves only as a key, so a piece can still be removed when its collider is
    // gone and the reference beside it is empty. What is noticed meanwhile goes into a new list.
    for (const auto& [known, present] : std::exchange(noticed, {})) {
        // Removed first in each case: a changed collider is taken in afresh, and one noticed twice
        // does not end up in its tiles twice.
        removePiece(known);
        const Collider* const collider = present.get();
        if (!collider || !collider->isActiveAndEnabled() || collider->isTrigger() || collider->body())
            continue;
        const NavigationSurface* const surface = surfaceOf(*collider);
        if (!surface)
            continue;
        if (auto solids = solidsOf(*collider, ++gathered)) {
            // The tiles keep pointers to this element of the map. It must stay where it is until
            // removePiece() has taken them out again.
            const Piece& piece = pieces[collider] = {surface, std::move(solids)};
            dirty(piece.solids->whole);
            visitTiles(piece.solids->whole, [&](TileKey key) { tiles[key].pieces.push_back(&piece); });
        }
    }
}

// Goes by the bounds stored with the piece, not by where the collider is now, and so reaches the
// same tiles that gather() entered it in. The pointers go before the element they point to.
void Navigation::removePiece(const Collider* collider)
{
    const auto found = pieces.find(collider);
    if (found == pieces.end())
        return;
    const Piece& piece = found->second;
    dirty(piece.solids->whole);
    visitTiles(piece.solids->whole, [&](TileKey key) { std::erase(tiles[key].pieces, &piece); });
    pieces.erase(found);
}

// Bounds equal to a default Bounds() stand for nothing and are skipped. A tile is listed once,
// however many changes touch it.
void Navigation::dirty(const Bounds& bounds)
{
    if (bounds == Bounds())
        return;
    visitTiles(bounds, [&](TileKey key) {
        if (std::find(dirtyTiles.begin(), dirtyTiles.end(), key) == dirtyTiles.end())
            dirtyTiles.push_back(key);
    });
}

// The surface must have been added, since its running state is read unchecked. Tiles in the hands
// of a worker count as not ready too.
bool Navigation::isReady(const NavigationSurface& surface) const
{
    if (surface.running->isNew || !noticed.empty())
        return false;
    const auto isOfIt = [&](TileKey key) {
        const auto found = tiles.find(key);
        return found != tiles.end() && std::ranges::any_of(found->second.pieces, [&](const Piece* piece) {
                   return piece->surface == &surface;
               });
    };
    return std::ranges::none_of(dirtyTiles, isOfIt) && std::ranges::none_of(building, isOfIt);
}

// The order shares ownership of the solids, so a piece may be removed while a worker still reads
// them.
TileOrder Navigation::orderOf(TileKey key) const
{
    TileOrder order{key.first, key.second, {}, {}};
    if (const auto tile = tiles.find(key); tile != tiles.end())
        for (const Piece* const piece : tile->second.pieces)
            order.solids.push_back(piece->solids);
    for (const NavigationCutter* cutter : cutters)
        if (hasSay(cutter->known, key))
            order.cuts.push_back(cutter->cut());
    return order;
}

// Takes the keys by value because they are needed again after the wait, when the caller's vector
// is gone. The results come in the order of the keys.
Task<> Navigation::build(std::vector<TileKey> keys)
{
    std::vector<TileOrder> orders;
    std::ranges::transform(keys, std::back_inserter(orders), [this](TileKey key) { return orderOf(key); });
    Task<std::vector<TileData>> work = onWorker(*this, [orders = std::move(orders)] {
        std::vector<TileData> built;
        std::ranges::transform(orders, std::back_inserter(built), buildTile);
        return built;
    });
    ++busyWorkers;
    std::vector<TileData> built = co_await std::move(work);
    --busyWorkers;
    ++changes;
    for (std::size_t i = 0; i < keys.size(); ++i) {
        std::erase(building, keys[i]);
        Tile& tile = tiles[keys[i]];
        if (const dtTileRef old = std::exchange(tile.number, 0))
            mesh->removeTile(old, nullptr, nullptr);
        // The mesh is given no flag to own this memory and goes on reading it, so the bytes must
        // live as long as the tile is in the mesh. That is why the old tile is removed before its
        // data is replaced.
        tile.data = std::move(built[i]);
        if (!tile.data.empty() &&
            dtStatusFailed(mesh->addTile(tile.data.data(), int(tile.data.size()), 0, 0, &tile.number)))
            logError("there is no room for more walkable ground");
    }
}

std::optional<Vec3> Navigation::nearest(Vec3 position, float within) const
{
    const Vec3 around = Vec3::one * within;
    dtPolyRef polygon = 0;
    Vec3 found;
    crowd->getNavMeshQuery()->findNearestPoly(array(position), array(around), crowd->getFilter(0), &polygon, &found.x);
    // The search covers a box, whose corners are farther away than its sides. Within 1 m, a point
    // 0.9 m off along both x and z is in the box, but at 1.27 m it is refused.
    if (!polygon || distance(found, position) > within)
        return {};
    return found;
}

// -------------------------------------------------------------------------------------------------------------- agents

void Navigation::add(NavigationAgent& agent)
{
    agents.push_back(&agent);
    agent.world = this;
}

void Navigation::remove(NavigationAgent& agent)
{
    std::erase(agents, &agent);
    if (agent.member >= 0)
        crowd->removeAgent(agent.member);
    agent.member = -1;
    agent.world = nullptr;
}

const dtCrowdAgent* Navigation::find(const NavigationAgent& agent) const
{
    return agent.member >= 0 ? crowd->getAgent(agent.member) : nullptr;
}

/// Lets the crowd know it where its object is.
void Navigation::place(NavigationAgent& agent)
{
    const Vec3 position = agent.object().position();
    const bool isNew = agent.member < 0;
    dtCrowdAgentParams params{};
    params.radius = std::min(agent.radius, widest);
    params.height = agent.height;
    params.maxAcceleration = agent.acceleration;
    params.maxSpeed = agent.maxSpeed;
    params.collisionQueryRange = params.radius * awareness;
    params.pathOptimizationRange = params.radius * 30;
    params.separationWeight = 1;
    params.updateFlags = onItsOwn;
    if (!isNew)
        crowd->removeAgent(agent.member);
    agent.member = crowd->addAgent(array(position), &params);
    // Cleared even if the crowd turns out to be full. Otherwise the agent would be tried, and the
    // error logged, in every frame; now it is tried again when something sets the flag anew.
    agent.isElsewhere = false;
    if (agent.member < 0) {
        logError("too many characters look for their way", agent.object().name);
        return;
    }
    // The crowd puts its member on the mesh, which may be a little off the object. The offset
    // keeps the object from jumping there, and follow() lets it fade.
    agent.standing = vec(crowd->getAgent(agent.member)->npos);
    agent.offset = position - agent.standing;
    if (agent.hasDestination)
        agent.path = NavigationAgent::Path::Wanted;
}

/// Asks for a way to its destination.
void Navigation::seek(NavigationAgent& agent)
{
    // Far enough for a table that it shall come to, and for a point on the next floor's edge.
    for (const Vec3 around : {Vec3{0.5f, 1.5f, 0.5f}, Vec3{3, 2.5f, 3}, Vec3{20, 10, 20}}) {
        dtPolyRef polygon = 0;
        Vec3 found;
        // The box is given by half its size: the first reaches 0.5 m to each side and 1.5 m up and
        // down. A larger one is tried only if the smaller gave no target.
        crowd->getNavMeshQuery()->findNearestPoly(array(agent.wanted), array(around), crowd->getFilter(0), &polygon,
                                                  &found.x);
        if (polygon && crowd->requestMoveTarget(agent.member, polygon, array(found))) {
            agent.path = NavigationAgent::Path::Searched;
            return;
        }
    }
    // Without the reset, the member would walk on to its previous target.
    agent.path = NavigationAgent::Path::Missing;
    crowd->resetMoveTarget(agent.member);
}

void Navigation::prepare(NavigationAgent& agent, float seconds)
{
    using Path = NavigationAgent::Path;
    // A rebuilt tile can take away the polygon that a member stands on. It is placed again only
    // after such a change, since on the same mesh another try would end the same way.
    const bool isLost = agent.member >= 0 && crowd->getAgent(agent.member)->state == DT_CROWDAGENT_STATE_INVALID;
    if (agent.isElsewhere || (changesSeen != changes && isLost))
        place(agent);
    if (agent.member < 0)
        return;
    if (changesSeen != changes && agent.path == Path::Missing)
        agent.path = Path::Wanted;
    dtCrowdAgent& member = *crowd->getEditableAgent(agent.member);
    // A member that is not on the mesh cannot ask for a way. Its path stays Wanted, and the
    // request is made once it stands on walkable ground.
    if (agent.path == Path::Wanted && member.state == DT_CROWDAGENT_STATE_WALKING)
        seek(agent);
    const bool isWalking = agent.canMove && !agent.isStopped && agent.path != Path::None;
    // A top speed of 0 lets the crowd slow it down within its acceleration. An agent that cannot
    // move also loses its velocity below, and so stops at once.
    member.params.maxSpeed = isWalking ? agent.maxSpeed : 0;
    const bool isAlone = isWalking && agent.path == Path::Found &&
                         agent.squeezesThrough(vec(member.corridor.getTarget()), member.nneis, seconds);
    // With a range of 0 the crowd looks for no neighbours around it, so it neither gives way nor
    // is pushed. At a radius of 0.3 m the usual range is 2.4 m.
    member.params.collisionQueryRange = isAlone ? 0 : member.params.radius * awareness;
    // Avoidance also shies away from walls: without others around, it would only slow the last steps to them. And it
    // finds no way for two who stand in one place.
    const bool avoidsOthers = member.nneis && !isAlone;
    member.params.updateFlags = avoidsOthers ? onItsOwn | DT_CROWD_OBSTACLE_AVOIDANCE : onItsOwn;
    if (!agent.canMove)
        member.vel[0] = member.vel[1] = member.vel[2] = 0;
}

void Navigation::follow(NavigationAgent& agent, float seconds)
{
    using Path = NavigationAgent::Path;
    if (agent.member < 0)
        return;
    dtCrowdAgent& member = *crowd->getEditableAgent(agent.member);
    if (member.state != DT_CROWDAGENT_STATE_WALKING) {
        agent.speed = {};
        return;
    }
    // While the crowd is still searching, the target has neither of these states and the path
    // stays Searched.
    if (agent.path == Path::Searched &&
        (member.targetState == DT_CROWDAGENT_TARGET_VALID || member.targetState == DT_CROWDAGENT_TARGET_FAILED))
        agent.path = member.targetState == DT_CROWDAGENT_TARGET_VALID ? Path::Found : Path::Missing;

    // Those who walk by push others aside, but not one who has no way to go.
    agent.speed = vec(member.vel);
    // Slower than 2 cm a second counts as standing. The member is put back to where it stood,
    // which undoes any push, and the object is left alone.
    if (length(agent.speed) < 0.02f) {
        std::copy(array(agent.standing), array(agent.standing) + 3, member.npos);
        return;
    }
    agent.standing = vec(member.npos);
    const float away = length(agent.offset);
    // The offset shrinks at walking speed: 0.3 m at 1.5 m a second is halved after 0.1 s. A length
    // of 0 is kept out of the division.
    agent.offset = away > 0 ? agent.offset * std::max(1 - agent.maxSpeed * seconds / away, 0.f) : Vec3();
    // The mesh knows heights only roughly, above all on stairs.
    Vec3 place = agent.standing + agent.offset;
    // Height changes by at most one and a half times the top speed, which counts as 1 m a second
    // or more. At 1.5 m a second and 0.02 s that is 4.5 cm, so a step is climbed smoothly. The ray
    // looks from 0.6 m above the place to 0.6 m below.
    const float before = agent.object().position().y, most = 1.5f * std::max(agent.maxSpeed, 1.f) * seconds;
    if (const Hit ground = castRay({place + Vec3::up * 0.6f, -Vec3::up}, 1.2f, maskOf(defaultLayer), Triggers::Ignore))
        place.y = ground.point.y;
    place.y = before + clamp(place.y - before, -most, most);
    agent.object().setPosition(place);
    agent.turn(seconds);
}

void Navigation::moveAgents(float seconds)
{
    if (agents.empty() || seconds <= 0)
        return;
    for (NavigationAgent* agent : agents)
        prepare(*agent, seconds);
    // Only after the whole loop, because prepare() compares the two numbers for each agent.
    changesSeen = changes;
    // By itself the crowd searches so little in a frame that many who set out together would stand for seconds.
    const_cast<dtPathQueue*>(crowd->getPathQueue())->update(1000);
    crowd->update(seconds, nullptr);
    // While this is set, onMoved() does not take the new positions for somebody else's doing;
    // otherwise each walking agent would be placed again in the next frame.
    movesObjects = true;
    for (NavigationAgent* agent : agents) {
        follow(*agent, seconds);
        agent->object().matrix(); // so that it tells when others move it
    }
    movesObjects = false;
}

} // namespace engine
