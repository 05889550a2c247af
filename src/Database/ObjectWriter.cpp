/*
 * Turns described records, loose values and whole models into bytes by walking them recursively.
 * The three functions at the end each make one Writer, run it once and take its buffer. Inside,
 * `value` writes the fixed forms itself and passes the others to `startShared` and `content`,
 * which comes back to `value` for what they hold. The numbers of types and nodes live in the
 * Writer, so a type's name or an object with several holders is written in full once and by number
 * afterwards. The order of the calls is therefore part of the format.
 */
#include "Database/ObjectStream.h"
#include "Database/StoredTypes.h"

#include "engine/core/dates.h"
#include "engine/core/runtime.h"

#include <cstring>

namespace nightlatch {

namespace {

// `bytes` is kept longer than what has been written and `size` marks the end, so a write that fits
// is a plain copy. The type and node numbers count from 0 in each Writer and mean nothing in
// another stream.
class Writer
{
public:
    explicit Writer(std::size_t expectedLength) : typeIds(types.count(), -1) { bytes.resize(expectedLength); }

    // Cuts off the unused tail. The Writer has given its buffer away afterwards, so this comes
    // last.
    Bytes finish()
    {
        bytes.resize(size);
        // A member is not moved by a plain return: without std::move the whole buffer would be
        // copied.
        return std::move(bytes);
    }

    void object(const Class& type, const void* at)
    {
        const StoredClass& stored = types.of(type);
        startObject(none, stored.number, stored.name);
        fields(stored.fields, at, FieldKind::Authored | FieldKind::Saved);
        code(entry::EndOfNode);
    }

    // The root is a list node whose array holds one node per model. Each model node starts with
    // its id, whatever `kinds` asks for, and then has the fields that match.
    void models(const std::vector<ModelPtr<Model>>& models, FieldKind kinds)
    {
        const StoredType& list = types.of(typeOf<std::vector<ModelReference<Model>>>);
        startObject(none, list.number, list.name);
        code(entry::StartOfArray);
        put(std::uint64_t(models.size()));
        for (const ModelPtr<Model>& model : models) {
            const StoredClass& stored = types.of(model->GetClass());
            startObject(none, stored.number, stored.name);
            start(idName, entry::String);
            text(model->Id());
            // The field offsets count from the start of the complete object. The cast to void
            // finds that start even where the Model base lies further in.
            fields(stored.fields, dynamic_cast<const void*>(model.get()), kinds);
            code(entry::EndOfNode);
        }
        code(entry::EndOfArray);
        code(entry::EndOfNode);
    }

    // Tries the kinds one after the other. A value that is none of them, an object included, ends
    // up as Null, so the name still has an entry.
    void any(const std::string& name, const Value& value)
    {
        if (const auto* const truth = value.as<bool>()) {
            start(name, entry::Boolean);
            put(*truth);
        } else if (const auto* const whole = value.as<std::int64_t>()) {
            start(name, entry::Long);
            put(*whole);
        } else if (const auto* const real = value.as<double>()) {
            start(name, entry::Double);
            put(*real);
        } else if (const auto* const characters = value.as<std::string>()) {
            start(name, entry::String);
            text(*characters);
        } else if (const auto* const list = value.as<Value::List>()) {
            startObject(name, anyListNumber, anyList);
            startArray(list->size());
            for (const Value& element : *list)
                any(none, element);
            endArray();
        } else if (const auto* const map = value.as<Value::Map>()) {
            startObject(name, anyMapNumber, anyMap);
            comparer();
            startArray(map->size());
            for (const auto& [key, element] : *map) {
                startPair();
                any(keyName, key);
                any(mappedName, element);
                code(entry::EndOfNode);
            }
            endArray();
        } else
            start(name, entry::Null);
    }

private:
    void fields(const std::vector<StoredField>& fields, const void* object, FieldKind kinds)
    {
        // A field is written if it shares at least one bit with `kinds`. Its address is the start
        // of the object plus the stored offset, so `object` must be of the very class that the
        // fields describe.
        for (const StoredField& field : fields)
            if (field.kind & kinds)
                value(field.name, *field.type, static_cast<const char*>(object) + field.offset);
    }

