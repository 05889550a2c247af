/*
 * Turns the content of a graph file into units whose ports are linked, ready for flows to go
 * through. GraphReader works in passes, because a name may be used before the place that
 * introduces it: first it makes the units of all steps and collects names, then it parses the
 * expressions that refer to them, and last it links control outputs to the inputs that follow.
 * Names become the small Expression classes at the top, which are read later with the flow at
 * hand. Step and Sequence serve only while reading; the Graph keeps the units and the expressions.
 */
#include "engine/graph/graph.h"

#include "engine/core/content.h"
#include "engine/core/runtime.h"
#include "engine/graph/flow.h"
#include "engine/graph/graph_variables.h"

#include <set>
#include <stdexcept>

namespace engine {

namespace {

// ------------------------------------------------------------------------------------------- what names stand for

/// What a step has given, or what a value unit gives.
struct Output : Expression
{
    explicit Output(const ValueOutput& output) : output(output) {}
    Value read(Flow& flow) const override { return flow.read(output); }
    const ValueOutput& output;
};

/// A unit with several outputs, which are its members.
struct Outputs : Expression
{
    Outputs(std::string name, std::vector<const ValueOutput*> outputs)
        : name(std::move(name)), outputs(std::move(outputs))
    {
    }

    Value read(Flow&) const override { throw std::invalid_argument("say which value of " + name + " is meant"); }
    ExpressionPtr member(std::string_view wanted) const override
    {
        for (const ValueOutput* output : outputs)
            if (output->name == wanted)
                return std::make_unique<Output>(*output);
        // Throws instead of answering none, so that a wrong name is found while the graph is read
        // and not when a flow comes by.
        throw std::invalid_argument(name + " gives no " + std::string(wanted));
    }
    std::string name;
    std::vector<const ValueOutput*> outputs;
};

// Goes through here.run, so in a called graph it means the variables of that graph's own run. The
// place is the index given out in readPart(), and GraphRun fills its list in the same order.
struct GraphVariable : Expression
{
    explicit GraphVariable(std::size_t place) : place(place) {}
    Value read(Flow& flow) const override { return flow.here.run->variables[place]; }
    void write(Flow& flow, const Value& value) const override { flow.here.run->variables[place] = value; }
    std::size_t place;
};

/// An entry under "values", which others refer to.
struct Alias : Expression
{
    explicit Alias(const Expression& original) : original(original) {}
    Value read(Flow& flow) const override { return original.read(flow); }
    void write(Flow& flow, const Value& value) const override { original.write(flow, value); }
    const Class* knownClass() const override { return original.knownClass(); }
    ExpressionPtr member(std::string_view name) const override { return original.member(name); }
    // Owned by graph.values. Nothing is cached: each read works the original out anew.
    const Expression& original;
};

// write() is not overridden, so an assignment to it throws.
struct Input : Expression
{
    Value read(Flow& flow) const override { return flow.here.input; }
};
// Starts as none in a called graph; call() and callGraph() hand it to the caller at the end.
struct Result : Expression
{
    Value read(Flow& flow) const override { return flow.here.result; }
    void write(Flow& flow, const Value& value) const override { flow.here.result = value; }
};

struct FlowVariable : Expression
{
    explicit FlowVariable(std::string_view name) : name(name) {}
    Value read(Flow& flow) const override
    {
        const Value* const value = flow.variable(name);
        if (!value)
            throw std::invalid_argument("the flow has no variable " + name);
        return *value;
    }
    void write(Flow& flow, const Value& value) const override { flow.makeVariable(name) = value; }
    std::string name;
};

struct ObjectVariable : Expression
{
    explicit ObjectVariable(std::string_view name) : name(name) {}
    Value read(Flow& flow) const override { return variablesOf(flow).get(name); }
    void write(Flow& flow, const Value& value) const override { variablesOf(flow).set(name, value); }
    static GraphVariables& variablesOf(const Flow& flow)
    {
        // Looked up at every access, so the objects above at that moment count.
        const Object* const object = flow.here.run->object.get();
        GraphVariables* const variables = object ? object->findAbove<GraphVariables>() : nullptr;
        if (!variables)
            throw std::invalid_argument("neither the object of this graph nor one above it has GraphVariables");
        return *variables;
    }
    std::string name;
};

/// "Flow" and "Object".
template <class Variable>
struct Variables : Expression
{
    Value read(Flow&) const override { throw std::invalid_argument("say which variable is meant"); }
    // No name is refused here, since which variables exist is only known at run time.
    ExpressionPtr member(std::string_view name) const override { return std::make_unique<Variable>(name); }
};

/// An object that every graph knows.
struct KnownObject : Expression
{
    explicit KnownObject(Owner& object) : value(Value::of(object)) {}
    Value read(Flow&) const override { return value; }
    const Class* knownClass() const override { return &objectIn(value).type; }
    Value value;
};

// ----------------------------------------------------------------------------------------------------------- steps

/// A step that is written as a text: "lamp.setActive(false)".
class Instruction final : public ActionUnit
{
public:
    // Empty until fillInputs() parses it, since the text may use names that come later in the
    // file.
    ExpressionPtr instruction;
    std::string text;
    // The value is dropped. An assignment has to take effect in read() too, for nothing else is
    // called.
    void act(Flow& flow) const override { instruction->read(flow); }
    std::string_view title() const override { return text; }
    void describe(Description& d) { d.mark(UnitTitle{"instruction"}); }
};

struct Sequence;
// Notes on one step while the graph is read. The pointers lead into the content and to the unit's
// ports, so the content must stay unchanged until the reader is done.
struct Step
{
    const Value* content;
    Unit* unit = nullptr; // none for "Go To" and "Stop"
    std::vector<std::pair<ValueInput*, const Value*>> inputs;
    std::vector<std::pair<ControlOutput*, Sequence>> branches;
    std::vector<ControlInput*> controlInputs;
    std::vector<ControlOutput*> controlOutputs;
};
struct Sequence
{
    std::vector<std::unique_ptr<Step>> steps;
};

// Wants the exact title. Each class listed must carry a UnitTitle mark, because the mark is
// dereferenced without a test.
const Class* unitClass(std::string_view title)
{
    for (const Class* type : the<Types>().allOf<Unit>())
        if (title == type->mark<UnitTitle>()->text)
            return type;
    return nullptr;
}

/// With a capital letter: other names begin a table.
bool beginsLikeTitle(const std::string& name)
{
    return !name.empty() && name[0] >= 'A' && name[0] <= 'Z';
}

} // namespace

class GraphReader
{
public:
    explicit GraphReader(Graph& graph) : graph(graph) {}

