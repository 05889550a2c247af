#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace engine {
class RigidBody;
}

namespace nightlatch {

/// A fence, bin or sign that stands until a car hits it. Then it tumbles, lies around for a while and is gone.
class DestructableRigidbody final : public Component
{
public:
    static constexpr float DEACTIVATE_TIME = 5, DESTROY_TIME = 10; // seconds

    /// Only the first call counts.
    void Destruct();
    bool IsDestructed() const { return _destructed; }

    void describe(Description& d);

protected:
    void onCreated() override;

private:
    Ref<RigidBody> _rigidbody;
    bool _destructed = false;
};

} // namespace nightlatch
