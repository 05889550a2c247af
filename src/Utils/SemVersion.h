#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace nightlatch {

/// A version of the program, of a save or of a migration: 1.4.0-rc.1+77. It decides which migrations a save needs, so
/// its order is fixed for ever: a version without a prerelease comes before the same version with one, and the build
/// does not count.
class SemVersion
{
public:
    /// Equal to no other version, but ordered like 0.0.0.
    SemVersion() = default;
    SemVersion(int major, int minor, int patch, std::string prerelease = "", std::string build = "")
        : IsInitialized(true), Major(major), Minor(minor), Patch(patch), Prerelease(std::move(prerelease)),
          Build(std::move(build))
    {
    }

    bool IsInitialized = false;
    int Major = 0, Minor = 0, Patch = 0;
    std::string Prerelease, Build;

    /// Lenient: "1" is 1.0.0, "1..3" is 1.0.3, and what follows the last number it knows is ignored.
    static std::optional<SemVersion> TryParse(std::string_view text);
    /// Throws std::invalid_argument: "x.1 is not valid Semantic Version".
    static SemVersion Parse(std::string_view text);
    std::string ToString() const;

    /// Below 0, 0 or above 0, as this one comes before the other, with it or after it.
    int CompareTo(const SemVersion& other) const;

    bool operator==(const SemVersion& other) const;
    bool operator<(const SemVersion& other) const { return CompareTo(other) < 0; }
    bool operator>(const SemVersion& other) const { return CompareTo(other) > 0; }
    bool operator<=(const SemVersion& other) const { return *this == other || *this < other; }
    bool operator>=(const SemVersion& other) const { return *this == other || *this > other; }
};

/// The characters of a well-formed version, for tools in which one is typed. Reading one is more lenient.
struct SemVersionTypeTraits
{
    static constexpr bool IsAllowedFirstCharacter(char c) { return c >= '0' && c <= '9'; }
    static constexpr bool IsAllowedLastCharacter(char c)
    {
        return IsAllowedFirstCharacter(c) || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    }
    static constexpr bool IsAllowedCharacter(char c) { return IsAllowedLastCharacter(c) || c == '-' || c == '.'; }
};

} // namespace nightlatch
