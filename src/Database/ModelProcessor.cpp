#include "Database/ModelProcessor.h"

#include "Database/DB.h"
#include "Database/LocalizedThing.h"
#include "Utils/Marks.h"
#include "Utils/UnixTime.h"
#include "engine/core/content.h"
#include "engine/core/log.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace nightlatch {

namespace {

bool isEntry(std::string_view text)
{
    return std::ranges::count(text, '.') == 1;
}

// A custom text stands as it is, unless it would read as an entry of the localisation tables.
std::string stored(const LocalizedThing& thing)
{
    const std::string& text = thing.Custom();
    return !thing.UseCustom()                       ? thing.table + '.' + thing.key
           : isEntry(text) || text.starts_with('=') ? '=' + text
                                                    : text;
}

LocalizedThing localizedFrom(const std::string& text)
{
    return text.starts_with('=') ? LocalizedThing::MakeCustom(text.substr(1))
           : isEntry(text)       ? LocalizedThing(text)
                                 : LocalizedThing::MakeCustom(text);
}

std::string exchanged(std::string text, char from, char to)
{
    std::ranges::replace(text, from, to);
    return text;
}

Value stored(const Type& type, const void* at)
{
    if (&type == &typeOf<LocalizedThing>)
        return stored(*static_cast<const LocalizedThing*>(at));
    if (&type == &typeOf<DateTime>)
        return UnixTime::ToUnixTime(*static_cast<const DateTime*>(at));
    if (&type == &typeOf<TimeSpan>)
        return static_cast<const TimeSpan*>(at)->ticks / TimeSpan::perSecond;
    switch (type.kind) {
    case Kind::Enumeration: {
        std::int64_t number = 0;
        std::memcpy(&number, at, type.size);
        return number;
    }
    case Kind::Reference:
        return static_cast<const IModelReference*>(at)->Id();
    case Kind::Observable:
    case Kind::List: {
        Value::List items;
        type.each(at, [&](const void*, const void* element) { items.push_back(stored(*type.element, element)); });
        return type.kind == Kind::List ? Value(items) : items.empty() ? Value() : items[0];
    }
    case Kind::Record:
        if (!type.toText) // a vector, as JSON without quotes: {|x|:1,|y|:2}
            return exchanged(toJson(writeValue(type, at)), '"', '|');
        [[fallthrough]];
    default:
        return writeValue(type, at);
    }
}

/// Throws std::invalid_argument for a value of a wrong kind.
void restore(const Type& type, void* at, const Value& value)
{
    if (&type == &typeOf<DateTime>)
        *static_cast<DateTime*>(at) = UnixTime::FromUnixTime(value.integer(), true);
    else if (&type == &typeOf<TimeSpan>)
        *static_cast<TimeSpan*>(at) = TimeSpan::seconds(double(value.integer()));
    else if (&type == &typeOf<LocalizedThing>)
        *static_cast<LocalizedThing*>(at) = localizedFrom(value.text());
    else if (type.kind == Kind::Record && !type.fromText)
        readValue(type, at, parseJson(exchanged(value.text(), '|', '"')), "", "");
    else if (type.kind == Kind::Enumeration)
        readValue(type, at, type.enumeration().textOf(value.integer()), "", "");
    else if (type.kind == Kind::Reference)
        static_cast<IModelReference*>(at)->SetId(value.text());
    else if (type.kind == Kind::Observable)
        type.replace(at, 1, [&](std::size_t, void*, void* element) { restore(*type.element, element, value); });
    else if (type.kind == Kind::List)
        type.replace(at, value.list().size(),
                     [&](std::size_t i, void*, void* element) { restore(*type.element, element, value.list()[i]); });
    else
        readValue(type, at, value, "", "");
}

} // namespace

std::vector<const Field*> ModelProcessor::GetFields(const Class& type) const
{
    std::vector<const Field*> fields;
    for (const Field& field : type.fields)
        if (field.kind & kind)
            fields.push_back(&field);
    return fields;
}

std::vector<std::string_view> ModelProcessor::GetListOfDynamicFields(const Class& type)
{
    std::vector<std::string_view> names;
    for (const Field* field : ModelProcessor(FieldKind::Saved).GetFields(type)) {
        const CustomName* const custom = field->mark<CustomName>();
        names.push_back(custom ? custom->value : field->name);
    }
    return names;
}

ModelProcessor::Row ModelProcessor::ToDictionary(const Model& model) const
{
    Row row{{Model::IdKey, model.Id()}};
    const ConstDescribed object(&model);
    for (const Field* field : GetFields(object.type))
        row.emplace_back(std::string(field->name), stored(*field->type, object.at(field->offset)));
    return row;
}

ModelPtr<Model> ModelProcessor::Deserialize(const Row& row, const Class& type) const
{
    const ModelPtr<Model> model = Model::Create(type);
    const Described object(model.get());
    for (const auto& [name, value] : row)
        try {
            const Field* const field = type.field(name);
            if (name == Model::IdKey)
                model->SetId(value.text());
            else if (field && field->kind & kind && !value.isNone())
                restore(*field->type, object.at(field->offset), value);
        } catch (const std::invalid_argument& error) {
            logError(type.name + '.' + name + ": " + error.what());
        }
    if (model->baseModel.Id().empty())
        return model;
    const ModelPtr<Model> source = Dynamic::SourceOf(*model);
    if (source)
        Dynamic::CopyStatic(*source, *model);
    return source ? model : nullptr;
}

} // namespace nightlatch
