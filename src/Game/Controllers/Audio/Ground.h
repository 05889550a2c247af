#pragma once

#include "Database/ModelReference.h"
#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace nightlatch {

class AudioModel;

/// A floor on which steps sound different, on the object that has the collider or above it. Where it names no sound,
/// steps sound as those of whoever walks there.
class Ground final : public Component
{
public:
    ModelReference<AudioModel> crouch, walk, run;
    void describe(Description& d);
};

} // namespace nightlatch
