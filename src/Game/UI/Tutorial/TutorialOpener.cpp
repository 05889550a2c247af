/*
 * Opens the popup for one tutorial key and records in the player's savegame that it was seen.
 * ShowIfNotSeen asks that record first, while Show opens the popup regardless.
 */
#include "Game/UI/Tutorial/TutorialOpener.h"

#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Game/Interfaces/Services/ITutorialPopup.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/log.h"
#include "engine/scene/object.h"

namespace nightlatch {

void TutorialOpener::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(key, autoShowIfNotSeen));
    d.operation<&TutorialOpener::ShowIfNotSeen>();
    d.operation<&TutorialOpener::Show>();
    d.operation<&TutorialOpener::SetTutorialSeen>();
    d.operation<&TutorialOpener::ClearTutorialSeen>();
    d.computed<&TutorialOpener::WasTutorialSeen>();
}

void TutorialOpener::onStarted()
{
    if (autoShowIfNotSeen)
        ShowIfNotSeen();
}

void TutorialOpener::ShowIfNotSeen()
{
    if (!WasTutorialSeen())
        Show();
}

void TutorialOpener::Show()
{
    const TutorialConfiguration::Tutorial* const tutorial = tutorialConfiguration->GetTutorial(key);
    // An unknown key is logged and not marked as seen, so it is tried again next time.
    if (!tutorial) {
        logError("Tutorial with key '" + key + "' not found", object().name);
        return;
    }
    // The callback keeps only a pointer, so the tutorial in the configuration must still exist
    // when the popup is created.
    XPopup::Create(*this, XPopupNames::TutorialPopup)
        .OnCreated<ITutorialPopup>([tutorial](ITutorialPopup& popup) { popup.SetTutorial(*tutorial); })
        .AddToQueue();
    // Marked when queued, not when read, so another opener with the same key does not queue it
    // twice through ShowIfNotSeen.
    SetTutorialSeen();
}

bool TutorialOpener::WasTutorialSeen() const
{
    return savegameManager->Player()->WasTutorialSeen(key);
}

void TutorialOpener::SetTutorialSeen()
{
    savegameManager->Player()->SetTutorialSeen(key);
}

void TutorialOpener::ClearTutorialSeen()
{
    savegameManager->Player()->ClearTutorialSeen(key);
}

} // namespace nightlatch
