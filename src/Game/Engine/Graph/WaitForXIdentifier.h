#pragma once

#include "Utils/Engine.h"
#include "engine/graph/unit.h"

namespace nightlatch {

/// Until an element of the interface with this name is active:
///
///     { "Wait For X Identifier": "Computer/RuzuvOda", "as": "site" }
class WaitForXIdentifier final : public WaitUnit
{
public:
    ValueInput identifier, index;
    ValueOutput object;

    void define(Ports& ports) override;
    Task<const ControlOutput*> wait(Flow& flow, const ControlInput& at) const override;
    void describe(Description& d) { d.mark(UnitTitle{"Wait For X Identifier"}); }
};

} // namespace nightlatch
