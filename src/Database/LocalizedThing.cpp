#include "Database/LocalizedThing.h"

#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/text/texts.h"

#include <algorithm>
#include <stdexcept>

namespace nightlatch {

LocalizedThing::LocalizedThing(std::string_view localePath)
{
    if (std::ranges::count(localePath, '.') != 1)
        throw std::invalid_argument(
            "You must give localePath in format TABLE.KEY\n"
            "If want to use a LocalizedThing as a wrapper to a classical string - use MakeCustom method "
            "or ToCustomLocalized extension");
    const auto dot = localePath.find('.');
    table = localePath.substr(0, dot);
    key = localePath.substr(dot + 1);
}

LocalizedThing LocalizedThing::MakeCustom(std::string text)
{
    LocalizedThing thing;
    thing.SetCustom(std::move(text));
    return thing;
}

LocalizedThing& LocalizedThing::SetParam(const std::string& name, Value value)
{
    Parameters[name] = {std::move(value), nullptr};
    return *this;
}

LocalizedThing& LocalizedThing::SetParam(const std::string& name, LocalizedThing value)
{
    Parameters[name] = {{}, std::make_shared<const LocalizedThing>(std::move(value))};
    return *this;
}

std::string LocalizedThing::GetLocalizedString() const
{
    if (UseCustom())
        return custom;
    try {
        Value::Map values;
        for (const auto& [name, parameter] : Parameters)
            values.emplace_back(name, parameter.text ? Value(parameter.text->GetLocalizedString()) : parameter.value);
        return the<Texts>().get(table, key, values);
    } catch (const std::exception& error) {
        logError("Unable to resolve LocalizedString for " + table + '.' + key + "! Error: " + error.what());
        return "EXCEPTION";
    }
}

void LocalizedThing::SetUseCustom(bool value)
{
    _allowCustom = value;
    hasCustom |= value;
}

void LocalizedThing::SetCustom(std::string text)
{
    custom = std::move(text);
    hasCustom = true;
}

bool LocalizedThing::Parameter::operator==(const Parameter& other) const
{
    return value == other.value && (text == other.text || (text && other.text && *text == *other.text));
}

bool LocalizedThing::operator==(const LocalizedThing& other) const
{
    return table == other.table && key == other.key && UseCustom() == other.UseCustom() && custom == other.custom &&
           Parameters == other.Parameters;
}

void LocalizedThing::describe(Description& d)
{
    d.authored(NAMED(table, key, custom, hasCustom, _allowCustom));
    d.operation<&LocalizedThing::GetLocalizedString>();
}

void readShort(LocalizedThing& thing, std::string_view text)
{
    thing = text.empty()            ? LocalizedThing()
            : text.starts_with('=') ? LocalizedThing::MakeCustom(std::string(text.substr(1)))
                                    : LocalizedThing(text);
}

std::string shortOf(const LocalizedThing& thing)
{
    return thing.UseCustom() ? '=' + thing.Custom() : thing.IsEmpty() ? "" : thing.table + '.' + thing.key;
}

} // namespace nightlatch
