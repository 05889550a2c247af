#include "engine/scene/scenes.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/running.h"

namespace engine {

Scene::~Scene() = default;

Scenes::Scenes()
    : running(std::make_unique<Running>()), present(std::make_unique<Scene>("")), lasting(std::make_unique<Scene>("surviving"))
{
    Frame& frame = the<Frame>();
    frame.on(Phase::PhysicsStep, *this, [this] { running->run(Running::PhysicsStep); });
    frame.on(Phase::Update, *this, [this] { running->run(Running::Update); });
    frame.on(Phase::LateUpdate, *this, [this] { running->run(Running::LateUpdate); });
    frame.on(Phase::Cameras, *this, [this] { running->endDoomed(); });
    frame.on(Phase::End, *this, [this] { running->endDoomed(); });
    Runtime::beforeEnd([this] { end(); });
}

Scenes::~Scenes() = default;

void Scenes::end()
{
    running->end(*present);
    running->end(*lasting);
    running->endDoomed();
}

Object* Scenes::find(std::string_view name) const
{
    const auto search = [&](const auto& search, const std::vector<std::unique_ptr<Object>>& objects) -> Object* {
        for (const auto& object : objects) {
            if (!object->isActiveInHierarchy())
                continue;
            if (object->name == name)
                return object.get();
            if (Object* const found = search(search, object->children()))
                return found;
        }
        return nullptr;
    };
    Object* const found = search(search, present->top);
    return found ? found : search(search, lasting->top);
}

} // namespace engine
