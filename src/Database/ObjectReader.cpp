/*
 * Turns stored bytes back into models, one described object or a loose Value. A Reader walks
 * through the bytes: an entry's code tells what follows, the descriptions from StoredTypes tell
 * where it belongs, and values are written straight into their targets. What no longer fits its
 * field is skipped and logged, while bytes that break the format throw. Objects are numbered in
 * the order they appear and later entries refer back to them by number, so each method has to
 * consume its entry completely, even when it refuses it.
 */
#include "Database/ObjectStream.h"
#include "Database/StoredTypes.h"

#include "engine/core/dates.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"

#include <cmath>
#include <cstring>
#include <istream>
#include <iterator>
#include <limits>
#include <set>
#include <stdexcept>

namespace nightlatch {

namespace {

// Good for one read only: ids, type names and depth carry on from the last entry, and a throw
// leaves them as they are. In value(), content() and their helpers the parameter at is the target
// in memory and hides the member at, which is the read position.
class Reader
{
public:
    Reader(std::span<const std::uint8_t> bytes, FieldKind kinds)
        : at(bytes.data()), end(at + bytes.size()), kinds(kinds)
    {
    }

    // Writes into the object in place, so it can be partly filled when this throws. The stored
    // type name is taken to keep the list of type names in step, but is not compared with the
    // given type.
    void object(const Class& type, void* object)
    {
        if (takeEntry().code != entry::ReferenceNode)
            fail();
        takeType();
        takeId();
        fields(types.of(type).fields, object, type.name);
        expectEnd();
    }

    // The models stand in one array inside an outer node. That node has an id of its own, which
    // must be taken because the ids of the models follow it.
    std::vector<ModelPtr<Model>> models()
    {
        if (takeEntry().code != entry::ReferenceNode)
            fail();
        takeType();
        takeId();
        expect(entry::StartOfArray);
        const std::size_t count = takeCount(1);
        std::vector<ModelPtr<Model>> models;
        for (std::size_t i = 0; i < count; ++i)
            if (const ModelPtr<Model> model = takeModel())
                models.push_back(model);
        expect(entry::EndOfArray);
        expect(entry::EndOfNode);
        expectEnd();
        return models;
    }

    Value any()
    {
        Value value = anything(takeEntry());
        expectEnd();
        return value;
    }

private:
    struct Entry
    {
        std::uint8_t code; // of the named one
        std::string_view name;
    };

    // ------------------------------------------------------------------------------------------------ objects

    ModelPtr<Model> takeModel()
    {
        const Entry start = takeEntry();
        if (start.code != entry::ReferenceNode)
            fail();
        const std::string_view typeName = takeType();
        const StoredClass* type = types.findModel(typeName);
        // Needed for an unknown class too: ids are counted by position, and a missed one would
        // make the next takeId() fail.
        takeId();
        if (!type) {
            report("There is no class " + plain(typeName) + " any more. Its models are left out.");
            // Objects inside the skipped node are remembered by skipOne(), so that a later model
            // which refers to one of them can still read it.
            skipNode();
            return nullptr;
        }
        const ModelPtr<Model> model = Model::Create(*type->type);
        // Field offsets count from the start of the complete object. The dynamic_cast to void*
        // gives that address, wherever the Model base lies in it.
        fields(type->fields, dynamic_cast<void*>(model.get()), type->type->name, model.get());
        return model;
    }

