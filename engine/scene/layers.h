#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

/// The 32 layers that objects stand on, by which rays and cameras tell them apart. Content names them. Not all have a name.
namespace engine {

using LayerMask = std::uint32_t;
inline constexpr LayerMask allLayers = ~LayerMask(0);

inline constexpr std::string_view layerNames[32] = {
    "Default",
    "First Person Stack",
    "No Raycast",
    "Interactables",
    "Car Trigger",
    "UI",
    "SmallItems",
    "PlayerOnly",
    "InteractableSensor",
    "InteractablesNPCOnly",
    "NPC Collider",
    "NPC Openable",
    "NPC",
    "Traps",
};

/// -1 for an unknown name.
constexpr int layerNamed(std::string_view name)
{
    for (int layer = 0; layer < 32; ++layer)
        if (!name.empty() && layerNames[layer] == name)
            return layer;
    return -1;
}

constexpr std::string_view nameOfLayer(int layer)
{
    return layer >= 0 && layer < 32 ? layerNames[layer] : std::string_view();
}

/// The bits of the named layers; an unknown name adds none.
constexpr LayerMask layers(std::initializer_list<std::string_view> names)
{
    LayerMask mask = 0;
    for (const std::string_view name : names)
        if (const int layer = layerNamed(name); layer >= 0)
            mask |= LayerMask(1) << layer;
    return mask;
}

} // namespace engine
