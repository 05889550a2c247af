#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// Short messages over the screen: see IToastsManager.
void RegisterToasts(engine::Types& types);

} // namespace nightlatch