    /// Up to the end of the node.
    void fields(const std::vector<StoredField>& fields, void* object, std::string_view owner, Model* model = nullptr)
    {
        // Limits the nesting of models and records, as each level is a recursion. The 51st level
        // throws, so damaged bytes cannot exhaust the stack here.
        if (++depth > 50)
            fail();
        std::size_t next = 0; // the fields mostly come in the order in which they are described
        while (true) {
            const Entry entry = takeEntry();
            if (entry.code == entry::EndOfNode) {
                --depth;
                return;
            }
            const StoredField* field = nullptr;
            // Searches once around, starting behind the last match. With the fields a, b, c and b,
            // c stored, b is found at the second try and leaves next at 2, so c is found at once.
            // A complete miss brings next back to the same place in the circle.
            for (std::size_t i = 0; i < fields.size() && !field; ++i, ++next) {
                if (next >= fields.size())
                    next = 0;
                // Both names are in the spelled form, so comparing bytes is enough. A field whose
                // kind was not asked for counts as unknown, and its entry is skipped.
                if (fields[next].name == entry.name && fields[next].kind & kinds)
                    field = &fields[next];
            }
            if (field) {
                if (!value(entry, *field->type, static_cast<char*>(object) + field->offset))
                    report(std::string(owner) + '.' + plain(entry.name) + " does not take what was stored.");
            } else if (model && entry.code == entry::String && entry.name == idName)
                model->SetId(takeText());
            else {
                // Reported before the skip, but skipping is what keeps the reader in step, and it
                // also remembers shared objects that only this field held.
                report(std::string(owner) + " has no field " + plain(entry.name) + " any more.");
                skip(entry);
            }
        }
    }

    // ------------------------------------------------------------------------------------------------- values

    /// False when the entry held something else, which is skipped then.
    bool value(const Entry& entry, const StoredType& type, void* at)
    {
        switch (entry.code) {
        case entry::Null:
            return setNone(type, at);
        // Refers to an object stored earlier. If that one was only skipped so far, it is read now,
        // as the type of this field. Then the target joins it, provided it was read as exactly the
        // same StoredType, which is compared by address.
        case entry::InternalReference: {
            const auto id = take<std::uint32_t>();
            if (id >= shared.size())
                fail();
            if (shared[id].content && type.isObject())
                readSkipped(id, type, at);
            if (shared[id].type != &type)
                return false;
            type.type->join(at, shared[id].value);
            return true;
        }
        case entry::ReferenceNode: {
            takeType();
            const std::size_t id = takeId();
            if (!type.isObject()) {
                skipNode();
                return false;
            }
            const bool isGood = content(type, at);
            // Registered only after the content is complete. A reference from inside the object to
            // itself therefore finds no type yet and is refused.
            if (isGood && type.type->shared)
                shared[id] = {&type, type.type->shared(at), nullptr};
            return isGood;
        }
        case entry::StructNode:
            takeType();
            return structure(type, at);
        case entry::String:
            if (type.form != StoredType::Text)
                break;
            *static_cast<std::string*>(at) = takeText();
            return true;
        case entry::Boolean:
            if (type.form != StoredType::Boolean)
                break;
            *static_cast<bool*>(at) = take<std::uint8_t>() != 0;
            return true;
        default:
            if (entry.code >= entry::SByte && entry.code <= entry::Double)
                return number(entry.code, type, at);
        }
        skip(entry);
        return false;
    }

    /// The field that was stored with the value is gone, but another one shares it.
    void readSkipped(std::size_t id, const StoredType& type, void* target)
    {
        // The ids inside the content were counted when it was skipped. Going back to id + 1 lets
        // takeId() meet the same numbers again, and afterwards both position and count return to
        // where the reference stood.
        const auto [backTo, backToId] = std::pair(at, nextId);
        // Cleared before reading, so that a reference to the same id within the content does not
        // start reading it again without end.
        at = std::exchange(shared[id].content, nullptr);
        nextId = id + 1;
        if (content(type, target) && type.type->shared)
            shared[id] = {&type, type.type->shared(target), nullptr};
        at = backTo;
        nextId = backToId;
    }

    // A handle that can be shared becomes none, a text or a container becomes empty. Numbers,
    // records and dates have no such state: they keep their value and the result is false.
    bool setNone(const StoredType& type, void* at)
    {
        if (type.type->join)
            type.type->join(at, nullptr);
        else if (type.form == StoredType::Text)
            static_cast<std::string*>(at)->clear();
        else if (type.isObject())
            type.type->replace(at, 0, [](std::size_t, void*, void*) {});
        else
            return false;
        return true;
    }

