/*
 * Moves flows through graphs and ends them. A flow goes from a control output to the input behind
 * it, and the unit there answers the output to leave by, until nothing follows. follow() does this
 * within one call; run() does it as a coroutine that can be suspended in a WaitUnit, and start(),
 * begin() and call() rest on it. A GraphRun knows its flows only weakly, while a running coroutine
 * keeps its own flow alive. stop() ends the flow's Life, which both loops test before they go on.
 */
#include "engine/graph/flow.h"

#include "engine/core/log.h"
#include "engine/core/runtime.h"

#include <stdexcept>

namespace engine {

namespace {

constexpr int mostStepsWithoutWait = 100'000;

/// So that a failure that passes through graphs within graphs is told once, where it happened.
struct LastFailure
{
    std::exception_ptr exception;
};

} // namespace

// ------------------------------------------------------------------------------------------------- a graph at work

GraphRun::GraphRun(std::shared_ptr<const Graph> graph, Object* object) : graph(std::move(graph)), object(object)
{
    // The parameter of the same name is moved from by now, hence "this". The order of the graph is
    // kept, because expressions find variables by index.
    variables.reserve(this->graph->variables.size());
    for (const Graph::Variable& variable : this->graph->variables)
        variables.push_back(variable.initial);
}

void GraphRun::listen()
{
    for (const EventUnit* event : graph->events)
        event->listen(*this);
}

void GraphRun::begin(const ControlOutput& from, const ValueOutput* output, Value value)
{
    const auto flow = std::make_shared<Flow>(shared_from_this());
    if (output)
        flow->set(*output, std::move(value));
    flow->begin(from);
}

void GraphRun::stop()
{
    endLife();
    // The list is taken out first, since a flow that ends strikes itself off home->flows.
    for (const std::weak_ptr<Flow>& each : std::exchange(flows, {}))
        if (const auto flow = each.lock())
            flow->stop();
}

// ---------------------------------------------------------------------------------------------------------- a flow

Flow::Flow(std::shared_ptr<GraphRun> run) : home(run)
{
    here.values.resize(run->graph->placeCount);
    here.run = std::move(run);
}

Flow::~Flow()
{
    // The weak pointers to this flow have expired once its destructor runs, so its own entry goes
    // too.
    if (above)
        std::erase_if(above->below, [](const auto& flow) { return flow.expired(); });
}

void Flow::follow(const ControlOutput& from)
{
    const Life lasts = life();
    for (const ControlOutput* exit = &from; exit && exit->next && lasts;)
        exit = step(*exit);
}

const ControlOutput* Flow::step(const ControlOutput& from)
{
    const Unit& unit = *from.next->unit;
    try {
        // Only a wait in run() sets the count back: 100'000 steps may pass in a row, and the next
        // one throws.
        if (++steps > mostStepsWithoutWait)
            throw std::runtime_error("the flow goes in circles and never waits");
        return unit.enter(*this, *from.next);
    } catch (...) {
        report(unit);
        throw;
    }
}

// Must be called inside a catch block. An exception on its way up through outer units equals the
// remembered one and is not logged again; Cancelled is remembered but not logged.
void Flow::report(const Unit& unit) const
{
    std::exception_ptr& last = the<LastFailure>().exception;
    if (last == std::current_exception())
        return;
    last = std::current_exception();
    try {
        throw;
    } catch (const Cancelled&) {
    } catch (...) {
        const Object* const object = here.run->object.get();
        logError(here.run->graph->file + ':' + std::to_string(unit.line) + ": " + std::string(unit.title()) + ": " +
                     textOfException(),
                 object ? object->name : "");
    }
}

void Flow::breakLoop()
{
    if (!loop)
        throw std::logic_error("there is no loop to break");
    loop->isBroken = true;
}

Value* Flow::variable(std::string_view name)
{
    for (auto& [known, value] : variables)
        if (known == name)
            return &value;
    return nullptr;
}

Value& Flow::makeVariable(std::string_view name)
{
    Value* const known = variable(name);
    return known ? *known : variables.emplace_back(std::string(name), Value()).second;
}

// ---------------------------------------------------------------------------------------------- flows that may wait

void Flow::start(const ControlOutput& from)
{
    enlist();
    // While this is set, run() passes a failure on, and get() below throws it. After the first
    // wait a failure is only logged and ends the flow.
    isStarting = true;
    const auto keep = shared_from_this();
    const Task<> task = run(from);
    isStarting = false;
    if (task.isDone())
        task.get();
}

void Flow::begin(const ControlOutput& from)
{
    try {
        start(from);
    } catch (...) {
        // It is in the log.
    }
}

void Flow::enlist()
{
    isAtWork = true;
    home->flows.push_back(weak_from_this());
}

Task<> Flow::call(std::shared_ptr<const Graph> graph, Value& inputThenResult)
{
    const auto inner = split();
    // The called graph gets a GraphRun of its own and thus fresh graph variables, but the inner
    // flow keeps home, so stopping that run ends it too. The flow variables, copied by split(),
    // are moved back after the work.
    inner->here = {std::make_shared<GraphRun>(graph, here.run->object.get()), {}, std::move(inputThenResult), {}};
    inner->here.values.resize(graph->placeCount);
    inner->isAwaited = true;
    inner->enlist();
    const Task<> work = inner->run(graph->start);
    co_await work;
    variables = std::move(inner->variables);
    inputThenResult = std::move(inner->here.result);
}

Task<> Flow::run(const ControlOutput& from)
{
    const auto keep = shared_from_this(); // it lives as long as it runs
    const Life lasts = life();
    const ControlOutput* exit = &from;
    std::exception_ptr failure;
    while (exit && exit->next && lasts && !failure) {
        const auto* const waiting = dynamic_cast<const WaitUnit*>(exit->next->unit);
        try {
            if (waiting) {
                // Set before wait() is called, so that a cancel() during the wait finds the unit
                // to tell.
                waitsIn = waiting;
                const Task<const ControlOutput*> wait = waiting->wait(*this, *exit->next);
                exit = co_await wait;
                waitsIn = nullptr;
                steps = 0;
            } else
                exit = step(*exit);
        } catch (...) {
            if (waiting)
                report(*waiting);
            failure = std::current_exception();
        }
    }
    // stop() has tidied up already, and a failure is dropped.
    if (!lasts)
        co_return;
    isAtWork = false;
    waitsIn = nullptr;
    std::erase_if(home->flows, [this](auto& each) { return each.expired() || each.lock().get() == this; });
    // call() still fetches the variables of an awaited flow.
    if (!isAwaited)
        variables.clear(); // what it held is free
    if (failure && (isStarting || isAwaited))
        std::rethrow_exception(failure);
}

void Flow::cancel()
{
    const auto keep = shared_from_this();
    // Emptied first, because the destructor of a subflow edits this list.
    for (const std::weak_ptr<Flow>& each : std::exchange(below, {}))
        if (const auto flow = each.lock())
            flow->cancel();
    // Taken out before the call, so that a cancel() from within it does not tell the unit twice.
    if (const Unit* const unit = std::exchange(waitsIn, nullptr))
        try {
            unit->onCancelled(*this);
        } catch (...) { // it ends all the same
            report(*unit);
        }
    stop();
}

void Flow::stop()
{
    isAtWork = false;
    waitsIn = nullptr;
    variables.clear();
    endLife();
}

std::shared_ptr<Flow> Flow::split()
{
    const auto flow = std::make_shared<Flow>(home);
    flow->here = here;
    flow->variables = variables;
    flow->above = shared_from_this();
    below.push_back(flow);
    return flow;
}

// ------------------------------------------------------------------------------------------------------------------

Value callGraph(std::shared_ptr<const Graph> graph, Value input, Object* object)
{
    // This flow stands on the stack without a shared_ptr. follow() can do without one; split() and
    // start() cannot.
    Flow flow(std::make_shared<GraphRun>(graph, object));
    flow.here.input = std::move(input);
    flow.follow(graph->start);
    return std::move(flow.here.result);
}

} // namespace engine
