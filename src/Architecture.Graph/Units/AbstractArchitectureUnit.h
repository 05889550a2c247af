#pragma once

#include "Architecture.Graph/WaitUnits/CoroutineWaitUnit.h"
#include "Architecture/States/GameStateManager.h"
#include "engine/scope/scope.h"

#include <stdexcept>

/// What the units of this game derive from. They reach the services of the state that runs now, each time anew: a graph
/// may live longer than a state.
namespace nightlatch {

/// Throws while no state runs.
inline const Scope& CurrentServices()
{
    const GameStateManager* const states = GameStateManager::Instance();
    const Scope* const services = states ? states->CurrentContainer() : nullptr;
    return services ? *services : throw std::runtime_error("no state of the game runs");
}

template <class Base>
class ArchitectureUnit : public Base
{
protected:
    template <class T>
    static T& Inject()
    {
        return CurrentServices().get<T>();
    }
};

using AbstractArchitectureUnit = ArchitectureUnit<Unit>;

class AbstractArchitectureWaitUnit : public ArchitectureUnit<CoroutineWaitUnit>
{
protected:
    /// Until the services of Boot run and no scene is on its way.
    static Task<> WaitForGameInitialized(const Flow& flow);
};

} // namespace nightlatch