    // Takes the number at its stored width first, so the entry is consumed whatever the target is.
    // Real targets accept whole numbers too, but whole targets refuse Float and Double. The target
    // is left alone when the result is false.
    bool number(std::uint8_t code, const StoredType& type, void* at)
    {
        std::int64_t whole = 0;
        double real = 0;
        bool isReal = false, isHuge = false;
        const auto set = [&](auto value) {
            whole = std::int64_t(value);
            real = double(value);
        };
        switch (code) {
        case entry::SByte:
            set(take<std::int8_t>());
            break;
        case entry::Byte:
            set(take<std::uint8_t>());
            break;
        case entry::Short:
            set(take<std::int16_t>());
            break;
        case entry::UShort:
            set(take<std::uint16_t>());
            break;
        case entry::Int:
            set(take<std::int32_t>());
            break;
        case entry::UInt:
            set(take<std::uint32_t>());
            break;
        case entry::Long:
            set(take<std::int64_t>());
            break;
        case entry::ULong:
            set(take<std::uint64_t>());
            // Values from 2^63 up turn negative in whole. The flag tells them from numbers that
            // really are negative.
            isHuge = whole < 0;
            break;
        case entry::Float:
            real = take<float>();
            isReal = true;
            break;
        default:
            real = take<double>();
            isReal = true;
        }
        const std::uint32_t size = type.type->size;
        if (type.form == StoredType::Real) {
            // Clamped because converting a double beyond the range of float is undefined: 1e300
            // becomes the largest float.
            if (size == sizeof(float))
                *static_cast<float*>(at) = float(std::clamp(real, -double(std::numeric_limits<float>::max()),
                                                            double(std::numeric_limits<float>::max())));
            else
                *static_cast<double*>(at) = real;
            return true;
        }
        if (isReal || (type.form != StoredType::Integer && type.form != StoredType::Enumeration))
            return false;
        if (type.form == StoredType::Enumeration && !isMember(type.type->enumeration(), whole))
            return false;
        // A huge value fits only an unsigned target of 8 bytes, and a negative one never fits
        // there. So 2^63 is refused for a signed 64-bit field and -1 for an unsigned one, which
        // the comparison of bytes below could not tell.
        if (type.form == StoredType::Integer && isHuge != (whole < 0 && !type.type->isSigned && size == 8))
            return false;
        // Cuts the number to the size of the target, widens it again and compares. 200 for a
        // signed byte comes back as 200 << 56 >> 56 = -56 and is refused; for an unsigned byte it
        // stays 200. Copying the first bytes gives the low ones only on little-endian machines.
        std::int64_t back = 0;
        std::memcpy(&back, &whole, size);
        const int unused = 64 - 8 * int(size);
        if ((type.type->isSigned ? back << unused >> unused : back) != whole)
            return false;
        std::memcpy(at, &whole, size);
        return true;
    }

    static bool isMember(const Enumeration& enumeration, std::int64_t value)
    {
        if (value == 0) // which each value starts with, named or not
            return true;
        std::int64_t known = 0;
        for (const Enumeration::Member& member : enumeration.members) {
            if (member.value == value)
                return true;
            known |= member.value;
        }
        // Flags may be combined from the bits of all members: with 1, 2 and 4, known is 7, so 5
        // passes and 8 does not.
        return enumeration.isFlags && (value & ~known) == 0;
    }

    bool structure(const StoredType& type, void* at)
    {
        if (type.form == StoredType::Record) {
            // The choice of kinds applies to the fields of the model or object itself. Inside a
            // record all its authored and saved fields are read, and the outer choice is put back
            // for the fields that follow.
            const FieldKind outer = std::exchange(kinds, FieldKind::Authored | FieldKind::Saved);
            fields(*type.fields, at, type.type->record().name);
            kinds = outer;
            return true;
        }
        // Dates and spans are a node with a single unnamed Long.
        const Entry entry = takeEntry();
        if (entry.code != entry::Long || !entry.name.empty() ||
            (type.form != StoredType::Date && type.form != StoredType::Span)) {
            // An end entry has already closed the node. Skipping further would eat into what
            // stands behind it.
            if (entry.code != entry::EndOfNode) {
                skip(entry);
                skipNode();
            }
            return false;
        }
        const auto stored = take<std::uint64_t>();
        expect(entry::EndOfNode);
        if (type.form == StoredType::Span) {
            static_cast<TimeSpan*>(at)->ticks = std::int64_t(stored);
            return true;
        }
        // The top two bits hold the kind, the other 62 the ticks: 0x4000000000000005 is kind 1
        // with 5 ticks. The value is taken unsigned so that the shift brings in zeros.
        const auto kind = DateKind(stored >> 62);
        const bool isLocal = kind == DateKind::Local; // stored as UTC
        const DateTime date{std::int64_t(stored & ~(std::uint64_t{3} << 62)), isLocal ? DateKind::Utc : kind};
        if (kind > DateKind::Local || date > DateTime::max)
            return false;
        *static_cast<DateTime*>(at) = isLocal ? date.toLocal() : date;
        return true;
    }

