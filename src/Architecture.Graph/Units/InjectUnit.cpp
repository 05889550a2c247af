/*
 * Looks up a service by class in the state that runs at the time of the read, and throws rather
 * than give none.
 */
#include "Architecture.Graph/Units/InjectUnit.h"

namespace nightlatch {

Value InjectUnit::read(Flow&, const ValueOutput&) const
{
    const Scope& services = CurrentServices();
    // A unit without a class ends in the same error as a service that is not found.
    const Value found = type.type ? services.find(*type.type) : Value();
    if (found.isNone())
        throw std::runtime_error(services.name + " has no " + shortOf(type));
    return found;
}

void InjectUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Inject"});
    d.authored(NAMED(type));
}

} // namespace nightlatch
