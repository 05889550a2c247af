/*
 * Turns text and structured content into trees of expressions that are read against a Flow. Parser
 * works down by strength, from the choice with ? to names and numbers, and asks the caller's
 * FindName for names it doesn't know itself. Nodes read their children and combine the values; an
 * assignment is a node too, whose read() does the writing. parseContent() sits on top: it walks
 * lists and maps and hands texts with braces to parseText(), which parses what stands inside them.
 * Syntax errors throw std::invalid_argument with the text.
 */
#include "engine/graph/expression.h"

#include "engine/core/content.h"
#include "engine/scene/named.h"

#include <charconv>
#include <cmath>
#include <stdexcept>

namespace engine {

// The default for nodes that have no place to write to. Since the parser accepts any expression
// before =, an instruction such as 3 = 4 parses, and throws here when it is run.
void Expression::write(Flow&, const Value&) const
{
    throw std::invalid_argument("this can only be read");
}

namespace {

// A reference whose object has died counts as none, so expressions can test and compare it like a
// missing value.
bool isNothing(const Value& value)
{
    const auto* const object = value.as<Value::Reference>();
    return object ? !object->life : value.isNone();
}

} // namespace

// Living references and shared values are true by being there; only other values are asked for
// their boolean.
bool isTrue(const Value& value)
{
    return !isNothing(value) && (value.as<Value::Reference>() || value.as<Value::Shared>() || value.boolean());
}

namespace {

struct Constant : Expression
{
    explicit Constant(Value value) : value(std::move(value)) {}
    Value read(Flow&) const override { return value; }
    Value value;
};

struct Member : Expression
{
    Member(ExpressionPtr whole, std::string name) : whole(std::move(whole)), name(std::move(name)) {}

    Value read(Flow& flow) const override
    {
        const Value object = whole->read(flow);
        if (object.as<Value::Map>()) {
            const Value* const entry = object.find(name);
            return entry ? *entry : Value();
        }
        // A component of that name goes before a member of the object itself.
        if (Component* const component = componentOf(object))
            return Value::of(*component);
        return liveMember(objectIn(object), name);
    }

    void write(Flow& flow, const Value& value) const override { setMember(objectIn(whole->read(flow)), name, value); }

    // Lets the parser catch a wrong name while it still has the text. Null means that the class
    // isn't known before reading, and then nothing is checked.
    const Class* knownClass() const override
    {
        const Class* const type = whole->knownClass();
        // The field can be followed without a check because the parser refuses a name that a known
        // class lacks before it makes a Member.
        const Type* const member = type ? type->field(name)->type : nullptr;
        return member && member->kind == Kind::Record && !member->toText ? &member->record() : nullptr;
    }

    // Things in scenes have their components as members.
    Component* componentOf(const Value& value) const
    {
        const Object* const object = value.object<Object>();
        return object ? componentNamed(*object, name) : nullptr;
    }

    ExpressionPtr whole;
    std::string name;
};

// A text picks an entry of a map, with none for a missing key. A number picks from a list, counted
// from 0, and throws outside of it: with 3 elements, 0 to 2 are good. There is no write() here, so
// assigning to an element throws.
struct Element : Expression
{
    Element(ExpressionPtr whole, ExpressionPtr place) : whole(std::move(whole)), place(std::move(place)) {}

    Value read(Flow& flow) const override
    {
        const Value list = whole->read(flow), at = place->read(flow);
        if (at.as<std::string>()) {
            const Value* const entry = list.find(at.text());
            return entry ? *entry : Value();
        }
        const std::int64_t index = at.integer();
        if (index < 0 || std::size_t(index) >= list.list().size())
            throw std::invalid_argument("the list has no element " + std::to_string(index));
        return list.list()[std::size_t(index)];
    }

    ExpressionPtr whole, place;
};

struct Operate : Expression
{
    Value read(Flow& flow) const override
    {
        const Value object = whole->read(flow);
        std::vector<Value> given;
        given.reserve(arguments.size());
        // Arguments are read from left to right, all before the call. The span passed on points
        // into `given`, which ends with this read.
        for (const ExpressionPtr& argument : arguments)
            given.push_back(argument->read(flow));
        Object* const thing = object.object<Object>(); // itself, or the first component that can do it
        const Described who = thing ? whoHas({thing, nullptr}, name) : objectIn(object);
        return callOperation(who, name, std::span<const Value>(given));
    }

