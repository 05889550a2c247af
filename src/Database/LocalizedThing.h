#pragma once

#include "Utils/Engine.h"
#include "engine/core/describe.h"
#include "engine/core/value.h"

#include <map>
#include <memory>
#include <string>

namespace nightlatch {

/// A text that the player reads: an entry of the localisation tables, written "TABLE.KEY", with values that it may use,
/// or a custom text that is shown as it is. It follows the selected language each time it is asked.
///
///     LocalizedThing("Interaction.tap_to_open").SetParam("name", door.displayName)
///
/// Content writes it as "TABLE.KEY" too, and a custom text as "=Text".
class LocalizedThing
{
public:
    LocalizedThing() = default;
    /// Throws std::invalid_argument unless there is exactly one dot.
    LocalizedThing(std::string_view localePath);
    LocalizedThing(const char* localePath) : LocalizedThing(std::string_view(localePath)) {}
    LocalizedThing(std::string table, std::string key) : table(std::move(table)), key(std::move(key)) {}
    static LocalizedThing MakeCustom(std::string text);

    std::string table, key;

    /// A value for the entry's text to use. It takes the place of an earlier one of that name.
    LocalizedThing& SetParam(const std::string& name, Value value);
    LocalizedThing& SetParam(const std::string& name, LocalizedThing value);

    /// The text in the selected language; "TABLE.KEY" when there is none. "EXCEPTION" when the texts cannot be read.
    std::string GetLocalizedString() const;
    operator std::string() const { return GetLocalizedString(); }

    /// Whether it shows its custom text. Allowing one where there is none makes it an empty text.
    bool UseCustom() const { return _allowCustom && hasCustom; }
    void SetUseCustom(bool value);
    /// Empty when there is none. It is kept while it is not in use.
    const std::string& Custom() const { return custom; }
    void SetCustom(std::string text);

    /// Neither an entry nor a custom text.
    bool IsEmpty() const { return !UseCustom() && table.empty() && key.empty(); }

    bool operator==(const LocalizedThing& other) const;
    void describe(Description& d);

private:
    bool _allowCustom = true, hasCustom = false;
    std::string custom;
    struct Parameter
    {
        Value value;
        std::shared_ptr<const LocalizedThing> text;
        bool operator==(const Parameter& other) const;
    };
    std::map<std::string, Parameter> Parameters;
};

void readShort(LocalizedThing& thing, std::string_view localePath);
std::string shortOf(const LocalizedThing& thing);

} // namespace nightlatch
