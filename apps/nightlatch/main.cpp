#include "Architecture/Base/ProjectLifetimeScope.h"
#include "Game/Engine/GameScript.h"
#include "Game/Start/GameTypes.h"
#include "engine/app/app.h"
#include "engine/app/script.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"

using namespace nightlatch;

int main(int count, char** arguments)
try {
    Runtime runtime;
    App& app = the<App>();
    app.readArguments(count, arguments);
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
