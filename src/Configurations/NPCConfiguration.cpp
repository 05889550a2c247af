#include "Configurations/NPCConfiguration.h"

#include "Data/World/NPC.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

namespace nightlatch {

void NPCConfiguration::describe(Description& d)
{
    d.authored(NAMED(NPCControllerBase, VisualTenantVariants, VisualTenantKidVariants, VisualTenantSeniorVariants));
    d.authored(NAMED(VisualPoliceman, OutlineColor));
    d.authored(NAMED(BehaviourTrees, KidCryNoise, PolicemanBaseModel, PedestrianBaseModel));
}

const AssetReference& NPCConfiguration::GetRandomNPCVariant(const NPC& npc) const
{
    const TenantType type = npc.type.get() == NPCType::Tenant ? npc.tenantType.get() : TenantType::Adult;
    const auto& looks = type == TenantType::Kid                                             ? VisualTenantKidVariants
                        : type == TenantType::Senior && !VisualTenantSeniorVariants.empty() ? VisualTenantSeniorVariants
                                                                                            : VisualTenantVariants;
    const AssetReference* look = &the<Random>().pick(looks);
    if (look->guid == _last)
        look = &looks[(std::size_t(look - looks.data()) + 1) % looks.size()];
    _last = look->guid;
    return *look;
}

} // namespace nightlatch
