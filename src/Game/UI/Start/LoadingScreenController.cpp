#include "Game/UI/Start/LoadingScreenController.h"

#include "Configurations/Constants.h"
#include "Database/LocalizedThing.h"
#include "Utils/ApplicationVersion.h"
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
    _tipIndex = the<Random>().between(1, std::max(1, Constants::Get().MaxTipsCount));
    ShowTip();
    loadingBar->fillAmount = 0;
    errorCodeCanvasGroup->alpha = 0;
    versionInfoText->text = std::string("V ") + ApplicationVersion();
}

void LoadingScreenController::UpdateProgress(float progress)
{
    loadingBar->fillAmount = progress;
}

void LoadingScreenController::ShowTip()
{
    const std::string tip = LocalizedThing("UI", "tip_" + std::to_string(_tipIndex));
    tipText->text = tip == "EXCEPTION" ? "Downloading configuration data... Please wait..." : tip;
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
