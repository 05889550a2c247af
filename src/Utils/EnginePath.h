#pragma once

#include "Utils/Engine.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"

namespace nightlatch {

/// The two folders of the program, ready to have a file's name appended.
struct EnginePath
{
    /// What it was shipped with; never written to.
    static std::string StreamingAssets() { return the<Folders>().shipped + '/'; }
    /// What belongs to the player.
    static std::string PersistentData() { return the<Folders>().player + '/'; }
};

} // namespace nightlatch
