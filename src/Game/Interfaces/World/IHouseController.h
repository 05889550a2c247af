#pragma once

#include "Data/Minimap/IBlip.h"
#include "Database/ModelPtr.h"

#include <vector>

namespace nightlatch {

class House;
class NPC;
class NPCPathGroup;

/// A house in the scene.
class IHouseController
{
public:
    virtual ~IHouseController() = default;

    virtual Object& object() const = 0;
    virtual ModelPtr<nightlatch::House> House() const = 0;
    virtual ITextBlip* MinimapTextBlip() const = 0; // its number; or none

    virtual std::vector<ModelPtr<NPC>> Tenants() const = 0; // as they are authored
    /// The ways of its residents; or none.
    virtual nightlatch::NPCPathGroup* NPCPathGroup() const = 0;
    virtual Vec3 GetBaseNPCSpawnPosition() const = 0;

    /// Where a police car may stop for it; none when every place is taken.
    virtual Object* PoliceArrivalPosition() const = 0;
};

} // namespace nightlatch
