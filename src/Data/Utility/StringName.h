#pragma once

#include "Utils/Engine.h"
#include "engine/core/describe.h"

#include <string>

namespace nightlatch {

/// The name by which things of the game find each other: spawn points, items, traps, whatever can be used. It is one of
/// the known names, or a custom one, and those are never equal.
///
/// Content writes a known name as it is and a custom one as "=Name".
class StringName
{
public:
    StringName() = default;
    explicit StringName(std::string value, bool isCustom = false) : _custom(isCustom), _value(std::move(value)) {}

    const std::string& Value() const { return _value; }
    bool IsCustom() const { return _custom; }

    bool operator==(const StringName&) const = default;
    void describe(Description& d) { d.authored(NAMED(_custom, _value)); }

private:
    bool _custom = false;
    std::string _value;
};

inline void readShort(StringName& name, std::string_view text)
{
    const bool isCustom = text.starts_with('=');
    name = StringName(std::string(text.substr(isCustom)), isCustom);
}
inline std::string shortOf(const StringName& name)
{
    return (name.IsCustom() ? "=" : "") + name.Value();
}

} // namespace nightlatch
