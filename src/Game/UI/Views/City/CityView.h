#pragma once

#include "Binder/View.h"
#include "Data/World/City.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IAdsService;
class IBanManager;
class IConfigProvider;
class IFameManager;
class ILocationManager;
class ITimeProvider;
class ITrade;

/// A city to go to: how well it knows the player, and what makes it forget him sooner.
class CityView final : public View<City>
{
public:
    void OnEnterCity();
    /// Brings the day nearer on which the city forgets.
    void OnWatchAd();
    /// Buys another identity: nobody there knows the player any more.
    void OnNewID();

    void describe(Description& d);

    Property<float> FameLevel; // from 0 to 1
    Property<nightlatch::FameRank> FameRank;
    Property<bool> HasTimer, CanWatchAd;
    Property<std::string> TimeLeft, TimeAd;
    Property<int> NewIdCost;

protected:
    void onEnabled() override;
    void onDisabled() override { _viewUpdate.clear(); }
    void ModelBound(const ModelPtr<City>& city) override;

private:
    void UpdateCityView();

    Inject<IAdsService> adsService;
    Inject<IBanManager> banManager;
    Inject<IConfigProvider> configProvider;
    Inject<IFameManager> fameManager;
    Inject<ILocationManager> locationManager;
    Inject<ITimeProvider> timeProvider;
    Inject<ITrade> trade;
    Subscriptions _viewUpdate{*this};
};

} // namespace nightlatch
