#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace nightlatch {

/// The values by which the game is tuned, some of them from afar.
class IConfigProvider
{
public:
    virtual ~IConfigProvider() = default;
    /// Empty for an unknown key.
    virtual std::string GetText(std::string_view key) const = 0;
    virtual std::vector<std::string> GetKeysByPrefix(std::string_view prefix) const = 0;
};

} // namespace nightlatch
