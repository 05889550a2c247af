#pragma once

#include "Architecture.Graph/Units/AbstractArchitectureUnit.h"

namespace nightlatch {

/// A service or behaviour of the running state, by its class: { "Inject": "AlertManager" }
class InjectUnit final : public AbstractArchitectureUnit
{
public:
    ClassName type;
    ValueOutput instance;

    void define(Ports& ports) override { ports.add(instance, "instance"); }
    Value read(Flow& flow, const ValueOutput&) const override;
    void describe(Description& d);
};

} // namespace nightlatch
