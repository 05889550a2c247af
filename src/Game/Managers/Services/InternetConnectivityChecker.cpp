/*
 * Watches the connection for players who need one, and freezes the game behind a popup while it is
 * gone. Probe keeps asking an address until it answers and counts the failures, while UpdateStatus
 * turns that count and the device's network state into _isOnline every second. The observer of
 * _isOnline shows the popup and freezes time.
 */
#include "Game/Managers/Services/InternetConnectivityChecker.h"

#include "Data/Utility/TimeUtility.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/app/app.h"
#include "engine/app/device.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/files/settings.h"
#include "engine/net/http.h"
#include "engine/window/window.h"

namespace nightlatch {

namespace {

constexpr int countForOffline = 10, countForPatience = 5;
constexpr float probeSeconds = 3;

} // namespace

void InternetConnectivityChecker::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(address, offlinePopup));
    d.runtime(NAMED(_isOnline));
}

void InternetConnectivityChecker::onStarted()
{
    offlinePopup->HideInstant();
    if (!the<Settings>().get("needsInternet", false))
        return;
    if (!isReachable)
        isReachable = hasNetwork;
    offlinePopup->SetButtonsCallbacks(*this, {[] { the<App>().quit(); }});
    the<Window>().focusChanged.connect(*this, [this](bool hasFocus) {
        if (hasFocus)
            Probe().detach();
    });
    Probe().detach();
    the<Frame>().every(
        1, *this, [this] { UpdateStatus(); }, Pace::Real);
    _isOnline.observe(*this, [this](bool isOnline) {
        if (isOnline)
            offlinePopup->HideInstant();
        else
            offlinePopup->ShowInstant();
        SetFrozen(!isOnline);
    });
}

Task<> InternetConnectivityChecker::Probe()
{
    // Start, focus and a returning network may all ask for a probe, but only one loop runs.
    if (std::exchange(_isProbing, true))
        co_return; // one is under way, and goes on until there is an answer
    while (true) {
        const HttpResult result = co_await httpHead(*this, address, probeSeconds);
        if (result)
            break;
        ++_offlineCount;
        // The count starts at 1, so the first three failures wait 0.1 seconds and later ones 0.5.
        co_await seconds(_offlineCount < countForPatience ? 0.1f : 0.5f, Pace::Real);
    }
    _offlineCount = 0;
    _isProbing = false;
}

void InternetConnectivityChecker::UpdateStatus()
{
    const bool wasReachable = std::exchange(_wasReachable, isReachable());
    // The network has just come back, which doesn't prove that the internet has.
    if (_wasReachable && !wasReachable) {
        _offlineCount = countForOffline; // until a probe gets through
        Probe().detach();
    }
    // With 9 failures he still counts as online, with 10 no longer.
    _isOnline.set(_wasReachable && _offlineCount < countForOffline);
}

void InternetConnectivityChecker::SetFrozen(bool isFrozen)
{
    // Keeps each push matched by one pop, even when onDestroyed unfreezes what was never frozen.
    if (std::exchange(_isPushedFreeze, isFrozen) == isFrozen)
        return;
    if (isFrozen)
        TimeUtility::PushFreeze();
    else
        TimeUtility::PopFreeze();
}

} // namespace nightlatch
