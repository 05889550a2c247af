#include "engine/app/app.h"
#include "engine/core/log.h"
#include "engine/render/camera.h"
#include "engine/render/scenery.h"
#include "engine/scene/scenes.h"
#include "free_camera.h"

using namespace engine;

/// Opens a scene to look around in: demo [scenes/demo_street] [any option of App]
int main(int count, char** arguments)
try {
    std::string scene = "scenes/demo_room";
    if (count > 1 && arguments[1][0] != '-') {
        scene = arguments[1];
        --count, ++arguments;
    }
    Runtime runtime;
    App& app = the<App>();
    app.readArguments(count, arguments);
    registerRenderTypes(the<Types>());
    the<Types>().add<FreeCamera>();
    app.open("Nightlatch");
    the<Scenery>();
    the<Scenes>().loadNow(scene);
    for (VirtualCamera* camera : the<Scenes>().all<VirtualCamera>())
        camera->object().add<FreeCamera>();
    return app.run();
} catch (const std::exception& error) {
    logError(error.what());
    return 1;
}
