/*
 * Signs the player in at boot, if the device offers accounts. Initialize waits only for a while,
 * but an answer that comes later still sets the user. SignIn catches its own exceptions, so a
 * failure is logged and the player just stays signed out.
 */
#include "Backend/Platform/AndroidAuthorizationService.h"

#include "Architecture/States/Binding.h"
#include "engine/core/log.h"
#include "engine/core/outside.h"
#include "engine/services/accounts.h"
#include "engine/services/services.h"

#include <limits>

namespace nightlatch {

void AndroidAuthorizationService::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{std::numeric_limits<int>::min()});
}

Task<> AndroidAuthorizationService::Initialize()
{
    if (the<Services>().accounts)
        co_await waitAWhile(*this, SignIn());
}

Task<> AndroidAuthorizationService::SignIn()
{
    try {
        const Task<Accounts::SignIn> asked = the<Services>().accounts->signIn();
        const Accounts::SignIn answer = co_await asked;
        if (answer.status != Accounts::SignIn::Success) {
            const bool isCanceled = answer.status == Accounts::SignIn::Canceled;
            logError(std::string("[Social] Unable to authenticate user: ") +
                     (isCanceled ? "Canceled" : "InternalError"));
            co_return;
        }
        // The user is set first, so that whoever hears of the change to true already finds the id
        // and name.
        _currentUser = {answer.id, answer.name};
        _isAuthenticated.set(true);
    } catch (...) {
        logException("signing in");
    }
}

} // namespace nightlatch
