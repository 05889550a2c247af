/*
 * Opens the saved game at boot and later writes copies of the save into it. Initialize needs the
 * player to be signed in already; otherwise _isOpen stays false and Save gives false, even if he
 * signs in afterwards.
 */
#include "Backend/Platform/AndroidSaveGameManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Platform/IAuthorizationService.h"
#include "Utils/Logger.h"
#include "engine/core/log.h"
#include "engine/core/outside.h"
#include "engine/services/saved_games.h"
#include "engine/services/services.h"

#include <limits>

namespace nightlatch {

void AndroidSaveGameManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{std::numeric_limits<int>::min() + 1});
}

Task<> AndroidSaveGameManager::Initialize()
{
    if (!the<Services>().savedGames || !_authorization->IsAuthenticated().get()) {
        Logger::Log(Channel::Architecture, "User is not authenticated. Abort.");
        co_return;
    }
    try {
        const Task<> opening = the<Services>().savedGames->open(SaveFileName);
        co_await waitAWhile(*this, opening);
        // The waiting does not tell how the opening went, so get() raises its exception here,
        // before _isOpen can become true. An opening that still runs counts as not open.
        if (opening.isDone())
            opening.get();
        _isOpen = opening.isDone();
    } catch (...) {
        logException("the copy of the save");
    }
}

bool AndroidSaveGameManager::IsAvailable() const
{
    return _isOpen && _authorization->IsAuthenticated().get();
}

Task<bool> AndroidSaveGameManager::Save(Bytes save, std::string game)
{
    if (save.empty()) {
        logError("Trying to save NULL data.");
        co_return false;
    }
    if (!_isOpen) {
        logError("Unable to open SaveMetadata.");
        co_return false;
    }
    // Checked anew each frame, since another waiting call may have gone first. Nothing is awaited
    // between the last check and setting the flag.
    while (_isWriting) // one after the other, and each gets its answer
        co_await nextFrame();
    _isWriting = true;
    bool isWritten = false;
    try {
        const Task<> writing = the<Services>().savedGames->write(SaveFileName, std::move(save), std::move(game));
        co_await writing;
        isWritten = true;
    } catch (...) {
        logException("the copy of the save");
    }
    // Reached after a failure too; otherwise the next Save would wait for ever.
    _isWriting = false;
    co_return isWritten;
}

} // namespace nightlatch
