#pragma once

namespace engine {

class Types;

/// Lets content name the components of this room.
void registerPropTypes(Types& types);

} // namespace engine
