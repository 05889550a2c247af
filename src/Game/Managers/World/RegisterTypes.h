#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// The town: its people, houses, cars, police, traps and what they notice.
void RegisterWorldManagers(engine::Types& types);

} // namespace nightlatch
