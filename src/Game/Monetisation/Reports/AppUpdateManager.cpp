/*
 * Compares the installed version with the one in the configuration during boot and holds the boot
 * while a popup asks for an update. Initialize returns at once when the installed version is new
 * enough; otherwise it waits frame by frame until the popup from ShowUpdatePopup has closed.
 */
#include "Game/Monetisation/Reports/AppUpdateManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Database/LocalizedThing.h"
#include "Utils/ApplicationVersion.h"
#include "Utils/SemVersion.h"
#include "XGUI/Names/XCanvasNames.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/app/app.h"
#include "engine/core/frame.h"
#include "engine/services/pages.h"
#include "engine/services/services.h"

#include <limits>

namespace nightlatch {

void AppUpdateManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{std::numeric_limits<int>::min() + 4});
}

Task<> AppUpdateManager::Initialize()
{
    const SemVersion installed = SemVersion::Parse(ApplicationVersion());
    const std::optional<SemVersion> newest = SemVersion::TryParse(_config->Get<std::string>(ConfigKeys::AppVersion));
    // With 1.4.0 installed, a configured 1.4.0 goes on and 1.5.0 asks for the update. A text that
    // can't be parsed gives no version and leads to the popup about a remote error.
    if (newest && *newest <= installed)
        co_return;
    const XPopupCreator popup = newest ? ShowUpdatePopup("UI.new_version_title", "UI.new_version_desc")
                                       : ShowUpdatePopup("UI.remote_error_title", "UI.remote_error_desc");
    // Both tests are needed: before the popup is created there is none to find, and the second
    // alone would end the wait too early.
    while (!popup.isDone().get() || popup.popup().get()) // it ends when it is hidden
        co_await nextFrame();
}

XPopupCreator AppUpdateManager::ShowUpdatePopup(const char* title, const char* description) const
{
    XPopupCreator popup = XPopup::Create(*this, XPopupNames::GenericDismissYes, XCanvasNames::SYSTEMCANVASTOP);
    // Only the update button gets a callback; "later" does no more than close the popup, which
    // ends the wait in Initialize.
    popup
        .SetLabelsTexts({LocalizedThing(title), LocalizedThing(description), LocalizedThing("UI.update_btn"),
                         LocalizedThing("UI.later_btn")})
        .SetButtonsCallbacks({[] {
            the<Services>().pages->open(AppUrl);
            the<App>().quit();
        }})
        .AddToQueue();
    return popup;
}

} // namespace nightlatch
