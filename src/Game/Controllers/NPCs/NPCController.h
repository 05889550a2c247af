#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/World/INPCController.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"

namespace nightlatch {

namespace Tolvex {
class BehaviourTreeRunner;
}
class INPCManager;
class IPrefabSpawner;
class NPCAnimatorController;
class NPCConfiguration;
class NPCNavigationController;
class NPCSensor;
class NPCVisual;

/// An NPC as it stands in the scene: a resident, somebody who passes by, or a policeman. Its object is made from
/// content/characters/npc.json; its looks come later and can be exchanged.
class NPCController final : public ArchitectureBehaviour, public INPCController
{
public:
    Object& object() const override { return Component::object(); }
    ModelPtr<NPC> Model() const override { return _model; }
    void Bind(NPC& npc) override;

    // The NPC's parts, beside this. They throw std::logic_error when there is no such part.
    NPCNavigationController& Agent() const;
    NPCAnimatorController& Animation() const;
    NPCSensor& Senses() const;
    Tolvex::BehaviourTreeRunner& BehaviourTreeRunner() const;
    INPCNavigationController& AgentController() const override;
    INPCAnimatorController& AnimatorController() const override;
    INPCSensor& Sensor() const override;

    void BindBehaviour(NPCBehaviour behaviour) override;
    void RestartBehaviour() override;
    void Warp(Vec3 position) override;
    void SetVisual(const AssetReference& look) override;
    NPCVisual* Visual() const { return _visual.get(); } // or none

    /// After the recent waypoint, or none.
    NPCWaypoint* NextWaypiont() const;

    Property<nightlatch::NPCIconOverride> NPCIconOverride; // the model's

    void describe(Description& d);

protected:
    void onStarted() override;
    void onDestroyed() override;

private:
    void OnVisual(Object& figure);

    Inject<IPrefabSpawner> prefabSpawner;
    InjectOptional<INPCManager> npcManager;
    Inject<NPCConfiguration> npcConfiguration;
    Ref<Object> indicatorContainer; // with the markers that float over the NPC

    mutable Ref<NPCNavigationController> _agent;
    mutable Ref<NPCAnimatorController> _animation;
    mutable Ref<NPCSensor> _senses;
    mutable Ref<Tolvex::BehaviourTreeRunner> _behaviourTreeRunner;

    ModelPtr<NPC> _model;
    Ref<NPCVisual> _visual;
    Subscriptions _disposables{*this}; // to the model
    Subscriptions _behaviour{*this};   // that is being loaded
};

} // namespace nightlatch