    void value(const std::string& name, const StoredType& type, const void* at)
    {
        switch (type.form) {
        case StoredType::Boolean:
            start(name, entry::Boolean);
            put(*static_cast<const bool*>(at));
            break;
        case StoredType::Integer:
        case StoredType::Real:
            start(name, type.code);
            put(at, type.type->size);
            break;
        case StoredType::Text:
            start(name, entry::String);
            text(*static_cast<const std::string*>(at));
            break;
        // Enumerations of all sizes are stored as 64 bits. The copy fills only the low bytes; for
        // a signed type the two shifts then spread the sign. A one-byte -1 is read as 255,
        // `unused` is 64 - 8 = 56, and 255 shifted up and down by 56 is -1 again.
        case StoredType::Enumeration: {
            start(name, entry::ULong);
            std::int64_t number = 0;
            std::memcpy(&number, at, type.type->size);
            const int unused = 64 - 8 * int(type.type->size);
            put(type.type->isSigned ? number << unused >> unused : number);
            break;
        }
        case StoredType::Date: {
            startValue(name, type);
            const auto& date = *static_cast<const DateTime*>(at);
            // Local time is stored as UTC, so that the moment stays the same where the time zone
            // differs. The kind goes into the top two bits, above the ticks.
            const std::int64_t ticks = date.kind == DateKind::Local ? date.toUtc().ticks : date.ticks;
            code(entry::Long + 1);
            put(std::uint64_t(ticks) | std::uint64_t(date.kind) << 62);
            code(entry::EndOfNode);
            break;
        }
        case StoredType::Span:
            startValue(name, type);
            code(entry::Long + 1);
            put(static_cast<const TimeSpan*>(at)->ticks);
            code(entry::EndOfNode);
            break;
        case StoredType::Record:
            startValue(name, type);
            fields(*type.fields, at, FieldKind::Authored | FieldKind::Saved);
            code(entry::EndOfNode);
            break;
        default:
            // None and a reference to an earlier node are complete entries without a node of their
            // own, so no EndOfNode may follow them.
            if (!startShared(name, type, at))
                return;
            content(type, at);
            code(entry::EndOfNode);
        }
    }

    // Writes what stands between the start and the end of a node that `value` has opened; closing
    // it is left to `value`.
    void content(const StoredType& type, const void* at)
    {
        switch (type.form) {
        case StoredType::Reference:
            start(idName, entry::String);
            text(static_cast<const IModelReference*>(at)->Id());
            break;
        case StoredType::Property:
            type.type->each(at, [&](const void*, const void* element) { value(valueName, *type.element, element); });
            break;
        case StoredType::ByteArray: {
            const auto& array = *static_cast<const Bytes*>(at);
            code(entry::PrimitiveArray);
            put(std::uint32_t(array.size()));
            put(std::uint32_t(1));
            put(array.data(), array.size());
            break;
        }
        case StoredType::NumberArray: {
            code(entry::PrimitiveArray);
            // The count is known only after the walk, so a zero holds its place and is overwritten
            // below. The place is kept as an offset, since writing the elements may move the
            // buffer and leave a pointer dangling.
            const std::size_t countPlace = size;
            std::uint32_t count = 0;
            put(count);
            put(type.element->type->size);
            type.type->each(at, [&](const void*, const void* element) {
                ++count;
                put(element, type.element->type->size);
            });
            std::memcpy(bytes.data() + countPlace, &count, sizeof count);
            break;
        }
        default: {
            const bool isMap = type.form == StoredType::Map;
            if (isMap)
                comparer();
            // One further than `size`, because `startArray` puts its one-byte code before the
            // count. The elements may hold arrays of their own; each keeps its own place.
            const std::size_t countPlace = size + 1;
            std::uint64_t count = 0;
            startArray(count);
            type.type->each(at, [&](const void* key, const void* element) {
                ++count;
                if (isMap) {
                    startPair();
                    value(keyName, *type.key, key);
                    value(mappedName, *type.element, element);
                    code(entry::EndOfNode);
                } else
                    value(none, *type.element, element);
            });
            std::memcpy(bytes.data() + countPlace, &count, sizeof count);
            // Only the array is closed here: `endArray` would close the node too, which `value`
            // does after this call.
            code(entry::EndOfArray);
        }
        }
    }

    /// False when there is nothing more to write: it is none, or was written before.
    bool startShared(const std::string& name, const StoredType& type, const void* at)
    {
        if (type.type->shared) {
            const std::shared_ptr<void> shared = type.type->shared(at);
            if (!shared) {
                start(name, entry::Null);
                return false;
            }
            // Our own copy and the holder being written make two. With a second holder the count
            // is 3, and the object is remembered under `nextId`, the number that `startObject`
            // below is about to give it. Nothing may take a number in between, or later references
            // would point to the wrong node.
            if (shared.use_count() > 2) { // somebody else has it too
                const auto [found, isNew] = written.emplace(shared.get(), nextId);
                if (!isNew) {
                    start(name, entry::InternalReference);
                    put(found->second);
                    return false;
                }
            }
        }
        startObject(name, type.number, type.name);
        return true;
    }

    // Every node opened here uses up a number, shared or not, comparers included. `startValue`
    // opens nodes that have none and cannot be referred to.
    void startObject(const std::string& name, std::size_t typeNumber, const std::string& typeName)
    {
        start(name, entry::ReferenceNode);
        putType(typeNumber, typeName);
        put(nextId++);
    }

    void comparer()
    {
        startObject(comparerName, comparerNumber, comparerType);
        code(entry::EndOfNode);
    }

