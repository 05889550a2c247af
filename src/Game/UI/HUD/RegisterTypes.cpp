/*
 * Hands the HUD's classes to the engine's type registry, all in one function that gets the
 * registry from its caller. The classes are passed as template arguments, so a class added here
 * needs both its header among the includes and its name in one of the lists. The separate add
 * calls merely group related classes.
 */
#include "Game/UI/HUD/RegisterTypes.h"

#include "Game/UI/HUD/EnergyInfoHandler.h"
#include "Game/UI/HUD/EnergyViews.h"
#include "Game/UI/HUD/EstateViews.h"
#include "Game/UI/HUD/FloatingText.h"
#include "Game/UI/HUD/HUDButtonBase.h"
#include "Game/UI/HUD/HUDMissionTracker.h"
#include "Game/UI/HUD/HUDOpeners.h"
#include "Game/UI/HUD/HUDQuickSlotContainer.h"
#include "Game/UI/HUD/HudViews.h"
#include "Game/UI/HUD/InteractionInfoHandlers.h"
#include "Game/UI/HUD/KeyHint.h"
#include "Game/UI/HUD/MinimapAlertIndicatorHandler.h"
#include "Game/UI/HUD/NPCIndicators.h"
#include "Game/UI/HUD/NoiseMeterHandler.h"
#include "Game/UI/HUD/OnlyWithFingers.h"
#include "Game/UI/HUD/OnlyWithPointer.h"
#include "Game/UI/HUD/PressedByKey.h"
#include "Game/UI/HUD/ResourceTexts.h"
#include "Game/UI/HUD/SimpleWatchAdForReward.h"
#include "Game/UI/HUD/TouchInputUIController.h"
#include "Game/UI/HUD/WorldMarks.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterHUDViews(engine::Types& types)
{
    // NPCIndicators.h supplies two of these, the sign over the head and the blip on the minimap.
    types.add<NoiseMeterHandler, MinimapAlertIndicatorHandler, NPCAlertnessIndicatorHandler, NPCBlipHandler>();
    types.add<HidingSpotIndicatorHandler, InteractionIndicatorHandler, HousePlateNumberController>();
    types.add<PremiumEstateHUDView, EstateGatePopup, RewardAdView>();
    types.add<TouchInputUIController, HUDButtonBase, KeyHint, PressedByKey, OnlyWithFingers, OnlyWithPointer>();
    types.add<RequirementsInfoHandler, ValueInfoHandler, PlayerInteractorUIHandler, EnergyInfoHandler>();
    types.add<FloatingNumber, FloatingText>();
    types.add<HUDQuickSlotContainer, HUDQuickSlot, InventoryButtonHandler, FrameShownByKey, PauseButton,
              SkillTreeOpener>();
    types.add<TopLeftHudView, TopRightHudView, TimeHUDUpdater, AgilityEnergyUpdater, EnergyIconView>();
    // The two animators share CountingText, which is not in the list itself: it has no onStarted
    // of its own that would choose a number to count.
    types.add<MoneyUIHandler, PlayerResourceAnimator, PrestigeValueAnimator, SkillPointsUpdater>();
    types.add<HUDMissionTracker, HUDMissionTrackerEntry, HUDMissionTrackerEntryPool, SimpleWatchAdForReward>();
}

} // namespace nightlatch