    ExpressionPtr whole;
    std::string name;
    std::vector<ExpressionPtr> arguments;
};

// ------------------------------------------------------------------------------------------------------ operators

Value number(double value, bool isWhole)
{
    // Below 1e15 a double holds whole numbers exactly, so 2 + 3 comes back as the integer 5.
    // Larger results stay real, which also keeps the cast within the range of std::int64_t.
    return isWhole && std::abs(value) < 1e15 ? Value(std::int64_t(value)) : Value(value);
}

// None equals none and a dead reference, and nothing else. An integer and a real are compared as
// reals, so 1 == 1.0 holds; other pairs are left to Value's own comparison.
bool areEqual(const Value& a, const Value& b)
{
    if (isNothing(a) || isNothing(b))
        return isNothing(a) && isNothing(b);
    const bool areNumbers = (a.as<std::int64_t>() && b.as<double>()) || (a.as<double>() && b.as<std::int64_t>());
    return areNumbers ? a.real() == b.real() : a == b;
}

struct Operator
{
    const char* sign;
    int strength;
    Value (*apply)(const Value&, const Value&);
};

// The result can be an integer only when both sides are: 2 * 3 gives 6, but 2 * 3.0 a real.
// Division doesn't come through here and always gives a real, so 6 / 3 is 2.0 and 1 / 2 is 0.5.
template <class F>
Value calculate(const Value& a, const Value& b, F f)
{
    return number(f(a.real(), b.real()), a.as<std::int64_t>() && b.as<std::int64_t>());
}

// The longer signs first.
const Operator operators[] = {
    {"==", 1, [](const Value& a, const Value& b) { return Value(areEqual(a, b)); }},
    {"!=", 1, [](const Value& a, const Value& b) { return Value(!areEqual(a, b)); }},
    {"<=", 1, [](const Value& a, const Value& b) { return Value(a.real() <= b.real()); }},
    {">=", 1, [](const Value& a, const Value& b) { return Value(a.real() >= b.real()); }},
    {"<", 1, [](const Value& a, const Value& b) { return Value(a.real() < b.real()); }},
    {">", 1, [](const Value& a, const Value& b) { return Value(a.real() > b.real()); }},
    {"+", 2, [](const Value& a, const Value& b) { return calculate(a, b, std::plus<double>()); }},
    {"-", 2, [](const Value& a, const Value& b) { return calculate(a, b, std::minus<double>()); }},
    {"*", 3, [](const Value& a, const Value& b) { return calculate(a, b, std::multiplies<double>()); }},
    {"/", 3, [](const Value& a, const Value& b) { return Value(a.real() / b.real()); }},
};

struct Binary : Expression
{
    Value read(Flow& flow) const override { return sign->apply(a->read(flow), b->read(flow)); }
    const Operator* sign;
    ExpressionPtr a, b;
};

struct Negative : Expression
{
    explicit Negative(ExpressionPtr value) : value(std::move(value)) {}
    Value read(Flow& flow) const override
    {
        const Value positive = value->read(flow);
        return number(-positive.real(), positive.as<std::int64_t>());
    }
    ExpressionPtr value;
};

/// and, or, not, and the choice between two.
struct Choice : Expression
{
    Choice(ExpressionPtr condition, ExpressionPtr yes, ExpressionPtr no)
        : condition(std::move(condition)), yes(std::move(yes)), no(std::move(no))
    {
    }
    // Only the chosen side is read, which gives `and` and `or` their short cut: in `a and a.b > 0`
    // the right side isn't touched while a is none.
    Value read(Flow& flow) const override { return (isTrue(condition->read(flow)) ? yes : no)->read(flow); }
    ExpressionPtr condition, yes, no;
};

// Makes the right side of `and` and `or` a boolean; without it, `a and b` could give the object b
// rather than true.
struct Truth : Expression
{
    explicit Truth(ExpressionPtr value) : value(std::move(value)) {}
    Value read(Flow& flow) const override { return isTrue(value->read(flow)); }
    ExpressionPtr value;
};

struct Function
{
    const char* name;
    std::size_t arguments;
    Value (*call)(const Value* arguments);
};

// min and max return the argument itself and so keep its kind, and on a tie the second one: max(2,
// 2.0) is 2.0. round sends halves to the even neighbour in the usual rounding mode: 2.5 gives 2
// and 3.5 gives 4.
const Function functions[] = {
    {"round", 1, [](const Value* x) { return Value(std::int64_t(std::nearbyint(x[0].real()))); }},
    {"min", 2, [](const Value* x) { return x[0].real() < x[1].real() ? x[0] : x[1]; }},
    {"max", 2, [](const Value* x) { return x[0].real() > x[1].real() ? x[0] : x[1]; }},
    {"count", 1, [](const Value* x) { return Value(x[0].list().size()); }},
};

struct FunctionCall : Expression
{
    Value read(Flow& flow) const override
    {
        // Two places are enough for the table of functions, and the parser has matched the count
        // of arguments to it. A function with three would need a longer array here.
        Value given[2];
        for (std::size_t i = 0; i < arguments.size(); ++i)
            given[i] = arguments[i]->read(flow);
        return function->call(given);
    }
    const Function* function;
    std::vector<ExpressionPtr> arguments;
};

// The value is read before the target is evaluated and written, and the result is none.
struct Assignment : Expression
{
    Assignment(ExpressionPtr to, ExpressionPtr value) : to(std::move(to)), value(std::move(value)) {}
    Value read(Flow& flow) const override
    {
        to->write(flow, value->read(flow));
        return {};
    }
    ExpressionPtr to, value;
};

// -------------------------------------------------------------------------------------------------------- reading

class Parser
{
public:
    // Keeps views of the text and a reference to `find`, so it must not outlive the call that made
    // it. The nodes it builds hold copies of their names.
    Parser(std::string_view text, const FindName& find) : all(text), rest(text), find(find) {}

