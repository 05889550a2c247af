#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/values.h"
#include "engine/scene/authored_event.h"

namespace nightlatch {

/// A volume that hears the player come, walk about in it, and go.
class TrapPlayerDetector final : public ArchitectureBehaviour
{
public:
    AuthoredEvent onEnter, onStep, onExit;

    void describe(Description& d);

protected:
    void onTriggerEntered(Collider& other) override;
    void onTriggerStayed(Collider& other) override;
    void onTriggerLeft(Collider& other) override;
    void onDisabled() override { Leave(); }

private:
    void Leave();

    float stepDistance = 1; // metres

    Ref<Object> _playerTransform; // while he is inside
    Vec3 _playerPosition;
    float _accumulator = 0; // metres since his last step
};

} // namespace nightlatch
