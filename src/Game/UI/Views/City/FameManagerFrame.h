#pragma once

#include "Database/ModelPtr.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"

namespace nightlatch {

class City;
class IConfigProvider;
class IFameManager;
class ITrade;

/// What each city knows of the player. One purchase makes all of them forget.
class FameManagerFrame final : public XFrameBehaviour
{
public:
    void OnMasterReset();
    void ShowInfoPopup();
    void describe(Description& d);

    Property<bool> CanMasterReset;
    Property<int> MasterResetPrice;

protected:
    void onStarted() override;
    void onEnabled() override;

private:
    void UpdateMasterReset();

    Inject<IConfigProvider> configProvider;
    Inject<IFameManager> fameManager;
    Inject<ITrade> trade;
    std::vector<ModelPtr<City>> _monitoredCities;
};

} // namespace nightlatch