    // Reads without a described type. Nulls, structs, back references and other entries that have
    // no counterpart here are skipped and give an empty Value.
    Value anything(const Entry& entry)
    {
        switch (entry.code) {
        case entry::Boolean:
            return take<std::uint8_t>() != 0;
        case entry::String:
            return takeText();
        case entry::ReferenceNode:
            takeType();
            takeId();
            return collection();
        case entry::Float:
        case entry::Double: {
            double real = 0;
            number(entry.code, types.of(typeOf<double>), &real);
            return real;
        }
        default:
            if (entry.code < entry::SByte || entry.code > entry::ULong) {
                skip(entry);
                return {};
            }
            std::int64_t whole = 0;
            // A ULong from 2^63 up does not fit and is refused by number(), which leaves 0.
            number(entry.code, types.of(typeOf<std::int64_t>), &whole);
            return whole;
        }
    }

    /// A map if it has a comparer, else a list.
    Value collection()
    {
        if (++depth > 50)
            fail();
        bool isMap = false;
        Value::List list;
        Value::Map map;
        for (Entry entry = takeEntry(); entry.code != entry::EndOfNode; entry = takeEntry())
            if (entry.code == entry::StartOfArray) {
                // Elements go to the map or the list while they are read, so the comparer has to
                // come before the array to have an effect.
                for (std::size_t count = takeCount(sizeof(Value)); count > 0; --count)
                    if (isMap)
                        map.push_back(pair());
                    else
                        list.push_back(anything(takeEntry()));
                expect(entry::EndOfArray);
            } else {
                isMap |= entry.name == comparerName;
                skip(entry);
            }
        --depth;
        return isMap ? Value(std::move(map)) : Value(std::move(list));
    }

    // A key that is not a text leaves the first part empty. An entry that is not a text key sets
    // the second part, and the last such entry wins.
    std::pair<std::string, Value> pair()
    {
        if (takeEntry().code != entry::StructNode)
            fail();
        takeType();
        std::pair<std::string, Value> pair;
        for (Entry entry = takeEntry(); entry.code != entry::EndOfNode; entry = takeEntry())
            if (entry.name == keyName && entry.code == entry::String)
                pair.first = takeText();
            else
                pair.second = anything(entry);
        return pair;
    }

    /// Of an object other than a model, up to the end of its node.
    bool content(const StoredType& type, void* at)
    {
        // Stays false for a node without the entry that this form needs, so the caller reports it.
        // The loop still runs to the end of the node, skipping whatever it does not know.
        bool isGood = false;
        while (true) {
            const Entry entry = takeEntry();
            if (entry.code == entry::EndOfNode)
                return isGood;
            if (type.form == StoredType::Reference && entry.code == entry::String && entry.name == idName) {
                static_cast<IModelReference*>(at)->SetId(takeText());
                isGood = true;
            } else if (type.form == StoredType::Property && entry.name == valueName) {
                isGood = true;
                // The lambda's result replaces the true set above, so a property is good only if
                // its element took the value.
                type.type->replace(
                    at, 1, [&](std::size_t, void*, void* element) { isGood = value(entry, *type.element, element); });
            } else if (type.form == StoredType::ByteArray && entry.code == entry::PrimitiveArray) {
                const std::size_t length = take<std::uint32_t>();
                if (take<std::uint32_t>() != 1)
                    fail();
                const std::uint8_t* const bytes = takeBytes(length);
                static_cast<Bytes*>(at)->assign(bytes, bytes + length);
                isGood = true;
            } else if (type.form == StoredType::NumberArray && entry.code == entry::PrimitiveArray) {
                // Relies on the order of the forms in StoredType: List and those after it hold
                // elements. A new form has to be placed with that in mind.
                isGood = numbers(type, at);
            } else if (entry.code == entry::StartOfArray && type.form >= StoredType::List &&
                       type.form != StoredType::ByteArray) {
                array(type, at);
                isGood = true;
            } else
                skip(entry);
        }
    }

