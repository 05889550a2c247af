/*
 * Joins the parts of the engine: it registers the component types of each, and ties the world, the
 * interface and scripts together when the stage opens.
 */
#include "engine/stage/stage.h"

#include "engine/animation/animator.h"
#include "engine/app/app.h"
#include "engine/app/script.h"
#include "engine/audio/audio.h"
#include "engine/audio/audio_source.h"
#include "engine/core/runtime.h"
#include "engine/graph/graph_machine.h"
#include "engine/navigation/types.h"
#include "engine/physics/types.h"
#include "engine/props/types.h"
#include "engine/render/scenery.h"
#include "engine/sprites/sprite_renderer.h"
#include "engine/ui/components.h"
#include "engine/ui/interface.h"

namespace engine {

void registerEngineTypes(Types& types)
{
    registerAnimationTypes(types);
    registerAudioTypes(types);
    registerGraphTypes(types);
    registerInterfaceTypes(types);
    registerNavigationTypes(types);
    registerPhysicsTypes(types);
    registerPropTypes(types);
    registerRenderTypes(types);
    registerSpriteTypes(types);
}

void openStage(const std::string& title)
{
    App& app = the<App>();
    app.open(title);
    // Sound belongs to a visible window; any other way of showing leaves it closed.
    if (app.show == App::Show::Window)
        the<Audio>().open();
    Scenery& scenery = the<Scenery>(); // first, so that the interface is drawn over it
    Interface& interface = the<Interface>();
    // The interface draws its part in the world after the world itself, between the same near and
    // far planes. Both lambdas capture a reference to the lasting object, so they may outlive this
    // call.
    scenery.renderer.worldDrawn.connect(interface, [&](const Eye& eye) { interface.drawInWorld(eye.near, eye.far); });
    the<Script>().findElement = [&](std::string_view name) { return interface.findElement(name); };
}

} // namespace engine
