#pragma once

#include "engine/core/content.h"
#include "engine/graph/graph.h"
#include "engine/scene/object.h"

namespace engine {

/// One copy of a graph at work: its variables, and what its units remember. Flows go through it.
class GraphRun : public Owner, public std::enable_shared_from_this<GraphRun>
{
public:
    /// It runs on behalf of an object, or of none.
    explicit GraphRun(std::shared_ptr<const Graph> graph, Object* object = nullptr);
    ~GraphRun() override { stop(); }

    const std::shared_ptr<const Graph> graph;
    const Ref<Object> object;
    std::vector<Value> variables; // beside those of the graph

    /// What a unit remembers in this run, made when it is first asked for.
    template <class T>
    T& dataOf(const Unit& unit)
    {
        std::shared_ptr<void>& data = unitData[unit.number];
        if (!data)
            data = std::make_shared<T>();
        return *static_cast<T*>(data.get());
    }

    /// Hears the events of the graph until it stops.
    void listen();
    /// For events: begins a flow, which runs at once up to its first wait. What goes wrong in it is logged.
    void begin(const ControlOutput& from, const ValueOutput* output = nullptr, Value value = {});
    /// Ends all flows that wait in it, and hears nothing more.
    void stop();

private:
    friend class Flow;
    std::vector<std::weak_ptr<Flow>> flows;
    std::map<std::size_t, std::shared_ptr<void>> unitData;
};

/// One way through a graph, with the values that it has met.
class Flow : public Owner, public std::enable_shared_from_this<Flow>
{
public:
    explicit Flow(std::shared_ptr<GraphRun> run);
    ~Flow() override;

    // ----------------------------------------------------------------------------------------------- for its units
    Value read(const ValueInput& input) { return input.source ? input.source->read(*this) : Value(); }
    /// Throws std::invalid_argument when the value is no T.
    template <class T>
    T read(const ValueInput& input)
    {
        T result{};
        readValue(typeOf<T>, &result, read(input), "", input.name);
        return result;
    }
    Value read(const ValueOutput& output) { return output.unit->read(*this, output); }
    void set(const ValueOutput& output, Value value) { here.values[output.place] = std::move(value); }

    /// Goes through the steps at this output to their end, before it returns.
    void follow(const ControlOutput& from);

    /// Loops, which steps further on may break.
    class Loop
    {
    public:
        explicit Loop(Flow& flow) : flow(flow), outer(std::exchange(flow.loop, this)) {}
        Loop(const Loop&) = delete;
        ~Loop() { flow.loop = outer; }
        bool isBroken = false;

    private:
        Flow& flow;
        Loop* outer;
    };
    void breakLoop();

    /// Named values, which flows that split off this one copy.
    Value::Map variables;
    Value* variable(std::string_view name); // none if it was never set
    Value& makeVariable(std::string_view name);

    /// Where it is: the graph, what steps have given it, and what a called graph got and gives.
    struct Place
    {
        std::shared_ptr<GraphRun> run;
        std::vector<Value> values;
        Value input, result;
    };
    Place here;

    // ------------------------------------------------------------------------------------------- flows that may wait
    /// Runs at once up to the first wait, and then goes on in the frame loop. Throws what goes wrong before that wait;
    /// what goes wrong later is logged.
    void start(const ControlOutput& from);
    /// The same, but whoever calls it goes on whatever happens.
    void begin(const ControlOutput& from);
    bool isRunning() const { return isAtWork; }
    /// Gives the wait that it is in a chance to clean up, and ends it. The flows that split off it go first.
    void cancel();
    void stop();

    /// A flow at the same place, with the same values; starting it is up to the caller.
    std::shared_ptr<Flow> split();
    const std::vector<std::weak_ptr<Flow>>& subFlows() const { return below; }
    /// Goes through another graph as a part of this one; nothing else may use this flow until the task is done.
    Task<> call(std::shared_ptr<const Graph> graph, Value& inputThenResult);

private:
    friend class GraphRun;
    friend class WaitUnit;
    Task<> run(const ControlOutput& from);
    void enlist();
    const ControlOutput* step(const ControlOutput& from);
    void report(const Unit& unit) const;

    const std::shared_ptr<GraphRun> home; // where it began: it ends with that, also while it is in a called graph
    Loop* loop = nullptr;
    const Unit* waitsIn = nullptr;
    std::vector<std::weak_ptr<Flow>> below;
    std::shared_ptr<Flow> above; // stays as long as this one, so that this can be cancelled with it
    int steps = 0;               // since the last wait
    bool isStarting = false, isAtWork = false;
    bool isAwaited = false; // so that somebody gets its failure
};

/// Runs a graph to its end, as if it were a function, and answers its result.
Value callGraph(std::shared_ptr<const Graph> graph, Value input = {}, Object* object = nullptr);

} // namespace engine
