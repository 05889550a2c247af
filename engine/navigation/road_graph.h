#pragma once

#include "engine/scene/object.h"

#include <optional>

namespace engine {

class Navigation;

/// Roads for cars: points, and which of them are joined. It is known by the name of its object.
class RoadGraph : public Component
{
public:
    /// None if no enabled one has this name.
    static const RoadGraph* named(std::string_view name);

    /// The node that is nearest to the position. Where there is no graph of this name, those of all graphs count; none
    /// if there are no nodes at all.
    static std::optional<Vec3> nearestNode(Vec3 position, std::string_view name);

    /// From the node nearest to `from` to the one nearest to `to`, or as near to it as the roads lead. Who drives ahead
    /// goes round the block rather than turn back, where there is a way round.
    void findWay(Vec3 from, Vec3 ahead, Vec3 to, std::vector<Vec3>& way) const;

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;

private:
    friend class Navigation;
    std::size_t nearest(Vec3 position) const;
    Vec3 place(std::size_t node) const;

    std::vector<Vec3> nodes;  // in the space of the object
    std::vector<Vec2i> edges; // two nodes each, by their numbers from 0; both ways
    std::vector<std::vector<std::uint32_t>> neighbours;
    Navigation* world = nullptr; // while enabled
};

} // namespace engine
