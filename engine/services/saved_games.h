#pragma once

#include "engine/core/bytes.h"
#include "engine/core/task.h"

#include <string>

namespace engine {

/// Copies of saved games that are kept elsewhere, by name. What goes wrong is an exception out of the task.
class SavedGames
{
public:
    virtual ~SavedGames() = default;

    /// Makes ready to write it.
    virtual Task<> open(std::string name) = 0;
    /// `game` tells one playthrough from another: the copy of another one is kept beside the new one, under another
    /// name.
    virtual Task<> write(std::string name, Bytes save, std::string game) = 0;
};

} // namespace engine
