#pragma once

#include "Utils/Engine.h"
#include "engine/core/property.h"

#include <string>

namespace nightlatch {

/// Who plays. Nobody has to sign in: without it there is only no second copy of the save, no leaderboard and no id.
class IAuthorizationService
{
public:
    virtual ~IAuthorizationService() = default;

    /// May become true at any time after the start.
    virtual const ReadOnlyProperty<bool>& IsAuthenticated() const = 0;

    struct User
    {
        std::string Id, DisplayName;
    };
    /// Both are empty until he is signed in.
    virtual const User& CurrentUser() const = 0;
};

} // namespace nightlatch
