#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace engine {
class RoadDriver;
}

namespace nightlatch {

/// Rolls and steers the wheels of a car that drives by itself, as its way wants it.
class RollingWheels final : public Component
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    std::vector<Ref<Object>> wheels; // the two in front first
    float radius = 0.34f;
    Ref<RoadDriver> _driver;
    float _rolled = 0, _steered = 0, _heading = 0; // degrees
};

} // namespace nightlatch