    void read(const Value& content)
    {
        if (content.as<Value::List>()) {
            addFlow("steps", content);
        } else {
            for (const auto& [key, part] : expectMap(content, "a graph"))
                readPart(key, part);
        }
        // The names of all steps, variables and values are claimed by now, so references may point
        // forward. Inline units made from here on still get their numbers and places.
        for (const auto& [name, value] : values)
            valueNamed(name);
        for (auto& [name, flow] : flows)
            fillInputs(flow);
        for (auto& [name, flow] : flows) {
            wire(flow, nullptr);
            if (name == "steps")
                graph.start.next = entryOf(flow);
        }
    }

private:
    void readPart(const std::string& key, const Value& part)
    {
        if (key == "variables") {
            for (const auto& [name, initial] : expectMap(part, key)) {
                claim(name, part);
                // Taken before the push, so the first variable gets 0.
                variables.emplace(name, graph.variables.size());
                graph.variables.push_back({name, initial});
            }
        } else if (key == "values") {
            for (const auto& [name, value] : expectMap(part, key)) {
                claim(name, value);
                values[name].content = &value;
            }
        } else if (key == "steps") {
            addFlow(key, part);
        } else if (key == "flows") {
            for (const auto& [name, flow] : expectMap(part, key))
                addFlow(name, flow);
        } else
            fail(part, "a graph has variables, values, steps and flows, but no " + key);
    }

