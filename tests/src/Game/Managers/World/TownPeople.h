/*
 * Adds people and a clock to the town. The fixture tells the fake spawner how to build an "npc"
 * and names that prefab in the configuration, so the real NPCManager produces FakeNPC bodies
 * whenever it spawns somebody. The clock is started before the manager, which can then find it in
 * the scope. Tests read a body's model, behaviour and restart count to see what the manager
 * decided.
 */
#pragma once

#include "TownTest.h"

#include "Configurations/NPCConfiguration.h"
#include "Data/World/NPC.h"
#include "Game/Interfaces/World/INPCController.h"
#include "Game/Interfaces/World/INavigationController.h"
#include "Game/Managers/World/NPCManager.h"
#include "Game/Time/RealTimeProvider.h"

namespace nightlatch {

/// Somebody who only stands around.
struct FakeNPC final : Component, INPCController, INPCSensor
{
    Object& object() const override { return Component::object(); }
    ModelPtr<NPC> Model() const override { return model; }
    void Bind(NPC& npc) override { model = &npc; }
    // Throws instead of returning a dummy, so a test whose rule tries to move somebody fails at
    // once.
    INPCNavigationController& AgentController() const override { throw std::logic_error("goes nowhere"); }
    INPCAnimatorController& AnimatorController() const override { throw std::logic_error("does nothing"); }
    // The body is its own sensor; the cast is needed because a const method has to hand out a
    // mutable one.
    INPCSensor& Sensor() const override { return const_cast<FakeNPC&>(*this); }
    // Counts as a restart too, so restarts is the sum of both kinds of call.
    void BindBehaviour(NPCBehaviour chosen) override { behaviour = chosen, ++restarts; }
    void RestartBehaviour() override { ++restarts; }
    void Warp(Vec3 position) override { object().setPosition(position); }
    void SetVisual(const AssetReference&) override {}
    void AddToScan(IInteractable&) override {}
    void RemoveFromScan(IInteractable&) override {}
    void describe(Description& d) { Component::describe(d); }

    ModelPtr<NPC> model;
    NPCBehaviour behaviour{};
    int restarts = 0;
};

class TownWithPeople : public Town
{
protected:
    TownWithPeople()
    {
        kinds->VisualTenantVariants = {AssetReference("somebody")};
        kinds->NPCControllerBase = AssetReference("npc");
        spawner.templates["npc"] = [](Object& object) { object.add<FakeNPC>(); };
        the<Clock>().played = the<Clock>().utcNow(); // it stands until a test turns it
        clock = &start<RealTimeProvider>();
        people = &start<NPCManager>();
    }
    /// Somebody in the street who sees the player.
    FakeNPC& makeWitness()
    {
        const auto npc = make<NPC>();
        npc->type.set(NPCType::Pedestrian);
        npc->isSeeingPlayer.set(true);
        // Casting to a reference throws if the manager built anything but a FakeNPC, for example
        // when the "npc" template was replaced.
        auto& witness = dynamic_cast<FakeNPC&>(people->Spawn(*npc, {}));
        people->RegisterActiveSensor(witness);
        return witness;
    }

    // Offered by the initialiser, after Town is complete and before the constructor's body fills
    // it in, so it is ready when NPCManager starts.
    NPCConfiguration* kinds = &offer<NPCConfiguration>();
    RealTimeProvider* clock;
    NPCManager* people;
};

} // namespace nightlatch
