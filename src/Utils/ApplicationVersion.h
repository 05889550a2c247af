#pragma once

namespace nightlatch {

/// The version of this build, as CMakeLists.txt gives it: "1.9.1".
const char* ApplicationVersion();

} // namespace nightlatch
