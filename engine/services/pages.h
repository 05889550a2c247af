#pragma once

#include <string>

namespace engine {

/// The browser.
class Pages
{
public:
    virtual ~Pages() = default;
    /// An address of the web; others are refused and logged.
    virtual void open(const std::string& address) = 0;
};

} // namespace engine
