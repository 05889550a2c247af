#include "BehaviourTree/RegisterTypes.h"

#include "BehaviourTree/BehaviourTreeRunner.h"
#include "BehaviourTree/Nodes/Actions.h"
#include "BehaviourTree/Nodes/Composites.h"
#include "BehaviourTree/Nodes/Decorators.h"

namespace nightlatch {

void RegisterBehaviourTreeTypes(Types& types)
{
    using namespace Tolvex;
    types.add<BehaviourTreeRunner, RootNode>();
    types.add<BooleanKey, IntKey, FloatKey, DoubleKey, StringKey, Vector2Key, Vector3Key, ColorKey>();
    types.add<Sequencer, Selector, InterruptSelector, RandomSelector, Parallel, Switch>();
    types.add<Failure, Succeed, Inverter, Repeat, Timeout, MinFailureTime, MinSuccessTime>();
    types.add<Wait, Log, Breakpoint, CompareProperty, SetProperty, CompareTime, SetTime, RandomFailure>();
    types.add<SendSignal, RestartTree, SubTree>();
}

} // namespace nightlatch
