/*
 * Converts identities between 16 bytes, the long hexadecimal text and the short one. Encode() and
 * TryDecode() pass the bits through a small store in which `count` tells how many are still
 * waiting. ShortGuid::TryParse() tries the short text and then the long one; their lengths, 22 and
 * 36, keep them apart. The Try functions return nothing on failure, while Decode() and the
 * constructor throw.
 */
#include "Utils/ShortGuid.h"

#include "Utils/Format.h"
#include "engine/core/bytes.h"

#include <stdexcept>

namespace nightlatch {

namespace {

// A character's position is its six-bit value, so another order would give stored texts another
// meaning.
constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
constexpr std::size_t shortLength = 22;

/// Where the digits of the long text go: its first three groups are numbers, stored with their lowest byte first.
constexpr std::uint8_t places[16] = {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15};

// The capitals stand at 16 to 21, hence the 6 less: "A" is 16 - 6 = 10. Gives -1 for anything
// else.
int digitOf(char c)
{
    const std::size_t place = std::string_view("0123456789abcdefABCDEF").find(c);
    return place == std::string_view::npos ? -1 : int(place < 16 ? place : place - 6);
}

std::optional<Guid> TryDecode(std::string_view text)
{
    if (text.size() != shortLength)
        return {};
    Guid guid;
    std::uint32_t bits = 0;
    int count = 0;
    std::size_t size = 0;
    for (const char c : text) {
        // The "/" and "+" of ordinary Base64 are read as well.
        const std::size_t value = alphabet.find(c == '/' ? '_' : c == '+' ? '-' : c);
        if (value == alphabet.npos)
            return {};
        bits = bits << 6 | std::uint32_t(value);
        // Counts 6, 12, 10, 8: the second, third and fourth character each complete a byte. 22
        // characters hold 132 bits, which fill the 16 bytes; the last 4 are ignored.
        if ((count += 6) >= 8)
            guid.bytes[size++] = std::uint8_t(bits >> (count -= 8));
    }
    return guid;
}

} // namespace

Guid Guid::NewGuid()
{
    // Relies on engine::newGuid() giving the long text, as the result is not checked.
    return *TryParse(engine::newGuid());
}

std::optional<Guid> Guid::TryParse(std::string_view text)
{
    if (text.size() != 36)
        return {};
    Guid guid;
    std::size_t digits = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (i == 8 || i == 13 || i == 18 || i == 23) {
            if (text[i] != '-')
                return {};
            continue;
        }
        const int digit = digitOf(text[i]);
        if (digit < 0)
            return {};
        // Two digits make a byte, the high half first. Of "01234567" the "01" goes to bytes[3] and
        // the "67" to bytes[0].
        std::uint8_t& byte = guid.bytes[places[digits++ / 2]];
        byte = std::uint8_t(byte << 4 | digit);
    }
    return guid;
}

ShortGuid::ShortGuid(std::string_view text)
{
    if (text.empty())
        return;
    const std::optional<ShortGuid> parsed = TryParse(text);
    if (!parsed)
        throw std::invalid_argument(
            "ShortGuid should contain 22 Base64 characters or Guid should contain 32 digits with 4 "
            "dashes (xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx).");
    *this = *parsed;
}

std::string ShortGuid::Encode(const nightlatch::Guid& guid)
{
    std::string text;
    text.reserve(shortLength);
    std::uint32_t bits = 0;
    int count = 0;
    for (const std::uint8_t byte : guid.bytes) {
        bits = bits << 8 | byte;
        for (count += 8; count >= 6;)
            text += alphabet[bits >> (count -= 6) & 63];
    }
    // 21 characters hold 126 of the 128 bits. The last two are moved up by 4, so the text ends in
    // A, Q, g or w.
    text += alphabet[bits << (6 - count) & 63];
    return text;
}

nightlatch::Guid ShortGuid::Decode(std::string_view text)
{
    if (text.size() != shortLength)
        throw std::invalid_argument(
            Format("A ShortGuid must be exactly 22 characters long. Received a {0} character string.",
                   {std::to_string(text.size())}));
    if (const std::optional<nightlatch::Guid> guid = TryDecode(text))
        return *guid;
    throw std::invalid_argument("\"" + std::string(text) + "\" is no ShortGuid");
}

std::optional<ShortGuid> ShortGuid::TryParse(std::string_view text)
{
    std::optional<nightlatch::Guid> guid = TryDecode(text);
    if (!guid)
        guid = nightlatch::Guid::TryParse(text);
    if (guid)
        return *guid;
    return {};
}

} // namespace nightlatch
