/*
 * Moves data between described objects and values, guided by the Type and Class of what lies at an
 * address. Reading goes through a Reader, which descends into records, lists and maps and keeps
 * the place it has reached, so that an error can name it. Writing has two forms: writeValue gives
 * plain data, while liveValue keeps hold of objects and copies of records. Members and operations
 * build on both: setMember and callOperation read their input with readValue, and results come
 * back through liveValue.
 */
#include "engine/core/content.h"

#include <cmath>
#include <cstring>
#include <limits>
#include <stdexcept>

namespace engine {

namespace {

// Copies the low bytes into 64 zero bits, then moves the sign bit to the top and back to spread
// it. The byte 0xFF becomes 255, and 255 << 56 >> 56 is -1 if the type is signed.
std::int64_t readInteger(const Type& type, const void* at)
{
    std::int64_t value = 0; // the low bytes come first
    std::memcpy(&value, at, type.size);
    const int unused = 64 - 8 * int(type.size);
    return type.isSigned ? value << unused >> unused : value;
}

// Writes first and tells by reading back whether the number fitted, so a false leaves the cut
// number in place: 300 in one unsigned byte is stored as 44. The test for negative numbers is for
// unsigned types of eight bytes, where -1 reads back as -1.
bool writeInteger(const Type& type, void* at, std::int64_t value)
{
    std::memcpy(at, &value, type.size);
    return readInteger(type, at) == value && (type.isSigned || value >= 0);
}

class Reader
{
public:
    // File, refer and check are held by reference, and the default check is a temporary, so a
    // Reader has to be used up in the expression that makes it, as readFields and readValue do.
    Reader(const std::string& file, std::string place, const Refer& refer, const Check& check = {})
        : file(file), place(std::move(place)), refer(refer), check(check)
    {
    }

    void record(const Class& type, void* object, const Value& value)
    {
        const auto* map = value.as<Value::Map>();
        if (!map)
            fail(value, "expected " + formOf(type) + ", found " + toJson(value).substr(0, 80));
        const Step deeper(*this, "");
        for (const auto& [name, member] : *map) {
            // The step comes before the lookup so that the error for an unknown field names that
            // field.
            const Step step(*this, '.' + name);
            const Field* field = type.field(name);
            // A computed field is refused like an unknown one.
            if (!field || field->compute)
                fail(member, type.name + " has no such field");
            read(*field->type, static_cast<char*>(object) + field->offset, member);
        }
    }

    void read(const Type& type, void* at, const Value& value)
    {
        // Stays outside the try: errors from here already carry file and place, and catching them
        // would add both again. As parts are read through read() too, they are checked before the
        // whole that holds them.
        take(type, at, value);
        if (!check)
            return;
        try {
            check(type, at);
        } catch (const std::invalid_argument& error) {
            fail(value, error.what());
        }
    }

private:
    // The order of the tests matters. A type that is itself a Value keeps what it gets, whatever
    // that is. A text goes to the short form if the type has one, while a map or list for the same
    // type goes on to its kind. Objects held by the value are sorted out before the switch, which
    // knows only written data.
    void take(const Type& type, void* at, const Value& value)
    {
        if (type.isValue) {
            *static_cast<Value*>(at) = value;
            return;
        }
        if (type.fromText && value.as<std::string>()) {
            readShort(type, at, value);
            return;
        }
        if (value.as<Value::Reference>() || value.as<Value::Shared>()) {
            takeObject(type, at, value);
            return;
        }
        switch (type.kind) {
        case Kind::Boolean:
            *static_cast<bool*>(at) = *expect<bool>(value, "true or false");
            break;
        case Kind::Integer:
            if (!writeInteger(type, at, *expect<std::int64_t>(value, "a whole number")))
                fail(value, "expected a number in range, found " + toJson(value));
            break;
        case Kind::Real:
            readReal(type, at, value);
            break;
        case Kind::Text:
            *static_cast<std::string*>(at) = *expect<std::string>(value, "a text");
            break;
        case Kind::Enumeration:
            expect<std::string>(value, "a name");
            try {
                // The error of valueOf does not know the place, so it is told again through fail.
                writeInteger(type, at, type.enumeration().valueOf(value.text()));
            } catch (const std::invalid_argument& error) {
                fail(value, error.what());
            }
            break;
        case Kind::Record:
            if (const auto* list = value.as<Value::List>())
                readInOrder(type.record(), at, value, *list);
            else
                record(type.record(), at, value);
            break;
        case Kind::Reference:
            // None empties the reference without asking refer. Anything else is a name that refer
            // has to resolve; without a refer no name can be read.
            if (type.ref && value.isNone())
                type.ref(at).point(nullptr, {});
            else if (type.pointAt && value.isNone())
                type.pointAt(at, value);
            else if (!refer || !refer(value, type.target(), at))
                fail(value, "no " + type.target()->text + " is called " + toJson(value));
            break;
        case Kind::List: {
            const auto& list = *expect<Value::List>(value, "a list");
            type.replace(at, list.size(), [&](std::size_t i, void*, void* element) {
                const Step step(*this, '[' + std::to_string(i) + ']');
                read(*type.element, element, list[i]);
            });
            break;
        }
        case Kind::Map: {
            const auto& map = *expect<Value::Map>(value, "an object");
            type.replace(at, map.size(), [&](std::size_t i, void* key, void* element) {
                const Step step(*this, '.' + map[i].first);
                Value name(map[i].first);
                // The key has no line of its own, so errors about it borrow the line of its value.
                name.line = map[i].second.line;
                // Names in a map are texts, which the integer case does not accept: "12" has to
                // become 12 before it is read as a key.
                if (type.key->kind == Kind::Integer)
                    name = std::strtoll(map[i].first.c_str(), nullptr, 10);
                read(*type.key, key, name);
                read(*type.element, element, map[i].second);
            });
            break;
        }
        case Kind::Observable:
            // Read as the value inside it, with no step of its own, so places do not show that it
            // is observable.
            type.replace(at, 1, [&](std::size_t, void*, void* element) { read(*type.element, element, value); });
            break;
        }
    }

