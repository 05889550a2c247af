/*
 * Writes the coming and going of the loading screen to the log, and the code of each error that
 * the state manager reports. Each time the screen is shown, a small task waits two frames and then
 * reports it as ready.
 */
#include "Game/Engine/RovikLoadingScreen.h"

#include "Architecture/States/GameException.h"
#include "Architecture/States/GameStateManager.h"
#include "Game/Engine/Clickable3DProcessorConfig.h"
#include "Utils/Logger.h"
#include "engine/core/frame.h"
#include "engine/core/types.h"

namespace nightlatch {

void RovikLoadingScreen::Initialize()
{
    GameStateManager::Instance()->CurrentException.observe(
        *this, [](const std::shared_ptr<const GameException>& error) {
            // The observed pointer may be null, which means that there is no error to log.
            if (error)
                Logger::Log(Channel::UI, Priority::Error, "The loading screen shows error {0}",
                            {std::to_string(error->ErrorCode)});
        });
}

void RovikLoadingScreen::ShowLoading()
{
    Logger::Log(Channel::UI, "The loading screen appears");
    // ShowLoading returns at once, so the task is detached and runs on by itself.
    BecomeReady().detach();
}

Task<> RovikLoadingScreen::BecomeReady()
{
    co_await frames(2); // until it has been drawn
    LoadingScreenReady();
}

void RovikLoadingScreen::HideLoading()
{
    Logger::Log(Channel::UI, "The loading screen goes");
}

void RegisterGameEngineTypes(Types& types)
{
    types.add<RovikLoadingScreen, Clickable3DProcessorConfig>();
}

} // namespace nightlatch
