#pragma once

#include "engine/physics/collider.h"

namespace engine {

struct Assembly;

/// Makes a prop solid just as it looks: a box around each part that its object's MeshRenderer shows, and around what
/// doors and windows leave of its walls. Small parts don't count, such as handles and chair legs, unless there are no
/// others.
class PropCollider final : public MeshCollider
{
public:
    void describe(Description& d);

protected:
    void onEnabled() override;
};

/// The boxes of an assembly, in its own space.
std::vector<MeshCollider::Box> solidBoxes(const Assembly& assembly);

} // namespace engine
