#pragma once

namespace engine {

class Types;

/// So that content can name the components of the interface.
void registerInterfaceTypes(Types& types);

} // namespace engine
