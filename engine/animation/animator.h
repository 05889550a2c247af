#pragma once

#include "engine/animation/animation.h"
#include "engine/core/event.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

namespace engine {

/// Moves a figure, whose parts are the objects below. The game sets parameters and fires triggers; the animation, which
/// content describes, makes poses of them.
class Animator : public Component
{
public:
    AssetRef<Animation> animation;

    // Throw std::invalid_argument for a parameter that the animation doesn't have.
    void set(std::string_view parameter, float value) { valueOf(parameter) = value; }
    float get(std::string_view parameter) { return valueOf(parameter); }

    /// One that means nothing for what the figure does now is ignored.
    void fire(const std::string& trigger);

    /// The name of what it does.
    const std::string& state() const { return stateName; }
    /// A motion that does not repeat is over; told with the name of its state.
    Event<const std::string&> finished;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onLateUpdate() override;

private:
    struct Part
    {
        Ref<Object> object;
        Pose rest;
        PartPose shown, before; // what it did when the present motion began
    };

    void prepare(); // the game may use it before it is created
    float& valueOf(std::string_view parameter);
    void enter(const std::string& state);
    void begin(); // a motion

    Asset<Animation> data;
    std::map<std::string, float, std::less<>> parameters; // where content says nothing, as the animation has them
    std::vector<Part> parts;

    std::string stateName;
    const AnimationState* present = nullptr;
    const Motion* chosen = nullptr;
    float share = 0; // of the motion that has passed
    bool isOver = false;
    float fadeLeft = 0; // seconds
};

/// Lets content name the components of this room.
void registerAnimationTypes(Types& types);

} // namespace engine
