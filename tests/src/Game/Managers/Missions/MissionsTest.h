#pragma once

#include "tests/src/Game/Managers/Player/EconomyTest.h"
#include "tests/src/Game/Managers/World/FakeRules.h"

#include "Configurations/MissionConfiguration.h"
#include "Data/Factories/RewardFactory.h"
#include "Data/Intel/Intel.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Missions/MissionObjectiveEntry.h"
#include "Data/Signals/MissionSignals.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/World/City.h"
#include "Data/World/House.h"
#include "Game/Controllers/Missions/RegisterTypes.h"
#include "Game/Interfaces/World/ICityManager.h"
#include "Game/Managers/Missions/MissionNewManager.h"
#include "Game/Managers/Missions/RegisterTypes.h"
#include "Game/Managers/World/GameOverrideController.h"
#include "Game/Managers/World/GameOverrideManager.h"
#include "Game/Managers/World/IntelManager.h"
#include "Game/Managers/World/TutorialOverrideController.h"
#include "Game/Map/RegisterTypes.h"
#include "engine/core/workers.h"
#include "engine/ui/styles.h"

/// The shipped missions, in a city whose houses a test enters by saying so.
namespace nightlatch {

// Reports whatever city is stored in it, and null as long as there is none.
struct FakeCity final : Owner, ICityManager
{
    ModelPtr<City> city;
    ModelPtr<City> CurrentCity() const override { return city; }
    bool IsPawnShop() const override { return false; }
    void describe(Description&) {}
};

class MissionRules : public Economy
{
protected:
    MissionRules()
    {
        the<Styles>(); // names of colours
        RegisterMissionManagers(types);
        RegisterMissionControllers(types);
        types.add<GameOverrideManager, GameOverrideController, TutorialOverrideController, IntelManager>();
        RegisterMapTypes(types);
        // Loading is asynchronous, so the worker jobs are driven until the task is done. The find
        // below and the managers started later need the models to be there.
        const Task<bool> loaded = DB::Initialize();
        while (!loaded.isDone())
            the<Workers>().finish();
        scope.addAs(scope);
        scope.add(&AbstractGameConfiguration::GetInstance<MissionConfiguration>());
        scope.add(&AbstractGameConfiguration::GetInstance<IntelConfiguration>());
        offer<RewardFactory>();
        city = &offer<FakeCity>();
        city->city = find<City>("Lantern Hill");
        houses = &offer<FakeHouses>();
        backpack = &start<InventoryManager>();
        startTrade();
        // Leaves room for what the mission tests steal, so that a refusal by weight does not
        // disturb them.
        player->backpackCapacity.set(100);
        overrides = &start<GameOverrideManager>();
        missions = &start<MissionNewManager>();
        intels = &start<IntelManager>();
    }

    template <class T>
    static ModelPtr<T> find(const char* name)
    {
        return DB::Static().GetModelByName<T>(name);
    }
    static MissionStateNew stateOf(const char* name)
    {
        return ModelExtensions::Runtime(*find<MissionNew>(name))->state.get();
    }
    // Forces the mission to Available, whatever its real requirements say, because it has to be
    // startable. The house is entered after the start, so the running mission notices the arrival.
    ModelPtr<MissionNew> begin(const char* name)
    {
        const auto mission = ModelExtensions::Runtime(*find<MissionNew>(name));
        mission->state.set(MissionStateNew::Available);
        missions->StartMission(*mission);
        houses->entered.set(mission->house.Model());
        return mission;
    }
    /// As from the spawn point with this number.
    ModelPtr<Item> itemOf(const char* spawnInfo, int place = 1)
    {
        // Takes the first possible item of the spawn info. The place number becomes the source
        // hash, so place 2 gives {2, 0, 0}, and two items with different numbers count as coming
        // from different spots.
        const auto info = find<ItemSpawnInfo>(spawnInfo);
        const auto item = DB::Dynamic().InstantiateTemporal(*info->GetPossibleItems().at(0)->baseModel);
        item->SpawnpointInfo.SetModel(info);
        item->SpawnpointSourceHash = {place, 0, 0};
        return item;
    }
    void steal(const ModelPtr<Item>& item)
    {
        // Adding alone tells the missions nothing about a pickup; the signal that follows does.
        // The result of Add is not checked here.
        backpack->Add(*item);
        use(item, ItemInteractionType::PickUpToInventory);
    }

    void startScene()
    {
        // Dispose comes first, so the same manager lets go of the old scene before it starts
        // again.
        missions->Dispose();
        missions->Initialize().detach();
    }
    /// By jail, or by giving it up.
    void loseNight(bool isJailed)
    {
        if (isJailed)
            return bus.Fire(PlayerGoingToJailSignal());
        // The flag takes effect at the next scene start, whereas the jail signal works at once and
        // needs no restart.
        player->hasGivenUp.set(true);
        startScene();
    }

    FakeCity* city;
    FakeHouses* houses;
    InventoryManager* backpack;
    GameOverrideManager* overrides;
    MissionNewManager* missions;
    IntelManager* intels;
};

} // namespace nightlatch
