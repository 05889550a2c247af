#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Binder/IView.h"
#include "engine/core/dates.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"
#include "engine/scene/authored_event.h"

namespace nightlatch {

class IAdsService;
class IBanManager;
class IConfigProvider;
class ISavegameManager;
class ITimeProvider;
class ITrade;

/// The player is in jail: how long still, and what gets him out sooner. It lies over what he may not do meanwhile.
class BanView final : public ArchitectureBehaviour, public IView
{
public:
    void OnWatchAd();
    void OnLiftBan();
    void OpenBannedPopup();
    /// Takes the view away, though the ban goes on.
    void SetForcedUnban(bool isForced);
    /// In diamonds. The ratio is how much of the whole ban is left.
    int GetLiftPrice(TimeSpan timeLeft, float ratio) const;

    ModelPtr<Model> BoundModel() const override { return nullptr; }
    void describe(Description& d);

    Property<bool> IsBan{true}; // until it has looked: whoever opens it too late sees it end
    Property<bool> IsForcedUnban, CanWatchAd;
    Property<std::string> BanTime, WatchAdTime;
    Property<int> LiftPrice;

protected:
    void onCreated() override;
    void onStarted() override;
    void onEnabled() override;
    void onDisabled() override { _viewUpdate.clear(); }

private:
    void UpdateBanView();

    Inject<IAdsService> adsService;
    Inject<IBanManager> banManager;
    Inject<IConfigProvider> configProvider;
    Inject<ISavegameManager> savegameManager;
    Inject<ITimeProvider> timeProvider;
    Inject<ITrade> trade;

    AuthoredEvent OnBanEnded;
    Subscriptions _viewUpdate{*this};
};

} // namespace nightlatch
