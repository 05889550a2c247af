/*
 * Lists the fields of the world configuration for the description, grouped as ranges, outline,
 * prefabs, footsteps and other sounds. A field added to the class has to be named here as well, or
 * the description does not learn of it.
 */
#include "Configurations/WorldConfiguration.h"

namespace nightlatch {

void WorldConfiguration::describe(Description& d)
{
    d.authored(NAMED(InteractionRange, FlashlightRange));
    // Both fill colours default to the same yellow, so the fill has two different colours only
    // once one of them is set otherwise.
    d.authored(NAMED(OutlineColorHighlight, OutlineColorSelect, OutlineFillLowColorHighlight,
                     OutlineFillHighColorHighlight, OutlineFillTransitionTime, OutlineFillEaseIn, OutlineFillEaseOut,
                     ItemMissingHighlightMaterial));
    d.authored(NAMED(itemPickupTextPrefab, trashPrefabS, trashPrefabM, trashPrefabL));
    d.authored(NAMED(PlayerFootstepCrouch, PlayerFootstepNormal, PlayerFootstepSprint, PlayerFootstepCrouchItem,
                     PlayerFootstepNormalItem, PlayerFootstepSprintItem));
    d.authored(NAMED(PremiumEstateEnterSFX, NoUsableSFX, FlashlightToggleSFX, PickupMissionItemSFX,
                     MissionObjectiveCompleteSFX, GenericCompletedSFX, BackpackIsFullSFX, BackpackJustGotFullSFX));
    d.authored(NAMED(ItemSellRuzuvodaSFX, ItemSellPawnshopSFX, PurchaseSFX, PhoneNotificationSFX, CarHitStaticSFX,
                     CarHitDynamicSFX, CarBumpSFX, HandbrakeSFX, PlayerSeenSFX));
}

} // namespace nightlatch
