/*
 * Enters the installer, the custom signal and the graph units into the registry of types, through
 * which other code finds classes by base class or name.
 */
#include "Architecture.Graph/RegisterTypes.h"

#include "Architecture.Graph/EventUnits/InitializeEvent.h"
#include "Architecture.Graph/EventUnits/SignalEventUnit.h"
#include "Architecture.Graph/Installers/GraphSignalPropagator.h"
#include "Architecture.Graph/Signals/CustomSignal.h"
#include "Architecture.Graph/Units/AcceptAwaitedSignal.h"
#include "Architecture.Graph/Units/CreateUnit.h"
#include "Architecture.Graph/Units/FireSignalUnit.h"
#include "Architecture.Graph/Units/InjectUnit.h"
#include "Architecture.Graph/WaitUnits/WaitForArchitectureInitialization.h"
#include "Architecture.Graph/WaitUnits/WaitForSignalWaitUnit.h"

namespace nightlatch {

void RegisterArchitectureGraphTypes(Types& types)
{
    // The root scope picks its installers from allOf<IInstaller>(), so GraphSignalPropagator has
    // to be entered here to join bus and graphs.
    types.add<GraphSignalPropagator, CustomSignal>();
    types.add<CreateUnit, InjectUnit, InitializeEvent, WaitForArchitectureInitialization>();
    types.add<SignalEventUnit, FireSignalUnit, WaitForSignalWaitUnit, AcceptAwaitedSignal>();
}

} // namespace nightlatch
