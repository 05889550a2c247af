#pragma once

#include "Architecture/Base/IInstaller.h"
#include "engine/core/owner.h"

namespace engine {
class Description;
}

namespace nightlatch {

/// Between signals and graphs: every signal reaches the graphs, what graphs fire goes over the bus, and graphs hear
/// when a state has started. It comes after all other installers.
class GraphSignalPropagator final : public Owner, public IInstaller
{
public:
    void Install(Scope& scope) override;
    void OnContainerBuilt(Scope& scope) override;
    void describe(Description& d);
};

} // namespace nightlatch
