/*
 * Works out how the program's types stand in object streams: form, number code, spelled name and,
 * for classes, the stored fields. Both overloads of StoredTypes::of cache what they make and call
 * each other for keys, elements and fields, so asking for one class brings in what its fields are
 * made of. The references they give point into maps that keep their entries in place, and the
 * links between stored types rely on that.
 */
#include "Database/StoredTypes.h"

#include "Database/Model.h"
#include "engine/core/dates.h"
#include "engine/core/runtime.h"

#include <stdexcept>

namespace nightlatch {

namespace {

// The next character of a text; what is no UTF-8 reads as U+FFFD.
char32_t takeCharacter(std::string_view& text)
{
    // Needs a text that is not empty. The top bits of the first byte give the length, 0 if it can
    // start no character, and the mask keeps the rest: C3 A9 has length 2, C3 & 1F is 3, and 3 <<
    // 6 | 29 gives U+00E9.
    const auto first = std::uint8_t(text[0]);
    const std::size_t length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
    char32_t character = length == 1 ? first : first & (0x7f >> length);
    bool isGood = length > 0 && length <= text.size();
    for (std::size_t i = 1; isGood && i < length; ++i) {
        isGood = (text[i] & 0xc0) == 0x80;
        character = character << 6 | (text[i] & 0x3f);
    }
    // After a broken sequence only one byte goes, so that a good character right behind it is
    // still read.
    text.remove_prefix(isGood ? length : 1);
    return isGood && character < 0x110000 ? character : 0xfffd;
}

StoredType::Form formOf(const Type& type)
{
    switch (type.kind) {
    case Kind::Boolean:
        return StoredType::Boolean;
    case Kind::Integer:
        return StoredType::Integer;
    case Kind::Real:
        return StoredType::Real;
    case Kind::Text:
        return StoredType::Text;
    case Kind::Enumeration:
        return StoredType::Enumeration;
    case Kind::Record:
        // Dates and spans are records too, so they are told by address first.
        return &type == &typeOf<DateTime>   ? StoredType::Date
               : &type == &typeOf<TimeSpan> ? StoredType::Span
                                            : StoredType::Record;
    case Kind::Reference:
        return StoredType::Reference;
    case Kind::List:
        return &type == &typeOf<std::vector<std::uint8_t>> ? StoredType::ByteArray
               : !type.shared && (type.element->kind == Kind::Integer || type.element->kind == Kind::Real)
                   ? StoredType::NumberArray
                   : StoredType::List;
    case Kind::Map:
        return StoredType::Map;
    case Kind::Observable:
        return StoredType::Property;
    }
    return {};
}

std::uint8_t codeOf(const Type& type)
{
    if (type.kind == Kind::Real)
        return type.size == sizeof(float) ? entry::Float : entry::Double;
    if (type.kind != Kind::Integer)
        return 0;
    const int size = type.size == 1 ? 0 : type.size == 2 ? 1 : type.size == 4 ? 2 : 3;
    // Codes go up by 4 for each size and by 2 for unsigned: a signed integer of 4 bytes gives 15 +
    // 4 * 2 = 23, Int, an unsigned one of 2 bytes 15 + 4 + 2 = 21, UShort.
    return std::uint8_t(entry::SByte + 4 * size + (type.isSigned ? 0 : 2));
}

} // namespace

std::string spell(std::string_view text)
{
    // The width stays 1; the other four bytes hold the place of the count, which is known only at
    // the end and goes in lowest byte first.
    std::string spelled(5, '\1');
    while (!text.empty()) {
        const auto put = [&](char32_t unit) { spelled.append({char(unit & 0xff), char(unit >> 8)}); };
        const char32_t character = takeCharacter(text);
        // What needs more than 16 bits becomes a surrogate pair and counts as two: U+1F600 less
        // 0x10000 is 0xF600, which gives D83D and DE00.
        if (character < 0x10000)
            put(character);
        else {
            put(0xd800 + ((character - 0x10000) >> 10));
            put(0xdc00 + ((character - 0x10000) & 0x3ff));
        }
    }
    const auto count = std::uint32_t((spelled.size() - 5) / 2);
    for (int i = 0; i < 4; ++i)
        spelled[std::size_t(i) + 1] = char(count >> 8 * i);
    return spelled;
}

// From the first release on these names are part of the save format.
std::string StoredTypes::nameOf(TypeId type)
{
    std::string name = type->text;
    if (name.find('<') != name.npos)
        return nameOf(classOf(type));
    // Keeps what follows the last colon, so nightlatch::Timer ends up as "Database.Timer,
    // Database". Without a colon npos + 1 is 0 and nothing is erased.
    name.erase(0, name.rfind(':') + 1);
    const char* module = name == "SaveGameData" || name == "Timer" ? "Database" : "Data";
    return std::string(module) + '.' + name + ", " + module;
}

std::string StoredTypes::nameOf(const Class& type)
{
    if (type.name.starts_with("DataList<"))
        return "Database.DataList[[" + nameOf(*type.field("list")->type->element) + "]], Database";
    return nameOf(type.id);
}

std::string StoredTypes::nameOf(const Type& type)
{
    switch (formOf(type)) {
    case StoredType::Boolean:
        return "bool";
    case StoredType::Integer: {
        static constexpr const char* names[] = {"sbyte", "byte", "short", "ushort", "int", "uint", "long", "ulong"};
        // Undoes codeOf, whose codes are 2 apart: for Int (23 - 15) / 2 = 4, which is "int".
        return names[(codeOf(type) - entry::SByte) / 2];
    }
    case StoredType::Real:
        return type.size == sizeof(float) ? "float" : "double";
    case StoredType::Text:
        return "string";
    case StoredType::Enumeration:
        return "Data." + std::string(type.enumeration().name) + ", Data";
    case StoredType::Date:
        return "date";
    case StoredType::Span:
        return "span";
    case StoredType::Record:
        return nameOf(type.record());
    case StoredType::Reference:
        return "Database.ModelReference[[" + nameOf(type.target()) + "]], Database";
    case StoredType::Property:
        return "Utils.Property[[" + nameOf(*type.element) + "]], Utils";
    case StoredType::List:
        return (type.shared ? "Utils.PropertyList[[" : "List[[") + nameOf(*type.element) + "]]";
    case StoredType::ByteArray:
    case StoredType::NumberArray:
        return nameOf(*type.element) + "[]";
    case StoredType::Map:
        return "Map[[" + nameOf(*type.key) + "],[" + nameOf(*type.element) + "]]";
    }
    return {};
}

const StoredType& StoredTypes::of(const Type& type)
{
    if (const auto found = types.find(&type); found != types.end())
        return found->second;
    // Checked before the entry is made, so that the refusal leaves none behind.
    if (type.kind == Kind::Reference && !type.shared)
        throw std::logic_error("a reference to " + type.target()->text + " cannot be stored, only one to a model");
    // The entry goes in before its parts are worked out, so that a type which contains itself
    // through a list or map finds it and the recursion ends. The reference stays good while those
    // calls add more, as unordered_map does not move its elements.
    StoredType& stored = types[&type];
    stored = {&type, formOf(type), codeOf(type), numbers++, spell(nameOf(type))};
    if (type.key)
        stored.key = &of(*type.key);
    if (type.element)
        stored.element = &of(*type.element);
    // If a record is reached from its own fields, this list is still being filled; it is complete
    // once the outermost call returns.
    if (stored.form == StoredType::Record)
        stored.fields = &of(type.record()).fields;
    return stored;
}

const StoredClass& StoredTypes::of(const Class& type)
{
    if (const auto found = classes.find(&type); found != classes.end())
        return found->second;
    StoredClass& stored = classes[&type];
    stored = {&type, numbers++, spell(nameOf(type)), {}};
    for (const Field& field : type.fields)
        if (field.kind & (FieldKind::Authored | FieldKind::Saved))
            stored.fields.push_back({spell(field.name), field.offset, field.kind, &of(*field.type)});
    return stored;
}

std::vector<const Class*> StoredTypes::models()
{
    std::vector<const Class*> models = the<Types>().allOf<Model>();
    // Data lists stand in no module's list of types, unless they are only looked up by name.
    for (std::size_t i = 0; i < models.size(); ++i)
        for (const Field& field : models[i]->fields)
            if (field.type->kind == Kind::Reference &&
                field.type->target()->text.starts_with("nightlatch::DataList<")) {
                // The outer loop goes by index and asks for the size anew, because the vector
                // grows here and the lists added are searched too.
                const Class* const list = &classOf(field.type->target());
                if (std::ranges::find(models, list) == models.end())
                    models.push_back(list);
            }
    return models;
}

const StoredClass* StoredTypes::findModel(std::string_view spelledName)
{
    // The first call works out all model classes. The keys are views into names held by the
    // classes map, so its entries must stay.
    if (modelsByName.empty())
        for (const Class* type : models()) {
            const StoredClass& stored = of(*type);
            modelsByName.emplace(stored.name, &stored);
        }
    const auto found = modelsByName.find(spelledName);
    return found == modelsByName.end() ? nullptr : found->second;
}

} // namespace nightlatch
