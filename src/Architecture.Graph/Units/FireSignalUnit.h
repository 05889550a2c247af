#pragma once

#include "Utils/Engine.h"
#include "engine/graph/unit.h"

namespace nightlatch {

/// Fires a signal, one that the graph has or a new one with these fields:
///
///     { "Fire Signal": "CustomSignal", "signal": { "name": "Tutorial", "intParam": 3 } }
class FireSignalUnit final : public ActionUnit
{
public:
    static constexpr const char* EVENT_NAME = "_ARCH_FIRE_SIGNAL";

    ClassName type;
    ValueInput signal; // none fires nothing

    void define(Ports& ports) override;
    void act(Flow& flow) const override;
    void describe(Description& d);
};

} // namespace nightlatch
