#pragma once

#include "Database/AssetReferences.h"
#include "Database/ModelReference.h"
#include "Game.Common/AbstractGameConfiguration.h"
#include "engine/core/values.h"
#include "engine/tween/ease.h"

namespace nightlatch {

class AudioModel;

/// How the things around the player show that they can be used, and what he hears of his own doings.
class WorldConfiguration : public AbstractGameConfiguration
{
public:
    // Metres.
    float InteractionRange = 3;
    float FlashlightRange = 9; // no rule reads it: each light has its own range

    // The line around a thing, and the light that comes and goes on it.
    Color OutlineColorHighlight{1, 1, 1, 1}, OutlineColorSelect{0, 0, 1, 1};
    Color OutlineFillLowColorHighlight{1, 235 / 255.f, 4 / 255.f, 1};
    Color OutlineFillHighColorHighlight{1, 235 / 255.f, 4 / 255.f, 1};
    float OutlineFillTransitionTime = 1.5f;                                     // seconds
    Ease OutlineFillEaseIn = Ease::Default, OutlineFillEaseOut = Ease::Default; // out: unseen, the colour rests
    std::string ItemMissingHighlightMaterial;                                   // where a mission wants something put

    AssetReference itemPickupTextPrefab;
    AssetReference trashPrefabS, trashPrefabM, trashPrefabL; // what is left of a broken item, by its weight

    using Sound = ModelReference<AudioModel>;
    Sound PlayerFootstepCrouch, PlayerFootstepNormal, PlayerFootstepSprint;
    Sound PlayerFootstepCrouchItem, PlayerFootstepNormalItem, PlayerFootstepSprintItem; // with something large
    Sound PremiumEstateEnterSFX, NoUsableSFX, FlashlightToggleSFX;
    Sound PickupMissionItemSFX, MissionObjectiveCompleteSFX, GenericCompletedSFX;
    Sound BackpackIsFullSFX, BackpackJustGotFullSFX;
    Sound ItemSellRuzuvodaSFX, ItemSellPawnshopSFX, PurchaseSFX, PhoneNotificationSFX;
    Sound CarHitStaticSFX, CarHitDynamicSFX;
    Sound CarBumpSFX; // of a car that is hardly faster than somebody who walks
    Sound HandbrakeSFX;
    Sound PlayerSeenSFX; // by the first who is sure

    void describe(Description& d);
};

} // namespace nightlatch
