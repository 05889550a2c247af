/*
 * Reads a value as the kind a caller expects, finds the object behind it, and turns JSON text into
 * values and back. parseJson owns a line count that LineCounter advances while the library pulls
 * characters and that Builder reads to mark values and errors. Builder keeps a stack of open lists
 * and objects: a finished value goes into the innermost one, and the outermost becomes the result.
 * toJson goes the other way through a library tree, and the checked reads use it to quote what
 * they found.
 */
#include "engine/core/value.h"

#include "engine/core/types.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace engine {

namespace {

// Turns the pointer from as() into a reference into the value itself, so the result lasts until
// that value changes or dies.
template <class T>
const T& expected(const T* found, const char* what, const Value& value)
{
    if (!found)
        throw std::invalid_argument(std::string("expected ") + what + ", found " + toJson(value).substr(0, 80));
    return *found;
}

} // namespace

bool Value::boolean() const
{
    return expected(as<bool>(), "true or false", *this);
}
std::int64_t Value::integer() const
{
    return expected(as<std::int64_t>(), "a whole number", *this);
}
const std::string& Value::text() const
{
    return expected(as<std::string>(), "a text", *this);
}
const Value::List& Value::list() const
{
    return expected(as<List>(), "a list", *this);
}
const Value::Map& Value::map() const
{
    return expected(as<Map>(), "an object", *this);
}

double Value::real() const
{
    // Whole numbers are tried first: 3 gives 3.0 here, while integer() throws for 3.0.
    const auto* whole = as<std::int64_t>();
    return whole ? double(*whole) : expected(as<double>(), "a number", *this);
}

const Value* Value::find(std::string_view key) const
{
    // The first match wins if a map built in code holds a name twice.
    if (const Map* map = as<Map>())
        for (const auto& [name, value] : *map)
            if (name == key)
                return &value;
    return nullptr;
}

Value Value::of(const Owner& object)
{
    // The cast yields the start of the complete object, which has to match the class taken from
    // typeid: object() counts its offsets from there.
    return Reference{const_cast<void*>(dynamic_cast<const void*>(&object)), idOfClass(typeid(object)), object.life()};
}

void* Value::object(TypeId wanted) const
{
    void* object = nullptr;
    TypeId type = nullptr;
    // A reference whose object is gone leaves both null and so ends as none.
    if (const Reference* held = as<Reference>(); held && held->life)
        object = held->object, type = held->type;
    else if (const Shared* held = as<Shared>())
        object = held->object.get(), type = held->type;
    // An exact match works even for a type never described. Otherwise a base at offset 16, say,
    // gives the address 16 bytes further on.
    if (!object || type == wanted)
        return object;
    const Class* const known = knownClass(type);
    const SeenAs* const view = known ? known->view(wanted) : nullptr;
    return view ? static_cast<char*>(object) + view->offset : nullptr;
}

void describe(Value&, Description&)
{
}

// --------------------------------------------------------------------------------------------------------- JSON

namespace {

/// Hands out characters and knows the line of the last token. The parser reads one character past a number, so a line
/// counts only when the first character after its end is read.
struct LineCounter
{
    using difference_type = std::ptrdiff_t;
    using value_type = char;
    using pointer = const char*;
    using reference = const char&;
    using iterator_category = std::input_iterator_tag;

    const char* at;
    // A pointer, so that copies of the iterator advance one and the same count.
    std::uint32_t* line;

    reference operator*() const { return *at; }
    LineCounter& operator++()
    {
        if (at[0] == '\n')
            ++*line;
        ++at;
        return *this;
    }
    bool operator==(const LineCounter& other) const { return at == other.at; }
    bool operator!=(const LineCounter& other) const { return at != other.at; }
};

class Builder : public nlohmann::json_sax<nlohmann::json>
{
public:
    Builder(const std::string& file, const std::uint32_t& line) : file(file), line(line) {}