    bool numbers(const StoredType& type, void* at)
    {
        const std::size_t count = take<std::uint32_t>(), size = take<std::uint32_t>();
        // Taken before the size is compared, so that a refused array is consumed too. Both factors
        // have 32 bits, so the product fits a 64-bit size_t.
        const std::uint8_t* const bytes = takeBytes(count * size);
        if (size != type.element->type->size)
            return false;
        type.type->replace(at, count,
                           [&](std::size_t i, void*, void* number) { std::memcpy(number, bytes + i * size, size); });
        return true;
    }

    // An element that value() refuses still keeps its place, so the others do not move up. Such a
    // refusal is not reported, as the result is dropped here.
    void array(const StoredType& type, void* at)
    {
        const bool isMap = type.form == StoredType::Map;
        const std::size_t count = takeCount(type.element->type->size);
        type.type->replace(at, count, [&](std::size_t, void* key, void* element) {
            if (!isMap) {
                value(takeEntry(), *type.element, element);
                return;
            }
            if (takeEntry().code != entry::StructNode)
                fail();
            takeType();
            for (Entry entry = takeEntry(); entry.code != entry::EndOfNode; entry = takeEntry()) {
                if (entry.name == keyName)
                    value(entry, *type.key, key);
                else if (entry.name == mappedName)
                    value(entry, *type.element, element);
                else
                    skip(entry);
            }
        });
        expect(entry::EndOfArray);
    }

    // ------------------------------------------------------------------------------------------------ entries

    Entry takeEntry()
    {
        // Returns the code of the named variant in both cases, so callers compare with one
        // constant. An unnamed entry has an empty name, which differs from a stored name of no
        // characters, as that still has its 5 bytes of width and count.
        const auto code = take<std::uint8_t>();
        if ((code >= entry::EndOfNode && code <= entry::PrimitiveArray) || code == entry::TypeName ||
            code == entry::TypeId)
            return {code, {}};
        if (code == 0 || code == 49 || code > 51)
            fail();
        // From 1 to 4 and from 9 to 46 the odd ones have a name, of the last two the even one.
        const bool hasName = code < 47 ? code % 2 == 1 : code % 2 == 0;
        return {std::uint8_t(hasName ? code : code - 1), hasName ? takeSpelled() : std::string_view()};
    }

    void expect(std::uint8_t code)
    {
        if (takeEntry().code != code)
            fail();
    }

    void expectEnd()
    {
        if (at != end)
            fail();
    }

    /// The spelled name of the type; empty for none.
    std::string_view takeType()
    {
        const auto code = take<std::uint8_t>();
        if (code == entry::Null + 1)
            return {};
        // A name is stored in full at its first use and by number afterwards. A full name with a
        // known number is accepted only if it is the same, which happens when readSkipped() passes
        // over it again.
        const auto id = take<std::uint32_t>();
        if (code == entry::TypeName) {
            const std::string_view name = takeSpelled();
            if (id == typeNames.size())
                typeNames.push_back(name);
            else if (id > typeNames.size() || typeNames[id] != name)
                fail();
            return name;
        }
        if (code != entry::TypeId || id >= typeNames.size())
            fail();
        return typeNames[id];
    }

    std::size_t takeId()
    {
        if (take<std::uint32_t>() != nextId)
            fail();
        // While readSkipped() goes over old ground the slot already exists and must not be added
        // twice.
        if (nextId == shared.size())
            shared.emplace_back();
        return nextId++;
    }

    /// Of an array whose elements take at least one byte each here and `size` in memory.
    std::size_t takeCount(std::size_t size)
    {
        const auto count = take<std::uint64_t>();
        // Checked before anything is allocated, so a damaged count cannot ask for huge memory. For
        // elements of 16 bytes the limit of 256 MiB allows 16,777,216 of them.
        if (count > std::size_t(end - at) || count * size > 256 << 20)
            fail();
        return std::size_t(count);
    }

