#pragma once

#include "Utils/Engine.h"
#include "engine/core/value.h"

#include <stdexcept>
#include <utility>

namespace nightlatch {

/// The values by which the game is tuned, some of them from afar:
///
///     config->Get<float>(ConfigKeys::AgilityEnergyRefreshTime)
///
/// Reading one is quick, so ask each time instead of keeping it.
class IConfigProvider
{
public:
    virtual ~IConfigProvider() = default;

    /// As a truth, a number or a text. A value that is no T raises std::invalid_argument, one that does not fit into it
    /// std::out_of_range. An unknown key is an empty text; as anything else it raises GameException 9.
    template <class T>
    T Get(std::string_view key) const
    {
        static_assert(std::is_arithmetic_v<T> || std::is_same_v<T, std::string>, "a value is no such thing");
        static_assert(sizeof(T) > 1 || std::is_same_v<T, bool>, "a value is no character");
        const Value& value = GetValue(key);
        if constexpr (std::is_same_v<T, std::string>)
            return value.isNone() ? "" : value.as<T>() ? value.text() : toJson(value);
        else
            try {
                if (value.isNone())
                    ThrowUnknown(key);
                if constexpr (std::is_same_v<T, bool>)
                    return value.boolean();
                else if constexpr (std::is_floating_point_v<T>)
                    return T(value.real());
                else if (std::in_range<T>(value.integer()))
                    return T(value.integer());
                throw std::out_of_range(std::string(key) + " does not fit: " + toJson(value));
            } catch (const std::invalid_argument& error) {
                throw std::invalid_argument(std::string(key) + ": " + error.what());
            }
    }

    /// Of all keys that begin so, in their order.
    template <class T>
    std::vector<T> GetByPrefix(std::string_view prefix) const
    {
        std::vector<T> values;
        for (const std::string& key : GetKeysByPrefix(prefix))
            values.push_back(Get<T>(key));
        return values;
    }
    virtual std::vector<std::string> GetKeysByPrefix(std::string_view prefix) const = 0;

protected:
    /// None for an unknown key.
    virtual const Value& GetValue(std::string_view key) const = 0;

private:
    [[noreturn]] static void ThrowUnknown(std::string_view key);
};

} // namespace nightlatch
