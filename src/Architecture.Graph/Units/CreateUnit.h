#pragma once

#include "Utils/Engine.h"
#include "engine/graph/unit.h"

namespace nightlatch {

/// A new object, for signals and operations that want one:
///
///     { "Create": "GenericContext", "fields": { "Item": "{Input.Data}", "Param": 1 } }
class CreateUnit final : public Unit
{
public:
    ClassName type;
    ValueInput fields;
    ValueOutput object;

    void define(Ports& ports) override;
    Value read(Flow& flow, const ValueOutput&) const override;
    void describe(Description& d);
};

} // namespace nightlatch
