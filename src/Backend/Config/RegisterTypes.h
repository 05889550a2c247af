/*
 * Declares the function that adds the configuration's types to a given table.
 */
#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterConfigTypes(engine::Types& types);

} // namespace nightlatch
