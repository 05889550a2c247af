/*
 * Logs and publishes a failure while constructing it, and turns any other exception being handled
 * into such a failure.
 */
#include "Architecture/States/GameException.h"

#include "Architecture/States/GameStateManager.h"
#include "Utils/Format.h"
#include "engine/core/log.h"

namespace nightlatch {

GameException::GameException(int code, std::string message)
    : ErrorCode(code), ErrorMsg(std::move(message)),
      text("error " + std::to_string(ErrorCode) + (ErrorMsg.empty() ? "" : ": " + ErrorMsg))
{
    logError(Format("!!! GameException !!! [Code: {0}]", {std::to_string(ErrorCode)}));
    if (!ErrorMsg.empty())
        logError(ErrorMsg);
    // Before the manager exists there is nowhere to publish, so the failure is only logged.
    if (GameStateManager* const manager = GameStateManager::Instance())
        manager->CurrentException.set(std::make_shared<const GameException>(*this));
}

void ReportFailure()
{
    try {
        throw;
    } catch (const GameException&) {
    } catch (...) {
        // The temporary is enough, as its constructor does the reporting.
        GameException(999, textOfException());
    }
}

} // namespace nightlatch
