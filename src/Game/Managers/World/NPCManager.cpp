/*
 * Brings people into the city and takes them out again, and keeps the lists by which others find
 * them. Spawn makes an object from the base prefab, ties it to an NPC model and registers its
 * controller; GetController then finds it by that model, and Clean undoes both steps. Sensors
 * register themselves separately and are asked which of their owners see the player.
 */
#include "Game/Managers/World/NPCManager.h"

#include "Architecture/States/Binding.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "Configurations/NPCConfiguration.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Database/DB.h"
#include "Game/Time/RealTimeProvider.h"
#include "engine/scene/object.h"

#include <stdexcept>

namespace nightlatch {

void NPCManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
    d.mark(Order{-1});
    d.computed<&NPCManager::Controllers, &NPCManager::ActiveSensors, &NPCManager::GetNPCSeeningPlayer>();
    d.operation<&NPCManager::GetController, &NPCManager::Clean>();
    d.operation<method<INPCController&(NPC&, Vec3)>(&NPCManager::Spawn),
                method<INPCController&(NPC&, const AssetReference&, Vec3)>(&NPCManager::Spawn)>();
}

ModelPtr<NPC> MakeTemporaryNPC(NPC& kind, const ModelPtr<House>& house)
{
    // The changes below go to the new model, so the authored kind keeps its own house and outline.
    const ModelPtr<NPC> npc = ModelExtensions::Detached(kind);
    npc->house.SetModel(house);
    npc->showOutline.set(false);
    return npc;
}

// -------------------------------------------------------------------------------------------------- who is there

INPCController* NPCManager::GetController(const NPC& npc) const
{
    // Compares addresses, not contents, so two temporary people made from the same kind are told
    // apart. The result is null for someone who has not been spawned.
    return Find([&](const INPCController& each) { return each.Model() == &npc; });
}

void NPCManager::RegisterActiveSensor(INPCSensor& sensor)
{
    // A sensor is listed once however often it registers, so a single unregister is enough to take
    // it out.
    if (!_activeSensors.contains(&sensor))
        _activeSensors.add(&sensor);
}

void NPCManager::UnregisterActiveSensor(INPCSensor& sensor)
{
    _activeSensors.remove(&sensor);
}

std::vector<ModelPtr<NPC>> NPCManager::GetNPCSeeningPlayer() const
{
    std::vector<ModelPtr<NPC>> seeing;
    for (const Ref<INPCSensor>& sensor : _activeSensors)
        if (const ModelPtr<NPC> npc = sensor ? sensor->Model() : nullptr)
            if (npc->isSeeingPlayer.get())
                seeing.push_back(npc);
    return seeing;
}

// ------------------------------------------------------------------------------------------------ coming and going

INPCController& NPCManager::Spawn(NPC& npc, Vec3 position)
{
    return Spawn(npc, _configuration->GetRandomNPCVariant(npc), position);
}

INPCController& NPCManager::Spawn(NPC& npc, const AssetReference& look, Vec3 position)
{
    Object& object = _prefabSpawner->SpawnInstant(_configuration->NPCControllerBase.guid);
    auto* const controller = object.find<INPCController>();
    if (!controller) {
        // The new object is destroyed before the throw, or it would stay in the scene with no
        // controller to clean it up by.
        object.destroy();
        throw std::logic_error("NPCControllerBase is nobody");
    }
    object.name = npc.name.get();
    // The model is bound before the controller is registered, because GetController looks through
    // the registered controllers by their model.
    controller->Bind(npc);
    controller->Warp(position);
    controller->SetVisual(look);
    RegisterController(*controller);
    const bool isTenant = npc.type.get() == NPCType::Tenant;
    // A tenant outside his availability hours is still registered and returned, but his object
    // starts inactive. Other types are active at any hour.
    if (isTenant && !npc.availabilityHours.Check(_timeProvider->ScaledNow()).contains)
        object.setActive(false);
    return *controller;
}

void NPCManager::Clean(const NPC& npc)
{
    if (INPCController* const controller = GetController(npc)) {
        UnregisterController(*controller); // he is no longer there, though his object ends later in this frame
        controller->object().destroy();
    }
}

} // namespace nightlatch
