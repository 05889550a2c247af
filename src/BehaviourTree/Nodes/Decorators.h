#pragma once

#include "BehaviourTree/Node.h"

/// Nodes that make something else of what another one says.
namespace nightlatch::Tolvex {

/// Never succeeds.
class Failure final : public DecoratorNode
{
protected:
    State OnUpdate() override;
};

/// Never fails.
class Succeed final : public DecoratorNode
{
protected:
    State OnUpdate() override;
};

class Inverter final : public DecoratorNode
{
protected:
    State OnUpdate() override;
};

/// Again and again, one round a frame at most.
class Repeat final : public DecoratorNode
{
public:
    void describe(Description& d);

protected:
    void OnStart() override { iterationCount = 0; }
    State OnUpdate() override;

private:
    bool restartOnSuccess = true, restartOnFailure = false;
    int maxRepeats = 0; // 0: without end
    int iterationCount = 0;
};

/// Breaks off what takes too long, and fails.
class Timeout final : public DecoratorNode
{
public:
    void describe(Description& d);

protected:
    void OnStart() override;
    State OnUpdate() override;

private:
    NodePropertyOf<float> duration = 1.f; // seconds
    double startTime = 0;
};

/// Believes a result only when it has lasted for some time, and says something else until then.
class MinTimeNode : public DecoratorNode
{
public:
    void describe(Description& d);

protected:
    explicit MinTimeNode(State doubted) : doubted(doubted) {}
    State OnUpdate() override;
    void OnStop() override;

private:
    NodePropertyOf<float> time = 1.f; // seconds
    State otherwise = State::Running;
    const State doubted;
    float _time = 0;
};

struct MinFailureTime final : MinTimeNode
{
    MinFailureTime() : MinTimeNode(State::Failure) {}
};

struct MinSuccessTime final : MinTimeNode
{
    MinSuccessTime() : MinTimeNode(State::Success) {}
};

} // namespace nightlatch::Tolvex
