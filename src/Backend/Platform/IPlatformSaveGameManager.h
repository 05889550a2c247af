#pragma once

#include "Utils/Engine.h"
#include "engine/core/bytes.h"
#include "engine/core/task.h"

#include <optional>
#include <string>

namespace nightlatch {

/// Keeps a copy of the player's save with the platform.
class IPlatformSaveGameManager
{
public:
    virtual ~IPlatformSaveGameManager() = default;
    /// The player is signed in and the copy can be written.
    virtual bool IsAvailable() const = 0;
    /// Takes what DB::BuildSaveBinary() gives. False if it could not be written. `game` tells one playthrough from
    /// another: the copy of another one is not overwritten.
    virtual Task<bool> Save(Bytes save, std::string game) = 0;
    /// None if there is no copy to be had.
    virtual Task<std::optional<Bytes>> Load() = 0;
};

} // namespace nightlatch
