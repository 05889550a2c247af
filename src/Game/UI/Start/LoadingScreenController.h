#pragma once

#include "Utils/Engine.h"
#include "engine/core/inject.h"
#include "engine/scene/component.h"

#include <string>

namespace engine {
class CanvasGroup;
class Image;
class Text;
} // namespace engine

namespace nightlatch {

class IAuthorizationService;

/// What is to be seen on the loading screen: a bar, a tip for the waiting, and the code of a failure.
class LoadingScreenController final : public Component
{
public:
    void UpdateProgress(float progress); // from 0 to 1
    void ShowTip();
    void ShowDownloadStatus(const std::string& status);
    void UpdateErrorCode(int code);

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onStarted() override;

private:
    void UpdateVersionString();

    InjectOptional<IAuthorizationService> _authorizationService;
    Ref<Image> loadingBar;
    Ref<Text> errorCodeText, tipText, versionInfoText;
    Ref<CanvasGroup> errorCodeCanvasGroup;
    int _tipIndex = 1;
};

} // namespace nightlatch
