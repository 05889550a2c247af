/*
 * Translates between layer names and their numbers, which are the positions in one fixed table,
 * and builds masks from names.
 */
#include "engine/scene/layers.h"

#include <algorithm>

namespace engine {

namespace {

constexpr std::string_view names[32] = {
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

} // namespace

int layerNamed(std::string_view name)
{
    // Unnamed slots hold empty names, so an empty name must not be searched for: it would match
    // the first of them.
    const auto* const found = name.empty() ? std::end(names) : std::find(std::begin(names), std::end(names), name);
    return found == std::end(names) ? -1 : int(found - names);
}

std::string_view nameOfLayer(int layer)
{
    return layer >= 0 && layer < 32 ? names[layer] : std::string_view();
}

LayerMask layers(std::initializer_list<std::string_view> wanted)
{
    LayerMask mask = 0;
    // Unknown names are skipped; "Default" and "UI" give 1 | 32 = 33.
    for (const std::string_view name : wanted)
        if (const int layer = layerNamed(name); layer >= 0)
            mask |= LayerMask(1) << layer;
    return mask;
}

} // namespace engine
