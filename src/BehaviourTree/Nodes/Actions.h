#pragma once

#include "Architecture/Signal/ISignal.h"
#include "BehaviourTree/BehaviourTree.h"

/// Small things that any tree can do.
namespace nightlatch::Tolvex {

class Wait final : public ActionNode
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

/// Writes "{message} [{value of the property}]".
class Log final : public ActionNode
{
public:
    void describe(Description& d);

protected:
    State OnUpdate() override;

private:
    NodePropertyOf<std::string> message;
    NodeProperty property;
};

/// Leaves a line in the log, for whoever looks for the moment.
class Breakpoint final : public ActionNode
{
protected:
    void OnStart() override;
    State OnUpdate() override { return State::Success; }
};

class CompareProperty final : public ActionNode
{
public:
    void describe(Description& d);

protected:
    State OnUpdate() override;

private:
    BlackboardKeyValuePair pair;
};

class SetProperty final : public ActionNode
{
public:
    void describe(Description& d);

protected:
    State OnUpdate() override;

private:
    BlackboardKeyValuePair pair;
};

/// Is it later than that, or earlier? Times are those of the game, in seconds.
class CompareTime final : public ActionNode
{
public:
    enum class Mode { IsAfter, IsBefore };
    void describe(Description& d);

protected:
    State OnUpdate() override;

private:
    Mode mode = Mode::IsAfter;
    NodePropertyOf<float> target, targetOffset;
};

/// Keeps the time that it is now, or will be.
class SetTime final : public ActionNode
{
public:
    void describe(Description& d);

protected:
    void OnStart() override;
    State OnUpdate() override { return State::Success; }

private:
    NodePropertyOf<float> target, offset;
};

class RandomFailure final : public ActionNode
{
public:
    void describe(Description& d);

protected:
    State OnUpdate() override;

private:
    NodePropertyOf<float> chanceOfFailure = 0.5f; // 0 to 1; in spite of its name, how often it succeeds
};

/// A signal as content writes it: { "CallPoliceSignal": {} }.
class BehaviourTreeSignal : public BoundField
{
public:
    /// A new one each time.
    void Send(SignalBus& bus) const;
    void Read(const Value& value, const Blackboard& blackboard, const std::string& file) override;
    void describe(Description&) {}

private:
    std::shared_ptr<ISignal> Make() const;
    std::string type, file;
    Value fields;
};

class SendSignal final : public ActionNode
{
public:
    void describe(Description& d);

protected:
    void OnStart() override;
    State OnUpdate() override { return State::Success; }

private:
    BehaviourTreeSignal signal;
};

/// Begins the whole tree again.
class RestartTree final : public ActionNode
{
protected:
    void OnStart() override;
    State OnUpdate() override { return State::Running; }
};

/// Another tree as a part of this one. Keys that both have, by name and type, are the same for it.
class SubTree final : public ActionNode
{
public:
    void describe(Description& d);

protected:
    void OnInit() override;
    void OnCleanup() override { treeInstance.reset(); }
    void OnStart() override;
    State OnUpdate() override;
    void OnStop() override;

private:
    AssetRef<BehaviourTree> treeAsset;
    bool _isLoading = false;
    std::unique_ptr<BehaviourTree> treeInstance;
    std::vector<std::pair<BlackboardKey*, BlackboardKey*>> _syncKeys; // outer and inner
};

} // namespace nightlatch::Tolvex
