/*
 * Keeps a set of keys and turns its changes into calls on the derived screen: the first key shows
 * it, the removal of the last hides it. Callbacks that come with a request wait in a list until
 * the screen reports that it covers the game. Install() comes first, as it prepares the derived
 * screen before any signal can reach it.
 */
#include "Architecture/States/LoadingScreenBehaviour.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/BackgroundLoading.h"
#include "Architecture/States/Current.h"
#include "Architecture/States/LoadingSignals.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"

namespace nightlatch {

LoadingScreenBehaviour* LoadingScreenBehaviour::Instance()
{
    return Current<LoadingScreenBehaviour>::Get();
}

void LoadingScreenBehaviour::onCreated()
{
    Current<LoadingScreenBehaviour>::Set(*this);
}

void LoadingScreenBehaviour::Install(SignalBus& signalBus)
{
    Initialize();
    signalBus.Subscribe<ShowLoadingSignal>(*this, [this](const ShowLoadingSignal& request) { Show(request); });
    signalBus.Subscribe<HideLoadingSignal>(*this, [this](const HideLoadingSignal& request) { Hide(request); });
}

void LoadingScreenBehaviour::Show(const ShowLoadingSignal& request)
{
    if (!_keys.insert(request.Key).second) {
        logWarning("Duplicate ShowLoading signal: " + request.Key);
        return;
    }
    if (_keys.size() == 1) {
        Show();
        // A screen that needs no time is ready at once, so the callback of this same request is
        // called directly below instead of being queued.
        if (!_isLoadingReady && !WaitForLoadingScreenReady())
            LoadingScreenReady();
    }
    if (!request.OnLoadingReady)
        return;
    if (_isLoadingReady)
        request.OnLoadingReady();
    else
        _loadingReadyActions.push_back(request.OnLoadingReady);
}

void LoadingScreenBehaviour::Hide(const HideLoadingSignal& request)
{
    if (_keys.erase(request.Key) == 0) {
        logWarning("Unknown HideLoading signal: " + request.Key);
        return;
    }
    if (!_keys.empty())
        return;
    // Cleared so that the next first key waits for the screen again.
    _isLoadingReady = false;
    Hide();
}

void LoadingScreenBehaviour::Show()
{
    _isShowed = true;
    ShowLoading();
    the<BackgroundLoading>().Priority = LoadingPriority::High;
}

void LoadingScreenBehaviour::Hide()
{
    if (!_keys.empty())
        return;
    _isShowed = false;
    HideLoading();
    // A target of 60 frames gives BelowNormal, one of 30 gives Low.
    the<BackgroundLoading>().Priority =
        the<Frame>().targetRate > 59 ? LoadingPriority::BelowNormal : LoadingPriority::Low;
}

void LoadingScreenBehaviour::LoadingScreenReady()
{
    if (_keys.empty())
        return; // it was hidden before it was ready
    _isLoadingReady = true;
    // The list is emptied before the first call, so an action may show or hide keys without
    // disturbing this loop.
    for (const std::function<void()>& action : std::exchange(_loadingReadyActions, {}))
        action();
}

} // namespace nightlatch
