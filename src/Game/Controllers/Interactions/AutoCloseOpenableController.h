#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"

namespace nightlatch {

class OpenableInteractableController;

/// A space that shuts a door quietly when the player leaves it.
class AutoCloseOpenableController final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onTriggerLeft(Collider& other) override;

private:
    Ref<OpenableInteractableController> _openableInteractableController;
};

} // namespace nightlatch