    ExpressionPtr instruction()
    {
        ExpressionPtr result = choice();
        // At most one = is taken, since what follows it is a choice: `a = b = c` fails in atEnd().
        if (take("="))
            result = std::make_unique<Assignment>(std::move(result), choice());
        return atEnd(std::move(result));
    }
    ExpressionPtr expression() { return atEnd(choice()); }

private:
    ExpressionPtr atEnd(ExpressionPtr result)
    {
        skipSpace();
        if (!rest.empty())
            fail("did not expect \"" + std::string(rest.substr(0, 20)) + '"');
        return result;
    }

    // Bounds the recursion, so that deeply nested text throws rather than exhausting the stack. A
    // pair of parentheses passes both choice() and negation() and costs two levels: 49 pairs
    // around a name reach 100 and pass, while 50 throw.
    struct Deeper
    {
        explicit Deeper(Parser& parser) : parser(parser)
        {
            if (++parser.depth > 100)
                parser.fail("nested too deeply");
        }
        ~Deeper() { --parser.depth; }
        Parser& parser;
    };

    ExpressionPtr choice()
    {
        const Deeper deeper(*this);
        ExpressionPtr result = either();
        if (take("?")) {
            ExpressionPtr yes = choice();
            expect(":");
            result = std::make_unique<Choice>(std::move(result), std::move(yes), choice());
        }
        return result;
    }

    // Builds `a or b` as `a ? true : b`, and both() builds `a and b` as `a ? b : false`, with b
    // made a boolean. Since the operands here come from both(), `and` binds tighter than `or`.
    ExpressionPtr either()
    {
        ExpressionPtr result = both();
        while (takeWord("or"))
            result = std::make_unique<Choice>(std::move(result), constant(true), std::make_unique<Truth>(both()));
        return result;
    }

    ExpressionPtr both()
    {
        ExpressionPtr result = negation();
        while (takeWord("and"))
            result = std::make_unique<Choice>(std::move(result), std::make_unique<Truth>(negation()), constant(false));
        return result;
    }

    // Stands above the comparisons, so `not a == b` means `not (a == b)`. It calls itself for `not
    // not a`, hence the guard of its own.
    ExpressionPtr negation()
    {
        const Deeper deeper(*this);
        if (takeWord("not"))
            return std::make_unique<Choice>(negation(), constant(false), constant(true));
        return binary(1);
    }

    // Each level collects operands from the next stronger one and joins them from the left. In 2 +
    // 3 * 4, level 2 gets 2, takes +, and gets 3 * 4 from level 3, which makes 14. In the same way
    // 10 - 4 - 3 becomes (10 - 4) - 3, that is 3.
    ExpressionPtr binary(int strength)
    {
        if (strength > 3)
            return unary();
        ExpressionPtr result = binary(strength + 1);
        while (const Operator* const sign = takeOperator(strength)) {
            auto both = std::make_unique<Binary>();
            both->sign = sign;
            both->a = std::move(result);
            both->b = binary(strength + 1);
            result = std::move(both);
        }
        return result;
    }

    // The minus covers the whole postfix: -a.b is -(a.b). Two signs in a row fail, though 2 - -3
    // works, as its first minus is taken as an operator.
    ExpressionPtr unary()
    {
        if (take("-"))
            return std::make_unique<Negative>(postfix());
        return postfix();
    }