    bool null() override { return add({}); }
    bool boolean(bool value) override { return add(value); }
    bool number_integer(std::int64_t value) override { return add(value); }
    bool number_unsigned(std::uint64_t value) override
    {
        // The library sends whole numbers without a minus sign here. 9223372036854775807 still
        // fits and stays whole; one more becomes a double.
        return value <= std::uint64_t(INT64_MAX) ? add(std::int64_t(value)) : add(double(value));
    }
    bool number_float(double value, const std::string&) override { return add(value); }
    bool string(std::string& value) override { return add(std::move(value)); }
    bool binary(binary_t&) override { return false; }

    bool start_object(std::size_t) override { return open(Value::Map()); }
    bool start_array(std::size_t) override { return open(Value::List()); }
    bool end_object() override { return close(); }
    bool end_array() override { return close(); }
    bool key(std::string& name) override
    {
        // The value of the previous key is already in the map by now, so this check sees all
        // earlier entries.
        if (unfinished.back().value.find(name))
            fail("\"" + name + "\" stands there twice");
        unfinished.back().key = std::move(name);
        return true;
    }

    bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception& error) override
    {
        // Cuts the library's own prefix and position up to the first colon and space, as fail()
        // puts file and line in front. Messages without that prefix stay whole.
        std::string what = error.what();
        if (const auto start = what.find("parse error at"); start != what.npos)
            if (const auto text = what.find(": ", start); text != what.npos)
                what.erase(0, text + 2);
        fail(what);
    }

    Value result;

private:
    struct Level
    {
        Value value;
        std::string key;
    };

    bool add(Value value)
    {
        if (!value.line)
            value.line = line;
        if (unfinished.empty())
            result = std::move(value);
        else if (auto* list = const_cast<Value::List*>(unfinished.back().value.as<Value::List>()))
            list->push_back(std::move(value));
        else
            const_cast<Value::Map*>(unfinished.back().value.as<Value::Map>())
                ->emplace_back(std::move(unfinished.back().key), std::move(value));
        return true;
    }
    bool open(Value value)
    {
        // The 101st open level is refused, which bounds the recursion of toLibrary() over parsed
        // values.
        if (unfinished.size() >= 100)
            fail("nested too deeply");
        value.line = line;
        unfinished.push_back({std::move(value), {}});
        return true;
    }
    bool close()
    {
        // Taken off the stack first, because add() looks at the top to find the parent.
        Value value = std::move(unfinished.back().value);
        unfinished.pop_back();
        return add(std::move(value));
    }
    [[noreturn]] void fail(const std::string& what) const
    {
        throw std::invalid_argument(file + ':' + std::to_string(line) + ": " + what);
    }

    const std::string& file;
    const std::uint32_t& line;
    std::vector<Level> unfinished;
};

nlohmann::ordered_json toLibrary(const Value& value)
{
    if (const auto* truth = value.as<bool>())
        return *truth;
    if (const auto* whole = value.as<std::int64_t>())
        return *whole;
    if (const auto* real = value.as<double>())
        return *real;
    if (const auto* text = value.as<std::string>())
        return *text;
    if (const auto* list = value.as<Value::List>()) {
        auto json = nlohmann::ordered_json::array();
        for (const Value& element : *list)
            json.push_back(toLibrary(element));
        return json;
    }
    if (const auto* map = value.as<Value::Map>()) {
        auto json = nlohmann::ordered_json::object();
        // If a key occurs twice, the later value replaces the earlier one in its place.
        for (const auto& [key, element] : *map)
            json[key] = toLibrary(element);
        return json;
    }
    return nullptr;
}

} // namespace

Value parseJson(std::string_view text, const std::string& file)
{
    std::uint32_t line = 1;
    Builder builder(file, line);
    // The two flags refuse text after the first value and skip comments. The returned bool can be
    // ignored because errors leave as exceptions from Builder.
    nlohmann::json::sax_parse(LineCounter{text.data(), &line}, LineCounter{text.data() + text.size(), &line}, &builder,
                              nlohmann::json::input_format_t::json, true, true);
    return std::move(builder.result);
}

std::string toJson(const Value& value, int indent)
{
    // Broken UTF-8 is replaced instead of throwing, so expected() can still quote such a text in
    // its own error.
    return toLibrary(value).dump(indent, ' ', false, nlohmann::json::error_handler_t::replace);
}

} // namespace engine
