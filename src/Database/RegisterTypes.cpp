#include "Database/RegisterTypes.h"

#include "Database/RemoteDatabaseInitializer.h"
#include "Database/TemplateFactoryInstaller.h"
#include "Database/TimerManager.h"

namespace nightlatch {

void RegisterDatabaseTypes(Types& types)
{
    types.add<Timer, TimerLifetime>();
    types.add<TimerManager, RemoteDatabaseInitializer, TemplateFactoryInstaller>();
}

} // namespace nightlatch
