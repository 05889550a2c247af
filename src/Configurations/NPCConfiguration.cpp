#include "Configurations/NPCConfiguration.h"

#include "Data/World/NPC.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

namespace nightlatch {

void NPCConfiguration::describe(Description& d)
{
    d.authored(NAMED(NPCControllerBase, VisualTenantVariants, VisualTenantKidVariants, VisualPoliceman, OutlineColor));
    d.authored(NAMED(BehaviourTrees, KidCryNoise, PolicemanBaseModel, PedestrianBaseModel));
}

const AssetReference& NPCConfiguration::GetRandomNPCVariant(const NPC& npc) const
{
    const bool isKid = npc.type.get() == NPCType::Tenant && npc.tenantType.get() == TenantType::Kid;
    return the<Random>().pick(isKid ? VisualTenantKidVariants : VisualTenantVariants);
}

} // namespace nightlatch
