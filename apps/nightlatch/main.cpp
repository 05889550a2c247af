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
    app.readArguments(count, arguments);
    if (!claimFolder(the<Folders>().player)) {
        const std::string text = "The game is running already. A second one would spoil what the first one saves.";
        logError(text);
        if (app.show == App::Show::Window)
            showMessage("Nightlatch", text);
        return 1;
    }
    registerEngineTypes(the<Types>());
    RegisterGameTypes(the<Types>());
    TeachScript(the<Script>());

    openStage("Nightlatch");
    ProjectLifetimeScope::OnRuntimeInitialize();
    the<Scenes>().loadNow("scenes/main_menu");
    return app.run();
} catch (...) {
    logException();
    return 1;
}
