#pragma once

#include "Architecture/States/ILifetime.h"
#include "Data/World/NPCEnums.h"
#include "Database/ModelPtr.h"
#include "Game/Interfaces/World/IAlertManager.h"
#include "engine/core/inject.h"

#include <map>
#include <set>
#include <string>

namespace engine {
class Description;
}

namespace nightlatch {

class House;
class IConfigProvider;
class IHouseManager;
class IItemManager;
class INPCManager;
class ISummaryManager;
class Item;
class SignalBus;
struct InteractionSignal;
struct NPCStartSeeingItem;
struct NPCStartSeeingOpenable;
struct NPCStartSeeingPlayer;
struct NPCStartSeeingPlayerThrough;
struct OpenableMinigameSignal;

/// Each visit to a city begins without any alert. It rises with all that the residents notice, and falls by the minute.
class AlertManager final : public Owner, public IAlertManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override { _disposables.clear(); }

    const ReadOnlyProperty<int>& AlertLevel() const override { return _alertLevel; }
    void SingleAlertTrigger() override;
    void FlashNPC(NPC& npc) override;

    void describe(Description& d);

private:
    // What residents notice.
    void OnNPCNoticeItem(const NPCStartSeeingItem& signal);
    void OnNPCNoticeOpenable(const NPCStartSeeingOpenable& signal);
    void OnNPCNoticePlayer(const NPCStartSeeingPlayer& signal);
    void OnNPCNoticePlayerThrough(const NPCStartSeeingPlayerThrough& signal);
    void OnInteractionSignal(const InteractionSignal& signal);
    void OnOpenableMinigameSignal(const OpenableMinigameSignal& signal);
    void ItemInUseChanged();
    void TriggerItemInUse(NPC& npc, const Item& item);
    /// Once for all who see the player; nothing happens when nobody does.
    void TriggerSeenByAll();

    ModelPtr<Item> ItemInUse() const; // or none
    void ChangeLevel(int level);
    void ReduceTimerTick();
    void CallAlertedPolice();

    Inject<SignalBus> _signalBus;
    Inject<ISummaryManager> _summaryManager;
    Inject<IConfigProvider> _configProvider;
    Inject<INPCManager> _npcManager;
    Inject<IHouseManager> _houseManager;
    Inject<IItemManager> _itemManager;

    Property<int> _alertLevel;
    bool _isReducing = false; // from the first rise on
    struct Flash
    {
        explicit Flash(const AlertManager& manager) : end(manager) {}
        NPCAlertnessLevel before = {};
        Subscriptions end;
    };
    std::map<std::string, Flash> _npcFlashes;                         // those going on, by the id of the NPC
    std::set<std::pair<std::string, std::string>> _itemInUseTriggers; // ids of who has seen which item
    ModelPtr<House> _recentHouse;                                     // in which the player is or was last
    Subscriptions _disposables{*this};
};

} // namespace nightlatch
