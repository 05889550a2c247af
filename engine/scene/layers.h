#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

/// The 32 layers that objects stand on, by which rays and cameras tell them apart. Content names them. Not all have a name.
namespace engine {

using LayerMask = std::uint32_t;
inline constexpr LayerMask allLayers = ~LayerMask(0);

/// -1 for an unknown name.
int layerNamed(std::string_view name);
std::string_view nameOfLayer(int layer);

/// The bits of the named layers; an unknown name adds none.
LayerMask layers(std::initializer_list<std::string_view> names);

} // namespace engine
