#pragma once

#include "Architecture.Graph/Units/AbstractArchitectureUnit.h"

namespace nightlatch {

/// Until a signal of this class is fired. Of several in one frame the last counts. A filter looks at each and accepts
/// one (see AcceptAwaitedSignal), and a timeout in real seconds ends the wait without any:
///
///     { "Wait For Signal": "HouseAreaEnterSignal", "as": "entered", "timeoutTime": 30,
///       "filter": [...], "timeout": [...] }
class WaitForSignalWaitUnit final : public AbstractArchitectureWaitUnit
{
public:
    ClassName type;
    float timeoutTime = 0;
    ValueOutput signal; // none after a timeout
    ControlOutput timeout, filter;
    /// Each signal that is looked at starts the time anew, unless the graph says false.
    ValueInput timeoutResetOnFilter;

    void define(Ports& ports) override;
    void describe(Description& d);

protected:
    Task<const ControlOutput*> AwaitCoroutine(Flow& flow) const override;
};

} // namespace nightlatch
