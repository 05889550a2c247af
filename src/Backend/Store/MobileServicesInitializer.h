#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/describe.h"

namespace nightlatch {

/// Opens the store when the program starts. Whatever goes wrong there is logged, and the game goes on without.
class MobileServicesInitializer final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);
};

} // namespace nightlatch
