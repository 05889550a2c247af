#include "Architecture/Base/ProjectLifetimeScope.h"
#include "Architecture/RegisterTypes.h"
#include "Data/RegisterTypes.h"
#include "Database/RegisterTypes.h"
#include "Game.Common/GameConfigurationInstaller.h"
#include "Game/Engine/GameScript.h"
#include "Game/Engine/RovikLoadingScreen.h"
#include "Game/Time/RealTimeProvider.h"
#include "engine/animation/animator.h"
#include "engine/app/app.h"
#include "engine/app/script.h"
#include "engine/audio/audio_source.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/navigation/types.h"
#include "engine/physics/types.h"
#include "engine/render/scenery.h"
#include "engine/scene/scenes.h"
#include "engine/ui/components.h"
#include "engine/ui/interface.h"

using namespace nightlatch;

int main(int count, char** arguments)
try {
    Runtime runtime;
    App& app = the<App>();
    app.readArguments(count, arguments);

    Types& types = the<Types>();
    registerAnimationTypes();
    registerAudioTypes();
    registerInterfaceTypes();
    registerNavigationTypes();
    registerPhysicsTypes();
    registerRenderTypes(types);
    RegisterArchitectureTypes(types);
    RegisterDatabaseTypes(types);
    RegisterDataTypes(types);
    RegisterGameCommonTypes(types);
    RegisterGameEngineTypes(types);
    RegisterTimeTypes(types);
    TeachScript(the<Script>());
    the<Script>().findElement = [](std::string_view name) { return the<Interface>().findElement(name); };

    app.open("Nightlatch");
    if (app.show == App::Show::Window)
        the<Audio>().open();
    the<Scenery>();
    the<Scenery>().renderer.worldDrawn.connect(the<Interface>(), [](const Eye& eye) {
        the<Interface>().drawInWorld(eye.near, eye.far);
    });
    ProjectLifetimeScope::OnRuntimeInitialize();
    the<Scenes>().loadNow("scenes/main_menu");
    return app.run();
} catch (...) {
    logException();
    return 1;
}
