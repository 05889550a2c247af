#pragma once

#include "engine/core/describe.h"
#include "engine/core/task.h"
#include "engine/graph/expression.h"

/// A unit is one step of a graph, or something that a graph reads. Its class is found by its title, and its settings
/// are its described fields. It names its ports, through which flows come in and go on, and values are read and given:
///
///     class WaitForBell : public WaitUnit
///     {
///     public:
///         int rings = 1;
///         ValueInput door;
///         ValueOutput visitor;
///
///         void describe(Description& d)
///         {
///             d.mark(UnitTitle{"Wait For Bell"});
///             d.authored(NAMED(rings));
///         }
///         void define(Ports& ports) override
///         {
///             WaitUnit::define(ports);
///             ports.add(door, "door");
///             ports.add(visitor, "visitor");
///         }
///         Task<const ControlOutput*> wait(Flow& flow, const ControlInput&) const override;
///     };
///
/// One unit serves every flow that comes by, so nothing in it changes once the graph is read.
namespace engine {

class GraphRun;
class Ports;
class Unit;

struct UnitTitle
{
    const char* text;      // by which graphs name it
    const char* main = ""; // the port that the value behind the title is for, if not the first setting or input
};

struct ControlInput
{
    std::string name;
    Unit* unit = nullptr;
};

struct ControlOutput
{
    std::string name;
    const ControlInput* next = nullptr; // where it leads; none if the flow ends there
    bool isBranch = false;              // ends there even if other steps follow the unit
};

struct ValueInput
{
    std::string name;
    ExpressionPtr source;
    bool isNeeded = false;
};

struct ValueOutput
{
    std::string name;
    std::size_t place = 0; // among what a flow remembers
    const Unit* unit = nullptr;
};

class Unit
{
public:
    Unit() = default;
    Unit(const Unit&) = delete;
    virtual ~Unit() = default;

    /// Called once the settings are known; they may decide what ports there are.
    virtual void define(Ports& ports) = 0;

    /// A flow comes in. Answers where it goes on, or none where it ends.
    virtual const ControlOutput* enter(Flow& flow, const ControlInput& at) const;

    /// What an output gives when it is read. Without an override, that is what a flow was last given with Flow::set().
    virtual Value read(Flow& flow, const ValueOutput& output) const;

    /// Whoever stops a flow that waits here calls this before.
    virtual void onCancelled(Flow&) const {}

    virtual std::string_view title() const;
    const Class* type = nullptr;
    std::uint32_t line = 0; // in the graph's file
    std::size_t number = 0; // in the graph
};

/// An ordinary step: what it does, then `exit`.
class ActionUnit : public Unit
{
public:
    ControlInput in;
    ControlOutput exit;

    void define(Ports& ports) override;
    const ControlOutput* enter(Flow& flow, const ControlInput&) const final
    {
        act(flow);
        return &exit;
    }
    virtual void act(Flow& flow) const = 0;
};

/// A step that may take several frames. Only a flow that may wait can enter it.
class WaitUnit : public Unit
{
public:
    ControlInput in;
    ControlOutput exit;

    void define(Ports& ports) override;
    /// The task belongs to the flow, and ends with it.
    virtual Task<const ControlOutput*> wait(Flow& flow, const ControlInput& at) const = 0;
    const ControlOutput* enter(Flow& flow, const ControlInput& at) const override;
};

/// What begins a flow, as its first step.
class EventUnit : public Unit
{
public:
    ControlOutput exit;

    void define(Ports& ports) override;
    /// From now on it begins a flow each time it happens. Callbacks belong to the run.
    virtual void listen(GraphRun& run) const = 0;
};

/// Where a unit names its ports. They are its members, or stand in a list whose length does not change any more.
class Ports
{
public:
    void add(ControlInput& port, std::string name);
    /// After its own steps a flow goes on with the step after the unit; or it ends, where the steps are a branch.
    enum class Then : std::uint8_t { GoOn, End };
    void add(ControlOutput& port, std::string name, Then then = Then::GoOn);
    /// The graph has to fill it.
    void add(ValueInput& port, std::string name);
    void add(ValueInput& port, std::string name, Value fallback);
    void add(ValueOutput& port, std::string name);

    /// A list of them, named by a pattern such as "Button {0}", counted from `first`.
    template <class Port, class... More>
    void addEach(std::vector<Port>& ports, const std::string& pattern, int first, const More&... more)
    {
        for (std::size_t i = 0; i < ports.size(); ++i)
            add(ports[i], numbered(pattern, first + int(i)), more...);
    }
    static std::string numbered(std::string pattern, int number);

    std::vector<ControlInput*> controlInputs;
    std::vector<ControlOutput*> controlOutputs;
    std::vector<ValueInput*> valueInputs;
    std::vector<ValueOutput*> valueOutputs;

    explicit Ports(Unit& unit) : unit(unit) {}

private:
    Unit& unit;
};

/// A setting that names a class: "InteractionSignal".
struct ClassName
{
    const Class* type = nullptr;
    void describe(Description&) {}
};
void readShort(ClassName& name, std::string_view text);
std::string shortOf(const ClassName& name);

} // namespace engine
