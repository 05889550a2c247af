/*
 * Lets a wait unit hold back until the running state can hand out services.
 */
#include "Architecture.Graph/Units/AbstractArchitectureUnit.h"

#include "engine/core/frame.h"

namespace nightlatch {

Task<> AbstractArchitectureWaitUnit::WaitForGameInitialized(const Flow&)
{
    const auto isReady = [] {
        const GameStateManager* const states = GameStateManager::Instance();
        return states && states->IsInstalled() && !states->IsChangingScene() && states->CurrentContainer();
    };
    // When all is ready the flow goes on at once, without waiting for until().
    if (!isReady())
        co_await until(isReady);
}

} // namespace nightlatch
