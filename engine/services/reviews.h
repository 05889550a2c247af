#pragma once

#include "engine/core/task.h"

namespace engine {

/// Asks the player what he thinks of the game, in the words of the store.
class Reviews
{
public:
    virtual ~Reviews() = default;

    enum class Error { NoError, ErrorRequestingFlow, ErrorLaunchingFlow, StoreNotFound };
    virtual Task<Error> request() = 0;
    /// After a request that went well.
    virtual Task<Error> launch() = 0;
};

} // namespace engine
