#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IMinimapManager;
class IMinimapProjector;

/// Shows the plan of a house while the player is in its trigger, whether he has bought that plan or not.
class TutorialHouseMinimapSwitcher final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onTriggerEntered(Collider& other) override;
    void onTriggerLeft(Collider& other) override;

private:
    InjectOptional<IMinimapManager> minimapManager;
    Ref<IMinimapProjector> projector;
};

} // namespace nightlatch