    /// A text as it is spelled with two bytes for each character. Names are compared in this form.
    std::string_view takeSpelled()
    {
        const std::uint8_t* const start = at;
        const bool isWide = takeWidth();
        const std::size_t count = take<std::uint32_t>();
        const std::uint8_t* const characters = takeBytes(isWide ? 2 * count : count);
        // Wide text is returned as a view of the input, including its width byte and 4-byte count.
        // Narrow text is converted by spell() to the same form, so either spelling of a name
        // compares equal.
        if (isWide)
            return {reinterpret_cast<const char*>(start), std::size_t(at - start)};
        return *respelled.insert(spell(latin(characters, count))).first;
    }

    std::string takeText()
    {
        const bool isWide = takeWidth();
        const std::size_t count = take<std::uint32_t>();
        const std::uint8_t* const characters = takeBytes(isWide ? 2 * count : count);
        return isWide ? wide(characters, count) : latin(characters, count);
    }

    bool takeWidth()
    {
        const auto width = take<std::uint8_t>();
        if (width > 1)
            fail();
        return width == 1;
    }

    static std::string wide(const std::uint8_t* characters, std::size_t count)
    {
        // Assumes plain ASCII, where each character is one byte of the result. The first other
        // character hands over to wideFrom() together with what is done so far.
        std::string text(count, ' ');
        for (std::size_t i = 0; i < count; ++i) {
            if (characters[2 * i] >= 0x80 || characters[2 * i + 1] != 0)
                return wideFrom(characters, count, text.substr(0, i), i);
            text[i] = char(characters[2 * i]);
        }
        return text;
    }

    static std::string wideFrom(const std::uint8_t* characters, std::size_t count, std::string text, std::size_t i)
    {
        const auto unit = [&](std::size_t i) {
            return i < count ? char32_t(characters[2 * i] | characters[2 * i + 1] << 8) : 0;
        };
        for (; i < count; ++i) {
            char32_t character = unit(i);
            // Joins two halves to one character: d83d and de00 give 0x10000 + (0x3d << 10 | 0x200)
            // = 0x1f600. Past the end unit() gives 0, so a first half at the very end finds no
            // partner and is replaced below.
            if (character >> 10 == 0xd800 >> 10 && unit(i + 1) >> 10 == 0xdc00 >> 10)
                character = 0x10000 + ((character & 0x3ff) << 10 | (unit(++i) & 0x3ff));
            else if (character >> 11 == 0xd800 >> 11)
                character = 0xfffd; // half a character
            append(text, character);
        }
        return text;
    }

    // Each byte is the character's number itself, so those from 0x80 up become two bytes in the
    // result.
    static std::string latin(const std::uint8_t* characters, std::size_t count)
    {
        std::string text;
        for (std::size_t i = 0; i < count; ++i)
            append(text, characters[i]);
        return text;
    }

    static void append(std::string& text, char32_t character)
    {
        const int length = character < 0x80 ? 1 : character < 0x800 ? 2 : character < 0x10000 ? 3 : 4;
        if (length == 1)
            text += char(character);
        else {
            // The shifted 0xf00 gives the leading byte's mark: 0xc0, 0xe0 or 0xf0 for 2, 3 or 4
            // bytes. 0xe9 has length 2 and becomes c3 a9.
            text += char((0xf00 >> length & 0xff) | character >> 6 * (length - 1));
            for (int i = length - 2; i >= 0; --i)
                text += char(0x80 | (character >> 6 * i & 0x3f));
        }
    }

    /// For messages.
    static std::string plain(std::string_view spelled)
    {
        if (spelled.size() < 5)
            return "without a name";
        // Steps over the width byte and the count. At most 100 characters are shown, which keeps
        // messages short when a name is damaged.
        const auto* const characters = reinterpret_cast<const std::uint8_t*>(spelled.data()) + 5;
        return wide(characters, std::min<std::size_t>(spelled.size() - 5, 200) / 2);
    }

    template <class T>
    T take()
    {
        T value;
        // Copied because numbers stand in the stream without alignment.
        std::memcpy(&value, takeBytes(sizeof value), sizeof value);
        return value;
    }

    const std::uint8_t* takeBytes(std::size_t length)
    {
        // Compares with the bytes left instead of adding to at, since a large length could carry
        // the pointer out of range.
        if (length > std::size_t(end - at))
            fail();
        return std::exchange(at, at + length);
    }

