/*
 * Lists the fields of the signals for the description system, which is why it includes the signal
 * headers together. Every field is declared as runtime, none as authored or saved. A field added
 * to one of these structs has to be added to its list here as well, or the description leaves it
 * out. Signals without fields have an empty describe in their header.
 */
#include "Data/Signals/GameSignals.h"
#include "Data/Signals/HouseSignals.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Signals/MinigameSignals.h"
#include "Data/Signals/MissionSignals.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Signals/ShopSignals.h"
#include "engine/core/describe.h"

namespace nightlatch {

void SaveEndedSignal::describe(Description& d)
{
    d.runtime(NAMED(isWritten));
}

void ChangeSceneSignal::describe(Description& d)
{
    d.runtime(NAMED(currentState, desiredState, timeSpentOnScene));
}

// Serves the four house area signals too, which add no fields and inherit it.
void HouseSignal::describe(Description& d)
{
    d.runtime(NAMED(house));
}

void InteractionSignal::describe(Description& d)
{
    d.runtime(NAMED(Name, Type, Data, Context));
}

void ItemSpawnedSignal::describe(Description& d)
{
    d.runtime(NAMED(item, spawnInfo, spawnpoint, spawnpointsHash));
}

void ItemFromSpawnpointTouchedSignal::describe(Description& d)
{
    d.runtime(NAMED(item));
}

void ItemPickupSignal::describe(Description& d)
{
    d.runtime(NAMED(itemModel));
}

void StolenMoneySignal::describe(Description& d)
{
    d.runtime(NAMED(Amount));
}

void SoldItemSignal::describe(Description& d)
{
    d.runtime(NAMED(item, shopType, Price));
}

// IsSelected is not listed because it follows from item: none means that nothing is selected.
void WindowItemSelectedSignal::describe(Description& d)
{
    d.runtime(NAMED(item));
}

void HackingMinigameSignal::describe(Description& d)
{
    d.runtime(NAMED(Type, Level));
}

void OpenableMinigameSignal::describe(Description& d)
{
    d.runtime(NAMED(minigame, state, model, isTrainingModel, isInfiniteMode));
}

// MissionStartSignal and MissionEndSignal inherit this, so a field of their own would need a
// describe of their own.
void MissionSignal::describe(Description& d)
{
    d.runtime(NAMED(mission));
}

void DailyMissionClaimSignal::describe(Description& d)
{
    d.runtime(NAMED(Mission));
}

void LiveOpsCounterClaimed::describe(Description& d)
{
    d.runtime(NAMED(Model));
}

void NPCItemSignal::describe(Description& d)
{
    d.runtime(NAMED(npc, item));
}

void NPCOpenableSignal::describe(Description& d)
{
    d.runtime(NAMED(npc, openable));
}

// Shared by the four signals about seeing the player, directly or through something.
void NPCPlayerSignal::describe(Description& d)
{
    d.runtime(NAMED(npc));
}

void NoiseOneShotSignal::describe(Description& d)
{
    d.runtime(NAMED(noise, position, searchPosition, radius, visible, suspicious));
}

void NPCHearSuspiciousNoiseSignal::describe(Description& d)
{
    d.runtime(NAMED(npc, noise, position, searchPosition));
}

void CallPoliceSignal::describe(Description& d)
{
    d.runtime(NAMED(toHouse, callingNPC));
}

// State means little without Key, since each key holds a state of its own.
void PlayerInteractorStateChange::describe(Description& d)
{
    d.runtime(NAMED(State, Key));
}

void LevelUpSignal::describe(Description& d)
{
    d.runtime(NAMED(NewLevel));
}

void LearnedSkillSignal::describe(Description& d)
{
    d.runtime(NAMED(Skill));
}

void GiveRewardsSignal::describe(Description& d)
{
    d.runtime(NAMED(rewards, extraRewards, origin, source, withoutPopup));
}

// BuyShopOffer and ShopOfferBought use this as it is; RefreshShopOfferSignal hides it with its
// own.
void AbstractShopOfferSignal::describe(Description& d)
{
    d.runtime(NAMED(Offer));
}

void RefreshShopOfferSignal::describe(Description& d)
{
    // The base has to be called by name, since this describe hides it. Without the call, Offer
    // would be missing and only NewOffer listed.
    AbstractShopOfferSignal::describe(d);
    d.runtime(NAMED(NewOffer));
}

} // namespace nightlatch
