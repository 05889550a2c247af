/*
 * Holds one NPC together: values observed on its model go to its navigation and sensor parts, a
 * loaded behaviour tree goes to its runner, and a spawned figure becomes its visual. Model and
 * figure are set separately: Bind hands the model to a figure that is already there, and OnVisual
 * hands the current model to a new one. Trees and figures arrive in callbacks, so what was there
 * before stays in use until then.
 */
#include "Game/Controllers/NPCs/NPCController.h"

#include "Architecture/States/IPrefabSpawner.h"
#include "BehaviourTree/BehaviourTreeRunner.h"
#include "Configurations/NPCConfiguration.h"
#include "Data/World/NPC.h"
#include "Game/Controllers/NPCs/NPCAnimatorController.h"
#include "Game/Controllers/NPCs/NPCNavigationController.h"
#include "Game/Controllers/NPCs/NPCSensor.h"
#include "Game/Controllers/NPCs/NPCVisual.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "Game/Map/NPCWaypoint.h"

#include <stdexcept>

namespace nightlatch {

namespace {

/// Looked for once only: these are asked in every frame.
template <class T>
T& PartOf(const Object& object, Ref<T>& known)
{
    // A failed search leaves the reference empty, so a part that is added later is still found by
    // the next call.
    if (!known)
        known = object.find<T>();
    return known ? *known : throw std::logic_error(object.name + " has no " + idOf<T>()->text);
}

} // namespace

void NPCController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(indicatorContainer));
    d.runtime(NAMED(NPCIconOverride));
    d.computed<&NPCController::Model>();
    d.operation<&NPCController::BindBehaviour>();
    d.operation<&NPCController::RestartBehaviour>();
    d.operation<&NPCController::Warp>();
}

void NPCController::onStarted()
{
    if (npcManager)
        npcManager->RegisterController(*this);
}

void NPCController::onDestroyed()
{
    if (npcManager)
        npcManager->UnregisterController(*this);
    // The observers write into this NPC's parts, so they must end with it.
    _disposables.clear();
}

NPCNavigationController& NPCController::Agent() const
{
    return PartOf(object(), _agent);
}

NPCAnimatorController& NPCController::Animation() const
{
    return PartOf(object(), _animation);
}

NPCSensor& NPCController::Senses() const
{
    return PartOf(object(), _senses);
}

Tolvex::BehaviourTreeRunner& NPCController::BehaviourTreeRunner() const
{
    return PartOf(object(), _behaviourTreeRunner);
}

INPCNavigationController& NPCController::AgentController() const
{
    return Agent();
}

INPCAnimatorController& NPCController::AnimatorController() const
{
    return Animation();
}

INPCSensor& NPCController::Sensor() const
{
    return Senses();
}

NPCWaypoint* NPCController::NextWaypiont() const
{
    return RecentWaypoint ? RecentWaypoint->Next() : nullptr;
}

// --------------------------------------------------------------------------------------------------- who he is

void NPCController::Bind(NPC& npc)
{
    // Comes first when a model is bound: observers left on the former model would go on writing
    // its speeds and distances over those of the new one.
    _disposables.clear();
    _model = ModelPtr<NPC>(&npc);
    npc.walkSpeed.observe(_disposables, [this](float speed) { Agent().walkSpeed = speed; });
    npc.runSpeed.observe(_disposables, [this](float speed) { Agent().runSpeed = speed; });
    npc.isRunning.observe(_disposables, [this](bool isRunning) { Agent().isRunning = isRunning; });
    npc.seeDistance.observe(_disposables, [this](float distance) { Senses().viewDistance = distance; });
    npc.seeAngle.observe(_disposables, [this](float angle) { Senses().viewAngle = angle; });
    npc.touchDistance.observe(_disposables, [this](float distance) { Senses().collideDistance = distance; });
    npc.iconOverride.observe(_disposables, [this](nightlatch::NPCIconOverride icon) { NPCIconOverride.set(icon); });
    // Without a figure there is nothing to tell yet; OnVisual passes the model on when one comes.
    if (_visual)
        _visual->Bind(_model);
    // Raised last, so that listeners find the model set and the figure bound to it.
    onModelBound.raise(_model);
}

void NPCController::BindBehaviour(NPCBehaviour behaviour)
{
    // Lets go of a load that is still under way; otherwise a slow one could set its tree after a
    // later choice.
    _behaviour.clear();
    const auto tree = npcConfiguration->BehaviourTrees.find(behaviour);
    // A behaviour that is not in the configuration takes the present tree away instead of letting
    // it run on.
    if (tree == npcConfiguration->BehaviourTrees.end())
        return BehaviourTreeRunner().SetTree(nullptr);
    loadAsset<Tolvex::BehaviourTree>(_behaviour, tree->second.guid, [this](const Asset<Tolvex::BehaviourTree>& loaded) {
        BehaviourTreeRunner().SetTree(loaded);
    });
}

void NPCController::RestartBehaviour()
{
    BehaviourTreeRunner().RestartTree();
}

void NPCController::Warp(Vec3 position)
{
    Agent().Warp(position);
}

// -------------------------------------------------------------------------------------------------- what he looks like

void NPCController::SetVisual(const AssetReference& look)
{
    prefabSpawner->Spawn(
        *this, look.guid, [this](Object& figure) { OnVisual(figure); }, &object());
}

void NPCController::OnVisual(Object& figure)
{
    auto* visual = figure.find<NPCVisual>();
    // A figure that brings no NPCVisual gets one, since everything below goes through it.
    if (!visual)
        visual = &prefabSpawner->AddComponent<NPCVisual>(figure);
    if (_visual) {
        // The markers hang on the old figure's anchor. They are brought back to the NPC before
        // that figure is destroyed, or they would go with it.
        if (indicatorContainer)
            indicatorContainer->setParent(&object());
        _visual->object().destroy();
    }
    _visual = visual;
    Animation().BindAnimator(visual->GetAnimator());
    visual->Bind(_model);
    if (indicatorContainer) {
        indicatorContainer->setParent(&visual->IndicatorAnchor());
        // Zeroed under the new parent, so that the markers sit on this figure's anchor whatever
        // offset they had before.
        indicatorContainer->setLocalPosition({});
        indicatorContainer->setLocalRotation({});
    }
}

} // namespace nightlatch
