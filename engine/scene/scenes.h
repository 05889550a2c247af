#pragma once

#include "engine/core/task.h"
#include "engine/core/value.h"
#include "engine/scene/object.h"

namespace engine {

/// The top objects that were loaded together, and end together.
class Scene : public Owner
{
public:
    const std::string name; // its path below content/, such as "scenes/hideout"
    const std::vector<std::unique_ptr<Object>>& objects() const { return top; }

    explicit Scene(std::string name) : name(std::move(name)) {}
    ~Scene() override;

private:
    friend class Object;
    friend class Scenes;
    std::vector<std::unique_ptr<Object>> top;
    bool isEnding = false; // nothing becomes active in it any more
};

/// The scenes of the running program. It calls their objects' hooks and hears of all objects, so that other rooms of
/// the engine know what there is to draw or to touch.
class Scenes : public Owner
{
public:
    Scenes();
    ~Scenes() override;

    /// Reads the file while the present scene goes on, then ends that one and begins the new one, all within one frame.
    /// Done when its components are created and enabled; fails when the file is missing or wrong, and then the old
    /// scene stays.
    Task<> load(std::string name);
    /// The same at once, for tests and for the first scene.
    void loadNow(const std::string& name);
    void loadNow(const std::string& name, const Value& content);
    /// From 0 to 1, of the load that goes on or was the last.
    float progress() const { return loaded; }
    bool isLoading() const { return loaded < 1; }

    /// The scene that single-mode loads replace; it always exists, but may be empty.
    Scene& current() { return *present; }
    /// Holds what survives.
    Scene& surviving() { return *lasting; }

    /// An active object by name, in all scenes; none when there is none.
    Object* find(std::string_view name) const;
    /// "Room/Table/Lamp": each step is the first child of that name, active or not.
    Object* findPath(std::string_view path) const;
    template <class T>
    std::vector<T*> all(bool onlyActive = false) const
    {
        std::vector<T*> found;
        for (const Scene* scene : {lasting.get(), present.get()})
            for (const auto& object : scene->top) {
                const auto below = object->allBelow<T>(onlyActive);
                found.insert(found.end(), below.begin(), below.end());
            }
        return found;
    }

    /// Destroys all scenes, the surviving one last. The program does this before anything else when it ends.
    void end();

private:
    friend class Object;
    friend class Component;
    friend class Builder;
    friend struct SceneHooks;
    struct Running; // what has hooks to be called in each frame
    void replace(const std::string& name, const Value& content);
    std::unique_ptr<Running> running;
    std::unique_ptr<Scene> present, lasting;
    float loaded = 1;
};

/// Objects in content. A scene's file is a list of them, a template's file holds one:
///
///     { "name": "Door", "tag": "Interactible", "layer": "Interactables", "active": true,
///       "position": [1, 0, 2], "rotation": [0, 90, 0], "scale": 1,
///       "template": "props/door",                       what it starts from; all else here changes or adds to it
///       "components": { "Openable": { "hinge": "Door/Lid" }, "BoxCollider": { "enabled": false } },
///       "children": [ ... ] }
///
/// A second component of one class is called "Openable 2". A field that refers to an object or component names it by
/// its path from any object above: "Door/Lid", or "Door/Lid.Openable 2" for a certain component; "." is the object
/// itself. A child of the template's is changed by one of the same name.
///
/// An inactive one has had no hooks yet; otherwise it is as content says. Whatever is wrong is a std::invalid_argument
/// with file, line and place, and then nothing was created.
Object& createFrom(const Value& content, const std::string& file, Object* parent, bool isActive = true);

} // namespace engine
