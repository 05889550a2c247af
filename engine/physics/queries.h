#pragma once

#include "engine/physics/collider.h"
#include "engine/scene/layers.h"

#include <limits>
#include <span>

/// What is in the way, and what is near? Colliders of any layer of the mask are found, and triggers too unless they are
/// to be ignored. A ray does not see the solid that it starts in.
namespace engine {

inline constexpr LayerMask rayLayers = allLayers & ~maskOf(unseenLayer);

enum class Triggers : std::uint8_t { Hit, Ignore };

struct Hit
{
    Ref<Collider> collider; // none if nothing was hit, or once it is gone
    Vec3 point, normal;
    float distance = 0;

    explicit operator bool() const { return bool(collider); }
};

inline constexpr float anyDistance = std::numeric_limits<float>::infinity();

/// The nearest one.
Hit castRay(const Ray& ray, float distance = anyDistance, LayerMask mask = rayLayers,
            Triggers triggers = Triggers::Hit);
/// All between two points, the nearest first. The list is emptied before.
void castLine(Vec3 from, Vec3 to, std::vector<Hit>& hits, LayerMask mask = rayLayers,
              Triggers triggers = Triggers::Hit);
bool isLineFree(Vec3 from, Vec3 to, LayerMask mask = rayLayers, Triggers triggers = Triggers::Hit);

/// The first thing that a sphere would touch on its way. What it touches at the start does not count.
Hit castSphere(const Ray& path, float radius, float distance, LayerMask mask = rayLayers,
               Triggers triggers = Triggers::Hit);
/// All that a sphere touches. The list is emptied before.
void overlapSphere(Vec3 center, float radius, std::vector<Ref<Collider>>& found, LayerMask mask = rayLayers,
                   Triggers triggers = Triggers::Hit);
bool touchesSphere(Vec3 center, float radius, LayerMask mask = rayLayers, Triggers triggers = Triggers::Hit);

/// Many rays that workers cast while the frame is drawn, and that are answered in the next frame:
///
///     for (const Hit& hit : sight.hits())
///         ...
///     sight.cast(rays);
class RayBatch : public Owner
{
public:
    struct Query
    {
        Vec3 from, to;
        LayerMask mask = rayLayers;
        Triggers triggers = Triggers::Hit;
    };

    RayBatch();
    ~RayBatch() override;

    /// Replaces what was asked before. The world counts as it is after this frame's late update.
    void cast(std::span<const Query> queries);
    /// The nearest hit of each query, in their order; nothing until they are answered.
    std::span<const Hit> hits() const { return answers; }
    void clear();

private:
    friend class Physics;
    std::vector<Query> queries;
    std::vector<Hit> answers;
    std::size_t first = 0; // where its queries stand among those of all
    bool isListed = false; // to be cast, or being cast
};

} // namespace engine
