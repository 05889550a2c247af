/*
 * Adds the timer types, the initializer of the databases and the installer of the template
 * factories to the registry that the caller passes.
 */
#include "Database/RegisterTypes.h"

#include "Database/RemoteDatabaseInitializer.h"
#include "Database/TemplateFactoryInstaller.h"
#include "Database/TimerManager.h"
#include "Database/TimerStateSignal.h"

namespace nightlatch {

void RegisterDatabaseTypes(Types& types)
{
    types.add<Timer, TimerLifetime, TimerStateSignal>();
    types.add<TimerManager, RemoteDatabaseInitializer, TemplateFactoryInstaller>();
}

} // namespace nightlatch
