#pragma once

#include "BehaviourTree/Blackboard.h"
#include "engine/core/inject.h"

namespace engine {
class Object;
}

namespace nightlatch {
class SignalBus;
}

namespace nightlatch::Tolvex {

class BehaviourTree;
class BehaviourTreeRunner;

/// Whose tree it is.
struct Context
{
    Object* sceneObject = nullptr;
    BehaviourTreeRunner* behaviourTreeRunner = nullptr;
    const Scope* container = nullptr; // where its nodes find services
    const BehaviourTree* tree = nullptr;
    const Context* outer = nullptr; // of the tree that this one is a part of, or none
    /// While an InterruptSelector asks whether there is something better to do: what it does now is not broken off yet.
    mutable bool isDeciding = false;
};

/// One decision or action. A parent asks its children with Update(), again in each frame while they are running. A
/// class of its own overrides OnUpdate(), and what it needs of the others; its collaborators are Inject members.
class Node : public Owner
{
public:
    enum class State { Running, Failure, Success };

    /// One that is not running starts afresh.
    State Update();
    /// Breaks it off, with all below that are running.
    void Abort();

    /// Makes it part of somebody's tree.
    void Bind(const Context& itsContext, Blackboard& itsBlackboard);
    void Cleanup();

    /// What it said last.
    State LastState() const { return state; }
    bool IsStarted() const { return started; }

    /// In the order in which content lists them.
    std::vector<std::unique_ptr<Node>> children;
    static constexpr std::size_t anyNumber = std::size_t(-1);
    virtual std::size_t MostChildren() const = 0;

    void describe(Description&) {}

protected:
    /// Whether it changes something in the world. Then it begins only after that which it interrupts has ended, or that
    /// would undo it.
    virtual bool IsDeed() const { return false; }

    virtual void OnInit() {}
    virtual void OnCleanup() {}
    virtual void OnStart() {}
    virtual State OnUpdate() = 0;
    virtual void OnStop() {}

    /// During OnStop(): whether somebody else broke it off.
    bool IsAborting() const { return isAborting; }

    Inject<SignalBus> signalBus;
    const Context* context = nullptr;
    Blackboard* blackboard = nullptr;
    State state = State::Running;

private:
    bool started = false, isAborting = false, isInitialized = false;
};

class ActionNode : public Node
{
public:
    std::size_t MostChildren() const override { return 0; }
};

class DecoratorNode : public Node
{
public:
    std::size_t MostChildren() const override { return 1; }

protected:
    Node* Child() const { return children.empty() ? nullptr : children.front().get(); }
    /// A missing one fails.
    State UpdateChild() { return Child() ? Child()->Update() : State::Failure; }
};

class CompositeNode : public Node
{
public:
    std::size_t MostChildren() const override { return anyNumber; }
};

} // namespace nightlatch::Tolvex
