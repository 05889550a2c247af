#pragma once

#include "Data/Interactions/InteractionEnums.h"
#include "Data/Missions/MissionEnums.h"
#include "Game/Interfaces/Missions/IMissionObjectiveController.h"
#include "engine/core/inject.h"
#include "engine/core/owner.h"
#include "engine/core/values.h"

#include <functional>
#include <memory>
#include <vector>

namespace nightlatch {

class IAudioManager;
class ICityManager;
class IHouseManager;
class IInventoryManager;
class IMissionNewManager;
class ISavegameManager;
class IToastsManager;
class Item;
class ItemFactory;
class SignalBus;
class WorldConfiguration;
enum class ItemInteractionType;
struct InteractionSignal;

/// Watches over one objective of the active mission while a scene lasts: turns what happens into progress, shows that
/// in its line on the screen, and takes it back when the player goes to jail or has given up his night. Each kind of
/// objective is a class derived from this. The mission manager makes them, has them injected and then initialises them.
class MissionObjectiveController : public Owner, public IMissionObjectiveController
{
public:
    /// None for the types that are no objectives.
    static std::unique_ptr<MissionObjectiveController> Make(ObjectiveType type);

    void Initialize(MissionObjective& objective);

    ModelPtr<MissionObjective> Objective() const override { return _objective; }
    ModelPtr<MissionObjectiveEntry> MainEntry() const override { return _mainEntry; }
    void PreProcessObjectiveSpawnpoint(IItemSpawnpoint&) override {}

    virtual void MissionStart() {} // not when a scene begins with a mission that is active already
    virtual void MissionStop() {}  // collected or dismissed

    /// Writes the text of a line for an objective that nobody watches over. This needs no initialised controller.
    void FillTemporalEntry(MissionObjective& objective, MissionObjectiveEntry& entry);

    std::optional<LocalizedThing> GetTargetItemName() const override;
    std::optional<LocalizedThing> GetTargetOpenableName() const;
    ModelPtr<Item> GetMainTargetItem() const;

    void describe(Description& d) { d.computed<&MissionObjectiveController::MainEntry>(); }

protected:
    virtual void OnInitialize() {}
    virtual LocalizedThing GetGenericDescription() const = 0;
    virtual void OnInteractionSignal(const InteractionSignal&) {}
    /// To how it was when the scene began.
    virtual void RevertCurrentProgress();

    bool IsInCity() const;
    bool IsInHouse() const; // that of the mission
    bool IsAtWork() const { return IsInCity() && IsInHouse(); }
    bool Is(ObjectiveState state) const;
    void AddProgress();
    void Fail();
    /// He is told what he should not have done.
    void FailByOwnFault();
    LocalizedThing WithItemName(const char* text) const;

    /// The item, if the signal tells that this was done with one of the objective's; or none.
    ModelPtr<Item> ValidateItemInteraction(const InteractionSignal& signal, ItemInteractionType type) const;

    /// Nothing stands there again while the mission lasts.
    void LockSpawnpoint(const Item& fromItem);

    Inject<WorldConfiguration> worldConfiguration;
    Inject<ItemFactory> itemFactory;
    Inject<SignalBus> signalBus;
    Inject<ISavegameManager> savegameManager;
    Inject<IInventoryManager> inventoryManager;
    Inject<IMissionNewManager> missionManager;
    Inject<IAudioManager> audioManager;
    InjectOptional<IHouseManager> houseManager;
    InjectOptional<ICityManager> cityManager;
    InjectOptional<IToastsManager> toastsManager;

private:
    LocalizedThing Description() const;
    void ShowState();

    ModelPtr<MissionObjective> _objective;
    ModelPtr<MissionObjectiveEntry> _mainEntry;
};

} // namespace nightlatch
