#pragma once

#include "engine/physics/collider.h"

#include <optional>

namespace engine {

class Navigation;
struct Cut;

/// The ground that characters can walk on, made from the solid colliders on its object and below it that have no body.
/// It makes itself on workers, notices what comes, goes and moves below it, such as the interior of a house, and joins
/// the surfaces that it touches. When it is disabled or destroyed, its ground is gone.
class NavigationSurface : public Component
{
public:
    NavigationSurface();
    ~NavigationSurface() override;

    /// Whether it can be walked on as it is now.
    bool isReady() const;

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;

private:
    friend class Navigation;
    std::vector<std::string> layers{"Default"}; // doors that characters open must stand on another one

    struct Running;
    std::unique_ptr<Running> running; // while enabled
};

/// Cuts a box out of the walkable ground while it is enabled, such as the place of a parked car.
class NavigationCutter : public Component
{
public:
    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;
    void onMoved() override;

private:
    friend class Navigation;
    Cut cut() const;
    Bounds bounds() const;

    Vec3 center, size = Vec3::one; // in the space of the object
    Bounds known;                  // where it has cut
    bool isChanged = false;
    Navigation* world = nullptr; // while enabled
};

/// The point of the walkable ground that is nearest to a position and not farther away than that.
std::optional<Vec3> nearestWalkable(Vec3 position, float within = 3);

} // namespace engine
