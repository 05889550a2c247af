#pragma once

#include "Architecture/Base/IInstaller.h"
#include "Architecture/Signal/SignalBus.h"

namespace nightlatch {

/// Offers the one SignalBus, before any other installer runs.
class SignalInstaller final : public IInstaller
{
public:
    void Install(Scope& scope) override;
    void describe(Description& d);

private:
    SignalBus _signalBus;
};

} // namespace nightlatch
