/*
 * Asks the engine's ad service for a rewarded and an interstitial ad, shows them on request, and
 * turns its events into signals, analytics reports and the caller's callback. Initialize connects
 * that service's two signals and starts the first load; from then on the events that reach
 * OnHappened decide when to load again. Show stores the callback by kind, and a later event takes
 * it out and runs it, or drops it when showing failed. Failures of both kinds share one retry with
 * a growing delay, which a loaded ad resets. Without an ad service nothing is connected and
 * showing does nothing.
 */
#include "Backend/Ads/AdsService.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Backend/Ads/AdSignals.h"
#include "Backend/Analytics/IAnalytics.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/services/services.h"

namespace nightlatch {

namespace {

// Seconds until the next try to load one.
constexpr float FirstRetry = 5, LongestRetry = 300;

AnalyticsAdAction ActionOf(Ads::Kind kind, Ads::What what)
{
    switch (what) {
    case Ads::What::Ready:
        return AnalyticsAdAction::Loaded;
    case Ads::What::Unavailable:
        return AnalyticsAdAction::Request;
    case Ads::What::Opened:
        return AnalyticsAdAction::Show;
    case Ads::What::Clicked:
        return AnalyticsAdAction::Clicked;
    case Ads::What::Rewarded:
        return AnalyticsAdAction::RewardReceived;
    case Ads::What::Closed:
        // Closing an interstitial counts as its reward, just as OnHappened completes it on Closed.
        // A rewarded ad is merely hidden here, because its reward comes as a Rewarded event.
        return kind == Ads::Kind::Rewarded ? AnalyticsAdAction::Hide : AnalyticsAdAction::RewardReceived;
    case Ads::What::ShowFailed:
        return AnalyticsAdAction::FailedShow;
    }
    return AnalyticsAdAction::Undefined;
}

} // namespace

void AdsService::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{2});
}

Task<> AdsService::Initialize()
{
    if (Ads* const ads = the<Services>().ads.get()) {
        ads->paid.connect(_disposables, [this](const Ads::Impression& impression) { OnPaid(impression); });
        ads->happened.connect(_disposables, [this](Ads::Kind kind, Ads::What what, const Ads::Ad& ad, int error) {
            OnHappened(kind, what, ad, error);
        });
        LoadAds();
    }
    return doneTask();
}

// ---------------------------------------------------------------------------------------------------------- loading

void AdsService::LoadAds()
{
    // Takes the service to be there: Initialize calls this after its check, and the other calls
    // follow from events connected there.
    Ads& ads = *the<Services>().ads;
    _isRewardedAdAvailable.set(ads.isReady(Ads::Kind::Rewarded));
    ads.load(Ads::Kind::Rewarded);
    ads.load(Ads::Kind::Interstitial);
}

/// Twice as late each time: without a network there is nothing to be had for long.
void AdsService::LoadAdsLater()
{
    // Both kinds share one pending retry, so two failures close together double the delay once,
    // not twice.
    if (std::exchange(_isRetrying, true))
        return;
    // Starting from 0 this gives 5, 10, 20, 40, 80 and 160 seconds, then 300 from there on, since
    // 320 is cut.
    _retryDelay = std::clamp(_retryDelay * 2, FirstRetry, LongestRetry);
    const auto retry = [this] {
        // Cleared before loading, so that a load that fails, even during the call, can plan the
        // next retry.
        _isRetrying = false;
        LoadAds();
    };
    the<Frame>().after(_retryDelay, _disposables, retry, Pace::Real);
}

// ---------------------------------------------------------------------------------------------------------- showing

void AdsService::ShowRewardedAd(const Owner& owner, std::function<void()> onSuccess, const std::string&)
{
    Show(Ads::Kind::Rewarded, owner, std::move(onSuccess));
}

void AdsService::ShowInterstitial(const Owner& owner, std::function<void()> onSuccess, const std::string&)
{
    Show(Ads::Kind::Interstitial, owner, std::move(onSuccess));
}

void AdsService::Show(Ads::Kind kind, const Owner& owner, std::function<void()> onSuccess)
{
    Ads* const ads = the<Services>().ads.get();
    // Without a ready ad the request ends here, and onSuccess is dropped rather than kept for
    // later.
    if (!ads || !ads->isReady(kind))
        return;
    // Stored before show, so that an event raised during that call finds it. It replaces what an
    // earlier ad of this kind may have left, such as a rewarded one closed without its reward.
    _success[int(kind)] = {owner.life(), std::move(onSuccess)};
    ads->show(kind);
}