    void addFlow(const std::string& name, const Value& content)
    {
        flows.emplace_back(name, readSequence(content, true));
    }

    void claim(const std::string& name, const Value& where)
    {
        // Steps, variables and values share this set, so no two of them can compete in findName.
        // Names of flows are not in it.
        if (!names.insert(name).second)
            fail(where, "two things are called " + name);
    }

    // ------------------------------------------------------------------------- first all steps, their ports and names

    Sequence readSequence(const Value& content, bool mayBeginWithEvent = false)
    {
        Sequence sequence;
        const auto* const list = content.as<Value::List>();
        if (!list) {
            sequence.steps.push_back(readStep(content)); // a single step needs no list
            return sequence;
        }
        for (const Value& step : *list) {
            // Even a named step, which a Go To could reach, is refused behind a Stop or Go To.
            if (!sequence.steps.empty() && !sequence.steps.back()->unit)
                fail(step, "no flow comes here");
            sequence.steps.push_back(readStep(step));
            // The size is 1 just after the first step was added. Branches are read with
            // mayBeginWithEvent false, so in their lists an event fails even in first place.
            if (dynamic_cast<EventUnit*>(sequence.steps.back()->unit) &&
                !(mayBeginWithEvent && sequence.steps.size() == 1))
                fail(step, "an event can only begin a flow");
        }
        return sequence;
    }

    std::unique_ptr<Step> readStep(const Value& content)
    {
        auto step = std::make_unique<Step>();
        step->content = &content;
        if (const auto* const text = content.as<std::string>()) {
            // The unit stays none, by which wire() and entryOf() recognise a Stop or Go To.
            if (*text == "Stop")
                return step;
            // A text that is exactly a title means that unit without settings; any other text is
            // taken for an instruction.
            if (const Class* const type = unitClass(*text))
                setUp(*step, *type, Value::Map());
            else
                setUp(*step, classOf<Instruction>(), Value::Map());
            return step;
        }
        const Value::Map& map = expectMap(content, "a step");
        if (map.empty())
            fail(content, "a step begins with the title of its unit");
        if (map[0].first == "Go To")
            return step;
        const Class* const type = unitClass(map[0].first);
        if (!type)
            failUnknownUnit(content);
        setUp(*step, *type, map);
        return step;
    }

