/*
 * Reads the arguments, claims the player's folder, makes the types known and opens the stage with
 * the main menu, then hands over to the loop of the app. What fails on the way to the menu is
 * logged and may be shown in a window; what fails outside of that is only logged. Both end with 1.
 */
#include "Architecture/Base/ProjectLifetimeScope.h"
#include "Game/Engine/GameScript.h"
#include "Game/Start/GameTypes.h"
#include "engine/app/app.h"
#include "engine/app/script.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/files/claim.h"
#include "engine/files/files.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"
#include "engine/window/message.h"

using namespace nightlatch;

int main(int count, char** arguments)
try {
    Runtime runtime;
    App& app = the<App>();
    if (!app.readArguments(count, arguments))
        return 0;
    try {
        // Comes before the game starts, so that a second copy stops before it loads or saves
        // anything.
        if (!claimFolder(the<Folders>().player))
            throw std::runtime_error("it is running already. A second one would spoil what the first one saves.");
        registerEngineTypes(the<Types>());
        RegisterGameTypes(the<Types>());
        TeachScript(the<Script>());

        openStage("Nightlatch");
        ProjectLifetimeScope::OnRuntimeInitialize();
        the<Scenes>().loadNow("scenes/main_menu");
    } catch (...) { // whoever has started it with a click sees no terminal
        const std::string text = "The game can't start: " + textOfException();
        logError(text);
        if (app.show == App::Show::Window)
            showMessage("Nightlatch", text);
        return 1;
    }
    return app.run();
} catch (...) {
    logException();
    return 1;
}