    ExpressionPtr postfix()
    {
        ExpressionPtr result = primary();
        while (true) {
            if (take(".")) {
                std::string name(word());
                // The left side is asked first and may supply a node of its own for the name. Only
                // if it returns null do calls and plain members get their turn.
                if (ExpressionPtr member = result->member(name))
                    result = std::move(member);
                else if (take("(")) {
                    auto call = std::make_unique<Operate>();
                    call->whole = std::move(result);
                    call->name = std::move(name);
                    call->arguments = arguments();
                    result = std::move(call);
                } else {
                    if (const Class* const type = result->knownClass(); type && !type->field(name))
                        fail(type->name + " has no " + name);
                    result = std::make_unique<Member>(std::move(result), std::move(name));
                }
            } else if (take("[")) {
                ExpressionPtr place = choice();
                expect("]");
                // A fixed text in brackets is known now, so the left side is asked as it is after
                // a dot. A computed place, or a name it doesn't answer, is looked up at each read.
                const auto* const constant = dynamic_cast<const Constant*>(place.get());
                const auto* const name = constant ? constant->value.as<std::string>() : nullptr;
                ExpressionPtr member = name ? result->member(*name) : nullptr;
                result = member ? std::move(member) : std::make_unique<Element>(std::move(result), std::move(place));
            } else
                return result;
        }
    }

    ExpressionPtr primary()
    {
        skipSpace();
        if (take("(")) {
            ExpressionPtr result = choice();
            expect(")");
            return result;
        }
        if (take("'")) {
            const auto end = rest.find('\'');
            if (end == rest.npos)
                fail("a text has no end");
            const std::string text(rest.substr(0, end));
            rest.remove_prefix(end + 1);
            return constant(text);
        }
        if (!rest.empty() && rest[0] >= '0' && rest[0] <= '9')
            return numeral();

        // The fixed words and the calls are settled before `find` is asked, so they can't be used
        // as names of things.
        const std::string_view name = word();
        if (name == "true" || name == "false")
            return constant(name == "true");
        if (name == "none")
            return constant({});
        if (take("("))
            return function(name);
        ExpressionPtr named = find(name);
        if (!named)
            fail("nothing is called " + std::string(name));
        return named;
    }

    ExpressionPtr numeral()
    {
        double value = 0;
        // The decimal point is a dot in any locale. Only plain digits can make an integer: 2 is
        // one, while 2.0 and 1e3 are reals.
        const auto end = std::from_chars(rest.data(), rest.data() + rest.size(), value).ptr;
        const std::string_view digits = rest.substr(0, std::size_t(end - rest.data()));
        rest.remove_prefix(digits.size());
        return constant(number(value, digits.find_first_not_of("0123456789") == digits.npos));
    }

    ExpressionPtr function(std::string_view name)
    {
        auto call = std::make_unique<FunctionCall>();
        call->arguments = arguments();
        for (const Function& function : functions)
            if (name == function.name && call->arguments.size() == function.arguments) {
                call->function = &function;
                return call;
            }
        fail("there is no " + std::string(name) + " with " + std::to_string(call->arguments.size()) + " arguments");
    }

    std::vector<ExpressionPtr> arguments()
    {
        std::vector<ExpressionPtr> result;
        if (take(")"))
            return result;
        do
            result.push_back(choice());
        while (take(","));
        expect(")");
        return result;
    }

    static ExpressionPtr constant(Value value) { return std::make_unique<Constant>(std::move(value)); }

    void skipSpace() { rest.remove_prefix(std::min(rest.find_first_not_of(" \t\n"), rest.size())); }

    bool take(std::string_view sign)
    {
        skipSpace();
        if (!rest.starts_with(sign) || (sign == "=" && rest.starts_with("==")))
            return false;
        rest.remove_prefix(sign.size());
        return true;
    }
    void expect(std::string_view sign)
    {
        if (!take(sign))
            fail("expected \"" + std::string(sign) + '"');
    }
    const Operator* takeOperator(int strength)
    {
        // The order of the table matters here: with < before <=, `a <= b` would lose its < and
        // then fail at the =.
        for (const Operator& each : operators)
            if (each.strength == strength && take(each.sign))
                return &each;
        return nullptr;
    }

