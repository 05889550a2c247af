/*
 * Keeps the alert level of a city visit and calls the police when it gets too high. Signals about
 * what residents see, and about the player breaking, destroying or opening things, end in
 * SingleAlertTrigger for the level and FlashNPC for the resident's own alertness. Flags on items
 * and openables, and the pairs in _itemInUseTriggers, keep one sight from counting twice. Level
 * changes pass through ChangeLevel, and an observer set up in Initialize carries new highs to the
 * summary.
 */
#include "Game/Managers/World/AlertManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Items/Item.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/MinigameSignals.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Variables/Global.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Data/World/Openable.h"
#include "Game/Interfaces/Heist/ISummaryManager.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

constexpr int HighestLevel = 100;
constexpr float ReducePeriod = 60, FlashTime = 5; // seconds

} // namespace

void AlertManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
    d.runtime(NAMED(_alertLevel));
    d.operation<&AlertManager::SingleAlertTrigger>();
    d.operation<&AlertManager::FlashNPC>();
    d.on<&AlertManager::OnNPCNoticeItem>();
    d.on<&AlertManager::OnNPCNoticeOpenable>();
    d.on<&AlertManager::OnNPCNoticePlayer>();
    d.on<&AlertManager::OnNPCNoticePlayerThrough>();
    d.on<&AlertManager::OnInteractionSignal>();
    d.on<&AlertManager::OnOpenableMinigameSignal>();
    d.computed<&AlertManager::AlertLevel>();
}

Task<> AlertManager::Initialize()
{
    _itemManager->CurrentlyInUse().observe(_disposables, [this](const auto&) { ItemInUseChanged(); });
    // Leaving sets no house, which is skipped here so that CallAlertedPolice can still name the
    // last one.
    _houseManager->EnteredHouse().observe(_disposables, [this](const ModelPtr<House>& house) {
        if (house)
            _recentHouse = house;
    });
    Global().PoliceState.observe(_disposables, [this](PoliceState state) {
        if (state == PoliceState::Leaving)
            ChangeLevel(_configProvider->Get<int>(ConfigKeys::AlertAfterPolice));
    });
    _alertLevel.observe(_disposables, [this](int level) {
        if (level > _summaryManager->HighestAlert())
            _summaryManager->RegisterHighestAlert(level);
    });
    return doneTask();
}

// ------------------------------------------------------------------------------------------------------ the level

void AlertManager::ChangeLevel(int level)
{
    _alertLevel.set(level);
    logInfo("[Alert] New value: " + std::to_string(level));
}

void AlertManager::SingleAlertTrigger()
{
    const ModelPtr<House> house = _houseManager->EnteredHouse().get();
    // Tier 0 and the street both count as 1. With a base of 10 in a tier 3 house, a level of 85
    // rises by 30 to 115 and is cut to 100.
    const int multiplier = house ? std::max(int(house->tier.get()), 1) : 1;
    const int increase = multiplier * _configProvider->Get<int>(ConfigKeys::AlertIncreaseBase);
    ChangeLevel(std::min(_alertLevel.get() + increase, HighestLevel));

    // The first rise starts the timer; the flag stays true, so later rises don't add a second one
    // and speed up the fall.
    if (!std::exchange(_isReducing, true))
        the<Frame>().every(ReducePeriod, _disposables, [this] { ReduceTimerTick(); });
    // Exactly at the threshold nobody is called. Above it, each further trigger calls again, not
    // just the one that crossed it.
    if (_alertLevel.get() > _configProvider->Get<int>(ConfigKeys::AlertPoliceThreshold))
        CallAlertedPolice();
}

void AlertManager::ReduceTimerTick()
{
    ChangeLevel(_alertLevel.get() - std::max(_configProvider->Get<int>(ConfigKeys::AlertReduceValue), 0));
}

void AlertManager::CallAlertedPolice()
{
    // The house the player is in comes first, then the first resident who sees him, then the last
    // house; with none of these, no signal is fired.
    const ModelPtr<House> house = _houseManager->EnteredHouse().get();
    const auto witnesses = _npcManager->GetNPCSeeningPlayer();
    if (house)
        _signalBus->Fire(CallPoliceSignal(house));
    else if (!witnesses.empty())
        _signalBus->Fire(CallPoliceSignal(nullptr, witnesses.front()));
    else if (_recentHouse)
        _signalBus->Fire(CallPoliceSignal(_recentHouse));
}

