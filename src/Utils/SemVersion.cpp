/*
 * Reads, writes and orders versions. TryParse() eats its text from the front with takeNumber() and
 * take(), and Parse() turns its failure into an exception. CompareTo() looks at the three numbers
 * and then at the prereleases piece by piece, while equality compares the stored fields directly.
 * The build is kept and printed but takes no part in either.
 */
#include "Utils/SemVersion.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace nightlatch {

namespace {

bool isDigit(char c)
{
    return c >= '0' && c <= '9';
}

/// Takes the digits at the start of the text away.
std::optional<int> takeNumber(std::string_view& text)
{
    const auto end = std::find_if_not(text.begin(), text.end(), isDigit);
    const std::string_view digits = text.substr(0, std::size_t(end - text.begin()));
    // The digits go even if they do not fit an int, so reading continues behind them:
    // "1.99999999999.3" becomes 1.0.3.
    text.remove_prefix(digits.size());
    int number = 0;
    const auto [stop, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return error == std::errc() ? std::optional(number) : std::nullopt;
}

bool take(std::string_view& text, char c)
{
    const bool isThere = !text.empty() && text.front() == c;
    if (isThere)
        text.remove_prefix(1);
    return isThere;
}

/// A piece of a prerelease counts as a number even with a sign or blanks around it.
std::optional<int> numberOf(std::string_view piece)
{
    constexpr std::string_view blanks = " \t\n\v\f\r";
    const std::size_t first = piece.find_first_not_of(blanks);
    if (first == piece.npos)
        return {};
    piece = piece.substr(first, piece.find_last_not_of(blanks) + 1 - first);
    // from_chars knows "-" but not "+". The plus goes only before a digit, or "+-5" would count as
    // -5.
    if (piece.size() > 1 && piece[0] == '+' && isDigit(piece[1]))
        piece.remove_prefix(1);
    int number = 0;
    const auto [stop, error] = std::from_chars(piece.data(), piece.data() + piece.size(), number);
    // The whole piece must be used up: "1a" is text, not 1.
    return error == std::errc() && stop == piece.data() + piece.size() ? std::optional(number) : std::nullopt;
}

// Needs only <, so it serves numbers, texts and bools alike; false comes before true.
template <class T>
int compare(const T& a, const T& b)
{
    return a < b ? -1 : b < a ? 1 : 0;
}

int comparePieces(std::string_view a, std::string_view b)
{
    const std::optional<int> numberA = numberOf(a), numberB = numberOf(b);
    if (numberA && numberB)
        return compare(*numberA, *numberB);
    // A number comes before any text: "rc.7" before "rc.x".
    if (numberA || numberB)
        return numberA ? -1 : 1;
    return compare(a, b);
}

/// Piece by piece between the dots; of two that begin alike, the shorter one comes first.
int comparePrereleases(std::string_view a, std::string_view b)
{
    // Having no prerelease is false and so comes first: "" against "rc" is compare(false, true) =
    // -1.
    if (a.empty() || b.empty())
        return compare(!a.empty(), !b.empty());
    while (true) {
        const std::size_t endA = a.find('.'), endB = b.find('.');
        if (const int order = comparePieces(a.substr(0, endA), b.substr(0, endB)))
            return order;
        // All pieces so far were equal, so whoever has another one comes later: "rc.1" against
        // "rc.1.2" gives -1.
        if (endA == a.npos || endB == b.npos)
            return compare(endA != a.npos, endB != b.npos);
        a.remove_prefix(endA + 1);
        b.remove_prefix(endB + 1);
    }
}

} // namespace

std::optional<SemVersion> SemVersion::TryParse(std::string_view text)
{
    const std::optional<int> major = takeNumber(text);
    if (!major)
        return {};
    SemVersion version(*major, 0, 0);
    // A missing part does not end the reading: "1-rc" has no dot here or below and still gets its
    // prerelease.
    if (take(text, '.'))
        version.Minor = takeNumber(text).value_or(0);
    if (take(text, '.'))
        version.Patch = takeNumber(text).value_or(0);
    if (take(text, '-')) {
        // From "rc.1+77" this takes "rc.1" and leaves "+77" for the build.
        version.Prerelease = text.substr(0, text.find('+'));
        text.remove_prefix(version.Prerelease.size());
    }
    if (take(text, '+'))
        version.Build = text.substr(0, text.find('\0'));
    return version;
}

SemVersion SemVersion::Parse(std::string_view text)
{
    if (std::optional<SemVersion> version = TryParse(text))
        return *std::move(version);
    throw std::invalid_argument(std::string(text) + " is not valid Semantic Version");
}

// Writes all three numbers, so "1" comes back as "1.0.0". A default version gives "0.0.0" too,
// which reads back as an initialized one.
std::string SemVersion::ToString() const
{
    return std::to_string(Major) + '.' + std::to_string(Minor) + '.' + std::to_string(Patch) +
           (Prerelease.empty() ? "" : '-' + Prerelease) + (Build.empty() ? "" : '+' + Build);
}

int SemVersion::CompareTo(const SemVersion& other) const
{
    if (const int order = compare(Major, other.Major))
        return order;
    if (const int order = compare(Minor, other.Minor))
        return order;
    if (const int order = compare(Patch, other.Patch))
        return order;
    return comparePrereleases(Prerelease, other.Prerelease);
}

// Narrower than CompareTo() == 0, as prereleases must match letter for letter: "1.0.0-01" and
// "1.0.0-1" are ordered alike but not equal.
bool SemVersion::operator==(const SemVersion& other) const
{
    return IsInitialized == other.IsInitialized && Major == other.Major && Minor == other.Minor &&
           Patch == other.Patch && Prerelease == other.Prerelease;
}

} // namespace nightlatch
