#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// The 32 layers that objects stand on, by which rays and cameras tell them apart.
namespace engine {

using LayerMask = std::uint32_t;
inline constexpr LayerMask allLayers = ~LayerMask(0);

inline constexpr int defaultLayer = 0;
inline constexpr int handLayer = 1;   // what the hands hold, drawn in front of everything
inline constexpr int unseenLayer = 2; // rays pass through it

template <class... Layers>
constexpr LayerMask maskOf(Layers... layers)
{
    return ((LayerMask(1) << layers) | ...);
}

/// What content calls them. The program names those that it uses: the<LayerNames>()[5] = "Doors".
class LayerNames : public std::array<std::string, 32>
{
public:
    LayerNames() : array{"Default", "First Person Stack", "No Raycast"} {}

    /// -1 for an unknown name.
    int find(std::string_view name) const
    {
        for (int layer = 0; layer < int(size()); ++layer)
            if (!name.empty() && (*this)[std::size_t(layer)] == name)
                return layer;
        return -1;
    }
    /// An unknown name adds none.
    LayerMask mask(const std::vector<std::string>& names) const
    {
        LayerMask mask = 0;
        for (const std::string& name : names)
            if (const int layer = find(name); layer >= 0)
                mask |= maskOf(layer);
        return mask;
    }
};

} // namespace engine
