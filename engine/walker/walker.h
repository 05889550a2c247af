#pragma once

#include "engine/scene/object.h"

namespace engine {

class CharacterController;
class InputPlayer;
class Outline;
class Types;

/// Somebody whose eyes the player looks through, on foot: he looks around, walks, runs and crouches, carries a flashlight,
/// and uses what he looks at from near by. Needs a CharacterController beside it.
class Walker : public Component
{
public:
    Ref<Object> head;       // below it, with the camera and the ears
    Ref<Object> flashlight; // what is there while it shines
    float walkSpeed = 2, runSpeed = 4, crouchSpeed = 0.9f; // metres a second
    float degreesPerPixel = 0.13f;
    float reach = 2.2f; // metres

    /// Shown to those who play with fingers, or with keys.
    Ref<Object> touchControls, keyHints;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onDisabled() override;
    void onUpdate() override;

private:
    void look(const InputPlayer& player);
    void walk(const InputPlayer& player);
    void useHands(const InputPlayer& player);
    bool canStand() const;

    Ref<CharacterController> body;
    Ref<Outline> outline; // around what he could use
    Ref<Object> target;
    float standingHeight = 0, yaw = 0, pitch = 0;
    bool isCrouching = false;
};

/// What a Walker can use, by the first such component on the object that he looks at, or above it.
class Usable
{
public:
    virtual ~Usable() = default;
    virtual void use() = 0;
};

/// Lets content name the components of this room.
void registerWalkerTypes(Types& types);

} // namespace engine
