#pragma once

#include "Data/World/NPCEnums.h"
#include "Database/AssetReferences.h"
#include "Database/ModelReference.h"
#include "Game.Common/AbstractGameConfiguration.h"
#include "engine/core/values.h"

#include <optional>

namespace nightlatch {

class NPC;
class NoiseTemplate;

/// What the people of the city look like, and how they behave.
class NPCConfiguration : public AbstractGameConfiguration
{
public:
    AssetReference NPCControllerBase; // the object of everybody, without looks
    std::vector<AssetReference> VisualTenantVariants, VisualTenantKidVariants, VisualTenantSeniorVariants;
    AssetReference VisualPoliceman;
    Color OutlineColor{1, 1, 1, 1};

    std::map<NPCBehaviour, AssetReference> BehaviourTrees;
    TemplateReference<NoiseTemplate> KidCryNoise;
    ModelReference<NPC> PolicemanBaseModel, PedestrianBaseModel;

    /// Any look that suits somebody. They take turns: couples are no twins. Throws std::out_of_range when there is
    /// none.
    const AssetReference& GetRandomNPCVariant(const NPC& npc) const;

    void describe(Description& d);

private:
    mutable std::optional<std::size_t> _turn;
};

} // namespace nightlatch