    void setUp(Step& step, const Class& type, const Value::Map& content)
    {
        // make() gives an untyped address of the whole object. The offset leads to its Unit part,
        // which need not lie at the start; a cast from void* alone would not adjust for that.
        Unit& unit = *graph.units.emplace_back(
            static_cast<Unit*>(static_cast<void*>(static_cast<char*>(type.make()) + type.view(idOf<Unit>())->offset)));
        unit.type = &type;
        unit.line = step.content->line;
        // Counted after adding, so the first unit gets 1. GraphRun::dataOf() takes the number as
        // its key, so it must be unique in the graph.
        unit.number = graph.units.size();
        step.unit = &unit;

        // What follows the title is the main thing.
        const std::string_view main = type.mark<UnitTitle>()->main;
        // The key for what stands behind the title: the main of the mark, else the first field,
        // else empty. If the main is "x", then {"Title": 5, "y": 2} gives 5 to x and 2 to y.
        const std::string_view mainKey = main.empty() && !type.fields.empty() ? type.fields[0].name : main;
        const auto keyOf = [&](std::size_t i) { return i > 0 ? std::string_view(content[i].first) : mainKey; };
        // Behind the title, none means that nothing was said; under any other key it is a value.
        const auto isSaid = [&](std::size_t i) { return i > 0 || !content[i].second.isNone(); };

        // Field offsets count from the start of the complete object, which dynamic_cast<void*>
        // finds again from the Unit part.
        const Described settings(dynamic_cast<void*>(&unit), type);
        // Fields are set before define(), so that the unit can shape its ports by its settings.
        for (std::size_t i = 0; i < content.size(); ++i)
            if (const Field* const field = type.field(keyOf(i)); field && isSaid(i))
                readValue(*field->type, settings.at(field->offset), content[i].second, graph.file,
                          std::string(unit.title()) + '.' + std::string(field->name));

        Ports ports(unit);
        unit.define(ports);
        // Places run through the whole graph and index Flow::here.values. With placeCount at 3,
        // two outputs get 3 and 4, and placeCount becomes 5.
        for (ValueOutput* output : ports.valueOutputs)
            output->place = graph.placeCount++;
        step.controlInputs = ports.controlInputs;
        step.controlOutputs = ports.controlOutputs;
        if (const auto* const event = dynamic_cast<EventUnit*>(&unit))
            graph.events.push_back(event);

        for (std::size_t i = 0; i < content.size(); ++i) {
            const auto& [key, value] = content[i];
            if (type.field(keyOf(i)) || !isSaid(i))
                continue;
            if (i > 0 && key == "as") {
                if (!value.as<std::string>())
                    fail(value, "a name is a text");
                claim(value.text(), value);
                // The address stays good, because the steps of a sequence are held by unique_ptr.
                // The Step in inlineUnit() is a local one, which is why names are refused there.
                namedSteps[value.text()] = {&step, {ports.valueOutputs.begin(), ports.valueOutputs.end()}};
                continue;
            }
            // The key is empty only behind the title of a unit with neither a main nor fields; the
            // first value input is taken then. A branch must be named, hence the i > 0 below.
            const auto is = [&](auto* port) { return keyOf(i).empty() || port->name == keyOf(i); };
            const auto input = std::find_if(ports.valueInputs.begin(), ports.valueInputs.end(), is);
            const auto output = std::find_if(ports.controlOutputs.begin(), ports.controlOutputs.end(), is);
            if (input != ports.valueInputs.end())
                step.inputs.emplace_back(*input, &value);
            else if (output != ports.controlOutputs.end() && i > 0)
                step.branches.emplace_back(*output, readSequence(value));
            else
                fail(value, std::string(unit.title()) + " has no " + std::string(keyOf(i)));
        }
        // An input that is not needed may stay without a source; Flow::read() then gives none.
        for (ValueInput* input : ports.valueInputs)
            if (input->isNeeded && std::none_of(step.inputs.begin(), step.inputs.end(),
                                                [&](const auto& given) { return given.first == input; }))
                fail(*step.content, std::string(unit.title()) + " needs " + input->name);
        valueOutputs[&unit] = {ports.valueOutputs.begin(), ports.valueOutputs.end()};
    }

    // ------------------------------------------------------------------------------- then what refers to these names

    void fillInputs(Sequence& sequence)
    {
        for (const auto& step : sequence.steps)
            fillInputs(*step);
    }

    void fillInputs(Step& step)
    {
        for (const auto& [input, value] : step.inputs)
            input->source = expression(*value);
        for (auto& [output, branch] : step.branches)
            fillInputs(branch);
        if (auto* const instruction = dynamic_cast<Instruction*>(step.unit)) {
            instruction->text = step.content->text();
            instruction->instruction =
                parse(*step.content, [&] { return parseInstruction(instruction->text, findName); });
        }
    }

    ExpressionPtr expression(const Value& value)
    {
        return parse(
            value, [&] { return parseContent(value, findName, [&](const Value& part) { return inlineUnit(part); }); });
    }