void AlertManager::FlashNPC(NPC& npc)
{
    const Property<NPCAlertnessLevel>& alertness = npc.alertnessLevel;
    // A flash goes on only while the resident is still at Medium. Without one, a resident already
    // above Small keeps that level, and a leftover entry goes together with its timer.
    const auto going = _npcFlashes.find(npc.Id());
    const bool goesOn = going != _npcFlashes.end() && alertness.get() == NPCAlertnessLevel::Medium;
    if (!goesOn && alertness.get() > NPCAlertnessLevel::Small) {
        _npcFlashes.erase(npc.Id());
        return;
    }
    Flash& flash = _npcFlashes.try_emplace(npc.Id(), *this).first->second;
    // Renewing keeps the first level, since reading it now would give Medium. A resident at Small
    // flashed at 0 and 3 seconds keeps Small as before and ends at 8, not 5.
    if (!goesOn)
        flash.before = alertness.get();
    flash.end.clear();
    alertness.set(NPCAlertnessLevel::Medium);
    the<Frame>().after(FlashTime, flash.end, [this, id = npc.Id(), alertness] {
        const NPCAlertnessLevel before = _npcFlashes.at(id).before;
        // If something else changed the alertness meanwhile, that value stands.
        if (alertness.get() == NPCAlertnessLevel::Medium)
            alertness.set(before);
        _npcFlashes.erase(id);
    });
}

// ---------------------------------------------------------------------------------------------- what raises it

void AlertManager::OnNPCNoticeItem(const NPCStartSeeingItem& signal)
{
    const Item& item = *signal.item;
    if (!item.isTrash.get() || !item.isTrashAlertable.get() || item.npcTrashAlerted.get())
        return;
    // The mark is on the item, so a second resident who sees the same trash raises nothing.
    item.npcTrashAlerted.set(true);
    SingleAlertTrigger();
    FlashNPC(*signal.npc);
}

void AlertManager::OnNPCNoticeOpenable(const NPCStartSeeingOpenable& signal)
{
    const Openable& openable = *signal.openable;
    // Opened and broken count separately, in that order: an openable that is both, and alertable
    // for both, triggers on the first and second sighting, then no more. Once broken is known,
    // opened no longer counts.
    const bool isBrokenKnown = openable.npcBrokenAlerted.get();
    if (openable.isOpened.get() && openable.isOpenedAlertable.get() && !openable.npcOpenedAlerted.get() &&
        !isBrokenKnown)
        openable.npcOpenedAlerted.set(true);
    else if (openable.isBroken.get() && openable.isBrokenAlertable.get() && !isBrokenKnown)
        openable.npcBrokenAlerted.set(true);
    else
        return;
    SingleAlertTrigger();
    FlashNPC(*signal.npc);
}

void AlertManager::OnInteractionSignal(const InteractionSignal& signal)
{
    const auto* const openable = signal.Context.as<OpenableInteractionContext>();
    const auto* const item = signal.Context.as<ItemInteractionContext>();
    if ((openable && openable->Type == OpenableInteractionType::Break) ||
        (item && item->Type == ItemInteractionType::Destroy))
        TriggerSeenByAll();
}

void AlertManager::OnOpenableMinigameSignal(const OpenableMinigameSignal& signal)
{
    if (signal.state == OpenableMinigameState::Success && signal.model && signal.model->isOpenedAlertable.get())
        TriggerSeenByAll();
}

void AlertManager::TriggerSeenByAll()
{
    const auto witnesses = _npcManager->GetNPCSeeningPlayer();
    if (witnesses.empty())
        return;
    SingleAlertTrigger();
    for (const ModelPtr<NPC>& npc : witnesses)
        FlashNPC(*npc);
}

void AlertManager::OnNPCNoticePlayerThrough(const NPCStartSeeingPlayerThrough& signal)
{
    SingleAlertTrigger();
    FlashNPC(*signal.npc);
}

void AlertManager::OnNPCNoticePlayer(const NPCStartSeeingPlayer& signal)
{
    if (const ModelPtr<Item> item = ItemInUse())
        TriggerItemInUse(*signal.npc, *item);
}

void AlertManager::ItemInUseChanged()
{
    // Covers residents who already see the player when the item changes; OnNPCNoticePlayer covers
    // those who notice him later.
    if (const ModelPtr<Item> item = ItemInUse())
        for (const ModelPtr<NPC>& npc : _npcManager->GetNPCSeeningPlayer())
            TriggerItemInUse(*npc, *item);
}

void AlertManager::TriggerItemInUse(NPC& npc, const Item& item)
{
    // Each new pair counts: two residents who see the same item raise the level twice, unlike
    // TriggerSeenByAll.
    if (!_itemInUseTriggers.emplace(npc.Id(), item.Id()).second)
        return;
    SingleAlertTrigger();
    FlashNPC(npc);
}

ModelPtr<Item> AlertManager::ItemInUse() const
{
    const Ref<IItemController>& controller = _itemManager->CurrentlyInUse().get();
    return controller ? controller->Model() : nullptr;
}

} // namespace nightlatch
