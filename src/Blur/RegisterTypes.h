#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// The blurred world behind windows.
void RegisterBlurTypes(engine::Types& types);

} // namespace nightlatch
