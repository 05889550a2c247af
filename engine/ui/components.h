#pragma once

namespace engine {

class Types;

/// Makes the components of the interface known, so that content can name them.
void addInterface(Types& types);

} // namespace engine
