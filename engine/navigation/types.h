#pragma once

namespace engine {

/// Lets content name the components of this room.
void registerNavigationTypes();

} // namespace engine
