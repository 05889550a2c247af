#pragma once

#include "Architecture/States/ILifetime.h"
#include "Backend/Platform/IAuthorizationService.h"
#include "engine/core/describe.h"

namespace nightlatch {

/// Signs the player in when the program starts, which waits for that at most 15 seconds. A later answer counts too.
class AndroidAuthorizationService final : public Owner, public IAuthorizationService, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}

    const ReadOnlyProperty<bool>& IsAuthenticated() const override { return _isAuthenticated; }
    const User& CurrentUser() const override { return _currentUser; }
    void describe(Description& d);

private:
    Task<> SignIn();

    User _currentUser;
    Property<bool> _isAuthenticated;
};

} // namespace nightlatch
