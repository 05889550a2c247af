#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Intel/Intel.h"
#include "Game/Interfaces/World/IIntelManager.h"
#include "engine/core/inject.h"
#include "engine/scene/object.h"

namespace nightlatch {

/// Something that is only there while an intel is active, or only while it is not.
class ModiffableByIntel final : public ArchitectureBehaviour
{
public:
    ModelReference<Intel> intel;
    bool keepObjectIfIntel = false;

    void describe(Description& d)
    {
        ArchitectureBehaviour::describe(d);
        d.authored(NAMED(intel, keepObjectIfIntel));
    }

protected:
    void onStarted() override
    {
        const ModelPtr<Intel> known = intel.Model();
        if ((known && intelManager->IsActive(*known)) != keepObjectIfIntel)
            object().destroy();
    }

private:
    Inject<IIntelManager> intelManager;
};

} // namespace nightlatch