    // ----------------------------------------------------------------------------------------------- skipping

    void skipNode()
    {
        // Starts inside a node that is already open and ends behind its end entry. It counts
        // instead of recursing, so deep nesting costs no stack.
        int depth = 1;
        while (depth > 0)
            depth += skipOne(takeEntry());
    }

    void skip(const Entry& entry)
    {
        int depth = skipOne(entry);
        while (depth > 0)
            depth += skipOne(takeEntry());
        // The entry was itself an end, one that its caller did not expect, such as the end of an
        // array among fields.
        if (depth < 0)
            fail();
    }

    /// Tells how much deeper the next entry stands.
    int skipOne(const Entry& entry)
    {
        // Named codes lie two apart, so half the distance from SByte is the index.
        static constexpr std::uint8_t lengths[] = {1, 1, 2, 2, 4, 4, 8, 8, 4, 8, 16, 2};
        switch (entry.code) {
        case entry::ReferenceNode: {
            takeType();
            const std::size_t id = takeId();
            // Points just behind the id, where content() expects to start.
            shared[id].content = at;
            return 1;
        }
        case entry::StructNode:
            takeType();
            return 1;
        case entry::StartOfArray:
            take<std::uint64_t>();
            return 1;
        case entry::EndOfNode:
        case entry::EndOfArray:
            return -1;
        case entry::PrimitiveArray: {
            const std::uint64_t count = take<std::uint32_t>();
            const std::uint64_t size = take<std::uint32_t>();
            takeBytes(count * size);
            return 0;
        }
        case entry::InternalReference:
        case entry::ExternalByIndex:
            takeBytes(4);
            return 0;
        case entry::ExternalByGuid:
        case entry::Guid:
            takeBytes(16);
            return 0;
        case entry::String:
        case entry::ExternalByString:
            takeSpelled();
            return 0;
        case entry::Boolean:
            takeBytes(1);
            return 0;
        case entry::Null:
            return 0;
        case entry::TypeName:
        case entry::TypeId:
            // Type entries belong directly behind the start of a node, where takeType() consumes
            // them.
            fail();
        default:
            takeBytes(lengths[(entry.code - entry::SByte) / 2]);
            return 0;
        }
    }

    // --------------------------------------------------------------------------------------------------------

    /// Once for each kind of trouble.
    void report(std::string what)
    {
        if (reported.size() < 100 && reported.insert(what).second)
            logWarning(what);
    }

    [[noreturn]] static void fail() { throw std::runtime_error("the stored objects are damaged"); }

    // Spelled once in advance, so they can be compared with the names of entries directly.
    const std::string idName = spell("id"), valueName = spell("value"), keyName = spell("$k"), mappedName = spell("$v"),
                      comparerName = spell("comparer");
    StoredTypes& types = the<StoredTypes>();
    const std::uint8_t *at, *const end;
    FieldKind kinds;
    int depth = 0;
    // These views point into the input or into respelled. Both must outlive them; a std::set keeps
    // its elements in place when it grows.
    std::vector<std::string_view> typeNames;
    struct Shared
    {
        const StoredType* type = nullptr;
        std::shared_ptr<void> value;
        const std::uint8_t* content = nullptr; // while it was only skipped
    };
    std::vector<Shared> shared; // by id
    std::size_t nextId = 0;
    std::set<std::string> respelled, reported;
};

} // namespace

// Reads from the present position to the end, unformatted, so bytes that look like white space are
// kept.
Bytes ReadAll(std::istream& stream)
{
    return {std::istreambuf_iterator<char>(stream), {}};
}

void ReadObject(Described object, std::span<const std::uint8_t> bytes)
{
    Reader(bytes, FieldKind::Authored | FieldKind::Saved).object(object.type, object.at(0));
}

// No kinds are needed, because anything() never looks at described fields.
Value ReadAny(std::span<const std::uint8_t> bytes)
{
    return Reader(bytes, {}).any();
}

std::vector<ModelPtr<Model>> ReadModels(std::span<const std::uint8_t> bytes, FieldKind kinds)
{
    return Reader(bytes, kinds).models();
}

} // namespace nightlatch
