#pragma once

#include "Architecture/States/ILifetime.h"
#include "Backend/Ads/IAdsService.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"
#include "engine/services/ads.h"

namespace nightlatch {

class IAnalytics;
class SignalBus;

/// Keeps an advertisement of each kind ready, shows them, and reports all that becomes of them.
class AdsService final : public Owner, public IAdsService, public ILifetime
{
public:
    /// How the service that brings the advertisements is called in reports.
    static constexpr char MediationPlatformName[] = "ads";

    Task<> Initialize() override;
    void Dispose() override { _disposables.clear(); }

    const ReadOnlyProperty<bool>& IsRewardedAdAvailable() const override { return _isRewardedAdAvailable; }
    void ShowRewardedAd(const Owner& owner, std::function<void()> onSuccess, const std::string& analyticsKey) override;
    void ShowInterstitial(const Owner& owner, std::function<void()> onSuccess,
                          const std::string& analyticsKey) override;
    void describe(Description& d);

private:
    /// What follows when the one that is shown was watched. It ends with the next one.
    struct Success
    {
        Life owner;
        std::function<void()> action;
    };
    void Show(Ads::Kind kind, const Owner& owner, std::function<void()> onSuccess);
    void Succeed(Ads::Kind kind);

    void OnHappened(Ads::Kind kind, Ads::What what, const Ads::Ad& ad, int error);
    void Report(Ads::Kind kind, Ads::What what, const Ads::Ad& ad, int error) const;
    void OnPaid(const Ads::Impression& impression) const;
    void LoadAds();
    void LoadAdsLater();

    Inject<SignalBus> _signalBus;
    Inject<IAnalytics> _analytics;

    Property<bool> _isRewardedAdAvailable;
    Success _success[2]; // by kind
    float _retryDelay = 0;
    bool _isRetrying = false;
    Subscriptions _disposables{*this};
};

} // namespace nightlatch
