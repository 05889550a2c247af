#pragma once

#include "engine/assets/assets.h"
#include "engine/audio/audio_source.h"
#include "engine/scene/object.h"

namespace engine {

/// How steps sound, each as long as somebody goes on like that.
struct StepSounds
{
    AssetRef<AudioClip> sneak{"sounds/sneak"}, walk{"sounds/walk_wood"}, run{"sounds/run_wood"};
    void describe(Description& d);
};

/// A floor with a sound of its own, on the object that has the collider.
class Ground : public Component
{
public:
    StepSounds steps;
    void describe(Description& d);
};

/// Makes the steps of its object heard as it moves, through the AudioSource beside it.
class Footsteps : public Component
{
public:
    float sneakBelow = 1.1f, runAbove = 2.8f; // metres a second
    StepSounds steps;                         // where the ground has none

    void describe(Description& d);

protected:
    void onEnabled() override { last = object().position(); }
    void onUpdate() override;

private:
    const StepSounds& ground() const;
    Vec3 last;
    float speed = 0;
    std::string heard;
};

} // namespace engine