    /// A unit that stands where a value is wanted.
    ExpressionPtr inlineUnit(const Value& content)
    {
        const auto* const map = content.as<Value::Map>();
        // None as the answer means plain data. A first key like "Foo Bar" is taken for a mistyped
        // title and fails, whereas "Foo" may be a field and passes.
        const Class* const type = map && !map->empty() ? unitClass(map->front().first) : nullptr;
        if (!type && map && !map->empty() && beginsLikeTitle(map->front().first) &&
            map->front().first.find(' ') != std::string::npos)
            failUnknownUnit(content); // a field's name has no blanks
        if (!type)
            return nullptr;
        if (content.find("as"))
            fail(content, "only steps have names; a value gets one under \"values\"");
        Step step;
        step.content = &content;
        setUp(step, *type, *map);
        // Control ports would stay unlinked here, as wire() goes only through the steps of
        // sequences.
        if (!step.controlInputs.empty() || !step.controlOutputs.empty())
            fail(content, "this is a step, not a value");
        fillInputs(step);
        return outputsOf(std::string(step.unit->title()), valueOutputs[step.unit]);
    }

    // With a single output the name itself is the value; otherwise a member must be said.
    static ExpressionPtr outputsOf(const std::string& name, const std::vector<const ValueOutput*>& outputs)
    {
        if (outputs.size() == 1)
            return std::make_unique<Output>(*outputs[0]);
        return std::make_unique<Outputs>(name, outputs);
    }

    // The graph's own names come first, so a variable called Input hides the built-in one. A value
    // that is found here may have to be parsed at once, in the midst of the text that mentions it.
    const FindName findName = [this](std::string_view name) -> ExpressionPtr {
        if (const auto found = namedSteps.find(name); found != namedSteps.end())
            return outputsOf(found->first, found->second.outputs);
        if (const auto found = variables.find(name); found != variables.end())
            return std::make_unique<GraphVariable>(found->second);
        if (values.contains(name))
            return std::make_unique<Alias>(valueNamed(name));
        if (name == "Input")
            return std::make_unique<Input>();
        if (name == "Result")
            return std::make_unique<Result>();
        if (name == "Flow")
            return std::make_unique<Variables<FlowVariable>>();
        if (name == "Object")
            return std::make_unique<Variables<ObjectVariable>>();
        if (const auto* const known = the<GraphNames>().find(name))
            return std::make_unique<KnownObject>((*known)());
        return nullptr;
    };

    // The name must be in values. Parsing on demand lets one value use another that comes later,
    // and the result is kept, so each is parsed once.
    const Expression& valueNamed(std::string_view name)
    {
        NamedValue& value = values.find(name)->second;
        if (!value.expression) {
            // If a uses b and b uses a, reading a marks it, goes on to b and comes back to a,
            // which is marked but has no expression yet. It fails here instead of recursing
            // without end.
            if (std::exchange(value.isBeingRead, true))
                fail(*value.content, std::string(name) + " refers to itself");
            const auto* const map = value.content->as<Value::Map>();
            // Stricter than inlineUnit(): an unknown title fails here even without a blank in it.
            if (map && !map->empty() && beginsLikeTitle(map->front().first) && !unitClass(map->front().first))
                failUnknownUnit(*value.content);
            // Values that this one uses are added before it. Their addresses hold while the list
            // grows, since it stores pointers.
            graph.values.push_back(expression(*value.content));
            value.expression = graph.values.back().get();
        }
        return *value.expression;
    }

    template <class Parse>
    ExpressionPtr parse(const Value& value, Parse parse)
    {
        try {
            return parse();
        } catch (const std::invalid_argument& error) {
            // An error in a nested value or unit passes through here several times; without this
            // test the places would pile up before the message.
            if (std::string_view(error.what()).starts_with(graph.file))
                throw; // it has its place already
            fail(value, error.what());
        }
    }

    // -------------------------------------------------------------------------------------------- last, where to go on

    /// Answers where the sequence begins. Behind its last step it goes on at `after`.
    const ControlInput* wire(Sequence& sequence, const ControlInput* after)
    {
        // From back to front, so that the entry of the following step is known. For A, B, C and no
        // `after`, C leads nowhere, B to C and A to B, and the input of A is answered. An empty
        // sequence answers `after` itself.
        for (std::size_t i = sequence.steps.size(); i-- > 0;) {
            Step& step = *sequence.steps[i];
            if (!step.unit) {
                // Counts the hops of one jump: jumpOf() and entryOf() call each other through
                // flows that begin with a Go To.
                jumps = 0;
                after = jumpOf(step);
                continue;
            }
            // Nothing is put behind a branch output, so what hangs on it ends there; other outputs
            // go on with the next step.
            for (ControlOutput* output : step.controlOutputs)
                output->next = output->isBranch ? nullptr : after;
            // Needs the loop above, which has set output->next to where the branch goes on at its
            // end.
            for (auto& [output, branch] : step.branches)
                output->next = wire(branch, output->next);
            after = step.controlInputs.empty() ? nullptr : step.controlInputs[0];
        }
        return after;
    }

