#pragma once

#include "Architecture/Base/IInstaller.h"

namespace engine {
class Description;
}

namespace nightlatch {

/// Offers all configurations to all states.
class GameConfigurationInstaller final : public IInstaller
{
public:
    void Install(Scope& scope) override;
    void describe(Description& d);
};

} // namespace nightlatch