    void startArray(std::uint64_t count)
    {
        code(entry::StartOfArray);
        put(count);
    }

    /// With its node.
    void endArray()
    {
        code(entry::EndOfArray);
        code(entry::EndOfNode);
    }

    // A pair has neither a name nor a type: the unnamed Null stands where `putType` would write
    // the type.
    void startPair()
    {
        code(entry::StructNode + 1);
        code(entry::Null + 1);
    }

    void startValue(const std::string& name, const StoredType& type)
    {
        start(name, entry::StructNode);
        putType(type.number, type.name);
    }

    // The code for an entry without a name is one higher than that for the same entry with one.
    // The name is copied as it is, so it must have gone through `spell` already.
    void start(const std::string& name, int type)
    {
        code(name.empty() ? type + 1 : type);
        put(name.data(), name.size());
    }

    // The first use of a type writes a new id with the name, later ones the id alone. The first
    // type in a stream gets 0 and its name; when it comes again, only 0 follows the code.
    void putType(std::size_t number, const std::string& name)
    {
        // The table was sized when the Writer was made; a type with a higher number makes it grow.
        if (number >= typeIds.size())
            typeIds.resize(number + 1, -1);
        std::int32_t& id = typeIds[number];
        const bool isNew = id < 0;
        if (isNew)
            id = nextType++;
        code(isNew ? entry::TypeName : entry::TypeId);
        put(id);
        if (isNew)
            put(name.data(), name.size());
    }

    // Writes plain letters directly, two bytes each, after a marker byte and a four-byte count:
    // "Hi" takes 5 + 2 * 2 = 9 bytes.
    void text(const std::string& text)
    {
        std::uint8_t* const at = room(5 + 2 * text.size());
        for (std::size_t i = 0; i < text.size(); ++i) {
            if (text[i] < 0) { // not plain letters only
                const std::string spelled = spell(text);
                // Gives back the room taken above, so that the spelled text starts at the same
                // place. The length in bytes is not the number of characters here, which is why
                // the short way does not do.
                size -= 5 + 2 * text.size();
                put(spelled.data(), spelled.size());
                return;
            }
            at[5 + 2 * i] = std::uint8_t(text[i]);
            at[6 + 2 * i] = 0;
        }
        const auto count = std::uint32_t(text.size());
        at[0] = 1;
        std::memcpy(at + 1, &count, sizeof count);
    }

    void code(int code) { *room(1) = std::uint8_t(code); }
    template <class T>
    requires std::is_arithmetic_v<T>
    void put(T value) { put(&value, sizeof value); }
    void put(const void* data, std::size_t length)
    {
        if (length > 0)
            std::memcpy(room(length), data, length);
    }

    // Moves the end forward and returns where the new part starts. The pointer holds only until
    // the next call, which may move the buffer. Growing at least doubles the buffer, so that many
    // small writes do not copy it each time.
    std::uint8_t* room(std::size_t length)
    {
        size += length;
        if (size > bytes.size())
            bytes.resize(std::max(size + 4096, bytes.size() * 2));
        return bytes.data() + size - length;
    }

    const std::string none, idName = spell("id"), valueName = spell("value"), comparerName = spell("comparer"),
                            keyName = spell("$k"), mappedName = spell("$v"), comparerType = spell("comparer"),
                            anyList = spell("List[[any]]"), anyMap = spell("Map[[string],[any]]");
    // Stands before `typeIds`, because the constructor asks it for the count and members are
    // initialized in the order of declaration.
    StoredTypes& types = the<StoredTypes>();
    Bytes bytes;
    std::size_t size = 0;
    std::vector<std::int32_t> typeIds; // by the number of the type
    std::int32_t nextType = 0, nextId = 0;
    // From the address of an object to the number of its node; only objects with more than one
    // holder get in.
    std::unordered_map<const void*, std::int32_t> written;
};

} // namespace

Bytes WriteObject(ConstDescribed object)
{
    Writer writer(4096);
    writer.object(object.type, object.start);
    return writer.finish();
}

Bytes WriteAny(const Value& value)
{
    Writer writer(4096);
    writer.any("", value);
    return writer.finish();
}

// The average length is kept between calls. If 100 models took 50500 bytes, it is 50500 / 101 =
// 500, and the next 100 start with 4096 + 100 * (500 + 31) = 57196 bytes. The added one also
// avoids dividing by zero for an empty list.
Bytes WriteModels(const std::vector<ModelPtr<Model>>& models, FieldKind kinds)
{
    // Growing costs more than writing, so the last time tells what to expect.
    std::size_t& lengthOfModel = the<StoredTypes>().lengthOfModel;
    Writer writer(4096 + models.size() * (lengthOfModel + lengthOfModel / 16));
    writer.models(models, kinds);
    Bytes bytes = writer.finish();
    lengthOfModel = bytes.size() / (models.size() + 1);
    return bytes;
}

} // namespace nightlatch
