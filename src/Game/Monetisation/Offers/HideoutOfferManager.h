#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IConfigProvider;
class IShopOfferManager;

/// Now and then the player finds an offer when he comes home.
class HideoutOfferManager final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    InjectOptional<IShopOfferManager> _shopOfferManager;
    Inject<IConfigProvider> _config;
};

} // namespace nightlatch
