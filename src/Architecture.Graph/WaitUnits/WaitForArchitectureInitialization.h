#pragma once

#include "Architecture.Graph/Units/AbstractArchitectureUnit.h"

namespace nightlatch {

/// Until the scene is there and the loading screen has gone.
class WaitForArchitectureInitialization final : public AbstractArchitectureWaitUnit
{
public:
    void describe(Description& d) { d.mark(UnitTitle{"Wait For Initialization"}); }

protected:
    Task<const ControlOutput*> AwaitCoroutine(Flow& flow) const override;
};

} // namespace nightlatch
