/*
 * Enters the behaviour tree classes in two registries: the runner component goes into the one
 * passed in, the nodes and blackboard keys into the shared NodeTypes.
 */
#include "BehaviourTree/RegisterTypes.h"

#include "BehaviourTree/BehaviourTreeRunner.h"
#include "BehaviourTree/Nodes/Actions.h"
#include "BehaviourTree/Nodes/Composites.h"
#include "BehaviourTree/Nodes/Decorators.h"
#include "engine/core/runtime.h"

namespace nightlatch {

void RegisterBehaviourTreeTypes(Types& types)
{
    using namespace Tolvex;
    types.add<BehaviourTreeRunner>();

    // NodeTypes must exist before this call. Bases such as MinTimeNode are not entered, only the
    // classes made from them, here MinFailureTime and MinSuccessTime.
    Types& nodes = the<NodeTypes>();
    nodes.add<RootNode>();
    nodes.add<BooleanKey, IntKey, FloatKey, DoubleKey, StringKey, ColorKey, TagKey, LayerKey>();
    nodes.add<Vector2Key, Vector3Key, Vector4Key, Vector2IntKey, Vector3IntKey, BoundsKey, BoundsIntKey>();
    nodes.add<GradientKey, CurveKey, MaterialKey, LayerMaskKey, SceneObjectKey, RigidBodyKey, ColliderKey>();
    nodes.add<Sequencer, Selector, InterruptSelector, RandomSelector, Parallel, Switch>();
    nodes.add<Failure, Succeed, Inverter, Repeat, Timeout, MinFailureTime, MinSuccessTime>();
    nodes.add<Wait, Log, Breakpoint, CompareProperty, SetProperty, CompareTime, SetTime, RandomFailure>();
    nodes.add<SendSignal, RestartTree, SubTree>();
}

} // namespace nightlatch
