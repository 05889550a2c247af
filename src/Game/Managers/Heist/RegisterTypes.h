#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// The loot of a visit to the city, and its summary.
void RegisterHeistManagers(engine::Types& types);

} // namespace nightlatch
