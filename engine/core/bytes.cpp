/*
 * Turns bytes into hexadecimal or Base64 text and back, and makes identities and hashes that are
 * written in hexadecimal digits. A letter's position in a digit table is its value: the writers
 * index the table and the readers search it, throwing when a letter is not found. Nothing is kept
 * between calls but the random device of newGuid.
 */
#include "engine/core/bytes.h"

#include <random>
#include <stdexcept>

namespace engine {

namespace {

constexpr std::string_view hexDigits = "0123456789abcdef";
constexpr std::string_view base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

} // namespace

std::string toHex(const Bytes& bytes)
{
    std::string text;
    text.reserve(bytes.size() * 2);
    for (const std::uint8_t byte : bytes)
        text.append({hexDigits[byte >> 4], hexDigits[byte & 15]});
    return text;
}

Bytes fromHex(std::string_view text)
{
    const auto digit = [text](std::size_t at) {
        const char letter = text[at] >= 'A' && text[at] <= 'F' ? char(text[at] | 0x20) : text[at];
        const std::size_t value = hexDigits.find(letter);
        if (value == hexDigits.npos)
            throw std::invalid_argument("not a hexadecimal text");
        return value;
    };
    // Halving an odd length would silently drop the last digit: "abc" would read as one byte.
    if (text.size() % 2)
        throw std::invalid_argument("not a hexadecimal text");
    Bytes bytes(text.size() / 2);
    for (std::size_t i = 0; i < bytes.size(); ++i)
        bytes[i] = std::uint8_t(digit(i * 2) << 4 | digit(i * 2 + 1));
    return bytes;
}

std::string toBase64(const Bytes& bytes)
{
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    // Three bytes make 24 bits and so four digits; bytes past the end count as zero. The single
    // byte 0x4D gives 0x4D0000, the digits 19, 16, 0, 0 and "TQAA", which the loop below turns
    // into "TQ==".
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        std::uint32_t bits = 0;
        for (std::size_t k = i; k < i + 3; ++k)
            bits = bits << 8 | (k < bytes.size() ? bytes[k] : 0u);
        for (int shift = 18; shift >= 0; shift -= 6)
            text += base64Digits[bits >> shift & 63];
    }
    for (std::size_t missing = (3 - bytes.size() % 3) % 3, i = 0; i < missing; ++i)
        text[text.size() - 1 - i] = '=';
    return text;
}

Bytes fromBase64(std::string_view text)
{
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    if (text.size() % 4)
        throw std::invalid_argument("not a Base64 text");
    Bytes bytes;
    bytes.reserve(text.size() / 4 * 3);
    std::uint32_t bits = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // The padding counts as zero bits to fill the last group; a = anywhere else is not in the
        // table and throws.
        const std::size_t digit = i < text.size() - padding ? base64Digits.find(text[i]) : 0;
        if (digit == base64Digits.npos)
            throw std::invalid_argument("not a Base64 text");
        bits = bits << 6 | std::uint32_t(digit);
        if (i % 4 == 3)
            bytes.insert(bytes.end(), {std::uint8_t(bits >> 16), std::uint8_t(bits >> 8), std::uint8_t(bits)});
    }
    // The last group was written as three whole bytes: "TQ==" gave 0x4D, 0, 0 and loses two of
    // them here.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string newGuid()
{
    static std::random_device device; // opening it takes longer than drawing
    Bytes bytes(16);
    for (std::uint8_t& byte : bytes)
        byte = std::uint8_t(device());
    bytes[6] = std::uint8_t(0x40 | (bytes[6] & 0x0f)); // version 4: random
    bytes[8] = std::uint8_t(0x80 | (bytes[8] & 0x3f));
    std::string text = toHex(bytes);
    // The positions are those in the finished text, so the dashes have to go in from left to
    // right.
    for (const std::size_t at : {8, 13, 18, 23})
        text.insert(at, 1, '-');
    return text;
}

std::string hashOf(std::string_view text) // FNV-1a
{
    __extension__ using Wide = unsigned __int128;
    constexpr Wide prime = Wide(1) << 88 | 0x13b;
    Wide hash = Wide(0x6c62272e07bb0142) << 64 | 0x62b821756295c58d;
    // Without the cast a letter above 127 could be negative and flip the high bits too. The
    // product wraps at 128 bits, as the hash needs.
    for (const char letter : text)
        hash = (hash ^ std::uint8_t(letter)) * prime;
    std::string digits(32, '0');
    for (std::size_t i = 32; i-- > 0; hash >>= 4)
        digits[i] = hexDigits[std::size_t(hash & 15)];
    return digits;
}

} // namespace engine
