#pragma once

#include "Utils/Engine.h"

#include <string>
#include <vector>

namespace nightlatch {

/// Makes the tables that the game is shipped with out of what designers write: content/database/README.md says how.
/// Takes all JSON files in the folder `source` and those below it, and writes Static.bin, Templates.bin and
/// DataLists.bin into `target`.
///
/// Gives all that is wrong, each with its file and line; then nothing is written. It fills the tables of the running
/// program on the way.
std::vector<std::string> CompileContent(const std::string& source, const std::string& target);

} // namespace nightlatch