    std::string_view peekWord()
    {
        skipSpace();
        std::size_t length = 0;
        while (length < rest.size() && (std::isalnum(static_cast<unsigned char>(rest[length])) || rest[length] == '_'))
            ++length;
        return rest.substr(0, length);
    }
    std::string_view word()
    {
        const std::string_view word = peekWord();
        if (word.empty())
            fail("expected a name");
        rest.remove_prefix(word.size());
        return word;
    }
    // Compares the whole word, so a name such as `order` isn't read as `or`.
    bool takeWord(std::string_view wanted)
    {
        if (peekWord() != wanted)
            return false;
        rest.remove_prefix(wanted.size());
        return true;
    }

    [[noreturn]] void fail(const std::string& what) const
    {
        throw std::invalid_argument(what + " in \"" + std::string(all) + '"');
    }

    const std::string_view all;
    std::string_view rest;
    const FindName& find;
    int depth = 0;
};

} // namespace

ExpressionPtr parseExpression(std::string_view text, const FindName& find)
{
    return Parser(text, find).expression();
}

ExpressionPtr parseInstruction(std::string_view text, const FindName& find)
{
    return Parser(text, find).instruction();
}

// --------------------------------------------------------------------------------------------------------- content

namespace {

// Joins its parts at each read: texts go in as they are, other values as JSON.
struct Text : Expression
{
    Value read(Flow& flow) const override
    {
        std::string text;
        for (const ExpressionPtr& part : parts) {
            const Value value = part->read(flow);
            const auto* const plain = value.as<std::string>();
            text += plain ? *plain : toJson(value);
        }
        return text;
    }
    std::vector<ExpressionPtr> parts;
};

struct List : Expression
{
    Value read(Flow& flow) const override
    {
        Value::List list;
        for (const ExpressionPtr& element : elements)
            list.push_back(element->read(flow));
        return list;
    }
    std::vector<ExpressionPtr> elements;
};

struct Map : Expression
{
    Value read(Flow& flow) const override
    {
        Value::Map map;
        for (const auto& [name, element] : elements)
            map.emplace_back(name, element->read(flow));
        return map;
    }
    std::vector<std::pair<std::string, ExpressionPtr>> elements;
};

// `at` is the opening brace. A closing brace inside quotes doesn't count, so {a ? '}' : b} ends at
// the last one. Further opening braces aren't counted, so pairs don't nest.
std::size_t endOfBraces(std::string_view text, std::size_t at)
{
    for (bool isQuoted = false; at < text.size(); ++at)
        if (text[at] == '\'')
            isQuoted = !isQuoted;
        else if (text[at] == '}' && !isQuoted)
            return at;
    throw std::invalid_argument("a brace has no end in \"" + std::string(text) + '"');
}

ExpressionPtr parseText(std::string_view text, const FindName& find)
{
    auto whole = std::make_unique<Text>();
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t open = std::min(text.find('{', at), text.size());
        // Empty pieces are left out; otherwise "{a}" would have two parts and always turn into a
        // text.
        if (open > at)
            whole->parts.push_back(std::make_unique<Constant>(text.substr(at, open - at)));
        if (open == text.size())
            break;
        const std::size_t close = endOfBraces(text, open);
        // "HP {x}/10" ends up as three parts: the text up to the brace, the expression x, and
        // "/10".
        whole->parts.push_back(parseExpression(text.substr(open + 1, close - open - 1), find));
        at = close + 1;
    }
    if (whole->parts.size() == 1) // then it need not be a text
        return std::move(whole->parts[0]);
    return whole;
}

bool isConstant(const ExpressionPtr& expression)
{
    return dynamic_cast<const Constant*>(expression.get());
}

} // namespace

ExpressionPtr parseContent(const Value& content, const FindName& find, const ParseOther& other)
{
    // The caller is asked first, also for the elements of lists and maps that the recursion below
    // reaches. Null leaves the content to the code here.
    if (ExpressionPtr parsed = other(content))
        return parsed;
    // A text without an opening brace isn't parsed and stays as it is.
    if (const auto* const text = content.as<std::string>(); text && text->find('{') != text->npos)
        return parseText(*text, find);
    if (const auto* const list = content.as<Value::List>()) {
        auto result = std::make_unique<List>();
        for (const Value& element : *list)
            result->elements.push_back(parseContent(element, find, other));
        if (!std::all_of(result->elements.begin(), result->elements.end(), isConstant))
            return result;
    } else if (const auto* const map = content.as<Value::Map>()) {
        auto result = std::make_unique<Map>();
        for (const auto& [name, element] : *map)
            result->elements.emplace_back(name, parseContent(element, find, other));
        if (!std::all_of(result->elements.begin(), result->elements.end(),
                         [](auto& each) { return isConstant(each.second); }))
            return result;
    }
    return std::make_unique<Constant>(content);
}

} // namespace engine
