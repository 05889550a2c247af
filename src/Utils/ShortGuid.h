#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace nightlatch {

/// 16 bytes that are nobody else's. Their long text is the usual one: 01234567-89ab-cdef-0123-456789abcdef.
struct Guid
{
    std::array<std::uint8_t, 16> bytes{};
    bool operator==(const Guid&) const = default;

    static Guid NewGuid();
    /// The long text only.
    static std::optional<Guid> TryParse(std::string_view text);
};

/// The identity of a model, written as 22 characters out of A-Z, a-z, 0-9, "-" and "_". Authored tables, saves and
/// references hold that text.
class ShortGuid
{
public:
    /// Nobody's: 22 times the letter A.
    ShortGuid() = default;
    ShortGuid(const nightlatch::Guid& guid) : underlyingGuid(guid) {}
    /// From the short text or the long one; empty for an empty text. Throws std::invalid_argument for any other.
    explicit ShortGuid(std::string_view text);

    static ShortGuid NewGuid() { return nightlatch::Guid::NewGuid(); }

    const nightlatch::Guid& Guid() const { return underlyingGuid; }
    std::string Value() const { return Encode(underlyingGuid); }
    bool operator==(const ShortGuid&) const = default;

    static std::string Encode(const nightlatch::Guid& guid);
    /// Throws std::invalid_argument unless it is a short text.
    static nightlatch::Guid Decode(std::string_view text);
    /// From either text.
    static std::optional<ShortGuid> TryParse(std::string_view text);

private:
    nightlatch::Guid underlyingGuid;
};

} // namespace nightlatch

template <>
struct std::hash<nightlatch::Guid>
{
    std::size_t operator()(const nightlatch::Guid& guid) const
    {
        return std::hash<std::string_view>()({reinterpret_cast<const char*>(guid.bytes.data()), guid.bytes.size()});
    }
};
template <>
struct std::hash<nightlatch::ShortGuid>
{
    std::size_t operator()(const nightlatch::ShortGuid& id) const { return std::hash<nightlatch::Guid>()(id.Guid()); }
};
