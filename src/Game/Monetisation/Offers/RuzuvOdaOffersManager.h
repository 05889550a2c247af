#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Monetisation/IRuzuvOdaOffersManager.h"
#include "Utils/Engine.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IConfigProvider;
class IMissionNewManager;
class ISavegameManager;
class ITimeProvider;
class RuzuvOdaOfferFactory;

/// Keeps the requests of the online market fresh: whenever the player comes somewhere, and at home each minute.
class RuzuvOdaOffersManager final : public Owner, public IRuzuvOdaOffersManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}

    void UpdateKnowledge() override;
    std::vector<ModelPtr<ShopItemTemplate>> Goods() const override;
    bool HasItemsForSell() const; // that somebody wants, and he holds
    void describe(Description& d);

private:
    void RefreshOffers();

    Inject<ITimeProvider> _timeProvider;
    Inject<RuzuvOdaOfferFactory> _factory;
    Inject<IConfigProvider> _config;
    Inject<ISavegameManager> _saveGame;
    InjectOptional<IMissionNewManager> _missionManager;
};

} // namespace nightlatch
