/*
 * Starts the social network at boot without holding up the program: Initialize sets Start going
 * and is done at once. Start reports the activation as soon as the network runs, and skips
 * starting one that already does. The entry point for the cloud only registers itself for the main
 * menu.
 */
#include "Backend/Platform/SocialServices.h"

#include "Architecture/States/Binding.h"
#include "Utils/Logger.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/services/services.h"
#include "engine/services/social_network.h"

namespace nightlatch {

void SocialSdkInitializer::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
}

Task<> SocialSdkInitializer::Initialize()
{
    if (the<Services>().socialNetwork)
        Start().detach(); // nobody waits for the answer
    return doneTask();
}

Task<> SocialSdkInitializer::Start()
{
    SocialNetwork& network = *the<Services>().socialNetwork;
    try {
        bool isStarted = network.isStarted();
        if (!isStarted) {
            const Task<bool> start = network.start();
            isStarted = co_await start;
        }
        if (isStarted)
            co_return network.reportActivation();
    } catch (...) {
        logException("the social network");
    }
    // Reached when the network answers false and also after an exception; success has returned
    // above.
    Logger::Log(Channel::SDK, Priority::FatalError, "The social network could not be initialised.");
}

void CloudServicesEntryPoint::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::MainMenu));
}

} // namespace nightlatch