    // One step of the way to the value at hand.
    struct Step
    {
        // Lengthens the place for as long as the step lives and bounds the recursion: the step
        // that would be the 101st open one throws. A record in a record, written as maps, costs
        // two, one for the map and one for the field.
        Step(Reader& reader, const std::string& name) : reader(reader), length(reader.place.size())
        {
            reader.place += name;
            if (++reader.depth > 100)
                throw std::invalid_argument(reader.file + ": " + reader.place + ": nested too deeply");
        }
        ~Step()
        {
            // Cutting back to the old length works because steps end in the reverse order of their
            // making, as scopes do.
            reader.place.resize(length);
            --reader.depth;
        }
        Reader& reader;
        std::size_t length;
    };

    void takeObject(const Type& type, void* at, const Value& value)
    {
        // The class that the object must have: a record's own or a reference's target. Other kinds
        // have none, so object stays null and they depend on pointAt.
        const TypeId wanted = type.kind == Kind::Record      ? type.record().id
                              : type.kind == Kind::Reference ? type.target()
                                                             : nullptr;
        void* const object = wanted ? value.object(wanted) : nullptr;
        const auto* const held = value.as<Value::Reference>();
        // A reference without life is passed on as it is, while a living one of the wrong class
        // goes on to the next tests.
        if (type.ref && held && (object || !held->life))
            type.ref(at).point(object, held->life);
        else if (type.pointAt ? !type.pointAt(at, value) : !object || !type.assign)
            fail(value, "expected " + (wanted ? wanted->text : "a simple value") + ", found another object");
        else if (!type.pointAt)
            type.assign(at, object);
    }

    void readReal(const Type& type, void* at, const Value& value)
    {
        // A whole number is welcome too, so 1 does for 1.0.
        const auto* whole = value.as<std::int64_t>();
        const double real = whole ? double(*whole) : *expect<double>(value, "a number");
        if (type.size == sizeof(double)) {
            *static_cast<double*>(at) = real;
            return;
        }
        // Tested before narrowing, since 1e39 has no finite float. A double takes the number as it
        // is.
        if (std::abs(real) > std::numeric_limits<float>::max())
            fail(value, "expected a number in range, found " + toJson(value));
        *static_cast<float*>(at) = float(real);
    }

    void readInOrder(const Class& type, void* object, const Value& value, const Value::List& list)
    {
        // A shorter list is fine: [1, 2] for three fields sets the first two and leaves the third
        // alone.
        if (list.size() > type.fields.size())
            fail(value, type.name + " has only " + std::to_string(type.fields.size()) + " fields");
        for (std::size_t i = 0; i < list.size(); ++i) {
            const Step step(*this, '.' + std::string(type.fields[i].name));
            read(*type.fields[i].type, static_cast<char*>(object) + type.fields[i].offset, list[i]);
        }
    }

    void readShort(const Type& type, void* at, const Value& value)
    {
        try {
            type.fromText(at, value.text());
        } catch (const std::invalid_argument& error) {
            fail(value, error.what());
        }
    }

