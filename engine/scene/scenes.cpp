/*
 * Keeps one scene that loads replace and one that outlasts them, and runs their objects' hooks in
 * the frame's phases. Both ways of loading meet in replace(), which builds the whole new scene
 * beside the present one, then ends the old, swaps and begins the new. load() differs only in
 * reading on a worker first and adding the templates that came along.
 */
#include "engine/scene/scenes.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/scene/building.h"
#include "engine/scene/running.h"

#include <stdexcept>

namespace engine {

Scene::~Scene() = default;

Scenes::Scenes()
    : running(std::make_unique<Running>()), present(std::make_unique<Scene>("")),
      lasting(std::make_unique<Scene>("surviving"))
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

// ----------------------------------------------------------------------------------------------------------- loading

Task<> Scenes::load(std::string name)
{
    // progress() goes from 0 to 0.5 when read, 0.9 when built and 1 when begun. A failure has to
    // set 1 too, or isLoading() would stay true.
    loaded = 0;
    try {
        // The captures are evaluated here, so the worker itself doesn't reach for Folders or
        // ObjectTemplates.
        const Task<ContentFiles> reading =
            onWorker(*this, [folder = the<Folders>().shipped, name, known = the<ObjectTemplates>().known()] {
                return readContent(folder, name, known);
            });
        ContentFiles files = co_await reading;
        loaded = 0.5f;
        // Taken out before `files` is moved away. The templates have to be added before replace(),
        // as its objects may start from them.
        const Value content = files.extract(name).mapped();
        the<ObjectTemplates>().add(std::move(files));
        replace(name, content);
    } catch (...) {
        loaded = 1;
        throw;
    }
}

void Scenes::loadNow(const std::string& name)
{
    replace(name, readJson(contentFile(name)));
}

void Scenes::loadNow(const std::string& name, const Value& content)
{
    replace(name, content);
}

void Scenes::replace(const std::string& name, const Value& content)
{
    // A hook of the ending scene may ask for a load, which would swap `present` while it is being
    // ended.
    if (running->isReplacing)
        throw std::logic_error("cannot load " + name + " while " + present->name + " ends");
    // All objects are made before anything changes, as the content may be wrong.
    auto next = std::make_unique<Scene>(name);
    const auto* const list = content.as<Value::List>();
    if (!list)
        throw std::invalid_argument(contentFile(name) + ": expected a list of objects");
    Builder builder(contentFile(name), next.get());
    for (const Value& object : *list)
        next->top.push_back(builder.make(object, nullptr));
    builder.fill();
    for (const auto& object : next->top)
        Running::settleIn(*object, next.get());

    loaded = 0.9f;
    running->isReplacing = true;
    running->end(*present);
    running->isReplacing = false;
    // The new scene is in place before its hooks begin, so find() already sees it.
    present = std::move(next);
    running->begin(*present);
    loaded = 1;
}

void Scenes::end()
{
    endLife(); // no scene that is being loaded comes any more
    running->end(*present);
    running->end(*lasting);
    running->endDoomed();
}

// Goes depth first, a parent before its children. An inactive object hides all below it: a lamp in
// an inactive room is not found.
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