    const ControlInput* jumpOf(const Step& step)
    {
        if (!step.content->as<Value::Map>())
            return nullptr; // "Stop"
        const Value& target = step.content->map()[0].second;
        const Value* const entry = step.content->find("entry");
        // A flow that begins with a Go To to itself would recurse without end; the 101st hop
        // fails.
        if (++jumps > 100)
            fail(target, "this goes to itself");
        const std::string& name = target.as<std::string>() ? target.text() : "";
        // A flow wins over a step of the same name, unless an entry is given, which only steps
        // have.
        for (const auto& [flow, sequence] : flows)
            if (flow == name && !entry)
                return entryOf(sequence);
        if (const auto found = namedSteps.find(name); found != namedSteps.end())
            for (const ControlInput* input : found->second.step->controlInputs)
                if (!entry || *entry == Value(input->name))
                    return input;
        fail(target, "no flow can go to " + toJson(target) + (entry ? " at " + toJson(*entry) : ""));
    }

    const ControlInput* entryOf(const Sequence& sequence)
    {
        for (const auto& step : sequence.steps) {
            if (!step->unit)
                return jumpOf(*step);
            if (!step->controlInputs.empty()) // an event has none
                return step->controlInputs[0];
        }
        // A flow that is empty or has just an event cannot be entered, and a jump to it ends the
        // path.
        return nullptr;
    }

    const Value::Map& expectMap(const Value& value, const std::string& what)
    {
        if (const auto* const map = value.as<Value::Map>())
            return *map;
        fail(value, what + " is written in { }");
    }

    [[noreturn]] void failUnknownUnit(const Value& content) const
    {
        fail(content, "there is no unit \"" + content.map()[0].first + '"');
    }

    [[noreturn]] void fail(const Value& where, const std::string& what) const
    {
        throw std::invalid_argument(graph.file + ':' + std::to_string(where.line) + ": " + what);
    }

    struct NamedStep
    {
        const Step* step;
        std::vector<const ValueOutput*> outputs;
    };
    struct NamedValue
    {
        const Value* content;
        const Expression* expression = nullptr;
        bool isBeingRead = false;
    };

    Graph& graph;
    std::set<std::string> names;
    std::map<std::string, std::size_t, std::less<>> variables;
    std::map<std::string, NamedValue, std::less<>> values;
    std::map<std::string, NamedStep, std::less<>> namedSteps;
    std::map<const Unit*, std::vector<const ValueOutput*>> valueOutputs;
    std::vector<std::pair<std::string, Sequence>> flows;
    int jumps = 0;
};

Graph::Graph(const Value& content, std::string file) : file(std::move(file))
{
    // The member file must be set by now, because messages begin with it. If the content is wrong,
    // the constructor throws and no graph comes about.
    GraphReader(*this).read(content);
}

AssetLoader<Graph>::Text AssetLoader<Graph>::read(const std::string& file)
{
    // Only the JSON is read here; units, names and links are checked in finish().
    return {file, readJson(file)};
}

std::shared_ptr<const Graph> AssetLoader<Graph>::finish(Text text)
{
    return std::make_shared<const Graph>(text.content, text.file);
}

// Answers the function and not its object; findName calls it when a graph uses the name.
const std::function<Owner&()>* GraphNames::find(std::string_view name) const
{
    const auto found = objects.find(name);
    return found == objects.end() ? nullptr : &found->second;
}

} // namespace engine
