/*
 * Supplies the ready-made nodes: waiting, logging, comparing and setting keys, sending signals,
 * and running other trees. What happens once per start is in OnStart, what gives the result in
 * OnUpdate. SubTree is the largest: it loads its tree in OnInit, and in each update copies
 * matching keys in, asks the inner tree and copies them back.
 */
#include "BehaviourTree/Nodes/Actions.h"

#include "Architecture/Signal/SignalBus.h"
#include "BehaviourTree/BehaviourTreeRunner.h"
#include "Utils/Logger.h"
#include "engine/core/frame.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

#include <stdexcept>

namespace nightlatch::Tolvex {

void Wait::describe(Description& d)
{
    d.authored(NAMED(duration));
}

void Wait::OnStart()
{
    startTime = the<Frame>().time();
}

Node::State Wait::OnUpdate()
{
    // The duration is read anew in each frame, so a changed key counts at once. Started at 10 with
    // duration 4, it still runs at 14 and succeeds just after.
    return the<Frame>().time() - startTime > duration.Value() ? State::Success : State::Running;
}

void Log::describe(Description& d)
{
    d.authored(NAMED(message, property));
}

Node::State Log::OnUpdate()
{
    const BlackboardKey* const key = property.Reference();
    Logger::Log(Channel::AI, message.Value() + (key ? " [" + key->ValueText() + ']' : ""));
    return State::Success;
}

void Breakpoint::OnStart()
{
    Logger::Log(Channel::AI, "Trigging Breakpoint");
}

void CompareProperty::describe(Description& d)
{
    d.authored(NAMED(pair));
}

Node::State CompareProperty::OnUpdate()
{
    // An unread pair fails, and so does one whose values differ.
    return pair.key && pair.value && pair.key->Equals(*pair.value) ? State::Success : State::Failure;
}

void SetProperty::describe(Description& d)
{
    d.authored(NAMED(pair));
}

Node::State SetProperty::OnUpdate()
{
    pair.WriteValue();
    return State::Success;
}

void CompareTime::describe(Description& d)
{
    d.authored(NAMED(mode, target, targetOffset));
}

Node::State CompareTime::OnUpdate()
{
    // Target 10 with offset 2 gives 12. At exactly 12 the node fails in either mode, as both
    // comparisons are strict.
    const double now = the<Frame>().time(), moment = double(target.Value()) + targetOffset.Value();
    return (mode == Mode::IsAfter ? now > moment : now < moment) ? State::Success : State::Failure;
}

void SetTime::describe(Description& d)
{
    d.authored(NAMED(target, offset));
}

void SetTime::OnStart()
{
    target.SetValue(float(the<Frame>().time() + offset.Value()));
}

void RandomFailure::describe(Description& d)
{
    d.authored(NAMED(chanceOfFailure));
}

Node::State RandomFailure::OnUpdate()
{
    return the<Random>().between(0.f, 1.f) <= chanceOfFailure.Value() ? State::Success : State::Failure;
}

// ------------------------------------------------------------------------------------------------------- signals

void BehaviourTreeSignal::Read(const Value& value, const Blackboard&, const std::string& itsFile)
{
    const auto* const map = value.as<Value::Map>();
    if (!map || map->size() != 1)
        throw std::invalid_argument(itsFile + ':' + std::to_string(value.line) + ": expected a signal and its fields");
    type = map->front().first;
    fields = map->front().second;
    file = itsFile;
    // The result is thrown away: a wrong signal type or field thus throws while the tree is read,
    // not when it is sent.
    Make();
}

std::shared_ptr<ISignal> BehaviourTreeSignal::Make() const
{
    std::shared_ptr<ISignal> signal = the<Types>().make<ISignal>(type);
    readFields(signal.get(), fields, file, type);
    return signal;
}

void BehaviourTreeSignal::Send(SignalBus& bus) const
{
    if (!type.empty())
        bus.Fire(*Make());
}

void SendSignal::describe(Description& d)
{
    d.authored(NAMED(signal));
}

void SendSignal::OnStart()
{
    signal.Send(*signalBus);
}

// --------------------------------------------------------------------------------------------------------- trees

void RestartTree::OnStart()
{
    // The runner is in the middle of its update here, so it puts the restart off until that has
    // ended. Within a SubTree the runner is the same, so the outermost tree restarts.
    context->behaviourTreeRunner->RestartTree();
}

void SubTree::describe(Description& d)
{
    d.authored(NAMED(treeAsset));
}

/// Throws std::invalid_argument for a tree that would be a part of itself.
static void RefuseCircle(const Context& context, const std::string& file)
{
    // Climbs from the innermost tree outwards. If A holds B and B asks for A, the chain grows from
    // "A" to "B -> A" to "A -> B -> A", and there it throws.
    std::string chain = file;
    for (const Context* outer = &context; outer; outer = outer->outer) {
        chain = outer->tree->File() + " -> " + chain;
        if (outer->tree->File() == file)
            throw std::invalid_argument("a tree has no end: " + chain);
    }
}

void SubTree::OnInit()
{
    if (!treeAsset)
        return;
    const auto begin = [this](const Asset<BehaviourTree>& tree) {
        _isLoading = false;
        // Must precede Bind, which initializes the inner SubTree nodes and so would load the
        // circle again and again.
        RefuseCircle(*context, tree->File());
        treeInstance = tree->Clone();
        _syncKeys.clear();
        for (const auto& inner : treeInstance->blackboard.keys)
            if (BlackboardKey* const outer = blackboard->Find(inner->name))
                if (&outer->UnderlyingType() == &inner->UnderlyingType())
                    _syncKeys.emplace_back(outer, inner.get());
        treeInstance->Bind(*context);
    };
    // Set before the call, so that a callback running within it has the last word.
    _isLoading = true;
    loadAsset<BehaviourTree>(*this, treeAsset.address, begin, [this] { _isLoading = false; });
}

void SubTree::OnStart()
{
    if (treeInstance)
        treeInstance->treeState = State::Running;
}

Node::State SubTree::OnUpdate()
{
    // Still loading counts as running; no asset or a failed load counts as failure.
    if (!treeInstance)
        return _isLoading ? State::Running : State::Failure;
    for (const auto& [outer, inner] : _syncKeys)
        inner->CopyFrom(*outer);
    const State result = treeInstance->Update();
    // Copied back after every update, so the outer tree sees changes while the inner one is still
    // running.
    for (const auto& [outer, inner] : _syncKeys)
        outer->CopyFrom(*inner);
    return result;
}

void SubTree::OnStop()
{
    // After a normal end the inner nodes have stopped by themselves; only a break from outside
    // must be passed on.
    if (IsAborting() && treeInstance)
        treeInstance->rootNode.Abort();
}

} // namespace nightlatch::Tolvex
