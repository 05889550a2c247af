#pragma once

namespace engine {

class Types;

/// Lets content name the components of this room.
void registerWalkerTypes(Types& types);

} // namespace engine
