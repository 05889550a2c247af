/*
 * Converts single fields and whole models to plain row values and back. Two recursive walks over
 * the type descriptions do the work: stored reads a value at an address, and restore writes one
 * there, passing records on to restoreRecord. ToDictionary and GetFieldValue use the first, and
 * Deserialize uses the second through SetFieldValue, which catches values that do not fit. Reading
 * is wider than writing, so numbers, truths and lists may also arrive as text. Each special case
 * in stored has its counterpart in restore, and the two must change together or rows will not come
 * back as they were written.
 */
#include "Database/ModelProcessor.h"

#include "Database/AssetReferences.h"
#include "Database/DB.h"
#include "Database/LocalizedThing.h"
#include "Utils/Marks.h"
#include "Utils/UnixTime.h"
#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/core/values.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <limits>
#include <stdexcept>

namespace nightlatch {

namespace {

// Exactly one dot makes an entry: "UI.Start" is one, "Start" and "Wait..." are not.
bool isEntry(std::string_view text)
{
    return std::ranges::count(text, '.') == 1;
}

// A custom text stands as it is, unless it would read as an entry of the localisation tables.
std::string stored(const LocalizedThing& thing)
{
    // The leading '=' marks a text as custom. "Done." has one dot and would come back as an entry,
    // so it is stored as "=Done."; a text "=5" becomes "==5", because reading takes one '=' off.
    const std::string& text = thing.Custom();
    return !thing.UseCustom()                       ? thing.table + '.' + thing.key
           : isEntry(text) || text.starts_with('=') ? '=' + text
                                                    : text;
}

LocalizedThing localizedFrom(const std::string& text)
{
    // The '=' has to be tested before the dot, or "=Done." would be taken for an entry.
    return text.starts_with('=') ? LocalizedThing::MakeCustom(text.substr(1))
           : isEntry(text)       ? LocalizedThing(text)
                                 : LocalizedThing::MakeCustom(text);
}

std::string exchanged(std::string text, char from, char to)
{
    std::ranges::replace(text, from, to);
    return text;
}

/// Ids and addresses may come in quotes.
Value withoutQuotes(const Value& value)
{
    const auto* const text = value.as<std::string>();
    if (!text)
        return value;
    // Quotes go wherever they stand, not just at the ends.
    std::string bare = *text;
    std::erase(bare, '"');
    return bare;
}

/// A vector or a colour. As a text it has no quotes: {|x|:1,|y|:2}
bool isOfNumbers(const Type& type)
{
    // A type with a text form of its own keeps that form. Color32 is the exception and is written
    // by its numbers.
    if (type.kind != Kind::Record || (type.toText && &type != &typeOf<Color32>))
        return false;
    // With numbers alone, the only quotes in the JSON are those around field names, so swapping
    // quotes and bars can be undone without loss.
    return std::ranges::all_of(type.record().fields, [](const Field& field) {
        return field.type->kind == Kind::Integer || field.type->kind == Kind::Real;
    });
}

Value stored(const Type& type, const void* at)
{
    // These types are recognised by identity before the switch, which would otherwise treat them
    // by their kind alone.
    if (&type == &typeOf<LocalizedThing>)
        return stored(*static_cast<const LocalizedThing*>(at));
    if (&type == &typeOf<DateTime>)
        return UnixTime::ToUnixTime(*static_cast<const DateTime*>(at));
    if (&type == &typeOf<TimeSpan>)
        return static_cast<const TimeSpan*>(at)->ticks / TimeSpan::perSecond;
    // A colour is stored as whole bytes, so finer steps between two byte values are lost.
    if (&type == &typeOf<Color>) {
        const Color32 bytes = toColor32(*static_cast<const Color*>(at));
        return stored(typeOf<Color32>, &bytes);
    }
    switch (type.kind) {
    case Kind::Enumeration: {
        // Only type.size bytes are copied, so the rest must start as zero. The size may be at most
        // eight.
        std::int64_t number = 0;
        std::memcpy(&number, at, type.size);
        return number;
    }
    case Kind::Reference:
        return static_cast<const IModelReference*>(at)->Id();
    case Kind::Observable:
    case Kind::List: {
        Value::List items;
        // An observable is walked like a list, and line by line its element goes through the same
        // rules as a field of that type.
        type.each(at, [&](const void*, const void* element) { items.push_back(stored(*type.element, element)); });
        // A list stays a list even when empty. An observable gives its bare element, or none if it
        // has no element, and SetFieldValue later skips a none.
        return type.kind == Kind::List ? Value(items) : items.empty() ? Value() : items[0];
    }
    case Kind::Record: {
        if (isOfNumbers(type))
            return exchanged(toJson(writeFields({at, type.record()}, FieldKind::Authored)), '"', '|');
        // This comes before toText, because such a class may have a short text form that rows must
        // not use.
        if (type.record().mark<WholeInRows>())
            return toJson(writeFields({at, type.record()}, FieldKind::Authored));
        if (type.toText)
            return type.toText(at);
        // A nested record becomes a row of its own with all its fields; the kind that ToDictionary
        // filters by is not applied here.
        ModelProcessor::Row members;
        for (const Field& field : type.record().fields)
            members.emplace_back(std::string(field.name),
                                 stored(*field.type, static_cast<const char*>(at) + field.offset));
        return members;
    }
    default:
        return writeValue(type, at);
    }
}

/// What a text says in JSON, or the text.
Value parsed(const Value& value)
{
    if (const auto* const text = value.as<std::string>())
        try {
            // "5" becomes the number 5 and "[1,2]" a list. A text that is no JSON is no error here
            // and goes on unchanged, so the caller decides whether it fits.
            return parseJson(*text);
        } catch (const std::invalid_argument&) {
        }
    return value;
}

/// A number, also one that is written as a text, and 0 or 1 for a truth.
Value numberFrom(const Value& value)
{
    // The text "false" is first parsed to a truth and then becomes 0.
    const Value number = parsed(value);
    const auto* const truth = number.as<bool>();
    return truth ? Value(int(*truth)) : number;
}

std::int64_t wholeFrom(const Value& value)
{
    const Value number = numberFrom(value);
    const auto* const real = number.as<double>();
    // Reals are rounded, not cut: 2.6 gives 3. The limit keeps llrint within 64 bits; larger
    // values and NaN are left to integer().
    return real && std::abs(*real) < 1e18 ? std::llrint(*real) : number.integer();
}

// Declared ahead because restoreRecord and restore call each other.
void restore(const Type& type, void* at, const Value& value);

void restoreRecord(const Type& type, void* at, const Value& value)
{
    if (&type == &typeOf<Color>) {
        auto& color = *static_cast<Color*>(at);
        // Starts from the present colour, so a channel that the value leaves out keeps its byte.
        Color32 bytes = toColor32(color);
        restoreRecord(typeOf<Color32>, &bytes, value);
        color = toColor(bytes);
        return;
    }
    const auto* const text = value.as<std::string>();
    // A type without fromText has no other text form, so any text for it is parsed as JSON, with
    // or without bars.
    const bool isInBars = text && (!type.fromText || text->starts_with('{')); // a colour may also be #ffcc88
    const Value members = type.record().view(idOf<AssetReference>()) ? withoutQuotes(value)
                          : isInBars                                 ? parseJson(exchanged(*text, '|', '"'))
                                                                     : value;
    // What is still no map, such as a short text form, is left to the type's own reading.
    if (!members.as<Value::Map>())
        return readValue(type, at, members, "", "");
    // Unknown names are passed over, and fields that are not named keep what they hold.
    for (const auto& [name, member] : members.map())
        if (const Field* const field = type.record().field(name))
            restore(*field->type, static_cast<char*>(at) + field->offset, member);
}

/// Throws std::invalid_argument for a value that can't become one of this type.
void restore(const Type& type, void* at, const Value& value)
{
    // As in stored, these types come before the switch on the kind.
    if (&type == &typeOf<DateTime>)
        *static_cast<DateTime*>(at) = UnixTime::FromUnixTime(wholeFrom(value), true);
    else if (&type == &typeOf<TimeSpan>)
        *static_cast<TimeSpan*>(at) = TimeSpan::seconds(double(wholeFrom(value)));
    else if (&type == &typeOf<LocalizedThing>)
        *static_cast<LocalizedThing*>(at) = localizedFrom(value.as<std::string>() ? value.text() : "ERROR");
    else
        switch (type.kind) {
        case Kind::Boolean:
            *static_cast<bool*>(at) = numberFrom(value).real() != 0;
            break;
        case Kind::Integer:
            // Rounded first, so "7" and 7.0 both reach an integer field as 7.
            readValue(type, at, wholeFrom(value), "", "");
            break;
        case Kind::Real:
            readValue(type, at, numberFrom(value), "", "");
            break;
        case Kind::Text:
            *static_cast<std::string*>(at) = value.as<std::string>() ? value.text() : toJson(value);
            break;
        case Kind::Enumeration: { // members without a name count, too
            const std::int64_t number = wholeFrom(value);
            // Copies back as many bytes as stored took, so a number wider than the enumeration is
            // cut to its size.
            std::memcpy(at, &number, type.size);
            break;
        }
        case Kind::Record:
            restoreRecord(type, at, value);
            break;
        case Kind::Reference: {
            auto& reference = *static_cast<IModelReference*>(at);
            reference.join(nullptr); // a new one, that has found nothing yet
            reference.SetId(withoutQuotes(value).text());
            break;
        }
        case Kind::Observable:
            // The value is the bare element, so there is exactly one to fill.
            type.replace(at, 1, [&](std::size_t, void*, void* element) { restore(*type.element, element, value); });
            break;
        case Kind::List: {
            // The parsed list is kept in a local because the callback reads from it while the
            // elements are replaced.
            const Value items = parsed(value);
            type.replace(at, items.list().size(), [&](std::size_t i, void*, void* element) {
                restore(*type.element, element, items.list()[i]);
            });
            break;
        }
        case Kind::Map:
            readValue(type, at, parsed(value), "", "");
            break;
        }
}

/// For a field that can't take what was stored.
Value emptyOf(const Type& type)
{
    // What is returned here goes through restore once more, outside the try in SetFieldValue, so
    // it must be something restore accepts for that type. For a date, 0 is the start of 1970.
    if (&type == &typeOf<DateTime> || &type == &typeOf<TimeSpan>)
        return 0;
    switch (type.kind) {
    case Kind::Observable:
        // Restore gives an observable one element, so its empty value is that of the element.
        return emptyOf(*type.element);
    case Kind::List:
        return Value::List();
    case Kind::Record:
    case Kind::Map:
        return Value::Map();
    case Kind::Text:
    case Kind::Reference:
        return "";
    default:
        return 0;
    }
}

} // namespace

std::vector<const Field*> ModelProcessor::GetFields(const Class& type) const
{
    std::vector<const Field*> fields;
    for (const Field& field : type.fields)
        if (field.kind & kind)
            fields.push_back(&field);
    // Fields without an Order count as the highest number, and the stable sort keeps equal ones as
    // declared: orders 2, none, 1 come out as 1, 2, none.
    std::ranges::stable_sort(fields, {}, [](const Field* field) {
        const Order* const order = field->mark<Order>();
        return order ? order->value : std::numeric_limits<int>::max();
    });
    return fields;
}

std::vector<std::string_view> ModelProcessor::GetListOfDynamicFields(const Class& type)
{
    std::vector<std::string_view> names;
    // Uses the saved kind whatever a caller's own processor was made for. ToDictionary does not
    // use these custom names; its rows go by field->name.
    for (const Field* field : ModelProcessor(FieldKind::Saved).GetFields(type)) {
        const CustomName* const custom = field->mark<CustomName>();
        names.push_back(custom ? custom->value : field->name);
    }
    return names;
}

ModelProcessor::Row ModelProcessor::ToDictionary(const Model& model) const
{
    // The id is no described field for this purpose, so it is put in by hand, at the front.
    Row row{{Model::IdKey, model.Id()}};
    const ConstDescribed object(&model);
    for (const Field* field : GetFields(object.type))
        row.emplace_back(std::string(field->name), stored(*field->type, object.at(field->offset)));
    return row;
}

Value ModelProcessor::GetFieldValue(const Model& model, const Field& field)
{
    return stored(*field.type, ConstDescribed(&model).at(field.offset));
}

bool ModelProcessor::SetFieldValue(Model& model, const Field& field, const Value& value)
{
    // None means nothing was given: the field keeps its value and nothing is logged.
    if (value.isNone())
        return false;
    void* const at = Described(&model).at(field.offset);
    try {
        restore(*field.type, at, value);
    } catch (const std::invalid_argument& error) {
        // Only std::invalid_argument is handled here; other exceptions reach the caller.
        logError(model.GetClass().name + '.' + std::string(field.name) + ": " + error.what());
        restore(*field.type, at, emptyOf(*field.type));
    }
    return true;
}

bool ModelProcessor::SetFieldValue(Model& model, std::string_view field, const Value& value)
{
    const Field* const found = model.GetClass().field(field);
    // A computed field is refused by name. The overload that takes a Field makes no such check.
    return found && !found->compute && SetFieldValue(model, *found, value);
}

ModelPtr<Model> ModelProcessor::Deserialize(const Row& row, const Class& type) const
{
    const ModelPtr<Model> model = Model::Create(type);
    std::string id;
    for (const auto& [name, value] : row) {
        const Field* const field = type.field(name);
        // The id is taken out before the field test. One that is not a text is written as JSON, so
        // the number 12 becomes "12".
        if (name == Model::IdKey)
            id = value.as<std::string>() ? value.text() : value.isNone() ? "" : toJson(value);
        else if (field && field->kind & kind)
            SetFieldValue(*model, *field, value);
    }
    if (id.empty()) // it gets another one each time
        logError("Empty guid in deserialization??", type.name);
    model->SetId(std::move(id));
    // Stands after the loop, since a row may set the base model.
    if (model->baseModel.Id().empty())
        return model;
    const ModelPtr<Model> source = Dynamic::SourceOf(*model);
    // Copied last, so the base model's authored fields win over those the row has given.
    if (source)
        Dynamic::CopyStatic(*source, *model);
    return source ? model : nullptr;
}

} // namespace nightlatch
