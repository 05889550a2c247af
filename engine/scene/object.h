#pragma once

#include "engine/core/values.h"
#include "engine/scene/component.h"

namespace engine {

class Scene;

/// A thing in a scene: a place in the world with a name, its components, and the objects below it. A scene owns its top
/// objects, an object those below it and its components; everybody else holds a Ref, which reads as none once the
/// object is destroyed.
class Object final : public Owner
{
public:
    /// Below `parent`, or without one at the top of the present scene.
    static Object& create(std::string name, Object* parent = nullptr, bool isActive = true);
    /// A template, which stands in no scene and has no hooks.
    explicit Object(std::string name = {}) : name(std::move(name)) {}
    Object(const Object&) = delete;
    ~Object() override;

    std::string name;
    std::string tag;
    int layer = 0; // one of 32: see engine/scene/layers.h

    // ------------------------------------------------------------------------------------------------- life
    /// The object's own flag, and whether those above are active too.
    bool isActive() const { return active; }
    bool isActiveInHierarchy() const { return isOn; }
    /// Runs the hooks that follow from it before it returns.
    void setActive(bool active);

    /// Takes effect at the end of the frame, before it is drawn.
    void destroy();
    /// Gone when the call returns.
    void destroyNow();

    /// A copy with all below it; what refers to something within refers to its copy. The template stays as it is. An
    /// inactive copy has had no hooks yet.
    Object& clone(Object* parent = nullptr) const;
    Object& cloneInactive(Object* parent = nullptr) const;

    /// Moves it to the top of a scene that no scene load ends.
    void surviveSceneLoads();
    bool survivesSceneLoads() const;
    /// None for a template, which stands in no scene.
    Scene* scene() const;

    // ---------------------------------------------------------------------------------------------- hierarchy
    Object* parent() const { return above; }
    const std::vector<std::unique_ptr<Object>>& children() const { return below; }
    enum class Keep : std::uint8_t { World, Local };
    /// None puts it at the top of its scene.
    void setParent(Object* parent, Keep keep = Keep::World);
    std::size_t siblingIndex() const;
    void setSiblingIndex(std::size_t index); // beyond the end: last
    bool isBelow(const Object& other) const; // true for itself

    // --------------------------------------------------------------------------------------------------- place
    const Pose& localPose() const { return local; }
    void setLocalPose(const Pose& pose);
    Vec3 localPosition() const { return local.position; }
    void setLocalPosition(Vec3 position);
    Quat localRotation() const { return local.rotation; }
    void setLocalRotation(Quat rotation);
    Vec3 localScale() const { return local.scale; }
    void setLocalScale(Vec3 scale);

    Vec3 position() const { return matrix().column(3); }
    void setPosition(Vec3 position);
    Quat rotation() const;
    void setRotation(Quat rotation);
    Vec3 scale() const; // as good as can be told where a turned object is below a stretched one
    Vec3 forward() const { return rotation() * Vec3::forward; }

    /// From local to world.
    const Mat4& matrix() const { return isWorldKnown ? world : findWorld(); }
    /// Differs whenever the place in the world has changed.
    std::uint32_t placeVersion() const { return matrix(), version; }

    // ---------------------------------------------------------------------------------------------- components
    template <class T>
    T& add()
    {
        return static_cast<T&>(add(classOf<T>()));
    }
    Component& add(const Class& type);
    void remove(Component& component); // at the end of the frame

    // By class or interface. Subclasses count; so do disabled components, and inactive objects where it is not said
    // otherwise.
    template <class T>
    T* find() const
    {
        return static_cast<T*>(find(idOf<T>()));
    }
    /// On the object itself or the nearest above.
    template <class T>
    T* findAbove() const
    {
        return static_cast<T*>(findAbove(idOf<T>()));
    }
    /// On the object itself or the first below, depth-first.
    template <class T>
    T* findBelow(bool onlyActive = false) const
    {
        return static_cast<T*>(findBelow(idOf<T>(), onlyActive));
    }
    /// On the object itself and all below, parents before children.
    template <class T>
    std::vector<T*> allBelow(bool onlyActive = false) const
    {
        std::vector<T*> found;
        visitBelow(idOf<T>(), onlyActive, [&](void* component) { found.push_back(static_cast<T*>(component)); });
        return found;
    }
    /// On the object itself and all above, the nearest first.
    template <class T>
    std::vector<T*> allAbove() const
    {
        std::vector<T*> found;
        for (const Object* object = this; object; object = object->above)
            for (const auto& component : object->parts)
                if (void* wanted = as(*component, idOf<T>()))
                    found.push_back(static_cast<T*>(wanted));
        return found;
    }
    const std::vector<std::unique_ptr<Component>>& components() const { return parts; }

    // The same for a type that is known only at run time.
    void* find(TypeId type) const;
    void* findAbove(TypeId type) const;
    void* findBelow(TypeId type, bool onlyActive = false) const;
    void visitBelow(TypeId type, bool onlyActive, Callback<void*> visit) const;

    /// The component seen as one of its bases or interfaces, or none if it is no such thing.
    static void* as(const Component& component, TypeId type);

    void describe(Description& d);

private:
    friend class Scene;
    friend class Scenes;
    friend class Builder;
    friend struct SceneHooks;

    const Mat4& findWorld() const;
    void placeChanged();
    void placeInWorld(const Mat4& matrix, Quat rotation);
    std::vector<std::unique_ptr<Object>>* siblings() const; // none for a template
    std::unique_ptr<Object> detach();

    bool active = true;
    bool isOn = false, isEnding = false;
    Scene* home = nullptr;
    Object* above = nullptr;
    std::vector<std::unique_ptr<Object>> below;
    std::vector<std::unique_ptr<Component>> parts;

    Pose local;
    mutable Mat4 world;
    mutable bool isWorldKnown = false; // if not, nobody below knows it either
    bool isWatched = false;            // its components want to hear when it moves
    std::uint32_t version = 1;
};

template <class T>
T* Component::find() const
{
    return owner->find<T>();
}

} // namespace engine
