/*
 * Chooses a look for a person in two steps: first the list that fits, then the next entry in it by
 * a running counter. The counter is shared by all lists and survives between calls, even though
 * the method is const.
 */
#include "Configurations/NPCConfiguration.h"

#include "Data/World/NPC.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

#include <stdexcept>

namespace nightlatch {

void NPCConfiguration::describe(Description& d)
{
    d.authored(NAMED(NPCControllerBase, VisualTenantVariants, VisualTenantKidVariants, VisualTenantSeniorVariants));
    d.authored(NAMED(VisualPoliceman, OutlineColor));
    d.authored(NAMED(BehaviourTrees, KidCryNoise, PolicemanBaseModel, PedestrianBaseModel));
    d.operation<&NPCConfiguration::GetRandomNPCVariant>();
}

const AssetReference& NPCConfiguration::GetRandomNPCVariant(const NPC& npc) const
{
    // The tenant type is read for tenants alone; everybody else counts as an adult.
    const TenantType type = npc.type.get() == NPCType::Tenant ? npc.tenantType.get() : TenantType::Adult;
    // Looks of the person's own come first. Seniors fall back to the general list when they have
    // none, kids do not.
    const auto& looks = !npc.looks.empty()                                                  ? npc.looks
                        : type == TenantType::Kid                                           ? VisualTenantKidVariants
                        : type == TenantType::Senior && !VisualTenantSeniorVariants.empty() ? VisualTenantSeniorVariants
                                                                                            : VisualTenantVariants;
    if (looks.empty())
        throw std::out_of_range("Nobody has any looks");
    // The start is drawn once, then the counter goes up by one: from 500, three looks give indices
    // 2, 0, 1.
    if (!_turn)
        _turn = std::size_t(the<Random>().below(1000));
    return looks[(*_turn)++ % looks.size()];
}

} // namespace nightlatch
