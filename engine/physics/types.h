#pragma once

namespace engine {

class Types;

/// Lets content name the components of this room.
void registerPhysicsTypes(Types& types);

} // namespace engine
