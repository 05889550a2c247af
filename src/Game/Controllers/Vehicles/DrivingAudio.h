#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

namespace engine {
class AudioSource;
class RoadDriver;
} // namespace engine

namespace nightlatch {

class ICarController;

/// Makes the sound beside it louder and higher the faster the car above is: on its way, or to the side while the tyres
/// slide. It is the player's car or one that drives by itself.
class DrivingAudio final : public Component
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void onLateUpdate() override; // a sound that has just been loaded brings a volume of its own

private:
    bool isSliding = false;
    float silentUpTo = 0, loudestFrom = 10; // metres a second
    Vec2 volumes{0, 1}, pitches{1, 1};      // at one and at the other
    Ref<AudioSource> _source;
    Ref<ICarController> _car;
    Ref<RoadDriver> _driver;
};

} // namespace nightlatch
