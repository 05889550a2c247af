/*
 * Makes Binder known to the engine's type registry.
 */
#include "Binder/RegisterTypes.h"

#include "Binder/Binder.h"

namespace nightlatch {

void RegisterBinderTypes(Types& types)
{
    types.add<Binder>();
}

} // namespace nightlatch
