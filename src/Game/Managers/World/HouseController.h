#pragma once

#include "Database/ModelReference.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "engine/core/inject.h"
#include "engine/scene/component.h"

#include <vector>

namespace nightlatch {

class IHouseManager;
class IIntelManager;
class IMinimapManager;
class IMinimapProjector;
class InteriorAsyncLoader;
class ParkingSpot;
class SignalBus;

/// Tells when the player comes to the house and leaves it, and when its interior is there.
class HouseController final : public Component, public IHouseController
{
public:
    Object& object() const override { return Component::object(); }
    ModelPtr<nightlatch::House> House() const override { return house.Model(); }
    ITextBlip* MinimapTextBlip() const override { return _minimapBlip.get(); }
    std::vector<ModelPtr<NPC>> Tenants() const override;
    nightlatch::NPCPathGroup* NPCPathGroup() const override { return npcPathGroup.get(); }
    Vec3 GetBaseNPCSpawnPosition() const override;
    Object* PoliceArrivalPosition() const override;

    ModelReference<nightlatch::House> house;
    std::vector<ModelReference<NPC>> tenants; // in this scene, if not those who live there otherwise
    // The parts that are not named are looked for below the house.
    Ref<Object> minimapBlipAnchor; // where its number stands on the minimap
    bool useAsyncLoader = true;    // its interior comes with the player
    Ref<InteriorAsyncLoader> interiorAsyncLoader;
    Ref<IMinimapProjector> minimapProjector; // its plan
    Ref<nightlatch::NPCPathGroup> npcPathGroup;
    std::vector<Ref<ParkingSpot>> policeArrivalPositions;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onStarted() override;
    void onDestroyed() override;

private:
    void HearLoader();
    void MarkOnMinimap();

    Inject<SignalBus> _signalBus;
    InjectOptional<IHouseManager> _houseManager;
    InjectOptional<IMinimapManager> _minimapManager;
    InjectOptional<IIntelManager> _intelManager;
    Ref<ITextBlip> _minimapBlip;
};

} // namespace nightlatch
