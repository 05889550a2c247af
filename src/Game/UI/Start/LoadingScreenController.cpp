/*
 * Writes onto the loading screen what others tell it: progress, a tip or download status, an error
 * code. Tip and status share one text, so the later call wins. Enabling draws a tip number and
 * clears the bar and the error; the version text is written at the start and again when the
 * sign-in state changes.
 */
#include "Game/UI/Start/LoadingScreenController.h"

#include "Backend/Platform/IAuthorizationService.h"
#include "Backend/Platform/VersionText.h"
#include "Configurations/Constants.h"
#include "Database/LocalizedThing.h"
#include "engine/core/random.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace nightlatch {

void LoadingScreenController::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(loadingBar, errorCodeText, tipText, versionInfoText, errorCodeCanvasGroup));
}

void LoadingScreenController::onEnabled()
{
    // Drawn once per enabling, so repeated calls of ShowTip keep the same tip. With a MaxTipsCount
    // of 0 the range is 1 to 1 instead of running backwards.
    _tipIndex = the<Random>().between(1, std::max(1, Constants::Get().MaxTipsCount));
    ShowTip();
    loadingBar->fillAmount = 0;
    errorCodeCanvasGroup->alpha = 0;
}

void LoadingScreenController::onStarted()
{
    UpdateVersionString();
    if (_authorizationService)
        _authorizationService->IsAuthenticated().onChange(*this, [this](bool) { UpdateVersionString(); });
}

void LoadingScreenController::UpdateVersionString()
{
    versionInfoText->text = VersionText(_authorizationService.get());
}

void LoadingScreenController::UpdateProgress(float progress)
{
    loadingBar->fillAmount = progress;
}

void LoadingScreenController::ShowTip()
{
    const std::string key = "tip_" + std::to_string(_tipIndex), tip = LocalizedThing("UI", key);
    // A text that isn't found is known by "EXCEPTION" or by its own key, such as "UI.tip_3"; a
    // fixed sentence then takes its place.
    const bool isMissing = tip == "EXCEPTION" || tip == "UI." + key;
    tipText->text = isMissing ? "Downloading configuration data... Please wait..." : tip;
}

void LoadingScreenController::ShowDownloadStatus(const std::string& status)
{
    tipText->text = LocalizedThing("UI.loading_screen_downloading").SetParam("value", Value(status));
}

void LoadingScreenController::UpdateErrorCode(int code)
{
    errorCodeCanvasGroup->alpha = 1;
    errorCodeText->text = "Error code: " + std::to_string(code);
}

} // namespace nightlatch
