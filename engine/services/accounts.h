#pragma once

#include "engine/core/task.h"

#include <string>

namespace engine {

/// Who plays, as the platform knows him.
class Accounts
{
public:
    virtual ~Accounts() = default;

    struct SignIn
    {
        enum Status { Success, InternalError, Canceled } status = InternalError;
        std::string id, name;
    };
    /// May ask him, and take as long as he does.
    virtual Task<SignIn> signIn() = 0;
};

} // namespace engine
