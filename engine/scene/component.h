#pragma once

#include "engine/core/owner.h"
#include "engine/core/types.h"

#include <limits>

namespace engine {

class Collider;
class Object;
struct Contact;

/// A behaviour or a part of a scene object. Derive from it, describe the class, and override the hooks that are needed:
///
///   created    once, when its object first becomes active, even if the component is disabled
///   enabled    each time object and component become active and enabled, inside the call that made them so
///   started    once, before its first update
///   update, lateUpdate, physicsStep    while enabled
///   disabled   each time that ends
///   destroyed  last, with the object's other components still there; never without created
///
/// An exception out of a hook is logged with the object's name, and the frame goes on.
class Component : public Owner
{
public:
    Component() = default;
    Component(const Component&) = delete;
    ~Component() override;

    Object& object() const { return *owner; }
    const Class& type() const { return *ownType; }

    /// The component's own flag. Setting it runs the hooks that follow from it before it returns.
    bool isEnabled() const { return enabled; }
    void setEnabled(bool enabled);
    bool isActiveAndEnabled() const { return isOn; }

    /// Another component of the same object, by class or interface; none when there is none.
    template <class T>
    T* find() const;

    void describe(Description& d);

protected:
    virtual void onCreated() {}
    virtual void onEnabled() {}
    virtual void onStarted() {}
    virtual void onDisabled() {}
    virtual void onDestroyed() {}

    // One that is not overridden costs nothing: it is called once and then no more. So an override never calls these.
    virtual void onUpdate() { wants &= ~1; }
    virtual void onLateUpdate() { wants &= ~2; }
    virtual void onPhysicsStep() { wants &= ~4; }

    virtual void onParentChanged() {}
    /// For those who asked for it with SceneHooks::watchPlace(): its place in the world is another one than it was when
    /// last read. This comes inside the call that moves it, and must not touch any object.
    virtual void onMoved() {}

    // Both sides hear of a contact: all components of the object that has the collider, and those of the body that it
    // belongs to. A collider that is disabled or destroyed leaves the triggers that it was in.
    virtual void onTriggerEntered(Collider& /*other*/) {}
    virtual void onTriggerStayed(Collider& /*other*/) { wants &= ~8; }
    virtual void onTriggerLeft(Collider& /*other*/) {}
    virtual void onCollisionEntered(const Contact&) {}

private:
    friend class Object;
    friend class Scenes;
    friend struct SceneHooks;

    enum class Stage : std::uint8_t { New, BeingCreated, Created, Ended };
    Object* owner = nullptr;
    const Class* ownType = nullptr;
    int order = 0;            // of execution
    std::uint32_t number = 0; // among those of the same order
    bool enabled = true;
    bool isOn = false, isStarted = false;
    Stage stage = Stage::New;
    std::uint8_t wants = 255;
};

/// A mark of component classes: a lower one runs before a higher one in every step of a scene load and of a frame.
/// Without it, 0.
struct ExecutionOrder
{
    static constexpr int first = std::numeric_limits<int>::min(), last = std::numeric_limits<int>::max();
    int value = 0;
};

} // namespace engine
