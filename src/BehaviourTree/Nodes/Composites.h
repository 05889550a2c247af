#pragma once

#include "BehaviourTree/Node.h"

/// Nodes that order several others.
namespace nightlatch::Tolvex {

/// One after the other, until one fails.
class Sequencer : public CompositeNode
{
protected:
    void OnStart() override { current = 0; }
    State OnUpdate() override;
    std::size_t current = 0;
};

/// One after the other, until one does not fail.
class Selector : public CompositeNode
{
protected:
    void OnStart() override { current = 0; }
    State OnUpdate() override;
    std::size_t current = 0;
};

/// Tries them from the first in every frame, so that one that now wants to run breaks off those after it.
class InterruptSelector final : public Selector
{
protected:
    State OnUpdate() override;
};

/// Any one of them.
class RandomSelector final : public CompositeNode
{
protected:
    void OnStart() override;
    State OnUpdate() override;

private:
    std::size_t current = 0;
};

/// All at once, until all have succeeded or one fails, which breaks off the others.
class Parallel final : public CompositeNode
{
protected:
    void OnStart() override { childrenLeftToExecute.assign(children.size(), State::Running); }
    State OnUpdate() override;

private:
    std::vector<State> childrenLeftToExecute;
};

/// The one of this number.
class Switch final : public CompositeNode
{
public:
    void describe(Description& d);

protected:
    void OnStart() override { currentIndex = index.Value(); }
    State OnUpdate() override;

private:
    NodePropertyOf<int> index;
    bool interruptable = true; // goes over to another one at once when the number changes
    int currentIndex = 0;
};

} // namespace nightlatch::Tolvex
