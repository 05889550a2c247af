/*
 * Ties one house in the scene to its model, the minimap and the managers. onCreated fills in the
 * parts that were not set, onStarted then connects the interior loader, puts the house number on
 * the minimap and registers the house, and onDestroyed takes it out again. From then on the
 * loader's events are passed on as house signals, which carry the model. The remaining methods
 * answer where people of this house may appear.
 */
#include "Game/Managers/World/HouseController.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Data/Intel/Intel.h"
#include "Data/Signals/HouseSignals.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Database/Found.h"
#include "Game/Controllers/Scene/InteriorAsyncLoader.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Interfaces/World/IIntelManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "Game/Interfaces/World/IMinimapProjector.h"
#include "Game/Map/NPCPath.h"
#include "Game/Map/NPCPathGroup.h"
#include "Game/Map/NPCWaypoint.h"
#include "Game/Map/ParkingSpot.h"
#include "engine/core/log.h"
#include "engine/scene/object.h"

namespace nightlatch {

void HouseController::describe(Description& d)
{
    Component::describe(d);
    d.mark(AutoLocalSceneBind(this));
    d.authored(NAMED(house, tenants, minimapBlipAnchor, useAsyncLoader, interiorAsyncLoader, minimapProjector,
                     npcPathGroup, policeArrivalPositions));
    d.computed<&HouseController::House>();
}

void HouseController::onCreated()
{
    // The placeholder keeps House() from being null, since the loader's handlers and the minimap
    // marker use the model without a test.
    if (!house) {
        logError("No house model set for '" + object().name + "'. Creating placeholder...");
        const auto placeholder = Model::Create<nightlatch::House>();
        placeholder->displayNumber.set("-1");
        house.SetModel(placeholder);
    }
    if (!minimapBlipAnchor)
        minimapBlipAnchor = &object();
    // Looked for here and not in onStarted, which already decides by the result whether the house
    // can work.
    if (!interiorAsyncLoader)
        interiorAsyncLoader = object().findBelow<InteriorAsyncLoader>();
    if (!minimapProjector)
        minimapProjector = object().findBelow<IMinimapProjector>();
    if (!npcPathGroup)
        npcPathGroup = object().findBelow<nightlatch::NPCPathGroup>();
}

void HouseController::onStarted()
{
    // Returns before the marker is made and the house is registered, so a house without its loader
    // stays unknown to the house manager.
    if (useAsyncLoader && !interiorAsyncLoader) {
        logError("No interior async loader for '" + object().name + "'. Is this correct? Disabling controller....");
        return setEnabled(false);
    }
    if (useAsyncLoader)
        HearLoader();
    MarkOnMinimap();
    if (_houseManager) // whoever hears of it may want to change the marker
        _houseManager->RegisterController(*this);
}

void HouseController::onDestroyed()
{
    if (_houseManager)
        _houseManager->UnregisterController(*this);
}

void HouseController::HearLoader()
{
    interiorAsyncLoader->onEnter.connect(*this, [this] {
        _signalBus->Fire(HouseAreaEnterSignal(House()));
        // The house's own plan replaces the usual projector only if the player has the intel for
        // it in effect. This is decided on entering, so intel that becomes active while he is
        // inside shows at his next visit.
        const ModelPtr<Intel> plan = House()->minimapIntel.Model();
        if (_minimapManager && minimapProjector && plan && _intelManager && _intelManager->IsActive(*plan))
            _minimapManager->SetOverrideProjector(minimapProjector.get());
    });
    interiorAsyncLoader->onExit.connect(*this, [this] {
        _signalBus->Fire(HouseAreaLeaveSignal(House()));
        // Reset without asking whether this house had set a projector; null takes the override
        // away.
        if (_minimapManager)
            _minimapManager->SetOverrideProjector(nullptr);
    });
    interiorAsyncLoader->onSpawned.connect(*this, [this] { _signalBus->Fire(HouseAreaLoadedSignal(House())); });
    interiorAsyncLoader->onCleanup.connect(*this, [this] { _signalBus->Fire(HouseAreaUnLoadedSignal(House())); });
}

void HouseController::MarkOnMinimap()
{
    if (!_minimapManager)
        return;
    ITextBlip& blip = _minimapManager->CreateTextBlip();
    blip.text = House()->displayNumber.get();
    blip.keepFaced = true;
    blip.worldPosition = minimapBlipAnchor->position();
    _minimapBlip = &blip;
}

std::vector<ModelPtr<NPC>> HouseController::Tenants() const
{
    // A list given in the scene replaces the model's tenants altogether; the two are not merged.
    return tenants.empty() ? Found(House()->tenants) : Found(tenants);
}

Vec3 HouseController::GetBaseNPCSpawnPosition() const
{
    // Each step may come back empty: no group, no path or no waypoint all end at the house's own
    // position, so callers get a usable place in any case.
    NPCPath* const path = npcPathGroup ? npcPathGroup->GetRandomPath() : nullptr;
    NPCWaypoint* const waypoint = path ? path->GetRandomWaypoint() : nullptr;
    return waypoint ? waypoint->object().position() : object().position();
}

Object* HouseController::PoliceArrivalPosition() const
{
    // The order of the list is the order of preference: the first available spot wins, and null
    // means that none is free.
    for (const Ref<ParkingSpot>& spot : policeArrivalPositions)
        if (spot && spot->IsAvailable)
            return &spot->object();
    return nullptr;
}

} // namespace nightlatch
