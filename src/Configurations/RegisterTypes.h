/*
 * Declares the one function that registers the configurations; a forward declaration is enough for
 * the reference.
 */
#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterConfigurations(engine::Types& types);

} // namespace nightlatch
