/*
 * Enters the architecture's scopes, services, installer, behaviours and signals in the table of
 * types it is given.
 */
#include "Architecture/RegisterTypes.h"

#include "Architecture/Base/ProjectLifetimeScope.h"
#include "Architecture/Input/MappedInputPlayerProvider.h"
#include "Architecture/Input/MobileInput.h"
#include "Architecture/Signal/SignalInstaller.h"
#include "Architecture/States/BackgroundRoutineRunner.h"
#include "Architecture/States/EnginePrefabSpawner.h"
#include "Architecture/States/GameStateLifetimeScope.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/LoadingSignals.h"
#include "Architecture/States/LocalLifetimeScope.h"
#include "Architecture/States/PerformanceMonitor.h"

namespace nightlatch {

void RegisterArchitectureTypes(Types& types)
{
    types.add<ProjectLifetimeScope, GameStateManager, GameStateLifetimeScope, LocalLifetimeScope>();
    types.add<SignalInstaller, EnginePrefabSpawner, PerformanceMonitor, BackgroundRoutineRunner>();
    types.add<MobileInput, MappedInputPlayerProvider>();
    // SignalBus::Fire(const ISignal&) looks a signal's class up in the table and throws if it is
    // not there, so a new signal that is fired that way has to be added too.
    types.add<StatePushSignal, StatePopSignal, ShowLoadingSignal, HideLoadingSignal>();
}

} // namespace nightlatch
