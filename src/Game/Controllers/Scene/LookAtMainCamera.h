#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ICameraHelper;

/// Turns its object to face the player, upright, like a sign.
class LookAtMainCamera final : public ArchitectureBehaviour
{
public:
    void describe(Description& d) { ArchitectureBehaviour::describe(d); }

protected:
    void onUpdate() override;

private:
    Inject<ICameraHelper> cameraHelper;
};

} // namespace nightlatch
