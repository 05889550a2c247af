#pragma once

#include "Game/UI/Base/XBaseViewBehaviour.h"

namespace engine {
class RectTransform;
}

namespace nightlatch {

class IAdsService;
class ICityManager;
class IConfigProvider;
class IPlayerResourcesManager;
class IPoliceManager;
class ISavegameManager;
class IToastsManager;

/// The police have the player: he pays, gives them a card, or goes to jail.
class GotCaughtPopup final : public XPopupBehaviour
{
public:
    void GoToJail();
    void PayBill();
    void UseCard();
    /// Halves the bail, once.
    void WatchAd();

    void describe(Description& d);

    Property<std::string> BanTime; // that jail takes, or that it takes none
    Property<int> BailPrice;
    Property<bool> CanBailAd, HasCard;

protected:
    void onStarted() override;

private:
    void LeaveRoomForThumbs();
    int BillPrice() const;
    void HalveBail();

    Ref<RectTransform> window;
    Inject<IAdsService> adsService;
    Inject<ICityManager> cityManager;
    Inject<IConfigProvider> configProvider;
    Inject<IPlayerResourcesManager> resourcesManager;
    Inject<IPoliceManager> policeManager;
    Inject<ISavegameManager> savegameManager;
    Inject<IToastsManager> toastsManager;
    bool _adWatched = false;
};

} // namespace nightlatch
