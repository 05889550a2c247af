#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// The backpack, the locker, and the items in the scene.
void RegisterItemManagers(engine::Types& types);

} // namespace nightlatch
