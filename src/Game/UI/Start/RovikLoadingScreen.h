#pragma once

#include "Architecture/States/LoadingScreenBehaviour.h"
#include "engine/core/property.h"
#include "engine/core/task.h"

namespace nightlatch {

class LoadingScreenController;
class XFrame;

/// The game's loading screen. Its bar follows the services that start and the scene that is loaded, and a little the
/// time that passes.
class RovikLoadingScreen final : public LoadingScreenBehaviour
{
public:
    void describe(Description& d);

    /// How far it is with so much done.
    static float ProgressOf(int initializationCount, int initializationTotal, float sceneProgress, float timeValue,
                            bool isShowed);
    /// "12.5 / 40.0 MB", or nothing where there is next to nothing to download.
    static std::string DownloadText(std::int64_t downloadedBytes, std::int64_t totalBytes);

protected:
    void Initialize() override;
    void ShowLoading() override;
    void HideLoading() override;
    bool WaitForLoadingScreenReady() const override { return bool(_frame); }

private:
    Task<> BecomeReady();
    Task<> Uncover();
    void FollowProgress();

    Ref<LoadingScreenController> _loadingScreenController;
    Ref<XFrame> _frame;

    Property<float> _progress;
    float timeValue = 0; // grows while it is shown
    bool isWarm = false;
    Subscriptions _disposables{*this}; // while it is shown
};

} // namespace nightlatch
