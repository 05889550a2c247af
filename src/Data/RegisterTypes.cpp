/*
 * Enters the game's data types in the registry that the caller passes in. RegisterDataTypes is the
 * only way in from outside: it runs the three helpers for models, signals and factories, which are
 * local to this unit, then adds the savegame classes and has the layers named. The types are given
 * as template arguments, so a new one needs its header included above as well as its name in the
 * fitting helper.
 */
#include "Data/RegisterTypes.h"

#include "Data/Factories/GenericFactory.h"
#include "Data/Factories/ItemFactory.h"
#include "Data/Factories/LiveOpsCounterFactory.h"
#include "Data/Factories/NoiseFactory.h"
#include "Data/Factories/PlayerFactory.h"
#include "Data/Factories/RewardFactory.h"
#include "Data/Factories/RuzuvOdaOfferFactory.h"
#include "Data/Factories/ShopItemFactory.h"
#include "Data/Factories/ShopOfferFactory.h"
#include "Data/Factories/SkillFactory.h"
#include "Data/Factories/TrapFactory.h"
#include "Data/Intel/ForumUser.h"
#include "Data/Intel/Intel.h"
#include "Data/Items/Item.h"
#include "Data/Items/ItemGroup.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/LiveOps/Generic.h"
#include "Data/LiveOps/LiveOps.h"
#include "Data/LiveOps/LiveOpsCounter.h"
#include "Data/LiveOps/OldLiveOps.h"
#include "Data/Missions/GameOverride.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Missions/MissionTag.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/SavegameManager.h"
#include "Data/Savegame/Test2SaveMigration.h"
#include "Data/Shops/Resource.h"
#include "Data/Shops/Reward.h"
#include "Data/Shops/RuzuvOdaOffer.h"
#include "Data/Shops/Shop.h"
#include "Data/Shops/ShopOffer.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Signals/HouseSignals.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Signals/MinigameSignals.h"
#include "Data/Signals/MissionSignals.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Signals/ShopSignals.h"
#include "Data/Skills/NumberRequirement.h"
#include "Data/Skills/Skill.h"
#include "Data/Utility/LayerHelper.h"
#include "Data/World/AudioModel.h"
#include "Data/World/City.h"
#include "Data/World/HackingLevel.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Data/World/Noise.h"
#include "Data/World/Openable.h"
#include "Data/World/Trap.h"

namespace nightlatch {

namespace {

// Takes the signals and also the context types that are declared beside them. A context does not
// have Signal in its name, so look for it next to the signals of its subject.
void RegisterSignals(Types& types)
{
    // SavegameManager listens for SaveGameSignal and answers with SaveEndedSignal, which carries
    // whether the file was written.
    types.add<ChangeSceneSignal, SaveGameSignal, SaveEndedSignal, TestSignal>();
    types.add<HouseAreaEnterSignal, HouseAreaLoadedSignal, HouseAreaUnLoadedSignal, HouseAreaLeaveSignal>();
    types.add<ItemSpawnedSignal, ItemFromSpawnpointTouchedSignal, ItemPickupSignal, WindowItemSelectedSignal>();
    types.add<StolenMoneySignal, SoldItemSignal, PawnShopEmptySignal>();
    types.add<HackingMinigameSignal, OpenableMinigameSignal>();
    types.add<MissionStartSignal, MissionEndSignal, DailyMissionClaimSignal, LiveOpsCounterClaimed>();
    // What an NPC sees is told in pairs of start and stop, for items, openables and the player. A
    // new kind of sight needs both halves here.
    types.add<NPCStartSeeingItem, NPCStopSeeingItem, NPCStartSeeingOpenable, NPCStopSeeingOpenable>();
    types.add<NPCStartSeeingPlayer, NPCStopSeeingPlayer, NPCStartSeeingPlayerThrough, NPCStopSeeingPlayerThrough>();
    types.add<NoiseOneShotSignal, NPCHearSuspiciousNoiseSignal>();
    types.add<CallPoliceSignal, CaughtByPoliceSignal, PlayerGoingToJailSignal>();
    types.add<PlayerInteractorStateChange, LevelUpSignal, LearnedSkillSignal, GiveRewardsSignal, ToggleLightSignal>();
    types.add<BuyShopOffer, RefreshShopOfferSignal, ShopOfferBought>();
    // The two contexts at the end belong to the counters' signals, not to those of interaction
    // below.
    types.add<CounterSignal, CounterCompleteSignal, GenericContext, SellingItemContext>();

    // InteractionSignal comes first, followed by the contexts for the kinds of things that can be
    // interacted with: cars and their trunks, openables, items, hiding spots, computers and NPCs.
    types.add<InteractionSignal, CarInteractionContext, OpenableInteractionContext, EnterableInteractionContext>();
    types.add<ItemInteractionContext, CarTrunkInteractionContext, HidingSpotInteractionContext>();
    types.add<ComputerInteractionContext, NPCInteractionContext>();
}

// Where a model has a template class, both are added in the same call, as with Item and
// ItemTemplate. Add a new pair together, so that neither half is forgotten.
void RegisterModels(Types& types)
{
    // SavegameManager depends on these: it makes a Player from each PlayerTemplate, then looks the
    // player up among the dynamic models. Their fields are listed by the describe methods in
    // Player.cpp.
    types.add<Player, PlayerTemplate, Car>();
    types.add<Item, ItemTemplate, ItemChance, ItemSpawnInfo, ItemGroup>();
    types.add<Skill, SkillTemplate, NumberRequirement>();
    types.add<City, House, NPC, Openable, HackingLevel>();
    types.add<Trap, TrapTemplate, TrapSpawnInfo>();
    types.add<Noise, NoiseTemplate, AudioModel>();
    types.add<Intel, ForumUser>();
    types.add<GameOverride, GameOverrideTemplate, GameOverrideGroup, GlobalOverrides>();
    types.add<MissionNew, MissionObjectiveGroup, MissionObjective, MissionTag>();
    types.add<Resource, Reward, RewardTemplate, Shop, ShopItemTemplate>();
    types.add<ShopOffer, ShopOfferTemplate, ShopOfferCategory, RuzuvOdaOffer, RuzuvOdaOfferTemplate>();
    types.add<LiveOps, LiveOpsDay, PointsReward, LiveOpsCounter, LiveOpsCounterTemplate, Generic, GenericTemplate>();
    types.add<OldLiveOps, OldLiveOpsStage, OldLiveOpsCounter, OldLiveOpsCounterTemplate>();
}

// Factories are classes of their own and are not implied by the models they serve, so a new
// factory has to be named here too.
void RegisterFactories(Types& types)
{
    // PlayerFactory is injected into SavegameManager, which cannot make a player without it.
    types.add<ItemFactory, PlayerFactory, SkillFactory, NoiseFactory, TrapFactory>();
    types.add<ShopItemFactory, ShopOfferFactory, RuzuvOdaOfferFactory, RewardFactory>();
    types.add<GenericFactory, LiveOpsCounterFactory>();
}

} // namespace

void RegisterDataTypes(Types& types)
{
    RegisterModels(types);
    RegisterSignals(types);
    RegisterFactories(types);
    // These are neither models, signals nor factories, so they are added here directly.
    types.add<SavegameManager, Test2SaveMigration>();
    // Does not use the registry: naming the layers is a separate step that happens to share this
    // moment of the start.
    LayerHelper::NameLayers();
}

} // namespace nightlatch
