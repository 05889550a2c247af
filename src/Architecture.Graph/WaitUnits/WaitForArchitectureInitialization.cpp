/*
 * Holds a flow until the scene change is over and then until the loading screen is hidden.
 */
#include "Architecture.Graph/WaitUnits/WaitForArchitectureInitialization.h"

#include "Architecture/States/LoadingScreenBehaviour.h"
#include "engine/core/frame.h"

namespace nightlatch {

Task<const ControlOutput*> WaitForArchitectureInitialization::AwaitCoroutine(Flow&) const
{
    const auto isThere = [] { return !GameStateManager::Instance()->IsChangingScene(); };
    if (!isThere())
        co_await until(isThere);
    // Asked only after the scene change, since a screen that is hidden before it may still be
    // shown during it.
    const auto isSeen = [] { return !LoadingScreenBehaviour::Instance()->IsShowed(); };
    if (!isSeen())
        co_await until(isSeen);
    co_return &exit;
}

} // namespace nightlatch
