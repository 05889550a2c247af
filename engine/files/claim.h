#pragma once

#include <string>

namespace engine {

/// From now on the folder belongs to this program, until it ends. False if it belongs to another one. One that cannot
/// be written to belongs to nobody.
bool claimFolder(const std::string& path);

} // namespace engine