void AdsService::Succeed(Ads::Kind kind)
{
    // Taken out before it runs: the action may show another ad of this kind and store a new
    // callback, and a second event for the same ad then finds nothing to run.
    const Success success = std::exchange(_success[int(kind)], {});
    if (success.owner && success.action)
        success.action();
}

// -------------------------------------------------------------------------------------------------- what comes of it

void AdsService::OnHappened(Ads::Kind kind, Ads::What what, const Ads::Ad& ad, int error)
{
    Report(kind, what, ad, error);
    const AdType type = kind == Ads::Kind::Rewarded ? AdType::RewardedVideo : AdType::Interstitial;
    const bool isRewarded = kind == Ads::Kind::Rewarded;
    switch (what) {
    case Ads::What::Ready:
        // An ad of either kind resets the delay, so the next failure waits 5 seconds again.
        _retryDelay = 0;
        if (isRewarded)
            _isRewardedAdAvailable.set(true);
        return _signalBus->Fire(AdAvailable(type, ad.placement, ad.id));
    case Ads::What::Unavailable:
        if (isRewarded)
            _isRewardedAdAvailable.set(false);
        return LoadAdsLater();
    case Ads::What::Closed:
        // The callback stays stored here, so a Rewarded event that comes after Closed still runs
        // it.
        if (isRewarded)
            return LoadAds();
        [[fallthrough]]; // whoever closes the other kind has seen it
    case Ads::What::Rewarded:
        _signalBus->Fire(AdCompleted(type, ad.placement, ad.id));
        LoadAds();
        return Succeed(kind);
    case Ads::What::ShowFailed:
        _success[int(kind)] = {};
        _isRewardedAdAvailable.set(the<Services>().ads->isReady(Ads::Kind::Rewarded));
        _signalBus->Fire(AdFailed(type, ad.placement, ad.id));
        return LoadAdsLater();
    case Ads::What::Opened:
    case Ads::What::Clicked:
        return;
    }
}

void AdsService::Report(Ads::Kind kind, Ads::What what, const Ads::Ad& ad, int error) const
{
    const bool isRewarded = kind == Ads::Kind::Rewarded;
    const Parameter type{"ad_type", isRewarded ? AnalyticsAdType::RewardedVideo : AnalyticsAdType::Interstitial};
    const Parameter action{"ad_action", ActionOf(kind, what)};
    const Parameter segment{"ad_segment", ad.segment}, country{"country", ad.country}, id{"ad_instance_id", ad.id};

    std::vector<Parameter> report{{"ad_sdk_name", ad.network}, {"ad_placement", ad.placement}, type};
    if (what == Ads::What::Unavailable) {
        // Replaces the list begun above: the platform's name and an empty placement stand where a
        // loaded ad would give its own.
        report = {{"ad_sdk_name", MediationPlatformName}, {"ad_placement", ""}, type, action};
        if (!isRewarded)
            report.push_back({"ad_segment", ""});
        // A rewarded ad reports 520 whatever the error was, which NoAdReason turns into Offline;
        // an interstitial passes its error on.
        report.push_back({"ad_fail_show_reason", isRewarded ? 520 : error});
    } else if (isRewarded && what == Ads::What::Ready)
        report.insert(report.end(), {segment, country, id, action});
    else {
        report.push_back(action);
        if (what == Ads::What::ShowFailed)
            report.push_back({"ad_fail_show_reason", error});
        report.insert(report.end(), {segment, country, id});
    }
    _analytics->Report(EventTypes::Ads, report);
}

void AdsService::OnPaid(const Ads::Impression& impression) const
{
    // Revenue that is not known stays a parameter without a value; a 0 would read as a real
    // amount.
    Parameter revenue{"value", std::monostate()};
    if (impression.revenue)
        revenue.Value = *impression.revenue;
    _analytics->Report(EventTypes::Impression, {{"ad_platform", MediationPlatformName},
                                                {"ad_source", impression.network},
                                                {"ad_format", impression.placement},
                                                {"ad_unit_name", impression.unit},
                                                {"currency", "USD"},
                                                revenue});
}

} // namespace nightlatch
