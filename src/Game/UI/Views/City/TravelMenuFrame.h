#pragma once

#include "Game/UI/Base/XBaseViewBehaviour.h"

namespace nightlatch {

class ICarManager;
class ILocationManager;

/// Asks where to, when the player gets into his car at home. Without an answer he gets out again.
class TravelMenuFrame final : public XFrameBehaviour
{
public:
    void GoPawnShop();
    void describe(Description& d);

    Property<bool> PawnShopAvailable;
    Property<bool> PawnShopForceUnban; // he has yet to learn what it is for, and jail must not keep him from it

protected:
    void LateStart() override;

private:
    Inject<ILocationManager> locationManager;
    Inject<ICarManager> carManager;
};

} // namespace nightlatch
