/*
 * Runs the loading screen from the moment it covers the game until it is taken away. Initialize
 * ties the progress value to the bar and the current exception to the error code. ShowLoading
 * starts a slow timer and a look at the loading state at every update; both live in _disposables
 * and end together when the bar reaches 0.8, an error comes or loading is over. Without a frame,
 * showing and hiding do nothing.
 */
#include "Game/UI/Start/RovikLoadingScreen.h"

#include "Architecture/States/GameException.h"
#include "Architecture/States/GameStateManager.h"
#include "Game/UI/Start/LoadingScreenController.h"
#include "XGUI/Windows/XFrame.h"
#include "engine/core/formats.h"
#include "engine/core/frame.h"
#include "engine/core/random.h"
#include "engine/render/camera.h"
#include "engine/render/scenery.h"
#include "engine/window/window.h"

#include <algorithm>

namespace nightlatch {

void RovikLoadingScreen::describe(Description& d)
{
    LoadingScreenBehaviour::describe(d);
    d.authored(NAMED(_loadingScreenController, _frame));
}

void RovikLoadingScreen::Initialize()
{
    if (!_frame)
        return;
    _progress.observe(*this, [this](float progress) { _loadingScreenController->UpdateProgress(progress); });
    GameStateManager::Instance()->CurrentException.observe(
        *this, [this](const std::shared_ptr<const GameException>& error) {
            if (!error)
                return;
            _loadingScreenController->UpdateErrorCode(error->ErrorCode);
            // Ends the timer and the updates, so the bar stands still beside the error code.
            _disposables.clear();
        });
}

void RovikLoadingScreen::ShowLoading()
{
    if (!_frame)
        return;
    if (!_frame->isVisible()) // else the player is still waiting for what comes next
        _progress.set(0);
    _frame->ShowInstant();
    // A second load may begin while the first is still shown; without this its timer and updates
    // would run twice.
    _disposables.clear();
    timeValue = 0;
    // The interval is drawn once per showing. Each step adds 0.03 to 0.05, of which ProgressOf
    // takes half, so the bar creeps on by 0.015 to 0.025.
    the<Frame>().every(
        float(the<Random>().between(4, 5)), _disposables, [this] { timeValue += the<Random>().between(0.03f, 0.05f); },
        Pace::Real);
    the<Frame>().on(Phase::Update, _disposables, [this] { FollowProgress(); });
    BecomeReady().detach();
}

Task<> RovikLoadingScreen::BecomeReady()
{
    co_await frames(2); // until it has been drawn
    // The exchange sets the flag while reading the old value, so the warm-up is considered on the
    // first showing only.
    if (!std::exchange(isWarm, true) && the<Window>().isOpen())
        the<Scenery>().renderer.warmUp();
    LoadingScreenReady();
}

void RovikLoadingScreen::HideLoading()
{
    _disposables.clear();
    if (_frame)
        Uncover().detach();
}

Task<> RovikLoadingScreen::Uncover()
{
    co_await frames(2); // until what has just woken is in its place
    // Asked again after each wait, since another load may have begun in those frames.
    if (!IsShowed())
        the<Camera>().cut(); // whoever begins in his car has been sitting there all the way
    co_await frames(2); // until the signs are over it
    if (!IsShowed()) // or the next thing loads already
        _frame->HideInstant();
}

float RovikLoadingScreen::ProgressOf(int initializationCount, int initializationTotal, float sceneProgress,
                                     float timeValue, bool isShowed)
{
    // With 5 of 10 services started, half the scene loaded, a timeValue of 0.1 and isShowed false,
    // this comes to 0.1 + 0.15 + 0.05 + 0.05 = 0.35. A total of 0 counts as nothing started, which
    // avoids dividing by it.
    const float started = initializationTotal > 0 ? float(initializationCount) / float(initializationTotal) * 0.3f : 0;
    return (isShowed ? 0 : 0.1f) + started + sceneProgress * 0.1f + timeValue * 0.5f;
}

std::string RovikLoadingScreen::DownloadText(std::int64_t downloadedBytes, std::int64_t totalBytes)
{
    const auto megabytes = [](std::int64_t bytes) { return numberText(double(bytes) / 1048576, 1); };
    // The total alone decides: below 1024 bytes the text is empty, whatever has been downloaded.
    return totalBytes < 1024 ? "" : megabytes(downloadedBytes) + " / " + megabytes(totalBytes) + " MB";
}

void RovikLoadingScreen::FollowProgress()
{
    const GameStateManager& states = *GameStateManager::Instance();
    if (states.IsSceneDownloading()) {
        const DownloadStatus status = states.GetDownloadStatus();
        _loadingScreenController->ShowDownloadStatus(DownloadText(status.DownloadedBytes, status.TotalBytes));
    } else
        _loadingScreenController->ShowTip();
    // The maximum keeps the bar from falling back, for example by the 0.1 that ProgressOf drops
    // once IsShowed is true.
    _progress.set(std::max(_progress.get(),
                           ProgressOf(states.initializationCount, states.initializationTotal,
                                      states.GetSceneLoadingProgress(), timeValue, IsShowed())));
    if (_progress.get() >= 0.8f)
        _disposables.clear();
}

} // namespace nightlatch