    /// "[x, y]", as small ones are mostly written.
    static std::string formOf(const Class& type)
    {
        // Error texts spell out the fields of a class with one to four of them; beyond that the
        // list would be too long to help.
        if (type.fields.empty() || type.fields.size() > 4)
            return "an object";
        std::string form;
        for (const Field& field : type.fields)
            form.append(form.empty() ? "[" : ", ").append(field.name);
        return form + ']';
    }

    // Never returns null, because fail throws; that is why the callers dereference the result at
    // once. The found value is cut to 80 letters to keep the message short.
    template <class T>
    const T* expect(const Value& value, const char* expected) const
    {
        const T* found = value.as<T>();
        if (!found)
            fail(value, std::string("expected ") + expected + ", found " + toJson(value).substr(0, 80));
        return found;
    }

    [[noreturn]] void fail(const Value& value, const std::string& what) const
    {
        // The line is told only along with a file: "house.json:12: place: what", or just "place:
        // what" if the file is empty.
        const std::string line = value.line ? ':' + std::to_string(value.line) : "";
        throw std::invalid_argument((file.empty() ? "" : file + line + ": ") + place + ": " + what);
    }

    const std::string& file;
    std::string place;
    const Refer& refer;
    const Check& check;
    int depth = 0;
};

template <class Entry>
const Entry& existing(const Entry* entry, const Class& type, std::string_view name)
{
    if (!entry)
        throw std::invalid_argument(type.name + " has no " + std::string(name));
    return *entry;
}

} // namespace

void readFields(Described object, const Value& fields, const std::string& file, const std::string& place,
                const Refer& refer, const Check& check)
{
    // Starts at record and not at read, so check sees each field but not the object as a whole.
    Reader(file, place, refer, check).record(object.type, object.at(0), fields);
}

void readValue(const Type& type, void* to, const Value& value, const std::string& file, const std::string& place,
               const Refer& refer)
{
    Reader(file, place, refer).read(type, to, value);
}

// The counterpart of Reader::take, with the same precedence: a Value is copied, then a text form
// wins over the kind, so what has one is written short even if it is a record.
Value writeValue(const Type& type, const void* at)
{
    if (type.isValue)
        return *static_cast<const Value*>(at);
    if (type.toText)
        return type.toText(at);
    switch (type.kind) {
    case Kind::Boolean:
        return *static_cast<const bool*>(at);
    case Kind::Integer:
        return readInteger(type, at);
    case Kind::Real:
        return type.size == sizeof(float) ? double(*static_cast<const float*>(at)) : *static_cast<const double*>(at);
    case Kind::Text:
        return *static_cast<const std::string*>(at);
    case Kind::Enumeration:
        return type.enumeration().textOf(readInteger(type, at));
    case Kind::Record:
        return writeFields({at, type.record()}, FieldKind::Authored | FieldKind::Saved | FieldKind::Runtime);
    case Kind::Reference:
        return {}; // only its owner knows a name for it
    case Kind::List: {
        Value::List list;
        type.each(at, [&](const void*, const void* element) { list.push_back(writeValue(*type.element, element)); });
        return list;
    }
    case Kind::Map: {
        Value::Map map;
        type.each(at, [&](const void* key, const void* element) {
            const Value name = writeValue(*type.key, key);
            // Names in a map have to be texts. A key written as text is used as it is, others as
            // their JSON: 12 becomes "12", which the reader turns back into a number.
            map.emplace_back(name.as<std::string>() ? name.text() : toJson(name), writeValue(*type.element, element));
        });
        return map;
    }
    case Kind::Observable: {
        Value value;
        type.each(at, [&](const void*, const void* element) { value = writeValue(*type.element, element); });
        return value;
    }
    }
    return {};
}

// References become the object they point to, or none if it is gone. A record is copied, so
// changing the result does not change the original; one with a text form is written as that text.
// Lists and observables are followed inwards, while maps and simple values come out as writeValue
// gives them.
Value liveValue(const Type& type, const void* at)
{
    Value value;
    if (type.ref) {
        if (const Owner* const object = type.ref(const_cast<void*>(at)).owner())
            value = Value::of(*object);
    } else if (type.lookAt)
        type.lookAt(at, value);
    else if (type.kind == Kind::Record && !type.toText && !type.isValue && type.record().copy)
        value = Value::Shared{type.record().copy(at), type.record().id};
    else if (type.kind == Kind::List) {
        Value::List list;
        type.each(at, [&](const void*, const void* element) { list.push_back(liveValue(*type.element, element)); });
        value = std::move(list);
    } else if (type.kind == Kind::Observable)
        type.each(at, [&](const void*, const void* element) { value = liveValue(*type.element, element); });
    else
        value = writeValue(type, at);
    return value;
}

Described objectIn(const Value& value)
{
    // A reference that has lost its object fails this test and falls through to the throw, which
    // tells it from a value that never held one.
    if (const auto* held = value.as<Value::Reference>(); held && held->life)
        return {held->object, classOf(held->type)};
    if (const auto* held = value.as<Value::Shared>())
        return {held->object.get(), classOf(held->type)};
    throw std::invalid_argument(value.as<Value::Reference>()
                                    ? "the object is gone"
                                    : "expected an object, found " + toJson(value).substr(0, 80));
}

Value writeFields(ConstDescribed object, FieldKind kinds)
{
    Value::Map map;
    // The kinds are a mask, and a field is written if it shares a bit with it. The address from
    // look is used within the callback only.
    for (const Field& field : object.type.fields)
        if (field.kind & kinds)
            field.look(object.start,
                       [&](const void* at) { map.emplace_back(std::string(field.name), writeValue(*field.type, at)); });
    return map;
}

Value getMember(ConstDescribed object, std::string_view name)
{
    const Field& field = existing(object.type.field(name), object.type, name);
    Value value;
    field.look(object.start, [&](const void* at) { value = writeValue(*field.type, at); });
    return value;
}

Value liveMember(ConstDescribed object, std::string_view name)
{
    const Field& field = existing(object.type.field(name), object.type, name);
    Value value;
    field.look(object.start, [&](const void* at) { value = liveValue(*field.type, at); });
    return value;
}

void setMember(Described object, std::string_view name, const Value& value)
{
    // The setter comes first, so even a computed field can be set if it has one. The span hands
    // over exactly one argument, even none, which the other callOperation might leave out.
    if (const Operation* const setter = object.type.setter(name)) {
        callOperation(object, setter->name, std::span(&value, 1));
        return;
    }
    const Field& field = existing(object.type.field(name), object.type, name);
    if (field.compute)
        throw std::invalid_argument(object.type.name + '.' + std::string(name) + " can only be read");
    // No refer is given, so a reference takes an object or none here but not a name.
    readValue(*field.type, object.at(field.offset), value, "", object.type.name + '.' + std::string(name));
}

void callOperation(Described object, std::string_view name, const Value& argument)
{
    const auto takes = [&](std::size_t count) {
        return std::ranges::any_of(object.type.operations, [&](const Operation& operation) {
            return operation.name == name && operation.arguments.size() == count;
        });
    };
    // The count is 0 or 1. Without an argument it is 0 if some operation of this name takes none,
    // otherwise 1, and none itself is passed. With an argument it is 1 if one takes it, otherwise
    // 0, and the argument is dropped.
    callOperation(object, name, std::span(&argument, argument.isNone() ? !takes(0) : takes(1)));
}

// Tries the operations of this name and count in their order and runs the first whose arguments
// can all be read. If none fits, the first reading error is told, since it says more than a wrong
// count would.
Value callOperation(Described object, std::string_view name, std::span<const Value> arguments)
{
    const Operation& first = existing(object.type.operation(name), object.type, name);
    const auto place = [&] { return object.type.name + '.' + std::string(name); };
    std::exception_ptr misfit;
    for (const Operation& operation : object.type.operations) {
        if (operation.name != name || operation.arguments.size() != arguments.size())
            continue;
        Value result;
        std::size_t taken = 0;
        try {
            operation.call(
                object.at(operation.offset),
                [&](std::size_t i, void* argument) {
                    readValue(*operation.arguments[i], argument, arguments[i], "", place());
                    ++taken;
                },
                [&](const void* answer) { result = liveValue(*operation.result, answer); });
            return result;
        } catch (const std::invalid_argument&) {
            // Once all arguments are read, the error comes from the operation itself and must get
            // out: trying the next one could do the work twice. Before that it only means that
            // this one does not fit.
            if (taken == arguments.size())
                throw;
            if (!misfit)
                misfit = std::current_exception();
        }
    }
    if (misfit)
        std::rethrow_exception(misfit);
    // Reached if no operation of this name has this count; the number told is that of the first
    // one.
    throw std::invalid_argument(place() + " takes " + std::to_string(first.arguments.size()) + " arguments, not " +
                                std::to_string(arguments.size()));
}

} // namespace engine
