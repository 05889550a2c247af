/*
 * Makes its own bus the current one and offers it to the scope; a second bus throws before it is
 * offered.
 */
#include "Architecture/Signal/SignalInstaller.h"

#include "engine/scope/scope.h"

#include <limits>

namespace nightlatch {

void SignalInstaller::Install(Scope& scope)
{
    Current<SignalBus>::Set(_signalBus);
    scope.addAs(_signalBus);
}

void SignalInstaller::describe(Description& d)
{
    d.mark(InstallWithProjectContext());
    d.mark(Order{std::numeric_limits<int>::min()});
}

} // namespace nightlatch
