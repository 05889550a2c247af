#include "Architecture/Base/ProjectLifetimeScope.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/LoadingScreenBehaviour.h"
#include "Game/Start/GameTypes.h"
#include "XGUI/Core/XBaseView.h"
#include "engine/app/app.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/input/actions.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"
#include "engine/ui/canvas.h"
#include "free_camera.h"
#include "item_card.h"
#include "marks.h"

#include <filesystem>

using namespace engine;

namespace {

/// Puts a single prop on a lawn at noon, with a camera that sees all of it.
void showProp(const std::string& path)
{
    const Value scene = parseJson(R"([
        { "name": "Daylight", "components": { "Daylight": { "hour": 10 } } },
        { "name": "Lawn", "components": { "MeshRenderer": { "parts": [
            { "shape": "ground", "material": "grass", "color": "#5d7f62", "size": [400, 1, 400] }] } } },
        { "name": "Camera", "components": { "VirtualCamera": { "lens": { "fieldOfView": 40 } } } },
        { "name": "Prop", "template": ")" +
                                  path + R"(" }])");
    the<Scenes>().loadNow(path, scene);
    Bounds bounds{Vec3::one * 1e9f, Vec3::one * -1e9f};
    for (const MeshRenderer* renderer : the<Scenes>().find("Prop")->allBelow<MeshRenderer>())
        bounds = around(bounds, renderer->bounds());
    the<Scenes>().find("Lawn")->setPosition({0, std::min(0.f, bounds.min.y) - 0.01f, 0});
    Object& camera = *the<Scenes>().find("Camera");
    const Vec3 away{-0.55f, 0.45f, -1};
    camera.setPosition(bounds.center() + away * (length(bounds.size()) * 1.35f));
    camera.setRotation(Quat::look(-away));
}

/// Puts a single part of the interface in the middle of the screen.
void showElement(const std::string& path)
{
    the<Scenes>().loadNow(path, parseJson(R"([{ "name": "Canvas", "components": { "Canvas": {} }, "children": [
        { "name": "Ground", "components": { "RectTransform": { "anchors": "fill", "size": [0, 0] }, "Image": { "color": "#3d4a63" } } },
        { "name": "Element", "template": ")" +
                                          path + R"(" }] }])"));
}

/// Starts a new game with this scene.
void play(const std::string& path, const Value& scene)
{
    using nightlatch::GameStateManager;
    the<Folders>().player = std::filesystem::temp_directory_path() / "nightlatch_demo";
    nightlatch::ProjectLifetimeScope::OnRuntimeInitialize();
    the<Scenes>().loadNow(path, scene);
    while (GameStateManager::Instance()->CurrentState() == nightlatch::GameState::Boot ||
           nightlatch::LoadingScreenBehaviour::Instance()->IsShowed())
        the<Frame>().advance(0.01f);
}

/// Shows one of the game's own scenes as it is when the player comes, but from above and without its interface.
void showPlace(const std::string& path, const Value& scene)
{
    play(path, scene);
    for (Canvas* canvas : the<Scenes>().all<Canvas>())
        canvas->setEnabled(false);
    for (VirtualCamera* camera : the<Scenes>().all<VirtualCamera>())
        camera->setEnabled(false);
    static const Owner viewer;
    the<Actions>().pause("Default", viewer);
    Object& camera = Object::create("Camera", nullptr, false);
    camera.setPosition(the<Camera>().position() + Vec3{0, 8, 0});
    camera.setRotation(Quat::euler({30, the<Camera>().yaw(), 0}));
    camera.add<VirtualCamera>().priority = 1000;
    camera.setActive(true);
    the<Camera>().cut();
}

/// Shows a window as a new game at home fills it: its lists and Binders have the same services as there.
void showWindow(const std::string& path)
{
    play(path, parseJson(R"([
        { "name": "State", "components": { "GameStateLifetimeScope": { "targetGameState": "Hideout" } } },
        { "name": "Canvas", "components": { "Canvas": {} }, "children": [
            { "name": "Ground", "components": { "RectTransform": { "anchors": "fill", "size": [0, 0] }, "Image": { "color": "#3d4a63" } } },
            { "name": "Element", "template": ")" +
                         path + R"(" }] }])"));
}

} // namespace

/// Opens a scene, a single prop or a part of the interface to look at:
/// demo [scenes/demo_street | props/furniture/sofa | ui/parts/item_card | ui/windows/backpack] [any option of App]
int main(int count, char** arguments)
try {
    std::string name = "scenes/demo_room";
    if (count > 1 && arguments[1][0] != '-') {
        name = arguments[1];
        --count, ++arguments;
    }
    Runtime runtime;
    App& app = the<App>();
    if (!app.readArguments(count, arguments))
        return 0;
    registerEngineTypes(the<Types>());
    nightlatch::RegisterGameTypes(the<Types>());
    the<Types>().add<FreeCamera, nightlatch::ItemCard>();
    openStage("Nightlatch");
    for (const Task<bool> models = nightlatch::DB::Initialize(); !models.isDone();)
        the<Frame>().advance(0.01f);
    if (name.starts_with("scenes/")) {
        const Value scene = readJson(the<Folders>().shipped + '/' + name + ".json");
        if (toJson(scene).find("GameStateLifetimeScope") == std::string::npos)
            the<Scenes>().loadNow(name, scene);
        else
            showPlace(name, scene);
    } else if (name.starts_with("ui/windows/"))
        showWindow(name);
    else if (name.starts_with("ui/"))
        showElement(name);
    else
        showProp(name);
    for (nightlatch::XBaseView* view : the<Scenes>().all<nightlatch::XBaseView>())
        if (!view->object().survivesSceneLoads()) // as the loading screen does
            view->Show();
    for (VirtualCamera* camera : the<Scenes>().all<VirtualCamera>())
        if (camera->isEnabled())
            camera->object().add<FreeCamera>();
    const nightlatch::Marks marks;
    return app.run();
} catch (...) {
    logException();
    return 1;
}
