#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// Windows that come by themselves: caught, out of energy, what the night has brought.
void RegisterPopups(engine::Types& types);

} // namespace nightlatch
